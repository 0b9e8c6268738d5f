#pragma once

#include "model/AnswerTime.h"
#include "model/Model.h"
#include "model/partner/FriendInfo.h"

/// The friend screen's friends, requests and recommendations. Posts "friend_list", "friend_recommend" (for
/// requests too) and "friend_gift_list". A function that takes a list fills it anew, or else a new one.
class FriendModel : public Model {
public:
    void onEnter();
    /// These two have their list posted: at once when it is known and fresh.
    void syncFriend();
    void syncRecommend();
    /// Asks a player to become a friend.
    void doApply(uint32_t playerId);

    // In the server's order.
    eng::Array* getFriendList() const { return m_friends; }
    eng::Array* getRecommendList() const { return m_recommended; }
    eng::Array* getRequestList() const { return m_requests; }
    /// How many lists of recommendations have arrived.
    uint8_t getRecommendTimes() const { return m_recommendTimes; }

    /// Those who were online last come first.
    eng::Array* getFriendList(eng::Array* list) const;
    /// The requests, then the recommended players who are no friends yet.
    eng::Array* getRecommend(eng::Array* list = nullptr) const;
    /// The friends whose gift waits.
    eng::Array* getGiftList(eng::Array* list = nullptr) const;
    partner::FriendInfo* getFriendInfoByID(uint32_t id) const;
    /// Never `kGiftSent`.
    static partner::GiftState getGiftState(const partner::FriendInfo* info);
    /// "Yesterday" and the like, for a player who has been offline that long.
    static std::string getStateString(uint32_t offlineSeconds);

    // --- answers ---
    void parseFriend(JsonView friends);
    void parseRequest(JsonView players);
    void parseRecommend(JsonView data);
    /// Fetches the lists again that the counts show to be out of date.
    void requestsCountGot(JsonView counts);
    void addFriend(JsonView data);
    void removeFriends(JsonView request);
    void removeRequest(uint32_t playerId);
    void clearRequest();
    void onApply(const Json::Value& request, const Json::Value& answer);
    void onSendGift(JsonView request, JsonView data);
    void onReceiveGift(JsonView request);
    void onReceiveAndSendGiftAll();

private:
    eng::Ref<eng::Array> m_friends = eng::Array::create(), m_recommended = eng::Array::create(),
                         m_requests = eng::Array::create();
    AnswerTime m_friendsTime, m_recommendTime;
    uint8_t m_recommendTimes = 0;
};

FriendModel* friendModel();
