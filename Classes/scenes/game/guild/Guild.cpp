/*
 * Runs the guild's root screen by moving between pages, the screens opened over them and a top
 * layer for details. Entering asks the server for the guild, and the "guild get" message leads to
 * updateView(), which compares the guild id with the former one and opens, refreshes or resets the
 * pages. Footer taps go through openPage(), which checks the conditions before showPage() swaps
 * the page. The child views report back through the delegate methods, so this class alone decides
 * which layer they appear in.
 */
#include "scenes/game/guild/Guild.h"

#include "managers/GamePosts.h"
#include "model/ConfigModel.h"
#include "model/guild/GuildModel.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "scenes/game/guild/GuildCreateView.h"
#include "scenes/game/guild/GuildJoinView.h"
#include "scenes/game/guild/GuildMallView.h"
#include "scenes/game/guild/GuildManageView.h"
#include "scenes/game/guild/GuildNoneView.h"
#include "scenes/game/guild/GuildNoticeView.h"
#include "scenes/game/guild/GuildQuestionView.h"
#include "scenes/game/guild/GuildRankView.h"
#include "scenes/game/guild/GuildTreeView.h"
#include "scenes/game/guild/GuildView.h"
#include "scenes/game/guildboss/GuildBoss.h"
#include "scenes/game/guildwar/GuildWar.h"
#include "scenes/game/kingtomb/KingTomb.h"

// Only remembers the page; it is opened once updateView() knows whether there is a guild.
bool Guild::initWithPage(GuildPageType page) {
    if (!DLayer::init()) return false;
    m_requestedPage = page;
    m_pages = addDetails(this, 0);
    m_screens = addDetails(this, 1);
    Node* footer = addLayout(this, "SN_ui/ccb/sn_banghui/sn_banghui_xia", {}, 2);
    m_top = addDetails(this, 3);
    // The casts give the braced list a single element type. Each layer moves up by half the
    // shortfall, for example 40 for a shortfall of 80, so that they stay aligned with each other.
    for (Node* layer :
         {static_cast<Node*>(m_pages), static_cast<Node*>(m_screens), footer, static_cast<Node*>(m_top)})
        if (layer) layer->setPositionY(layer->getPositionY() + heightShortfall() / 2);
    // A footer layout that did not load makes the pointer null, and so the whole creation fails.
    return footer;
}

void Guild::onEnter() {
    DLayer::onEnter();
    guilds()->setListsShown(true);
    guilds()->listenOnScene(this, &Guild::updateView, "guild get", "guild quit");
    guilds()->listenOnScene(this, &Guild::showNoGuildError, "guildboss_error_no_guild");
    // Asked only after the listeners are in place, so that the answer finds them. What is set here
    // for the lists and the navigator is undone in onExit().
    guilds()->syncFromServer();
    game()->setNavigatorVisable(false);
}

void Guild::onExit() {
    DLayer::onExit();
    guilds()->setListsShown(false);
    game()->setNavigatorVisable(true);
}

// Closes one level per press, from the top down: details, then an open screen, then whatever the
// page itself handles. Only a page without a back key of its own leads straight home.
void Guild::onBackKey() {
    if (m_top->close()) return;
    if (m_screens->isOpen()) return backToHall();
    if (auto page = eng::as<BackKeyInterface>(m_pages->getShown())) return page->onBackKey();
    game()->NavigateTo(navigation::kNavHome);
}

bool Guild::showsBattleResult() const {
    const auto* page = eng::as<BattleResultView>(m_pages->getShown());
    return page && page->showsBattleResult();
}

// --- pages ---

void Guild::footerCallBack(Object* sender) {
    openPage(tagOf(sender));
}

// The refusals come before anything is closed or stored, so a refused tap leaves the display and
// m_currentPage as they were. With an opening level of 30, a player of level 29 gets the tip and
// one of level 30 passes.
void Guild::openPage(int page) {
    const bool needsGuild = page == kGuildPageBoss || page == kGuildPageKingTomb;
    if (page == kGuildPageKingTomb && player()->getUserLv() < configUnsigned("KINGTOMB_OPEN_LEVEL"))
        return tip("KingTombOpenLevel");
    if (m_guildId && page == kGuildPageBoss && guilds()->getGuildInfo()->getIsCreatedToday())
        return tip("GuildErrorNewGuild");
    m_screens->close();
    m_top->close();
    // Tapping the current page again just uncovers and refreshes it. Page 0 is excluded because
    // m_currentPage is also 0 while no page is open, and leaving must still work then.
    if (page && page == m_currentPage) {
        if (!m_guildId && needsGuild) tip("GuildErrorNoGuild");
        return refreshHall();
    }
    m_currentPage = page;
    if (!page) return willClose();
    if (m_guildId) return showPage(page);
    if (page == kGuildPageHall) return updateView();
    tip("GuildErrorNoGuild");
}

// kept() makes a page on first use and returns the same object afterwards, so the delegate is set
// on the very object that is shown. The hall is refreshed as well, since a kept one may show older
// values.
void Guild::showPage(int page) {
    switch (page) {
        case kGuildPageHall:
            m_pages->kept<GuildView>()->setDelegate(this);
            m_pages->show(m_pages->kept<GuildView>());
            return refreshHall();
        case kGuildPageBoss:
            return m_pages->show(m_pages->kept<GuildBoss>());
        case kGuildPageKingTomb:
            m_pages->kept<KingTomb>()->setDelegate(this);
            return m_pages->show(m_pages->kept<KingTomb>());
        case kGuildPageWar:
            return m_pages->show(m_pages->kept<GuildWar>());
    }
}

// Asks with has(), because kept() would create the page just by looking for it.
bool Guild::isPageMade(int page) const {
    switch (page) {
        case kGuildPageBoss:
            return m_pages->has<GuildBoss>();
        case kGuildPageKingTomb:
            return m_pages->has<KingTomb>();
        case kGuildPageWar:
            return m_pages->has<GuildWar>();
        default:
            return m_pages->has<GuildView>();
    }
}

void Guild::updateView() {
    // The former id is needed to notice a change: going from guild 7 to 9, or from 7 to 0, starts
    // anew, while going from 0 to 7 has nothing old to drop.
    const uint32_t former = std::exchange(m_guildId, guilds()->getSelfInfo()->getGuildID());
    if (former && former != m_guildId) startAnew();
    if (!m_guildId) return showNoGuild();
    // The first update opens the requested page. Once that page exists, later updates only refresh
    // the hall, so they do not pull the player away from the page he has moved to.
    if (isPageMade(m_requestedPage))
        refreshHall();
    else
        openPage(m_requestedPage);
    // Whoever comes for a page that is still closed finds the hall.
    if (!m_currentPage) openPage(kGuildPageHall);
}

/// The kept screens hold what they have shown of the former guild.
void Guild::startAnew() {
    for (DetailHolder* layer : {m_pages.get(), m_screens.get(), m_top.get()}) layer->forget();
    // Popups such as the notice are opened by game() and not in the three layers, so forgetting
    // those does not close them.
    game()->closePopup();
    m_requestedPage = kGuildPageHall;
    m_currentPage = 0;
}

void Guild::showNoGuild() {
    m_requestedPage = kGuildPageHall;
    m_currentPage = 0;
    auto view = m_pages->kept<GuildNoneView>();
    view->setDelegate(this);
    // When this view is already on display, a further update must not close the screens, or a
    // player who is just searching for a guild or typing a name would lose the form.
    if (view->getParent()) return;
    m_screens->close();
    m_top->close();
    m_pages->show(view);
}

void Guild::showNoGuildError() {
    tip("GuildErrorNoGuild");
    updateView();
}

void Guild::refreshHall() {
    // Checked first so that a refresh never creates the hall; a hall that is not on display is
    // left alone and refreshed when showPage() brings it back.
    if (!m_pages->has<GuildView>()) return;
    auto hall = m_pages->kept<GuildView>();
    if (hall->getParent()) hall->updateViewWithDurOfPB(0);
}

void Guild::backToHall() {
    m_screens->close();
    refreshHall();
}

// --- the hall's screens ---

void Guild::willShowRankView() {
    m_screens->kept<GuildRankView>()->setDelegate(this);
    m_screens->show(m_screens->kept<GuildRankView>());
}

void Guild::willShowManageView() {
    auto view = m_screens->kept<GuildManageView>();
    view->setDelegate(this);
    m_screens->show(view);
}

void Guild::willShowTreeView() {
    // Made anew for each opening, as are the mall and the questions, whereas the ranking and
    // management screens are kept with their state.
    auto trees = eng::create<GuildTreeView>();
    trees->setDelegate(this);
    m_screens->show(trees);
}

void Guild::willShowMallView() {
    auto shop = eng::create<GuildMallView>();
    shop->setDelegate(this);
    m_screens->show(shop);
}

void Guild::willShowQuestionView() {
    auto quiz = eng::create<GuildQuestionView>();
    quiz->setDelegate(this);
    m_screens->show(quiz);
}

void Guild::willShowNoticeView() {
    game()->openPopup(eng::create<GuildNoticeView>());
}

void Guild::openGuildDetail(Node* details) {
    // Added as a child instead of shown, so that the list underneath stays in place.
    m_screens->addChild(details);
}

void Guild::willCloseQuestionView(unsigned request) {
    if (request) showDrops(int32_t(request));
    backToHall();
}

void Guild::showItemInfoView(item::ItemInfo* item) {
    showDetails(m_top, this, item);
}

void Guild::showWarriorInfoView(warrior::WarriorBaseInfo* warrior) {
    showDetails(m_top, nullptr, warrior::WarriorCurInfo::create(warrior));
}

// --- without a guild ---

void Guild::willJoinGuild() {
    m_screens->kept<GuildJoinView>()->setDelegate(this);
    m_screens->show(m_screens->kept<GuildJoinView>());
}

void Guild::willCreateGuild() {
    auto view = m_screens->kept<GuildCreateView>();
    view->setDelegate(this);
    m_screens->show(view);
}

void Guild::willClose() {
    // Removal from the parent may drop the last reference. This one keeps the object alive until
    // the method ends, so a caller must not touch members afterwards; openPage() returns at once.
    const Ref<Guild> held(this);
    removeFromParent();
    game()->NavigateTo(navigation::kNavHome);
}

void Guild::createGuildWithName(std::string_view name) {
    if (player()->getVipLevel() < configUnsigned("GUILD_CREATE_CONDITION_VIPLV"))
        return postToGame("not enough vip level");
    if (lacksPoints(configUnsigned("GUILD_CREATE_CONDITION_POINT"))) return;
    gameServer()->guildCreate(name, {this, &Guild::onCreateAnswer});
}

void Guild::onCreateAnswer(const Json::Value&, const Json::Value& answer) {
    // The answer can come after the player has left, hence isRunning(). After a failure the form
    // stays open for another try.
    if (succeeded(answer) && isRunning()) m_screens->close();
}
