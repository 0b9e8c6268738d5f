/*
 * Runs the chat of the three channels: pulling, showing and sending messages, and checking for
 * news. A pull asks for whatever follows the last id known; the answer goes to the channel's
 * pending list and from there, at once or one by one, to its shown list. Guild messages may be
 * held back once until the members are up to date. The check only asks whether there is anything
 * new and repeats itself as long as there is not.
 */
#include "model/chat/ChatModel.h"

#include "core/Values.h"
#include "managers/DataManager.h"
#include "managers/Shortcuts.h"
#include "model/ConfigModel.h"
#include "model/guild/GuildModel.h"
#include "model/item/ItemModel.h"
#include "network/HttpClient.h"

using namespace chat;

namespace {

/// A request that has no answer after so many seconds counts as refused.
constexpr float kPatience = 90;

struct Notifications {
    // In turn: the shown list is different, a pull has ended, a message has been sent.
    std::string_view changed, pulled, sent;
};
// Indexed by ChatChannel, so the rows must keep its order.
constexpr Notifications kNotifications[] = {
    {"chat world update", "chat world get suc", "chat world send suc"},
    {"chat guild update", "chat guild get suc", "chat guild send suc"},
    {"chat kafu update", "chat kafu get suc", "chat kafu send suc"},
};

float checkInterval() {
    return configFloat("CHAT_CHECK_INTERVAL_TIME");
}

}  // namespace

ChatModel* chatModel() {
    return models()->getChatModel();
}

bool ChatModel::init() {
    loadChatFormatData("data/sys_msg/sys_msg");
    return Model::init();
}

void ChatModel::loadChatFormatData(std::string_view table) {
    loadRecords<ChatFormat>(table, m_formats);
}

// Null for a channel out of range.
eng::Array* ChatModel::getChatInfoByChannel(ChatChannel channel) const {
    return channel < kChannelCount ? m_channels[channel].shown.get() : nullptr;
}

ChatFormat* ChatModel::getChatFormatByType(ChatType type) const {
    return m_formats.get<ChatFormat>(type);
}

// --- receiving ---

bool ChatModel::sync(ChatChannel channel, bool oneByOne) {
    if (channel >= kChannelCount) return false;
    Channel& state = m_channels[channel];
    if (state.isPulling || (channel == kChannelGuild && !followGuild())) return false;
    state.showsOneByOne = oneByOne;
    state.isPulling = true;
    // The timer does not tell which channel it belongs to, so each has a handler of its own. The
    // order must be that of ChatChannel, as it must for the release handlers in parseMessages.
    constexpr std::array kOnLost{&ChatModel::onPullLost<kChannelWorld>, &ChatModel::onPullLost<kChannelGuild>,
                                 &ChatModel::onPullLost<kChannelKafu>};
    state.patience.once(kPatience, {this, kOnLost[channel]});

    // With 41 as the last id, the server is asked for messages from 42 on.
    uint32_t nextId = state.lastId + 1;
    if (channel == kChannelWorld)
        gameServer()->chatGetWorld(nextId, {this, &ChatModel::onChatGetWorld});
    else if (channel == kChannelGuild)
        gameServer()->chatGetGuild(m_guildId, nextId, {this, &ChatModel::onChatGetGuild});
    else
        gameServer()->chatGetKafu(nextId, {this, &ChatModel::onChatGetKafu});
    return true;
}

/// False when the player is in no guild.
bool ChatModel::followGuild() {
    auto* self = guilds()->getSelfInfo();
    if (!self) return false;
    // Comes before the test for 0, so that leaving a guild also clears its messages.
    noteGuild(self->getGuildID());
    if (m_guildId == 0) tip("GuildErrorNoGuild");
    return m_guildId != 0;
}

// Message ids start over with another guild, so everything kept for the former one is dropped. The
// release timer is stopped along with the pending list, as it would find nothing to take. A pull
// under way is not stopped; parseGuildInfo recognises its answer by the guild id.
void ChatModel::noteGuild(uint32_t guildId) {
    if (guildId == m_guildId) return;
    m_guildId = guildId;
    Channel& state = m_channels[kChannelGuild];
    state.lastId = m_heldBackId = 0;
    state.nextRelease.cancel();
    state.pending.clear();
    state.shown->clear();
    postNotification(kNotifications[kChannelGuild].changed);
}

void ChatModel::endPull(ChatChannel channel) {
    m_channels[channel].isPulling = false;
    m_channels[channel].patience.cancel();
    postNotification(kNotifications[channel].pulled);
}

void ChatModel::parseGuildInfo(JsonView request, JsonView data) {
    const bool isOfFormerGuild = request["gid"].value(m_guildId) != m_guildId;
    // Messages left out are replaced by empty data instead of skipping the call: the pull still
    // ends, and since the last id stays, the next pull asks for the same messages again.
    const bool isLeftOut = isOfFormerGuild || awaitsNewMember(data["chatMsg"]);
    parseMessages(kChannelGuild, isLeftOut ? JsonView() : data);
}

/// Whoever has joined after the members were told speaks as a stranger. The guild is asked for once, and the
/// messages are pulled again once it has answered.
bool ChatModel::awaitsNewMember(JsonView messages) {
    const uint32_t firstId = m_channels[kChannelGuild].lastId + 1;
    // These messages have been held back before and now pass even with an unknown sender;
    // otherwise they could be pulled for ever. With 41 as the last id, 42 is noted the first time,
    // and the next pull, which starts at 42 again, is let through.
    if (m_heldBackId == firstId) return false;
    for (JsonView message : messages) {
        const uint32_t uid = message["uid"];
        // System messages, which have no uid, and those of known members need no waiting.
        if (!uid || guilds()->getGuildUserBasicsByUserId(uid) ||
            guilds()->areMembersKnownSince(message["ts"]))
            continue;
        m_heldBackId = firstId;
        gameServer()->guildGet({this, &ChatModel::pullHeldBack});
        return true;
    }
    return false;
}

// The answer itself does not matter: even if the guild could not be fetched, the second pull takes
// the messages as they are. They are then shown all at once.
void ChatModel::pullHeldBack(const Json::Value&, const Json::Value&) {
    // Once the chat is closed, they are news. Or the player has learned that he is in no guild any more.
    if (!m_isPolling && guilds()->getSelfInfo()->getGuildID() != 0) sync(kChannelGuild, false);
}

void ChatModel::parseMessages(ChatChannel channel, JsonView data) {
    Channel& state = m_channels[channel];
    state.isPulling = false;
    for (JsonView message : data["chatMsg"]) {
        // Moves on even when a system message has no known format, so that it is dropped once and
        // not asked for again.
        state.lastId = message["id"];
        if (message["uid"].value<uint32_t>() != 0)
            state.pending.add(ChatInfo::create(message, channel));
        else if (auto* format = getChatFormatByType(message["msg"]["id"]))
            state.pending.add(ChatInfo::create(message, channel, format));
    }
    // Without new messages, older pending ones are left to the timer that is already running.
    if (data["chatMsg"].empty() || state.pending.empty()) return;

    constexpr std::array kReleaseNext{&ChatModel::updateWorldMsg, &ChatModel::updateGuildMsg,
                                      &ChatModel::updateKafuMsg};
    float interval = configFloat("CHAT_SHOW_INTERVAL_TIME");
    // One by one, the first message appears now and the others wait for the timer. Without a
    // positive interval, all are shown at once.
    showPending(channel, state.showsOneByOne && interval > 0 ? 1 : state.pending.count());
    if (!state.pending.empty()) state.nextRelease.every(interval, {this, kReleaseNext[channel]});
}

/// Shows so many of the pending messages.
void ChatModel::showPending(ChatChannel channel, size_t count) {
    Channel& state = m_channels[channel];
    for (; count > 0; --count) state.shown->add(state.pending.take(0));
    if (state.pending.empty()) state.nextRelease.cancel();
    if (channel == kChannelGuild) filterGuildUser();
    checkNumber(state.shown);
    postNotification(kNotifications[channel].changed);
}

// Goes through the whole list each time, so messages shown earlier also vanish once their sender
// is no longer among the members.
void ChatModel::filterGuildUser() {
    eng::Array* shown = m_channels[kChannelGuild].shown;
    shown->refill<ChatInfo>(
        shown, [](auto* message) { return guilds()->getGuildUserBasicsByUserId(message->getUid()); });
}

// The oldest go first: with a limit of 50, a list of 52 loses its first two.
void ChatModel::checkNumber(eng::Array* shown) {
    for (uint32_t most = configUnsigned("CHAT_BUFFER_NUM"); shown->count() > most;) shown->removeAt(0);
}

// --- sending ---

bool ChatModel::sendWorldMsg(std::string_view text) {
    if (uint32_t horn = configUnsigned("ITEM_CHAT"); itemsHeld(horn) == 0) {
        postToGame("not enough items", eng::Integer::create(int32_t(horn)));
        return false;
    }
    if (!maySend(text)) return false;
    gameServer()->chatSendWorld(text);
    return true;
}

bool ChatModel::sendGuildMsg(std::string_view text) {
    auto* self = guilds()->getSelfInfo();
    if (!self) return false;
    if (self->getGuildID() == 0) {
        tip("GuildErrorNoGuild");
        return false;
    }
    if (!maySend(text)) return false;
    gameServer()->chatSendGuild(text);
    return true;
}

bool ChatModel::sendKafuMsg(std::string_view text) {
    if (!maySend(text)) return false;
    gameServer()->chatSendKafu(text);
    return true;
}

bool ChatModel::maySend(std::string_view text) const {
    // The interval must have passed completely: with 5 seconds and a last message at 100, 105 is
    // still refused and 106 allowed. The time is shared by all channels.
    if (text.empty())
        tip("ChatSendEmpty");
    else if (serverTime() - m_lastSendTime <= configUnsigned("CHAT_PUSH_INTERVAL_TIME"))
        tip("ChatIntervalTime");
    else
        return true;
    return false;
}

// The sender's own message is not added here but fetched by the pull. If one is already running,
// no second is started.
void ChatModel::onSent(ChatChannel channel) {
    m_lastSendTime = serverTime();
    sync(channel, true);
    postNotification(kNotifications[channel].sent);
}

// --- checking for news ---

void ChatModel::openCheckNew() {
    m_isPolling = true;
    guilds()->addObserver(this, &ChatModel::updateGuildInfo, "guild get");
    guilds()->syncFromServer();
}

void ChatModel::closeCheckNew() {
    // Keeps the answer to a check under way from scheduling another; the timer only covers a check
    // that has not begun.
    m_isPolling = false;
    m_nextCheck.cancel();
}

void ChatModel::updateGuildInfo() {
    // One answer is enough; otherwise each later fetch of the guild would schedule a check as
    // well.
    guilds()->removeAllObservers(this);
    if (!guilds()->getSelfInfo()) return;
    noteGuild(guilds()->getSelfInfo()->getGuildID());
    scheduleCheck();
}

// Fires once. The next check is arranged by endCheck, so slow answers do not pile up requests.
void ChatModel::scheduleCheck() {
    m_nextCheck.once(checkInterval(), {this, &ChatModel::checkNew});
}

void ChatModel::checkNew(float) {
    auto nextId = [this](ChatChannel channel) { return m_channels[channel].lastId + 1; };
    m_checkPatience.once(kPatience, {this, &ChatModel::onCheckLost});
    gameServer()->chatCheckNew(nextId(kChannelWorld), nextId(kChannelGuild), nextId(kChannelKafu), m_guildId,
                               {this, &ChatModel::onChatCheckNew});
}

void ChatModel::onChatCheckNew(const Json::Value&, const Json::Value& answer) {
    endCheck(JsonView(answer)["data"]["chatNew"]);
}

void ChatModel::endCheck(ChatCheckType news) {
    m_checkPatience.cancel();
    m_checkType = news;
    postToGame("ChatCheckNew", eng::Integer::create(int32_t(news)));
    // Once there is news, the checking rests. An interval of 0 or less turns the repetition off.
    if (news == 0 && m_isPolling && checkInterval() > 0) scheduleCheck();
}
