#pragma once

#include <set>

#include "model/TodayCount.h"
#include "model/friends/FriendInfo.h"

namespace friends {

/// A warrior in the midst of a run.
class DungeonWarrior : public FriendWarrior {
public:
    void load(JsonView data);

    uint32_t getPosition() const { return m_position; }
    uint32_t getLevel() const { return m_level; }
    uint32_t getHP() const { return m_hp; }
    uint32_t getMaxHP() const { return m_maxHp; }

    // The items that the player has chosen for it before the next battle.
    bool getRevival() const { return m_revival; }
    void setRevival(bool isChosen) { m_revival = isChosen; }
    bool getEnhance() const { return m_enhance; }
    void setEnhance(bool isChosen) { m_enhance = isChosen; }
    bool getRecover() const { return m_recover; }
    void setRecover(bool isChosen) { m_recover = isChosen; }
    /// That choice for the server; null when there is none.
    Json::Value getBuffJson() const;

private:
    uint32_t m_position = 0, m_level = 0, m_hp = 0, m_maxHp = 0;
    bool m_revival = false, m_enhance = false, m_recover = false;
};

/// How far the player has come in the friends' dungeon.
class Dungeon : public ValueObjcet {
public:
    void load(JsonView data);

    /// The chapter under way, or 0, and its stage, from 1.
    uint32_t getOngoingID() const { return m_ongoingId; }
    uint32_t getOngoingProgress() const { return m_ongoingProgress; }
    /// The `DungeonWarrior`s by position.
    eng::Dictionary* getWarriors() const { return m_warriors; }

    // Chapter ids, as `eng::Integer`s.
    eng::Array* getClearList() const { return m_cleared; }
    eng::Array* getTodayList() const { return m_doneToday; }
    /// The highest chapter ever reported as cleared.
    uint32_t getMaxClear() const { return m_maxClear; }
    /// Today's.
    uint32_t getResetCount() const { return m_resetCount; }
    void countReset() { m_resetCount = m_resetCount + 1; }

    // Who helps in the next battle: 0 and null for nobody.
    uint32_t getFriendID() const { return m_friendId; }
    void setFriendID(uint32_t id) { m_friendId = id; }
    FriendWarrior* getFriendWarrior() const { return m_friendWarrior; }
    void setFriendWarrior(FriendWarrior* warrior) { m_friendWarrior = warrior; }
    bool hasAssistedToday(uint32_t friendId) const { return m_assistants.contains(friendId); }

private:
    uint32_t m_ongoingId = 0, m_ongoingProgress = 0, m_friendId = 0, m_maxClear = 0;
    TodayCount m_resetCount;
    eng::Ref<eng::Array> m_cleared = eng::Array::create(), m_doneToday = eng::Array::create();
    eng::Ref<eng::Dictionary> m_warriors = eng::Dictionary::create();
    eng::Ref<FriendWarrior> m_friendWarrior;
    std::set<uint32_t> m_assistants;
};

}  // namespace friends
