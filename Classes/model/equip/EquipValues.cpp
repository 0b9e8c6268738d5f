/*
 * Computes a piece's value in one property, its fight value, the suit level of a wearer and the
 * progress of refining. A value joins a part from the tables, which depends on level, refine level
 * and stars, with the washed lines; comparing pieces and the fight value build on that sum.
 * Nothing here changes a piece.
 */
#include <algorithm>
#include <cmath>

#include "core/Log.h"
#include "model/ConfigModel.h"
#include "model/avatar/AvatarPropertyInfo.h"
#include "model/equip/EquipModel.h"
#include "utils/Saturate.h"

// The server computes the same numbers: the order and the precision of every step matter.

using namespace equip;

namespace {

float refineFactor(uint32_t refineLevel) {
    // fma rounds once, where a separate product and sum could round twice and differ in the last
    // bit. Level 10 gives 1.25.
    return std::fma(0.025f, float(refineLevel), 1.0f);
}

float washedPart(const EquipCurInfo& piece, EquipPropType kind) {
    // A line stores its property plus one. Each line loses its fraction before it is added, so 1.9
    // and 1.9 give 2, not 3.
    float sum = 0;
    if (auto lines = piece.getWashProperty())
        for (auto line : lines->each<avatar::AvatarPropertyInfo>())
            if (line && line->getPropertyType() == kind + 1) sum += std::trunc(line->getFloatValue());
    return sum;
}

}  // namespace

float EquipModel::computeEquipInfo(const EquipCurInfo* piece, EquipPropType kind, bool nextLevel,
                                   uint32_t level, bool nextRefine) const {
    if (!piece || !piece->getBaseInfo()) return 0;
    // Level 0 stands for the piece's own level, plus one with nextLevel. A level that is given is
    // used as it is, and nextLevel is ignored.
    if (level == 0) level = piece->getLevel() + nextLevel;
    return computeTablePart(*piece, kind, level, piece->getRefineLevel() + nextRefine) +
           washedPart(*piece, kind);
}

float EquipModel::computeTablePart(const EquipCurInfo& piece, EquipPropType kind, uint32_t level,
                                   uint32_t refineLevel) const {
    auto& base = *piece.getBaseInfo();
    EquipType type = base.getEquipType();
    if (hasOneProperty(type) && kind != propertyOf(type)) return 0;

    float value = float(base.getProperty(kind));
    if (value != 0) {
        // Growth starts at level 2; max keeps level 0 from wrapping round in unsigned arithmetic.
        value += float(std::max(level, 1u) - 1) * configFloat("equip_grow_ratio") * base.getGrow();
        // Refining scales attack, defence and hp only: a grown value of 120 becomes 150 at refine
        // level 10. The flat refine and star parts are added afterwards and stay unscaled.
        if (kind <= kEquipPropHp) value *= refineFactor(refineLevel);
    }
    return value + float(base.getRefineRate1() * refineLevel) +
           computeEquipUpStarPro(type, piece.getStar(), base.getQuality());
}

float EquipModel::computeEquipInfo(const EquipCurInfo* piece) const {
    return computeEquipInfo(piece, getEquipPropType(piece));
}

bool EquipModel::compareProperty(const EquipCurInfo* a, const EquipCurInfo* b) const {
    return computeEquipInfo(a) > computeEquipInfo(b);
}

EquipPropType EquipModel::getEquipPropType(const EquipCurInfo* piece) const {
    if (!piece || !(hasOneProperty(piece->getEquipType()) || piece->isTreasure())) {
        eng::log("error type");
        return kEquipPropAttack;
    }
    EquipPropType kind = piece->getBaseInfo()->getPropertyType();
    return kind == kEquipPropTotal ? kEquipPropAttack : kind;
}

EquipPropType EquipModel::getEquipPropType(const EquipCurInfo* piece, std::string& unit) const {
    EquipPropType kind = getEquipPropType(piece);
    if (!unit.empty()) unit = kind > kEquipPropSpeed ? "%" : "";
    return kind;
}

uint32_t EquipModel::computeEquipFight(const EquipCurInfo* piece) const {
    // The weights are for attack, defence, hp and speed. The other kinds get 0 and add no fight
    // value. An attack of 100 counts 51.
    constexpr float kWeights[kEquipPropTotal] = {0.51f, 1.71f, 0.15f, 0.1f};
    EquipPropType kind = getEquipPropType(piece);
    return eng::toUnsigned(float(eng::toUnsigned(computeEquipInfo(piece, kind))) * kWeights[kind]);
}

uint32_t EquipModel::getEquipSuitLevel(uint32_t positionId) const {
    if (!getEquipedEquipByIdAndType(positionId, kEquipTypeTreasure)) return 0;
    // The treasure has to be worn, but its level does not count. Levels 34, 28 and 41 give 28 / 10
    // = 2.
    uint16_t lowest = UINT16_MAX;
    for (auto type : {kEquipTypeWeapon, kEquipTypeArmor, kEquipTypeOrnament}) {
        auto piece = getEquipedEquipByIdAndType(positionId, type);
        if (!piece) return 0;
        lowest = std::min(lowest, piece->getLevel());
    }
    return lowest / kLevelsPerStep;
}

float EquipModel::computeEquipUpStarPro(EquipType type, uint32_t star, uint32_t quality, bool breach,
                                        uint32_t breachCount) const {
    constexpr size_t kStarsPerBreach = 3;
    // For a breach the star argument is ignored: breach 2 reads the row of star 6.
    auto row = getUpStarRow(type, breach ? breachCount * kStarsPerBreach : star);
    return row ? row->getValue(quality, breach) : 0;
}

int EquipModel::getEquipUpStarPro(EquipType type, uint32_t star, bool breach) const {
    auto row = getUpStarRow(type, star);
    return row ? int((breach ? row->getBreachType() : row->getStarType()) - 1) : 1;
}

float EquipModel::getEquipRefineExpPercent(const EquipCurInfo* piece) const {
    if (!piece) return 0;
    uint32_t level = piece->getRefineLevel();
    if (level >= getRefineMaxLevel()) return 1;
    auto next = getRefineExpInfo(level + 1);
    if (!next) return 0;

    auto reached = level ? getRefineExpInfo(level) : nullptr;
    // Experience is a running total, so progress lies between two thresholds: with 100 and 300, a
    // total of 150 gives 50 / 200 = 0.25.
    float start = reached ? float(reached->getExp(piece->getEquipGrade())) : 0;
    float span = float(next->getExp(piece->getEquipGrade())) - start;
    float gained = float(piece->getRefineExp()) - start;
    if (span == 0) return gained > 0 ? 1 : 0;

    float share = gained / span;
    if (share < 0 || share > 1) eng::log("EquipModel::getEquipRefineExpPercent %f", share);
    return std::clamp(share, 0.0f, 1.0f);
}

// Walks the rows, which must rise, to the first threshold above the total. With 100, 300 and 600,
// a total of 350 leaves 50. At the highest level the answer is the width of the last step.
uint32_t EquipModel::getEquipRefineCurExp(uint32_t exp, EquipGrade grade) const {
    uint32_t reached = 0;
    for (auto row : m_refineLevels->each<EquipRefineExpInfo>()) {
        uint32_t needed = row->getExp(grade);
        if (needed > exp) return exp - reached;
        if (row->getLevel() == getRefineMaxLevel()) return excess(needed, reached);
        reached = needed;
    }
    return 0;
}

uint16_t EquipModel::getRefineLevelByExpGrade(uint32_t exp, EquipGrade grade) const {
    for (auto row : m_refineLevels->each<EquipRefineExpInfo>()) {
        uint32_t needed = row->getExp(grade);
        // This threshold is not reached yet, so the level before it holds; max keeps a row of
        // level 0 from giving -1.
        if (needed > exp) return uint16_t(std::max(row->getLevel() - 1, 0));
        if (needed == exp || row->getLevel() == getRefineMaxLevel()) return row->getLevel();
    }
    return 0;
}

float EquipModel::getRefineAdditionByLevel(uint32_t refineLevel) const {
    return refineFactor(refineLevel) * 100;
}
