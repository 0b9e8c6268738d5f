#pragma once

#include "model/ValueObjcet.h"
#include "model/warrior/WarriorTypes.h"

namespace warrior {

/// The properties at level 1, and what each further level adds to them.
struct BasicValues {
    /// From six columns in the order of the fields.
    static BasicValues read(const TableRow& row, size_t firstColumn);

    uint32_t hp = 0;
    float hpAdd = 0;
    uint32_t attack = 0;
    float attackAdd = 0;
    uint32_t defence = 0;
    float defenceAdd = 0;
    uint32_t speed = 0;
};

/// What the tables say of warriors and pets alike.
class UnitBaseInfo : public ValueObjcet {
public:
    uint32_t getWarriorId() const { return m_id; }
    const std::string& getWarriorName() const { return m_name; }
    WarriorGrade getColorGrade() const { return m_colorGrade; }
    uint32_t getBasicHp() const { return m_basic.hp; }
    float getBasicHpAdd() const { return m_basic.hpAdd; }
    uint32_t getBasicAttack() const { return m_basic.attack; }
    float getBasicAttackAdd() const { return m_basic.attackAdd; }
    uint32_t getBasicDefence() const { return m_basic.defence; }
    float getBasicDefenceAdd() const { return m_basic.defenceAdd; }

protected:
    uint32_t m_id = 0;
    std::string m_name;
    WarriorGrade m_colorGrade{};
    BasicValues m_basic;
};

/// A warrior as the tables describe it. A dress may replace its basic values and its skill; the defaults stay
/// those of the table.
class WarriorBaseInfo : public UnitBaseInfo {
public:
    static WarriorBaseInfo* create() { return eng::create<WarriorBaseInfo>(); }
    void load(const TableRow& row);

    const std::string& getWarriorDesc() const { return m_desc; }
    /// Finer than the colour grade; picks the grade row and the column of the level table.
    uint8_t getRealGrade() const { return m_realGrade; }
    uint32_t getBasicSpeed() const { return m_basic.speed; }
    /// A `WarriorLocationType`.
    uint32_t getLocation() const { return m_location; }
    uint32_t getSkillId() const { return m_skillId; }
    uint32_t getSpSkillId() const { return m_spSkillId; }
    bool getShowInEquipFate() const { return m_showInEquipFate; }
    /// Its `FateInfo`s in the order of their table.
    eng::Array* getFateArray() const { return m_fates; }
    uint32_t getQuality() const { return m_quality; }
    /// Seconds from the start of its attack to the damage.
    float getUnitAttackDmgDelay() const { return m_attackDamageDelay; }
    /// Another figure to show, in general and in dialogs; 0 for none.
    uint32_t getFlipRes() const { return m_flipRes; }
    uint32_t getFlipDialogRes() const { return m_flipDialogRes; }
    /// The figure of the warrior's own, 0 when it has none.
    uint32_t getResId() const { return hasResId ? resId : 0; }

    uint32_t getDefaultBasicHp() const { return m_default.hp; }
    void setDefaultBasicHp(uint32_t hp) { m_default.hp = hp; }
    float getDefaultBasicHpAdd() const { return m_default.hpAdd; }
    void setDefaultBasicHpAdd(float grow) { m_default.hpAdd = grow; }
    uint32_t getDefaultBasicAttack() const { return m_default.attack; }
    void setDefaultBasicAttack(uint32_t attack) { m_default.attack = attack; }
    float getDefaultBasicAttackAdd() const { return m_default.attackAdd; }
    void setDefaultBasicAttackAdd(float grow) { m_default.attackAdd = grow; }
    uint32_t getDefaultBasicDefence() const { return m_default.defence; }
    void setDefaultBasicDefence(uint32_t defence) { m_default.defence = defence; }
    float getDefaultBasicDefenceAdd() const { return m_default.defenceAdd; }
    void setDefaultBasicDefenceAdd(float grow) { m_default.defenceAdd = grow; }
    uint32_t getDefaultBasicSpeed() const { return m_default.speed; }
    void setDefaultBasicSpeed(uint32_t speed) { m_default.speed = speed; }
    uint32_t getDefaultSkillId() const { return m_defaultSkillId; }
    void setDefaultSkillId(uint32_t skillId) { m_defaultSkillId = skillId; }

    void setBasicValues(const BasicValues& values) { m_basic = values; }
    void setSkillId(uint32_t skillId) { m_skillId = skillId; }
    /// Undoes those two.
    void restoreDefaults();

    bool hasResId = false;
    uint32_t resId = 0;

private:
    std::string m_desc;
    uint8_t m_realGrade = 0;
    BasicValues m_default;
    uint32_t m_location = 0, m_skillId = 0, m_defaultSkillId = 0, m_spSkillId = 0, m_quality = 0;
    uint32_t m_flipRes = 0, m_flipDialogRes = 0;
    bool m_showInEquipFate = false;
    float m_attackDamageDelay = 0;
    eng::Ref<eng::Array> m_fates = eng::Array::create();
};

/// A kind of pet as the tables describe it.
class PetBaseInfo : public UnitBaseInfo {
public:
    static PetBaseInfo* create() { return eng::create<PetBaseInfo>(); }
    void load(const TableRow& row);

    /// The first talent is always active, the second one once the pet is upgraded.
    uint32_t getTalentId() const { return m_talentId; }
    uint32_t getTalentId1() const { return m_upgradedTalentId; }
    /// The kinds of equipment that it can wear: three `eng::Integer`s, 0 for none.
    eng::Array* getEquipTypeArray() const { return m_equipTypes; }

private:
    uint32_t m_talentId = 0, m_upgradedTalentId = 0;
    eng::Ref<eng::Array> m_equipTypes = eng::Array::create();
};

}  // namespace warrior
