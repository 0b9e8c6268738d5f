/*
 * Adapts the common bag to jiwu pieces: it hides the sell button and gives the base class its own
 * list, tab pictures and detail view.
 */
#include "scenes/game/equip/JiwuEquip.h"

#include "scenes/game/equip/JiwuEquipView.h"
#include "scenes/game/equip/JiwuInfoView.h"

bool JiwuEquip::init() {
    if (!PieceBag::init()) return false;
    // The base class sets the page up first, so the button is hidden only after its init has
    // succeeded.
    showIf(m_pSellButton, false);
    return true;
}

Node* JiwuEquip::createList(equip::EquipType type, Size size) {
    return JiwuEquipView::create(this, type, size);
}

std::array<std::string, PieceBag::kTabs> JiwuEquip::tabTitles() const {
    return {"SN_ui/mingke/sn_bb_btn_wenzi_quanbu.png", "SN_ui/mingke/mingke_btn_fg.png",
            "SN_ui/mingke/mingke_btn_yr.png", "SN_ui/mingke/mingke_btn_xh.png",
            "SN_ui/mingke/mingke_btn_lx.png"};
}

void JiwuEquip::showInfoView(EquipViewType, equip::JiwuCurInfo* piece, Object*) {
    auto view = JiwuInfoView::create(JiwuInfoView::kInBag);
    view->setEquip(piece);
    m_details->show(view);
}
