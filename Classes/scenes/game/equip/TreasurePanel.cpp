/*
 * Turns a treasure's level, experience and grade into what a page shows, by looking figures up in
 * the refinery's tables, where the row is the level and the column the grade. The free functions
 * work out progress, reachable level and resistance without touching the screen, so they can also
 * be asked about experience or levels that the treasure does not have yet. `show` uses them for
 * its present state and leaves the level bonuses to `showBonuses`.
 */
#include "scenes/game/equip/TreasurePanel.h"

#include "model/burn/BurnModel.h"
#include "scenes/game/equip/LevelBonuses.h"

using namespace equip;

namespace {

constexpr uint32_t kLevelsPerBonus = 5;

eng::Array* rowOf(const eng::Dictionary* table, uint32_t level) {
    return table->get<eng::Array>(int32_t(level));
}

/// 0 for what the tables lack.
float valueAt(const eng::Dictionary* table, uint32_t level, EquipGrade grade) {
    const eng::Array* row = rowOf(table, level);
    // Grades count from 1 and columns from 0: grade 3 reads column 2.
    const auto value = row ? row->at<eng::Integer>(size_t(grade) - 1) : nullptr;
    return value ? float(value->getUnsigned()) : 0;
}

const eng::Dictionary* levels() {
    return refinery()->getTreasureLevel();
}

}  // namespace

float treasureProgress(const EquipCurInfo* treasure, uint32_t exp) {
    const uint32_t level = treasure->getLevel();
    if (!rowOf(levels(), level + 1)) return 0;
    const float reached = valueAt(levels(), level, treasure->getEquipGrade());
    // The table holds totals, not steps: with 100 for this level, 300 for the next and 150 earned,
    // the result is 50 / 200 = 0.25.
    const float needed = valueAt(levels(), level + 1, treasure->getEquipGrade()) - reached;
    return needed > 0 ? std::clamp((float(exp) - reached) / needed, 0.f, 1.f) : 0;
}

uint32_t treasureLevelFor(const EquipCurInfo* treasure, uint32_t exp) {
    uint32_t level = treasure->getLevel();
    // One large gain may pass several levels; the level limit or the table's end stops the climb.
    while (level < EquipCurInfo::kMaxTreasureLevel && rowOf(levels(), level + 1) &&
           float(exp) >= valueAt(levels(), level + 1, treasure->getEquipGrade()))
        ++level;
    return level;
}

std::string treasureResist(const EquipCurInfo* treasure, uint32_t level) {
    const eng::Dictionary* table = refinery()->getTreasureResistForLevel();
    return eng::format("+%d%s", int(valueAt(table, level, treasure->getEquipGrade())), "%");
}

void TreasurePanel::show(const EquipCurInfo* treasure) const {
    setLabel(m_pResist, treasureResist(treasure, treasure->getLevel()));
    showBonuses(treasure);
    showIf(m_pUpLevelNode, false);
    const int64_t grade = treasure->getEquipGrade();
    showOnly(bars, grade - 1);
    if (DProgressBar* bar = bars[size_t(grade - 1)]) {
        bar->setPercent(0, 0);
        bar->setPercent(treasureProgress(treasure, treasure->getExp()), 0.2f);
    }
}

void TreasurePanel::showBonuses(const EquipCurInfo* treasure) const {
    constexpr float kLine = 20;
    const EquipBaseInfo* kind = treasure->getBaseInfo();
    // Only whole fives count: level 12 gives 12 / 5 = 2.
    showLevelBonuses(*kind, treasure->getLevel() / kLevelsPerBonus, m_pLevelDescs, m_pLevelActives);
    // The first one always has its place.
    showIf(m_pLevels[1], kind->levelRate10Type);
    showIf(m_pLevels[2], kind->levelRate15Type);
    // With a ground of -20, the first stands at 0 when there is a second one and at -20 otherwise.
    if (m_pLevels[0]) m_pLevels[0]->setPositionY(m_ground + (kind->levelRate10Type ? kLine : 0));
}
