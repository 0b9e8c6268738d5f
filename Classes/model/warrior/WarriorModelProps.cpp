/*
 * Computes the properties and the force of warriors and pets, and tells which fates are active. A
 * basic value grows with the level in atLevel, takes in talents where they apply, and is then
 * scaled by promotion and reincarnation in promoted. Fates are checked against the current line-up
 * and the equipment worn there, so the result of checkFateActivated holds only until either
 * changes.
 */
#include <algorithm>
#include <cmath>

#include "model/equip/EquipModel.h"
#include "model/formation/FormationModel.h"
#include "model/warrior/WarriorModel.h"
#include "utils/Saturate.h"

using namespace warrior;

namespace {

// Replaces what the caller's array held, so results of several calls do not add up.
template <class Test>
void listFates(const eng::Dictionary& all, eng::Array* fates, Test test) {
    if (!fates) return;
    fates->clear();
    for (auto fate : all.each<FateInfo>())
        if (test(*fate)) fates->add(fate);
}

/// What the pet of its position wears counts too.
bool wears(uint32_t warriorId, uint32_t equipId) {
    // Equipment belongs to the position, so a warrior outside the line-up wears nothing.
    auto position = lineUp()->getPositionInfoByWid(warriorId);
    if (!position) return false;
    for (auto piece : equips()->getAllEquipedsById(position->iId)->each<equip::EquipCurInfo>())
        if (piece->getEquipId() == equipId) return true;
    return false;
}

// The basic value is that of level 1: basic 100 with grow 5 gives 145 at level 10. Level 0 counts
// as 1, since 0 - 1 would wrap to a huge unsigned number.
float atLevel(uint32_t basic, float grow, uint32_t level) {
    return std::fma(grow, float(level ? level - 1 : 0), float(basic));
}

/// The whole is 1, or more after a reincarnation.
uint32_t promoted(float value, uint8_t upLevel, float whole = 1) {
    return eng::toUnsigned(float(value * (upLevel * kPromotionRate + whole)));
}

}  // namespace

// --- fates ---

void WarriorModel::getWarriorFatesByWID(uint32_t warriorId, eng::Array* fates) const {
    listFates(m_fateDic, fates, [&](FateInfo& fate) { return fate.warriorId == warriorId; });
}

void WarriorModel::getWarriorFatesByWIDAndEquipId(uint32_t warriorId, uint32_t equipId,
                                                  eng::Array* fates) const {
    listFates(m_fateDic, fates,
              [&](FateInfo& fate) { return fate.warriorId == warriorId && fate.equipId == equipId; });
}

void WarriorModel::getWarriorFatesByEquipId(uint32_t equipId, eng::Array* fates) const {
    listFates(m_fateDic, fates, [&](FateInfo& fate) { return fate.equipId == equipId; });
}

bool WarriorModel::checkFateActivated(const FateInfo* fate) const {
    if (!fate || !isWarriorPlaced(fate->warriorId)) return false;
    if (fate->fateType == kFateTypeEquip) return wears(fate->warriorId, fate->equipId);
    // Looks for a partner who is not placed; the fate is active when none is found, so one without
    // partners needs only its owner.
    auto isMissing = [&](eng::Integer* partner) { return !isWarriorPlaced(partner->getUnsigned()); };
    return fate->fateType == kFateTypeWarrior && !fate->partnerIds->find<eng::Integer>(isMissing);
}

// --- talents ---

TalentInfo* WarriorModel::getTalentInfoById(uint32_t talentId) const {
    return m_talentDic.get<TalentInfo>(int32_t(talentId));
}

eng::Dictionary* WarriorModel::getWarriorTalentsDic(uint32_t warriorId) const {
    auto talents = m_warriorTalents.find(warriorId);
    return talents == m_warriorTalents.end() ? nullptr : talents->second.idsByUpLevel.get();
}

// --- properties ---

uint32_t WarriorModel::computeBasicAddProps(uint32_t warriorId, uint32_t, uint32_t basic, float grow,
                                            uint32_t level, uint8_t upLevel, WarriorTalentType type,
                                            uint32_t reborn) const {
    int64_t talents = 0;
    forEachUnlockedTalent(warriorId, upLevel, [&](const TalentInfo& talent) {
        if (talent.talentType == type) talents += talent.talentValue;
    });
    // Speed ignores level, growth and promotion, and its talents count only after a reincarnation:
    // basic 100 with talents of 8 is 108 then, and 100 before.
    if (type == kTalentTypeSpeed) return reborn ? saturate(basic + talents) : basic;

    float value = atLevel(basic, grow, level);
    if (type == kTalentTypeHP || type == kTalentTypeAttack || type == kTalentTypeDefence)
        value += float(talents);
    // The increase is a share on top of the whole: 0.2 makes it 1.2, to which the promotion part
    // is added rather than multiplied.
    return promoted(value, upLevel, reborn ? getRebornIncrease(warriorId) + 1 : 1);
}

/// Green warriors gain as much as blue ones, and deep red ones no more than red ones.
float WarriorModel::getRebornIncrease(uint32_t warriorId) const {
    auto base = getWarriorBaseByWID(warriorId);
    WarriorGrade grade =
        base ? std::clamp(base->getColorGrade(), kWarGradeBlue, kWarGradeRed) : kWarGradeBlue;
    // The clamp keeps the index inside the array, whose first entry is for blue.
    return m_rebornIncrease[size_t(grade - kWarGradeBlue)];
}

// Pets get neither talents nor a reincarnation increase.
uint32_t WarriorModel::computePetBasicAddProps(uint32_t, uint32_t basic, float grow, uint32_t level,
                                               uint8_t upLevel, WarriorTalentType) const {
    return promoted(atLevel(basic, grow, level), upLevel);
}

// The last four values have no effect. Health 1000, attack 100, defence 100 and speed 50 come to
// about 150 + 51 + 171 + 5 = 377.
uint32_t WarriorModel::computeWarriorForce(float hp, float attack, float defence, float speed, float, float,
                                           float, float) const {
    float fight = attack * 0.51f;
    fight = std::fma(hp, 0.15f, fight);
    fight = std::fma(defence, 1.71f, fight);
    return eng::toUnsigned(std::fma(speed, 0.1f, fight));
}
