#pragma once

#include "model/ValueObjcet.h"
#include "model/warrior/WarriorTypes.h"
#include "utils/Json.h"

namespace formation {
class PositionInfo;
}

namespace warrior {

class LevelTable;

/// What a warrior and a pet have in common. Posts "update warriorInfo" when it has changed.
///
/// The properties that it stores come from its row, level, promotion and training. The final ones add what
/// the player's other belongings give; they are worked out at each call.
class UnitCurInfo : public ValueObjcet {
public:
    /// The key of its row in the tables.
    uint32_t getWid() const { return m_wid; }
    uint16_t getWarriorLv() const { return m_level; }
    /// All that it has earned, since level 1.
    uint32_t getWarriorExp() const { return m_exp; }
    /// How often it was promoted.
    uint8_t getWarriorUpLv() const { return m_upLevel; }
    uint32_t getHp() const { return m_hp; }
    uint32_t getAttack() const { return m_attack; }
    uint32_t getDefence() const { return m_defence; }
    /// The parts of those three that come from training.
    uint32_t getHpAdd() const { return m_hpAdd; }
    uint32_t getAttackAdd() const { return m_attackAdd; }
    uint32_t getDefenceAdd() const { return m_defenceAdd; }

    /// It has the highest level that the player's level allows.
    bool checkLevelLimit() const;
    /// It has the highest level of the game.
    bool checkLevelMax() const;
    uint32_t getNextLv() const { return checkLevelLimit() ? m_level : m_level + 1u; }
    /// The properties at a promotion level, in percent of those without promotion.
    float getUpPercent(int8_t upLevel) const { return float((1 + upLevel * kPromotionRate) * 100); }
    float getUpPercentCurrentLv() const { return getUpPercent(int8_t(m_upLevel)); }
    float getUpPercentNextLv() const { return getUpPercent(int8_t(m_upLevel + 1)); }

    /// Renews the stored properties.
    virtual void computeWarriorProps() = 0;
    /// Without a position, the one where it stands counts.
    virtual uint32_t computeWarriorFinalProps(WarriorPropType type,
                                              formation::PositionInfo* position = nullptr) const = 0;
    uint32_t computeWarriorForce(formation::PositionInfo* position = nullptr) const {
        return computeWarriorFinalProps(kPropTypeAll, position);
    }
    /// The final property that the next promotion would give.
    virtual uint32_t computeNextUpLevelWarriorProps(WarriorPropType type);

    /// Observers hear of it after the delay. The limit of the player's level does not apply, and the list is
    /// not sorted again.
    void addExp(int32_t exp, float delay = 0, bool* levelledUp = nullptr);
    /// What `addExp` changes. A preview that the server refuses is undone with what was kept before it.
    struct Growth {
        uint32_t exp;
        uint16_t level;
    };
    Growth getGrowth() const { return {m_exp, m_level}; }
    void restoreGrowth(Growth growth);
    void addUpLevel();
    /// Back to level 1 without training; the promotions stay.
    virtual void resetWarriorCurInfo();

protected:
    struct LevelColumn {
        const LevelTable& table;
        int grade;
    };
    virtual LevelColumn levelColumn() const = 0;
    /// The level or the promotion level has changed.
    virtual void onGrown() { computeWarriorProps(); }
    /// The members that warriors and pets have under the same names.
    void loadTraining(JsonView object);
    /// Stores these with the training added.
    void storeProps(uint32_t hp, uint32_t attack, uint32_t defence);
    /// Attack, defence or life as stored; for any other type, the fight of those with that speed.
    uint32_t storedProp(WarriorPropType type, uint32_t speed) const;

    uint32_t m_wid = 0, m_exp = 0;
    uint16_t m_level = 1;
    uint8_t m_upLevel = 0;
    uint32_t m_hp = 0, m_attack = 0, m_defence = 0;
    uint32_t m_hpAdd = 0, m_attackAdd = 0, m_defenceAdd = 0;
};

}  // namespace warrior
