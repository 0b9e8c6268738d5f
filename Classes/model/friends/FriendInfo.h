#pragma once

#include "model/partner/FriendInfo.h"

namespace warrior {
class WarriorCurInfo;
}

namespace friends {

/// A warrior as the dungeon shows it: a friend's, or one of the player's.
class FriendWarrior : public ValueObjcet {
public:
    /// Null for none. Its fight stays 0.
    static FriendWarrior* create(const warrior::WarriorCurInfo* warrior);
    void load(JsonView data);

    uint32_t getWID() const { return m_wid; }
    uint32_t getUpLevel() const { return m_upLevel; }
    uint32_t getSkillLevel() const { return m_skillLevel; }
    uint32_t getFight() const { return m_fight; }
    /// The number of its pictures, dressed as it is.
    uint32_t getAvatarID() const;

protected:
    uint32_t m_wid = 0, m_upLevel = 0, m_skillLevel = 0, m_fight = 0, m_dressId = 0;
};

/// Another player, with their leader. Only scripts post "friends_basic_refresh".
class FriendBasic : public ValueObjcet {
public:
    /// Also reads a player in the form that the friend screen gets.
    void load(JsonView data);

    uint32_t getFriendID() const { return m_id; }
    const std::string& getName() const { return m_name; }
    uint32_t getLevel() const { return m_level; }
    uint32_t getLeaderID() const { return m_leaderId; }
    uint32_t getAvatarID() const;
    bool getHasRequested() const { return m_hasRequested; }

private:
    std::string m_name;
    uint32_t m_id = 0, m_level = 0, m_leaderId = 0, m_leaderDressId = 0;
    bool m_hasRequested = false;
};

/// A friend, with the warriors that they lend. Posts "friends_status_refresh".
class FriendInfo : public FriendBasic, public partner::Friendship {
public:
    void load(JsonView data);

    // Null when they have none there.
    FriendWarrior* getWarriorFront() const { return m_front; }
    FriendWarrior* getWarriorBack() const { return m_back; }
    FriendWarrior* getWarriorAtIndex(uint32_t index) const { return index % 2 ? m_front : m_back; }

private:
    eng::Ref<FriendWarrior> m_front, m_back;
};

}  // namespace friends
