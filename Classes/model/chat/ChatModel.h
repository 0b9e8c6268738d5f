#pragma once

#include <array>

#include "model/Model.h"
#include "model/chat/ChatInfo.h"
#include "utils/OwnedTimer.h"

/// The three channels of the chat. For each, say "world" ("guild", "kafu"), it posts "chat world update" when
/// its list has changed, "chat world get suc" when a pull has ended in whatever way, and "chat world send
/// suc". The game hears "ChatCheckNew" with the result of each check for news.
class ChatModel : public Model {
public:
    bool init() override;

    /// The messages to be shown, the oldest first; null for an unknown channel.
    eng::Array* getChatInfoByChannel(chat::ChatChannel channel) const;
    chat::ChatFormat* getChatFormatByType(chat::ChatType type) const;

    // Asks for new messages, to be shown one by one or all at once. True when a request was sent.
    bool syncWorld(bool oneByOne) { return sync(chat::kChannelWorld, oneByOne); }
    bool syncGuild(bool oneByOne) { return sync(chat::kChannelGuild, oneByOne); }
    bool syncKafu(bool oneByOne) { return sync(chat::kChannelKafu, oneByOne); }
    bool sync(chat::ChatChannel channel, bool oneByOne);
    /// The player's present guild, or 0. The messages of a former one go, and count anew.
    void noteGuild(uint32_t guildId);

    // True when a request was sent; otherwise the player has been told why not.
    bool sendWorldMsg(std::string_view text);
    bool sendGuildMsg(std::string_view text);
    bool sendKafuMsg(std::string_view text);

    /// While the chat is closed: asks the server from time to time whether there is news, until there is.
    void openCheckNew();
    void closeCheckNew();
    chat::ChatCheckType getChatCheckType() const { return m_checkType; }
    void setChatCheckType(chat::ChatCheckType type) { m_checkType = type; }

    // --- answers ---
    void parseWorldInfo(JsonView, JsonView data) { parseMessages(chat::kChannelWorld, data); }
    void parseGuildInfo(JsonView request, JsonView data);
    void parseKafuInfo(JsonView, JsonView data) { parseMessages(chat::kChannelKafu, data); }
    void parseSendWorld(JsonView, JsonView) { onSent(chat::kChannelWorld); }
    void parseSendGuild(JsonView, JsonView) { onSent(chat::kChannelGuild); }
    void parseSendKafu(JsonView, JsonView) { onSent(chat::kChannelKafu); }

private:
    struct Channel {
        eng::Ref<eng::Array> shown = eng::Array::create();
        eng::Array pending;
        uint32_t lastId = 0;
        bool showsOneByOne = true, isPulling = false;
        OwnedTimer patience, nextRelease;
    };

    void loadChatFormatData(std::string_view table);

    bool followGuild();
    void onChatGetWorld(const Json::Value&, const Json::Value&) { endPull(chat::kChannelWorld); }
    void onChatGetGuild(const Json::Value&, const Json::Value&) { endPull(chat::kChannelGuild); }
    void onChatGetKafu(const Json::Value&, const Json::Value&) { endPull(chat::kChannelKafu); }
    template <chat::ChatChannel channel>
    void onPullLost(float) {
        endPull(channel);
    }
    void endPull(chat::ChatChannel channel);
    void parseMessages(chat::ChatChannel channel, JsonView data);
    bool awaitsNewMember(JsonView messages);
    void pullHeldBack(const Json::Value&, const Json::Value&);
    void updateWorldMsg(float) { showPending(chat::kChannelWorld, 1); }
    void updateGuildMsg(float) { showPending(chat::kChannelGuild, 1); }
    void updateKafuMsg(float) { showPending(chat::kChannelKafu, 1); }
    void showPending(chat::ChatChannel channel, size_t count);
    void filterGuildUser();
    static void checkNumber(eng::Array* shown);

    bool maySend(std::string_view text) const;
    void onSent(chat::ChatChannel channel);

    void updateGuildInfo();
    void scheduleCheck();
    void checkNew(float);
    void onCheckLost(float) { endCheck(0); }
    void onChatCheckNew(const Json::Value& request, const Json::Value& answer);
    void endCheck(chat::ChatCheckType news);

    std::array<Channel, chat::kChannelCount> m_channels;
    eng::Dictionary m_formats;
    uint32_t m_lastSendTime = 0, m_guildId = 0;
    /// The first id of the guild's messages that have waited for its members.
    uint32_t m_heldBackId = 0;
    chat::ChatCheckType m_checkType = 3;
    bool m_isPolling = false;
    OwnedTimer m_nextCheck, m_checkPatience;
};

ChatModel* chatModel();
