#include "scenes/game/burn/TreasureSelectView.h"

#include "managers/DataManager.h"
#include "model/burn/BurnModel.h"
#include "model/equip/EquipModel.h"

using equip::EquipCurInfo;

namespace {

eng::Dictionary* slots() {
    return models()->getBurnModel()->getTreasureDict();
}

bool isInSlot(const EquipCurInfo* treasure) {
    for (const auto* fed : slots()->each<EquipCurInfo>())
        if (fed->getId() == treasure->getId()) return true;
    return false;
}

}  // namespace

bool TreasureSelectView::init() {
    if (!PickerScreen::init()) return false;
    showOnly({m_pTitleTreasure, m_pTitleHero}, 0);
    m_list = addList<EquipSelectViewCell>(shortened(m_pContainer), {640, 130}, m_treasures,
                                          [this](EquipSelectViewCell* row, EquipCurInfo* treasure) {
                                              row->setListDelegate(this);
                                              row->setTreasureInfo(treasure);
                                              row->setSelected(m_picked->contains(treasure));
                                          });
    m_list->setPositionX(13);
    return true;
}

void TreasureSelectView::onEnter() {
    PickerScreen::onEnter();
    makeList();
    m_list->reloadFromStart();
}

void TreasureSelectView::onExit() {
    m_treasures->clear();
    m_picked->clear();
    PickerScreen::onExit();
}

void TreasureSelectView::makeList() {
    models()->getEquipModel()->getEquipListByTypeIgnoreID(equip::kEquipTypeTreasure, m_currentId,
                                                          m_treasures);
    m_treasures->refill<EquipCurInfo>(m_treasures, [](const EquipCurInfo* treasure) {
        return !treasure->isEquiped() && !isInSlot(treasure);
    });
}

void TreasureSelectView::setSelectedCell(EquipSelectViewCell* cell) {
    if (!cell) return;
    EquipCurInfo* treasure = cell->getEquipInfo();
    if (m_picked->contains(treasure))
        m_picked->remove(treasure);
    else if (slots()->count() + m_picked->count() < BurnModel::kTreasureSlots)
        m_picked->add(treasure);
    else
        tip("TreasureTips2");
    m_list->reloadData();
}

void TreasureSelectView::confirm() {
    if (m_delegate) m_delegate->setSelectedTreasureList(m_picked->empty() ? nullptr : m_picked.get());
}

void TreasureSelectView::cancel() {
    if (m_delegate) m_delegate->setSelectedTreasureList(nullptr);
}
