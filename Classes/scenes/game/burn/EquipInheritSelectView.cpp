#include "scenes/game/burn/EquipInheritSelectView.h"

using namespace equip;

bool EquipInheritSelectView::initWithSource(EquipCurInfo* source) {
    if (!EquipmentPicker::init()) return false;
    showIf(m_pTitleEquip, true);
    const std::vector<Tab> tabs = equipmentTabs("fabao");
    for (const Tab& tab : tabs) {
        m_lists.push_back(eng::as<EquipMultiSelectView>(tab.page));
        m_lists.back()->setInheritSelect(this, source);
    }
    addPages(tabs);
    return true;
}

void EquipInheritSelectView::onSelectInheritConfirm(EquipCurInfo* piece) {
    m_picked = piece;
    for (EquipMultiSelectView* list : m_lists) list->setPicked(piece);
}

void EquipInheritSelectView::confirm() {
    if (m_delegate) m_delegate->onSelectConfirm(m_picked);
}
