#pragma once

#include <map>

#include "model/AnswerTime.h"
#include "model/Model.h"
#include "model/friends/ChapterInfo.h"
#include "model/friends/Dungeon.h"

/// The friends' dungeon, and the friends as it knows them: with the warriors that they lend. A function that
/// takes a list fills it anew.
///
/// Posts "friends_dungeon", "friends_get", "friends_requests", "friends_recommend" and "friends_new_request".
class FriendsModel : public Model {
public:
    /// Counts by item id.
    using ItemCounts = std::map<uint32_t, uint32_t>;

    bool init() override;
    /// No chapter counts as done until the server has said so again.
    void reset() override;

    // The dungeon: FriendsModel.cpp

    void getChapters(eng::Array* list) const;
    friends::ChapterInfo* getChapterByID(uint32_t id) const;
    friends::Dungeon* getDungeon() const { return m_dungeon; }
    /// Midnight ends a run.
    bool isDungeonOfToday() const { return m_dungeonTime.isOfToday(); }
    /// Has "friends_dungeon" posted: at once when the state is known.
    void syncDungeon();
    uint32_t getResetRest() const;

    friends::ChapterInfo* getSelectedChapter() const { return m_selectedChapter; }
    void setSelectedChapter(friends::ChapterInfo* chapter);
    /// The one that was selected before the selection was cleared.
    friends::ChapterInfo* getLastChapter() const { return m_lastChapter; }
    /// The lent warrior's slot in the line-up, from 0; beyond all slots when there is none.
    uint32_t getFriendIndex() const;
    void selectFriend(const friends::FriendInfo* info);
    bool isAssistToday(const friends::FriendInfo* info) const;
    /// The items that the next battle will use up.
    const ItemCounts& getBuffItemNum() const { return m_buffItems; }
    void setBuffItemNum(ItemCounts counts) { m_buffItems = std::move(counts); }

    /// Asks for the next battle. Like the next one, it needs a chapter and a lent warrior.
    void friendGo();
    /// Sweeps or begins the chapter, after a reset when it is done.
    void friendGoAndResetIfNeeded();

    /// The dungeon's screen exists.
    bool getIsInTeam() const { return m_isInTeam; }
    void setIsInTeam(bool isInTeam) { m_isInTeam = isInTeam; }
    /// The leader of the enemies at hand; empty outside the dungeon.
    std::string getBattleName() const;

    void parseDungeon(JsonView dungeon);
    void parseDungeonRush(JsonView dungeon) { parseDungeon(dungeon); }
    void resetDungeon(JsonView request);

    // Friends, requests and messages: friends/FriendLists.cpp

    // These have their list posted: at once when it is known.
    void syncFriends();
    void syncRecommend();
    void syncRequests();
    /// Asks for the friends again, or tells the player how long to wait.
    void refreshFriendsIfNeeded();

    /// Gifts to take first, then gifts to return, and last those who have had theirs. Null makes a new list.
    eng::Array* getFriends(eng::Array* list = nullptr) const;
    uint32_t getFriendsCount() const { return uint32_t(m_friends.players->count()); }
    bool isFriend(uint32_t id) const;
    /// How many the player's VIP level allows.
    uint32_t getFriendsMax() const;
    bool isFriendsFull() const;
    /// The same, told to the player if so.
    bool lacksRoom() const;
    static partner::GiftState getGiftState(const friends::FriendInfo* info);
    /// Without those who are friends already.
    eng::Array* getRecommend(eng::Array* list = nullptr) const;
    eng::Array* getRequests(eng::Array* list = nullptr) const;
    uint32_t getRequestsCount() const { return m_requestsCount; }
    /// The result of the latest search, or null.
    friends::FriendBasic* getFound() const { return m_found; }

    eng::Array* getRemoveFriends() const { return m_removeFriends; }
    void setRemoveFriends(eng::Array* chosen) { m_removeFriends = chosen; }
    /// Asks the server to end those friendships.
    void removeFriendsServer();

    friends::FriendInfo* getMsgReceiver() const { return m_msgReceiver; }
    void setMsgReceiver(friends::FriendInfo* info) { m_msgReceiver = info; }
    void msgSent();
    /// The seconds until the next message may be sent.
    uint32_t getMsgCD() const;

    void parseFriends(JsonView players);
    /// The next `syncFriends` asks the server.
    void expireFriends() { m_friends.time.forget(); }
    void parseRecommend(JsonView data);
    void parseRequests(JsonView players);
    void parseFound(JsonView player);
    void requestsCountGot(JsonView counts);
    void friendGiftFull(JsonView request);

private:
    struct Players {
        eng::Ref<eng::Array> players = eng::Array::create();
        AnswerTime time;
    };

    void loadChapters();
    void markChapters();
    void forgetDone();
    void setRequestsCount(uint32_t count);
    void onRequests(const Json::Value& request, const Json::Value& answer);

    eng::Array m_chapters;
    eng::Ref<friends::Dungeon> m_dungeon = eng::create<friends::Dungeon>();
    AnswerTime m_dungeonTime;
    eng::Ref<friends::ChapterInfo> m_selectedChapter, m_lastChapter;
    ItemCounts m_buffItems;
    bool m_isInTeam = false;

    Players m_friends, m_recommended, m_requests;
    eng::Ref<friends::FriendBasic> m_found;
    eng::Ref<friends::FriendInfo> m_msgReceiver;
    eng::Ref<eng::Array> m_removeFriends;
    uint32_t m_requestsCount = 0, m_messageTime = 0;
};

FriendsModel* friendsDungeon();
