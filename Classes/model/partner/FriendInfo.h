#pragma once

#include <string>

#include "model/ValueObjcet.h"
#include "utils/Json.h"

namespace partner {

/// A player who is recommended as a friend, or has asked to become one. Posts "friend_basic_refresh".
class FriendBasic : public ValueObjcet {
public:
    static FriendBasic* create() { return eng::create<FriendBasic>(); }
    /// Takes the members that the object has.
    void load(JsonView data);

    uint32_t getFriendID() const { return m_id; }
    const std::string& getName() const { return m_name; }
    uint32_t getLevel() const { return m_level; }
    uint32_t getFight() const { return m_fight; }
    /// The seconds since they were last online.
    uint32_t getOffTime() const { return m_offTime; }
    /// The player has asked them.
    bool getHasRequested() const { return m_hasRequested; }
    void setHasRequested(bool hasRequested) { m_hasRequested = hasRequested; }
    /// They have asked the player.
    bool getNewRequest() const { return m_isNewRequest; }
    void setNewRequest(bool isNew) { m_isNewRequest = isNew; }

private:
    std::string m_name;
    uint32_t m_id = 0, m_level = 0, m_fight = 0, m_offTime = 0;
    bool m_hasRequested = false, m_isNewRequest = false;
};

/// What every record of a friend tells: the gifts of both sides, and marks that only screens set.
class Friendship {
public:
    /// When the player last sent a gift, and when the friend did.
    uint32_t getPresentTs() const { return m_presentTs; }
    void setPresentTs(uint32_t time) { m_presentTs = time; }
    uint32_t getReceiveTs() const { return m_receiveTs; }
    uint32_t getAssociateTs() const { return m_associateTs; }
    /// 0 until the friend's gift has been taken.
    uint32_t getGiftState() const { return m_giftState; }
    void takeGift() { m_giftState = 1; }

    bool hasSentToday() const;
    bool hasReceivedToday() const;
    bool isGiftWaiting() const { return m_giftState == 0 && hasReceivedToday(); }

    bool getFate() const { return m_isFate; }
    void setFate(bool isFate) { m_isFate = isFate; }
    bool getDup() const { return m_isDup; }
    void setDup(bool isDup) { m_isDup = isDup; }
    bool getRanout() const { return m_isRanout; }
    void setRanout(bool isRanout) { m_isRanout = isRanout; }
    bool getNew() const { return m_isNew; }
    void setNew(bool isNew) { m_isNew = isNew; }

protected:
    /// Takes the members that the object has; their names begin with the prefix.
    void loadGifts(JsonView data, const std::string& prefix);

private:
    uint32_t m_presentTs = 0, m_receiveTs = 0, m_associateTs = 0, m_giftState = 0;
    bool m_isFate = false, m_isDup = false, m_isRanout = false, m_isNew = false;
};

/// How the player and a friend stand with today's gifts.
enum GiftState : uint32_t { kGiftNone = 0, kGiftWaiting = 1, kGiftSent = 2, kGiftToReturn = 3 };

/// A friend. Posts "friend_info_refresh".
class FriendInfo : public FriendBasic, public Friendship {
public:
    static FriendInfo* create() { return eng::create<FriendInfo>(); }
    void load(JsonView data);
};

/// The first of the players who has that id, or null.
template <class Player>
Player* findPlayer(const eng::Array* players, uint32_t id) {
    return players->find<Player>([=](auto* player) { return player->getFriendID() == id; });
}

/// The caller's list without its contents, or a new one for null.
inline eng::Array* emptied(eng::Array* list) {
    if (!list) return eng::Array::create();
    list->clear();
    return list;
}

/// Fills the list anew with a record for each of the server's objects.
template <class Player>
void loadPlayers(eng::Array* players, JsonView objects) {
    players->clear();
    for (JsonView data : objects) players->add(createRecord<Player>(data));
}

}  // namespace partner
