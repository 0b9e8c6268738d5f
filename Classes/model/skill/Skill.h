#pragma once

#include <array>
#include <string>

#include "core/Geometry.h"
#include "model/ValueObjcet.h"

namespace skill {

enum SkillGrade : uint32_t {
    kSkillGradeWhite,
    kSkillGradeGreen,
    kSkillGradeBlue,
    kSkillGradePurple,
    kSkillGradeRed
};
enum SkillType : uint32_t { kSkillDmg, kSkillHeal, kSkillTypes };

/// A skill as the tables describe it.
class Skill : public ValueObjcet {
public:
    static Skill* create() { return eng::create<Skill>(); }
    void load(const TableRow& row);

    uint32_t getSid() const { return sid; }
    const std::string& getSkillName() const { return name; }
    /// A joint skill, which needs its partners.
    bool isSpecial() const { return wid1 || wid2 || wid3; }
    /// The warriors of a joint skill; 0 stands for none.
    std::array<uint32_t, 3> getPartners() const { return {wid1, wid2, wid3}; }

    /// The share of the attack that is dealt. Levels of joint skills count from 0, the others from 1.
    float getAttackRatio(uint32_t level) const;
    /// The skill's share in the fight value.
    float getForceRatio(uint32_t level) const;

    /// The number of the battle animation of its own, 0 when it has none.
    uint32_t getResId() const { return have_resource ? m_resId : 0; }
    const std::string& getSkeletonName() const;
    /// Whether the animation is played in full detail.
    bool getHighQuality() const;
    uint8_t getSkillFlip() const { return m_skillFlip; }
    uint8_t getHitFlip() const { return m_hitFlip; }

    uint32_t sid = 0, grade = 0, type = 0;
    std::string name, desc, story, trigger_probability;
    uint32_t wid1 = 0, wid2 = 0, wid3 = 0;
    uint8_t zone = 0;
    float attackRatio = 0;
    bool have_resource = false, m_bHighQuality = false;

private:
    float m_ratioGrowth = 0;
    uint8_t m_skillFlip = 0, m_hitFlip = 0;
    uint32_t m_resId = 0;
    mutable std::string m_skeletonName;
};

/// The total experience that skills of a grade need for a level.
class SkillUpInfo : public ValueObjcet {
public:
    static SkillUpInfo* create() { return eng::create<SkillUpInfo>(); }
    void load(const TableRow& row);

    uint32_t grade = 0, exp = 0;
    uint16_t lv = 0;
};

/// The colours of a grade: the two ends of the name in a battle, and the name in lists.
class SkillColorConfig : public ValueObjcet {
public:
    static SkillColorConfig* create() { return eng::create<SkillColorConfig>(); }
    void load(const TableRow& row);

    eng::Color3 top{0, 0, 0}, bottom{0, 0, 0}, color{0, 0, 0};
};

/// Whom a skill reaches.
class SkillZoneInfo : public ValueObjcet {
public:
    static SkillZoneInfo* create() { return eng::create<SkillZoneInfo>(); }
    void load(const TableRow& row);

    uint8_t zid = 0;
    std::string desc;
};

}  // namespace skill
