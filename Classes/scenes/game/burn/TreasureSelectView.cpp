#include "scenes/game/burn/TreasureSelectView.h"

#include "managers/DataManager.h"
#include "model/equip/EquipModel.h"

TreasureSelectView::TreasureSelectView()
    : MaterialPicker("m_pTitleTreasure", models()->getBurnModel()->getTreasureDict()) {}

void TreasureSelectView::findPieces(eng::Array* treasures) const {
    models()->getEquipModel()->getEquipListByTypeIgnoreID(equip::kEquipTypeTreasure, m_currentId, treasures);
}

void TreasureSelectView::handOver(eng::Array* treasures) {
    if (m_delegate) m_delegate->setSelectedTreasureList(treasures);
}
