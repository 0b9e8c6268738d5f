/*
 * Lays the player's equipment out in tabbed lists, hands each list the source piece and keeps the
 * latest pick for the delegate, which gets it on confirmation.
 */
#include "scenes/game/burn/EquipInheritSelectView.h"

using namespace equip;

bool EquipInheritSelectView::initWithSource(EquipCurInfo* source) {
    if (!TabbedPicker::init()) return false;
    showOnly({m_pTitleEquip, m_pTitleHero}, 0);
    const std::vector<Tab> tabs = equipmentTabs("fabao");
    for (const Tab& tab : tabs) {
        m_lists.push_back(eng::as<EquipMultiSelectView>(tab.page));
        m_lists.back()->setInheritSelect(this, source);
    }
    addPages(kEquipmentTabs, tabs);
    return true;
}

void EquipInheritSelectView::onSelectInheritConfirm(EquipCurInfo* piece) {
    m_picked = piece;
    // Each list is told, because the piece picked before may lie under another tab.
    for (EquipMultiSelectView* list : m_lists) list->setPicked(piece);
}

void EquipInheritSelectView::confirm() {
    if (m_delegate) m_delegate->onSelectConfirm(m_picked);
}
