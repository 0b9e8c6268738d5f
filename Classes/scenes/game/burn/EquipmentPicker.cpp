/*
 * Frames a picker whose equipment lists lie under tabs: init() makes room for the tabs,
 * equipmentTabs() builds a list for each kind, and addPages() puts the pages in place.
 */
#include "scenes/game/burn/EquipmentPicker.h"

#include "scenes/game/equip/EquipMultiSelectView.h"

using namespace equip;

bool EquipmentPicker::init() {
    constexpr float kTabsHeight = 90;
    if (!PickerScreen::init()) return false;
    const Size whole = hostSize(m_pContainer);
    // The height must be cut before equipmentTabs() runs, since pageSize() measures this container
    // for the lists.
    m_pContainer->setContentSize({whole.width, whole.height - kTabsHeight});
    showIf(m_pTitleHero, false);
    return true;
}

std::vector<Tab> EquipmentPicker::equipmentTabs(const char* treasures) const {
    const std::pair<EquipType, const char*> kTypes[] = {{kEquipTypeWeapon, "wuqi"},
                                                            {kEquipTypeArmor, "kuijia"},
                                                            {kEquipTypeOrnament, "shoushi"},
                                                            {kEquipTypeTreasure, treasures}};
    std::vector<Tab> tabs;
    // The order of kTypes is the order of the tabs; "wuqi" becomes
    // "SN_ui/beibao/sn_bb_btn_wenzi_wuqi.png".
    for (auto [type, title] : kTypes)
        tabs.push_back({EquipMultiSelectView::create(type, pageSize()),
                        eng::format("SN_ui/beibao/sn_bb_btn_wenzi_%s.png", title)});
    return tabs;
}

void EquipmentPicker::addPages(const std::vector<Tab>& pages) {
    TabLook look = kSmallTabs;
    look.gap = 8;
    look.headroom = 18;
    addTabs(m_pTabContainer, m_pContainer, look, pages);
}
