#pragma once

#include "model/ValueObjcet.h"
#include "utils/Json.h"

namespace avatar {

/// A dress as the table describes it.
class AvatarBaseInfo : public ValueObjcet {
public:
    static AvatarBaseInfo* create() { return eng::create<AvatarBaseInfo>(); }
    void load(const TableRow& row);

    uint32_t getId() const { return m_id; }
    const std::string& getName() const { return m_name; }
    const std::string& getDesc() const { return m_desc; }
    uint32_t getWarriorId() const { return m_warriorId; }
    /// The figure of the dressed warrior.
    uint32_t getResId() const { return m_id * 1000; }
    /// The bonus code, or 0.
    uint32_t getDressType() const { return m_dressType; }
    uint32_t getDressValue() const { return m_dressValue; }
    uint32_t getDressMark() const { return m_dressMark; }
    uint32_t getDressGrade() const { return m_dressGrade; }
    /// 0 leaves the warrior's own skill.
    uint32_t getDressSkillId() const { return m_skillId; }

    /// The values below take the place of the warrior's.
    bool getIsChangeBasicData() const { return m_changesBasicData; }
    uint32_t getBasicHp() const { return m_hp; }
    float getBasicHpAdd() const { return m_hpGrowth; }
    uint32_t getBasicAttack() const { return m_attack; }
    float getBasicAttackAdd() const { return m_attackGrowth; }
    uint32_t getBasicDefence() const { return m_defence; }
    float getBasicDefenceAdd() const { return m_defenceGrowth; }
    uint32_t getBasicSpeed() const { return m_speed; }

    /// As of the last `AvatarModel::findAvatarInfoForWarrior`.
    bool getIsOwn() const { return m_isOwn; }
    void setIsOwn(bool isOwn) { m_isOwn = isOwn; }

private:
    std::string m_name, m_desc;
    uint32_t m_id = 0, m_warriorId = 0, m_dressType = 0, m_dressValue = 0, m_dressMark = 0, m_dressGrade = 0;
    uint32_t m_skillId = 0, m_hp = 0, m_attack = 0, m_defence = 0, m_speed = 0;
    float m_hpGrowth = 0, m_attackGrowth = 0, m_defenceGrowth = 0;
    bool m_changesBasicData = false, m_isOwn = false;
};

/// A dress that the player owns.
class AvatarInfo : public ValueObjcet {
public:
    static AvatarInfo* create() { return eng::create<AvatarInfo>(); }
    static AvatarInfo* create(uint32_t dressId);
    void parseInfo(JsonView dress);

    uint32_t getId() const { return m_id; }
    uint32_t getLevel() const { return m_level; }
    /// Null for a dress that the table lacks.
    AvatarBaseInfo* getBaseInfo() const { return m_base; }

private:
    uint32_t m_id = 0, m_level = 1;
    eng::Ref<AvatarBaseInfo> m_base;
};

}  // namespace avatar
