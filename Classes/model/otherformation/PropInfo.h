#pragma once

#include "model/warrior/BaseInfo.h"
#include "utils/Json.h"

namespace otherFormation {

/// Another player's warrior, with its final properties.
class WarriorPropInfo : public ValueObjcet {
public:
    /// Null for a warrior that the tables lack.
    static WarriorPropInfo* create(uint32_t warriorId);
    // The server tells of it in two lists.
    void loadGrowth(JsonView warrior);
    void loadProperties(JsonView nature);
    /// For the warriors of robots, of which the server tells nothing.
    void computeAt(uint16_t level, uint32_t robotLevel);

    uint32_t getWid() const { return m_warriorId; }
    warrior::WarriorBaseInfo* getBaseInfo() const { return m_base; }
    uint32_t getGrade() const { return m_grade; }
    uint32_t getDressId() const { return m_dressId; }
    /// The id of its figure; 0 when that is the warrior's own.
    uint32_t getAvatarId() const;

    uint16_t getWarriorLv() const { return m_level; }
    uint32_t getWarriorExp() const { return m_exp; }
    uint16_t getWarriorUpLv() const { return m_upLevel; }
    uint16_t getSlv() const { return m_skillLevel; }
    uint32_t getSexp() const { return m_skillExp; }
    uint16_t getIsReincarnation() const { return m_reincarnation; }
    bool checkLevelLimit() const;

    uint32_t getHp() const { return m_hp; }
    uint32_t getAttack() const { return m_attack; }
    uint32_t getDefence() const { return m_defence; }
    uint32_t getSpeed() const { return m_speed; }
    uint32_t getBlock() const { return m_block; }
    uint32_t getCritical() const { return m_critical; }
    uint32_t getDodge() const { return m_dodge; }
    uint32_t getFight() const { return m_fight; }

private:
    eng::Ref<warrior::WarriorBaseInfo> m_base;
    uint32_t m_warriorId = 0, m_grade = 0, m_dressId = 0, m_exp = 0, m_skillExp = 0;
    uint16_t m_level = 1, m_upLevel = 0, m_skillLevel = 1, m_reincarnation = 0;
    uint32_t m_hp = 0, m_attack = 0, m_defence = 0, m_speed = 0;
    uint32_t m_block = 0, m_critical = 0, m_dodge = 0, m_fight = 0;
};

/// Another player's pet.
class PetPropInfo : public ValueObjcet {
public:
    /// What the object lacks stays as it is.
    void load(JsonView pet);

    /// The id of this pet, and that of its kind.
    uint32_t getNid() const { return m_id; }
    uint32_t getWid() const { return m_petId; }
    warrior::PetBaseInfo* getBaseInfo() const { return m_base; }

    uint16_t getWarriorLv() const { return m_level; }
    uint32_t getWarriorExp() const { return m_exp; }
    uint8_t getWarriorUpLv() const { return m_upLevel; }
    uint32_t getPetUpExp() const { return m_upExp; }
    bool checkLevelLimit() const;

    uint32_t getHp() const { return m_hp; }
    uint32_t getAttack() const { return m_attack; }
    uint32_t getDefence() const { return m_defence; }
    /// What training has added.
    uint32_t getHpAdd() const { return m_hpAdd; }
    uint32_t getAttackAdd() const { return m_attackAdd; }
    uint32_t getDefenceAdd() const { return m_defenceAdd; }

private:
    eng::Ref<warrior::PetBaseInfo> m_base;
    uint32_t m_id = 0, m_petId = 0, m_exp = 0, m_upExp = 0;
    uint16_t m_level = 1;
    uint8_t m_upLevel = 0;
    uint32_t m_hp = 0, m_attack = 0, m_defence = 0, m_hpAdd = 0, m_attackAdd = 0, m_defenceAdd = 0;
};

}  // namespace otherFormation
