/*
 * Runs the equipment bag: a list under tabs, details over that list, and pages that take its
 * place. showInfoView picks the view for a type, and about() gives it this bag as delegate and the
 * piece before it is shown. showPage and showEquipList also switch the tabs, so pages should be
 * opened and closed through them. The sale page reports back through selectedEquips.
 */
#include "scenes/game/equip/Equip.h"

#include "model/equip/EquipModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/equip/EnhancePage.h"
#include "scenes/game/equip/EquipDeletePopup.h"
#include "scenes/game/equip/EquipInfoView.h"
#include "scenes/game/equip/EquipRefine.h"
#include "scenes/game/equip/EquipUpStarView.h"
#include "scenes/game/equip/EquipView.h"
#include "scenes/game/equip/EquipWash.h"

bool Equip::init() {
    if (!PieceBag::init()) return false;
    whenTapped(m_pSellButton, this, &Equip::burnCallBack);
    m_pages = addDetails(this, 2);
    return true;
}

Node* Equip::createList(equip::EquipType type, Size size) {
    return EquipView::create(this, type, size);
}

std::array<std::string, PieceBag::kTabs> Equip::tabTitles() const {
    return {"SN_ui/beibao/sn_bb_btn_wenzi_quanbu.png", "SN_ui/beibao/sn_bb_btn_wenzi_wuqi.png",
            "SN_ui/beibao/sn_bb_btn_wenzi_kuijia.png", "SN_ui/beibao/sn_bb_btn_wenzi_shoushi.png",
            "SN_ui/beibao/sn_bb_btn_wenzi_miji.png"};
}

void Equip::burnCallBack() {
    game()->NavigateTo(navigation::kNavEquipBurn);
}

// --- views over the list ---

bool Equip::showEquipList() {
    const bool pageWasOpen = m_pages->close();
    m_tabs->setVisible(true);
    // The base call stands left of the "or" so that it runs even when a page was open; the other
    // way round it would be skipped.
    return PieceBag::showEquipList() || pageWasOpen;
}

void Equip::onBackKey() {
    // The cast gives null when no page is shown or the page does not handle the key, and then the
    // bag handles it.
    if (auto page = eng::as<BackKeyInterface>(m_pages->getShown())) return page->onBackKey();
    PieceBag::onBackKey();
}

void Equip::showPage(Node* page) {
    // The details lie over the list and would otherwise remain when a page takes its place.
    m_details->close();
    m_pages->show(page);
    m_tabs->setVisible(!page);
}

EquipPage* Equip::about(equip::EquipCurInfo* piece, EquipPage* page) {
    page->setDelegate(this);
    page->setEquip(piece);
    return page;
}

void Equip::showInfoView(EquipViewType type, equip::EquipCurInfo* piece, Object*) {
    switch (type) {
        case kEquipInfo:
            return m_details->show(about(piece, EquipInfoView::create(EquipInfoView::kTypeEnhanceOnly)));
        case kEquipRefine:
            return showPage(about(piece, m_pages->kept<EquipRefine>()));
        case kEquipWash:
            return showPage(about(piece, m_pages->kept<EquipWash>()));
        case kEquipEnhance:
            // Made anew each time, as the class of the page depends on the piece; the other
            // strengthening pages are kept and only get a new piece.
            return showPage(about(piece, EnhancePage::createFor(piece)));
        case kEquipUpStar:
            return showPage(about(piece, m_pages->kept<EquipUpStarView>()));
        case kEquipDelete:
            // Lies over the sale page instead of replacing it, and starts from the grades chosen
            // there. The new choice comes back through onGradeSelect.
            return salePage()->showOver(EquipDeletePopup::create(this, salePage()->getGrades()));
        default:
            return;
    }
}

// --- selling ---

void Equip::sellCallBack() {
    salePage()->setEquipMultiSelecteDelegate(this);
    showPage(salePage());
}

void Equip::selectedEquips(eng::Array* pieces) {
    // Null means that nothing is to be sold, and the list returns. After a sale this method leaves
    // the page open.
    if (pieces)
        equips()->sellEquip(pieces);
    else
        showEquipList();
}

void Equip::onGradeSelect(std::vector<equip::EquipGrade> grades) {
    salePage()->onGradeSelect(grades);
}
