/*
 * Fills the skill records from table rows and computes the ratios that grow with the level. The
 * columns are read by position, and some are passed over, so a change in the table's layout has to
 * be followed here.
 */
#include "model/skill/Skill.h"

#include <cmath>

#include "core/Format.h"
#include "utils/SystemUtil.h"

namespace skill {

void Skill::load(const TableRow& row) {
    sid = row[0];
    name = row[1];
    grade = row[2];
    type = row[4];
    desc = row[5];
    wid1 = row[6];
    wid2 = row[7];
    wid3 = row[8];
    trigger_probability = row[9];
    zone = row[10];
    attackRatio = row[13];
    have_resource = row[15];
    story = row[16];
    m_bHighQuality = row[17].value<int>() == 1;
    m_resId = row[18];
    m_ratioGrowth = row[19];
    m_skillFlip = row[20];
    m_hitFlip = row[21];
}

float Skill::getAttackRatio(uint32_t level) const {
    // The test for 0 keeps the unsigned subtraction from wrapping. With a base of 1.5 and a growth
    // of 0.1, level 3 gives 1.7 for an ordinary skill and 1.8 for a joint one.
    uint32_t steps = isSpecial() || level == 0 ? level : level - 1;
    return std::fma(m_ratioGrowth, float(steps), attackRatio);
}

float Skill::getForceRatio(uint32_t level) const {
    // The server computes the same; which steps are in single and which in double precision matters.
    constexpr float kWeight = 0.4f;
    // Subtracting after the conversion makes level 0 give -1 instead of a huge unsigned number.
    float steps = float(level) - 1;
    auto ratio = [&](float growth, double base) {
        // The growth is summed in single precision and only then widened. Blue at level 1 gives
        // (1.59 - 1) * 0.4, about 0.236.
        return float((double(1 + growth * steps) * base - 1) * double(kWeight));
    };
    switch (grade) {
        case kSkillGradeBlue:
            return ratio(0.0375f, 1.59);
        case kSkillGradePurple:
            return ratio(0.0375f, 1.78);
        case kSkillGradeRed:
            // Stays in single precision throughout, so it cannot go through the lambda. Level 11
            // gives (1.5 * 2 - 1) * 0.4, which is 0.8.
            return ((1 + 0.05f * steps) * 2 - 1) * kWeight;
        default:
            return ratio(0.0325f, 1.42);
    }
}

const std::string& Skill::getSkeletonName() const {
    // Built on the first call and kept, so the record must be loaded before.
    if (m_skeletonName.empty()) m_skeletonName = eng::format("SKILL_%d", getResId());
    return m_skeletonName;
}

bool Skill::getHighQuality() const {
    return SystemUtil::isNBDevice() || m_bHighQuality;
}

void SkillUpInfo::load(const TableRow& row) {
    grade = row[0];
    lv = row[1];
    exp = row[2];
}

void SkillColorConfig::load(const TableRow& row) {
    top = eng::toColor(row[1]);
    bottom = eng::toColor(row[2]);
    color = eng::toColor(row[3]);
}

void SkillZoneInfo::load(const TableRow& row) {
    zid = row[0];
    desc = row[1];
}

}  // namespace skill
