/*
 * Builds the bag's tabs, one list for each title, and lays the holder for a piece's details over
 * them.
 */
#include "scenes/game/equip/PieceBag.h"

#include "scenes/game/common/UserInfoView.h"

bool PieceBag::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_beibao/SN_beibao")) return false;
    const Size listSize = shortened(m_pContainer).size;
    std::vector<Tab> tabs;
    // Types are counted up from the one for all, so the titles must stand in the order of the
    // enum.
    for (uint32_t type = equip::kEquipTypeALL; const std::string& title : tabTitles())
        tabs.push_back({createList(equip::EquipType(type++), listSize), title});
    TabLook look = kSmallTabs;
    look.gap = 2;
    look.headroom = 9;
    m_tabs = addTabs(m_pTableNode, m_pContainer, look, tabs);
    m_details = addDetails(this, 3);
    m_details->setPositionY(-heightShortfall() / 2);
    return true;
}

void PieceBag::onEnter() {
    DLayer::onEnter();
    UserInfoView::showIn(this, user_zelk::kUserInfoFull, 1);
}

void PieceBag::onBackKey() {
    // Only when no details were open does the key go on to the common handling.
    if (!showEquipList()) BackKeyInterface::onBackKey();
}

bool PieceBag::showEquipList() {
    return m_details->close();
}
