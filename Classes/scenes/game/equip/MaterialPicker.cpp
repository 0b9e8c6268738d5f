/*
 * Lets the player mark several pieces to be used up. On entering, the list is gathered anew and
 * reduced to pieces that are free; taps then change the picked set, which the rows read when they
 * are drawn. Leaving clears both lists.
 */
#include "scenes/game/equip/MaterialPicker.h"

using equip::EquipCurInfo;

bool MaterialPicker::init() {
    if (!PickerScreen::init()) return false;
    showOnly({m_title, m_pTitleHero}, 0);
    m_list = addList<EquipSelectViewCell>(shortened(m_pContainer), {640, 130}, m_pieces,
                                          [this](EquipSelectViewCell* row, EquipCurInfo* piece) {
                                              row->setListDelegate(this);
                                              row->setTreasureInfo(piece);
                                              row->setSelected(m_picked->contains(piece));
                                          });
    m_list->setVerticalFillOrder(eng::FillOrder::BottomUp);
    return true;
}

void MaterialPicker::onEnter() {
    PickerScreen::onEnter();
    findPieces(m_pieces);
    m_pieces->refill<EquipCurInfo>(
        m_pieces, [this](const EquipCurInfo* piece) { return !piece->isEquiped() && !isInBox(piece); });
    m_list->reloadFromStart();
}

void MaterialPicker::onExit() {
    m_pieces->clear();
    // The confirm button hands over this very array, so a receiver must take the pieces out before
    // the picker leaves.
    m_picked->clear();
    PickerScreen::onExit();
}

bool MaterialPicker::isInBox(const EquipCurInfo* piece) const {
    for (const auto* chosen : m_chosen->each<EquipCurInfo>())
        if (chosen == piece) return true;
    return false;
}

// Pieces in the boxes count too: with four boxes and one filled, three can be picked. Taking a
// pick back is possible even when the limit is reached.
void MaterialPicker::setSelectedCell(EquipSelectViewCell* cell) {
    EquipCurInfo* piece = cell->getEquipInfo();
    if (m_picked->contains(piece))
        m_picked->remove(piece);
    else if (m_chosen->count() + m_picked->count() < getBoxCount())
        m_picked->add(piece);
    else
        tip("TreasureTips2");
    m_list->reloadData();
}
