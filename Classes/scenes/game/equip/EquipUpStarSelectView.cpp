#include "scenes/game/equip/EquipUpStarSelectView.h"

#include "managers/DataManager.h"
#include "managers/TipsManager.h"
#include "model/equip/EquipModel.h"

using namespace equip;

namespace {

EquipModel* equips() {
    return models()->getEquipModel();
}

bool isInBox(const EquipCurInfo* piece) {
    for (const auto* chosen : equips()->getEquipUpStarDict()->each<EquipCurInfo>())
        if (chosen == piece) return true;
    return false;
}

}  // namespace

bool EquipUpStarSelectView::init() {
    if (!PickerScreen::init()) return false;
    showOnly({m_pTitleEquip, m_pTitleHero}, 0);
    m_list = addList<EquipSelectViewCell>(shortened(m_pContainer), {640, 130}, m_candidates,
                                          [this](EquipSelectViewCell* row, EquipCurInfo* piece) {
                                              row->setListDelegate(this);
                                              row->setTreasureInfo(piece);
                                              row->setSelected(m_selected->contains(piece));
                                          });
    // The rows are narrower than the screen.
    m_list->setPositionX(13);
    return true;
}

void EquipUpStarSelectView::onEnter() {
    PickerScreen::onEnter();
    if (!m_equip || !m_equip->getBaseInfo()) return BaseTips::error(tr("WarriorInfoError"));
    makeList();
    m_list->reloadData();
}

void EquipUpStarSelectView::onExit() {
    m_candidates->clear();
    m_selected->clear();
    PickerScreen::onExit();
}

void EquipUpStarSelectView::makeList() {
    if (m_isBreach)
        equips()->getEquipListByEquipId(m_equip->getEquipId(), m_candidates, m_equip->getId());
    else
        equips()->getEquipListByTypeIgnoreID(m_equip->getEquipType(), m_equip->getId(), m_candidates,
                                             kEquipGradeRed, true);
    m_candidates->refill<EquipCurInfo>(
        m_candidates, [](const EquipCurInfo* piece) { return !piece->isEquiped() && !isInBox(piece); });
}

void EquipUpStarSelectView::setSelectedCell(EquipSelectViewCell* cell) {
    const size_t places = m_isBreach ? 1 : EquipModel::kUpStarMaterials;
    EquipCurInfo* piece = cell->getEquipInfo();
    if (m_selected->contains(piece))
        m_selected->remove(piece);
    else if (equips()->getEquipUpStarDict()->count() + m_selected->count() < places)
        m_selected->add(piece);
    else
        tip("TreasureTips2");
    m_list->reloadData();
}

void EquipUpStarSelectView::confirm() {
    if (m_delegate) m_delegate->setSelectedEquipList(m_selected->empty() ? nullptr : m_selected.get());
}

void EquipUpStarSelectView::cancel() {
    if (m_delegate) m_delegate->setSelectedEquipList(nullptr);
}
