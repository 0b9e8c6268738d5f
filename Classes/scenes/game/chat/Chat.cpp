/*
 * Drives the chat popup, from building its tabs and text field to polling for messages and sending
 * them. Entering the scene registers listeners and sends the first requests; from then on each
 * successful answer schedules the next request for its channel, until leaving cancels what is
 * pending. Messages do not pass through here: each tab's ChatView watches the model itself, and
 * only the timing of requests is kept in this class. The guild channel starts later than the
 * others, since it has to wait for the guild data.
 */
#include "scenes/game/chat/Chat.h"

#include "managers/DataManager.h"
#include "model/ConfigModel.h"
#include "model/chat/ChatModel.h"
#include "model/guild/GuildModel.h"
#include "model/item/ItemModel.h"
#include "scenes/game/chat/ChatView.h"

using namespace chat;

namespace {

// Counted in bytes, so in UTF-8 a text of three-byte characters is full at 50 of them.
constexpr size_t kLongestMessage = 150;  // bytes
constexpr ChatCheckType kGuildNews = 2, kLastNews = 3;

// The order must follow the values of ChatChannel, because SelectTabAtIndex casts the index of a
// tab straight to a channel and selectFirstTab does the reverse.
constexpr struct {
    ChatChannel channel;
    const char *colour, *title;
} kTabs[] = {
    {kChannelWorld, "lv", "liaotian_wenzi_shijieliaotian"},
    {kChannelGuild, "lan", "liaotian_wenzi_bangpailiaotian"},
    {kChannelKafu, "lan", "liaotian_wenzi_kuafuliaotian"},
};

uint32_t chatItemId() {
    return configUnsigned("ITEM_CHAT");
}

}  // namespace

bool Chat::init() {
    if (!DPopup::init() || !addLayout(this, "SN_ui/ccb/sn_liaotian/sn_liaotian")) return false;
    whenTapped(m_pDevelopButton, this, &Chat::send);
    closes(m_pCloseButton, this);
    addTextField();
    addTabs();
    return true;
}

void Chat::addTextField() {
    m_textField = MyTextFieldTTF::addTo(m_pMsgContainer, tr("ChatPlaceHolder"), 12);
    m_textField->setPlaceholderFontColor({166, 166, 166});
    m_textField->setMaxLength(kLongestMessage);
    m_textField->setDelegate(this);
}

void Chat::addTabs() {
    constexpr float kGapBelowTabs = 20, kTabMargin = 12;
    const Point corner = m_pPageContainer->getPosition();
    // The page gives up the whole shortfall and its corner rises by half of it, which keeps it
    // centred: at a height of 600 and a shortfall of 100 it becomes 500 high and starts 50 higher.
    const Size page{hostSize(m_pPageContainer).width, hostSize(m_pPageContainer).height - heightShortfall()};
    m_tabs = DTabView::create(
        {corner.x, corner.y + heightShortfall() / 2, page.width, page.height + kGapBelowTabs}, kTabMargin);
    m_tabs->setDelegate(this);
    for (auto [channel, colour, title] : kTabs)
        m_tabs->addTab(ChatView::create(channel, page), "",
                       eng::format("SN_ui/all/all_btn_fenye_%s_up.png", colour),
                       eng::format("SN_ui/all/all_btn_fenye_%s.png", colour),
                       "SN_ui/all/all_btn_fenye_hui.png", eng::format("SN_ui/liaotian/%s.png", title));
    m_pTabContainer->addChild(m_tabs);
}

void Chat::onEnter() {
    DPopup::onEnter();
    chatModel()->listenOnScene(this, &Chat::clearText, "chat world send suc", "chat guild send suc",
                               "chat kafu send suc");
    models()->getItemModel()->observeOnScene(this, &Chat::updataChatItem, "update itemNum");
    startPulling();
    // Has to follow startPulling, which resets m_wasGuildChosen; the other way round, a guild tab
    // chosen here would be forgotten.
    selectFirstTab();
}

void Chat::onExit() {
    // pullLater tags its delayed requests with the channel, so this cancels those still waiting.
    for (const auto& tab : kTabs) stopActionByTag(int(tab.channel));
    // Or it would hear the guild's answer that the model asks for now.
    guilds()->removeAllObservers(this);
    chatModel()->openCheckNew();
    DPopup::onExit();
}

// --- tabs ---

void Chat::selectFirstTab() {
    const ChatCheckType news = chatModel()->getChatCheckType();
    // Type 2 opens the guild tab and the others up to 3 the world tab; above 3 the selection stays
    // as it is.
    if (news <= kLastNews) m_tabs->selectedTab(int(news == kGuildNews ? kChannelGuild : kChannelWorld));
}

void Chat::SelectTabAtIndex(DTabView*, unsigned index) {
    m_channel = ChatChannel(index);
    // Stays set once the guild tab has been opened, even if the player moves on before the guild
    // data arrives.
    m_wasGuildChosen |= m_channel == kChannelGuild;
    showIf(m_pChatItem, m_channel == kChannelWorld);
}

// --- receiving ---

void Chat::startPulling() {
    // Listening comes before the first requests, so that no answer can be missed.
    chatModel()->listenOnScene(this, &Chat::worldGetSuc, "chat world get suc");
    chatModel()->listenOnScene(this, &Chat::guildGetSuc, "chat guild get suc");
    chatModel()->listenOnScene(this, &Chat::kafuGetSuc, "chat kafu get suc");
    chatModel()->closeCheckNew();
    postToGame("ChatCheckNew", eng::Integer::create(0));
    chatModel()->syncWorld(false);
    chatModel()->syncKafu(false);

    m_isGuildPulled = m_wasGuildChosen = false;
    guilds()->listenOnScene(this, &Chat::updateGuildInfo, "guild get");
    guilds()->syncFromServer();
}

// An interval of zero or less turns repeated pulling off, leaving just the first request of each
// channel.
void Chat::pullLater(ChatChannel channel) {
    const float interval = configFloat("CHAT_PULL_INTERVAL_TIME");
    if (interval <= 0) return;
    auto pull = [channel] { chatModel()->sync(channel, true); };
    callAfter(this, interval, pull, int(channel));
}

// Runs on every "guild get", which may come more than once while the chat is open; the exchange
// lets only the first one with a guild request the messages. Guild id 0 means no guild, and the
// player is told so only after having opened that tab.
void Chat::updateGuildInfo() {
    auto* self = guilds()->getSelfInfo();
    if (!self) return;
    chatModel()->noteGuild(self->getGuildID());
    if (self->getGuildID() == 0) {
        if (m_wasGuildChosen) tip("GuildErrorNoGuild");
    } else if (!std::exchange(m_isGuildPulled, true)) {
        chatModel()->syncGuild(false);
    }
}

// --- writing ---

void Chat::limitText() {
    const std::string text = m_textField->getText();
    // Text within the limit is left alone, so ordinary typing does not set the field again.
    if (text.size() > kLongestMessage) m_textField->setText(eng::cut(text, kLongestMessage));
}

void Chat::send() {
    const std::string& text = m_textField->getText();
    if (m_channel == kChannelGuild) {
        chatModel()->sendGuildMsg(text);
    } else if (m_channel == kChannelKafu) {
        chatModel()->sendKafuMsg(text);
    } else {
        // Makes way for the popup that offers the item.
        if (itemsHeld(chatItemId()) == 0) closePopup();
        chatModel()->sendWorldMsg(text);
    }
}

// Called when the model reports a message as sent, not when the button is tapped, so the text
// stays in the field until then.
void Chat::clearText() {
    m_textField->setText("");
}

void Chat::updataChatItem() {
    setLabel(m_pAmount, itemsHeld(chatItemId()));
}
