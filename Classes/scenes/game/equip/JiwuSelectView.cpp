/*
 * Draws the jiwu offered for a slot, ranks them and hands the chosen one to the delegate.
 */
#include "scenes/game/equip/JiwuSelectView.h"

#include "model/equip/EquipModel.h"

using namespace equip;

bool JiwuSelectViewCell::init() {
    if (!initWithLayout("SN_ui/ccb/sn_jiwu/sn_jiwu_cell")) return false;
    showIf(m_pBottom, false);
    return true;
}

void JiwuSelectViewCell::showPiece() {
    const JiwuBaseInfo* kind = m_piece->getBaseInfo();
    fill(m_pContainer, resources()->getJiwuEquipIcon40P(int(kind->getEquipId()), int(kind->getLevel())));
    showWearer(m_pEquipedOn, wearerOf(m_piece));
}

JiwuSelectView::Rank JiwuSelectView::rankOf(const JiwuCurInfo* piece) const {
    // The first entry is equal for all jiwu, so grade decides, then value; of two alike in both,
    // the worn one comes first.
    return {false, piece->getEquipGrade(), equips()->computeJiwuEquipInfo(piece), piece->isEquiped()};
}

void JiwuSelectView::handOver(JiwuCurInfo* piece) {
    if (m_delegate) m_delegate->selectedEquip(piece);
}
