/*
 * Supplies a material picker with the pieces that can be used up for m_equip, and hands the chosen
 * ones to the delegate. The piece and the mode must be set before the list is filled, as both
 * decide what is found.
 */
#include "scenes/game/equip/EquipUpStarSelectView.h"

#include "managers/TipsManager.h"
#include "model/equip/EquipModel.h"

using namespace equip;

EquipUpStarSelectView::EquipUpStarSelectView()
    : MaterialPicker("m_pTitleEquip", equips()->getEquipUpStarDict()) {}

bool EquipUpStarSelectView::init() {
    if (!MaterialPicker::init()) return false;
    showIf(m_pTitleTreasure, false);
    return true;
}

void EquipUpStarSelectView::findPieces(eng::Array* pieces) const {
    if (!m_equip || !m_equip->getBaseInfo()) return BaseTips::error(tr("WarriorInfoError"));
    // A breach looks for the same equip id, a star only for the same type.
    if (m_isBreach)
        equips()->getEquipListByEquipId(m_equip->getEquipId(), pieces, m_equip->getId());
    else
        equips()->getEquipListByTypeIgnoreID(m_equip->getEquipType(), m_equip->getId(), pieces,
                                             kEquipGradeRed, true);
}

size_t EquipUpStarSelectView::getBoxCount() const {
    return m_isBreach ? 1 : EquipModel::kUpStarMaterials;
}

void EquipUpStarSelectView::handOver(eng::Array* pieces) {
    if (m_delegate) m_delegate->setSelectedEquipList(pieces);
}
