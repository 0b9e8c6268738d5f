/*
 * Fills the material picker with the player's treasures, leaving out the one being fed, and hands
 * the chosen ones to the delegate if there is one.
 */
#include "scenes/game/burn/TreasureSelectView.h"

#include "model/equip/EquipModel.h"

TreasureSelectView::TreasureSelectView()
    : MaterialPicker("m_pTitleTreasure", refinery()->getTreasureDict()) {}

void TreasureSelectView::findPieces(eng::Array* treasures) const {
    equips()->getEquipListByTypeIgnoreID(equip::kEquipTypeTreasure, m_currentId, treasures);
}

void TreasureSelectView::handOver(eng::Array* treasures) {
    if (m_delegate) m_delegate->setSelectedTreasureList(treasures);
}
