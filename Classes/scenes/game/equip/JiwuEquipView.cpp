/*
 * Fills the rows of the jiwu bag with the pieces of one type and opens a piece's details when its
 * button asks for a level.
 */
#include "scenes/game/equip/JiwuEquipView.h"

using namespace equip;

bool JiwuViewCell::init() {
    if (!TableCell::init() || !addLayout(this, "SN_ui/ccb/sn_jiwu/sn_jiwu_cell")) return false;
    whenTapped(m_pEnhanceButton, this, &JiwuViewCell::enhanceCallBack);
    showIf(m_pEnhanceNode, false);
    return true;
}

void JiwuViewCell::showPiece() {
    const JiwuBaseInfo* kind = m_piece->getBaseInfo();
    fill(m_pContainer,
         resources()->getJiwuEquipIcon50PForList(int(kind->getEquipId()), int(kind->getLevel())));
    showWearer(m_pEquipedOn, wearerOf(m_piece), m_pNotEquiped);
}

void JiwuViewCell::enhanceCallBack() {
    // Only a piece with a level still ahead opens its details; one at its last level gets a tip
    // instead.
    m_piece->isCanEnhance() ? open(kEquipInfo) : tip("EquipMaxLevel");
}

void JiwuEquipView::updateEquipList() {
    equips()->getJiwuListByTypeIgnoreID(m_type, 0, m_pieces);
}
