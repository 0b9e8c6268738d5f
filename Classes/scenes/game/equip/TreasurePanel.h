#pragma once

#include "model/equip/EquipCurInfo.h"
#include "scenes/game/common/Screen.h"

/// How far that experience has come from the level to the next one, from 0 to 1; 0 at the last.
float treasureProgress(const equip::EquipCurInfo* treasure, uint32_t exp);
/// The highest level that the experience pays for, from the treasure's own on.
uint32_t treasureLevelFor(const equip::EquipCurInfo* treasure, uint32_t exp);
/// Such as "+12%".
std::string treasureResist(const equip::EquipCurInfo* treasure, uint32_t level);

/// What every page about a treasure shows: what its levels bring, and how far it has come to the next.
class TreasurePanel {
public:
    /// The first of the bonuses stands on `ground`, or a line above it when there is a second one.
    TreasurePanel(LayoutOwner* owner, float ground)
        : m_ground(ground),
          m_pResist(owner, "m_pResist?"),
          m_pLevelDescs(owner, {"m_pLevelDesc5?", "m_pLevelDesc10?", "m_pLevelDesc15?"}),
          m_pLevelActives(owner, {"m_pLevelActive5?", "m_pLevelActive10?", "m_pLevelActive15?"}),
          m_pLevels(owner, {"m_pLevel5?", "m_pLevel10?", "m_pLevel15?"}),
          m_pUpLevelNode(owner, "m_pUpLevelNode?"),
          bars(owner, "m_pProgressBar?", 1, {2, "m_pProgressBar?"}) {}

    void show(const equip::EquipCurInfo* treasure) const;

private:
    void showBonuses(const equip::EquipCurInfo* treasure) const;

    float m_ground;
    Member<BitmapLabel> m_pResist;
    Members<Label, 3> m_pLevelDescs;
    Members<Node, 3> m_pLevelActives, m_pLevels;
    Member<Node> m_pUpLevelNode;

public:
    /// One for each grade; that of the treasure's shows.
    Members<DProgressBar, 4> bars;
};
