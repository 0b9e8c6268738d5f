/*
 * Runs the page on which pieces are ticked for sale. It owns two arrays, the pieces on offer and
 * the ticked ones; the list view reads the first and comes back here to ask about or change a
 * tick. Changes to the ticks end in showTotal, which keeps the count and the sum in step. Nothing
 * is sold here: the delegate receives the ticked pieces.
 */
#include "scenes/game/equip/EquipMultiSelect.h"

#include "model/equip/EquipModel.h"
#include "scenes/game/Game.h"

using namespace equip;

bool EquipMultiSelect::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_beibao/SN_beibao_chushou")) return false;
    whenTapped(m_pCloseButton, this, &EquipMultiSelect::closeCallback);
    whenTapped(m_pSellButton, this, &EquipMultiSelect::confirmCallback);
    whenTapped(m_pGradeSellButton, this, &EquipMultiSelect::showPopup);
    m_list = EquipMultiSelectView::create(this, shortened(m_pContainer).size);
    // 80 on the shortest screens, which lack 176 of the design's height.
    m_list->setPositionY(heightShortfall() * 80 / 176);
    m_pContainer->addChild(m_list);
    m_popups = addDetails(this);
    return true;
}

void EquipMultiSelect::onEnter() {
    DLayer::onEnter();
    equips()->observeOnScene(this, &EquipMultiSelect::equipListUpdate, "update equipList");
    game()->setNavigatorVisable(false);
}

void EquipMultiSelect::onExit() {
    // Popups go first, and the navigator hidden in onEnter is brought back for the next screen.
    m_popups->close();
    game()->setNavigatorVisable(true);
    DLayer::onExit();
}

void EquipMultiSelect::equipListUpdate() {
    if (equips()->isSynced) {
        equips()->getEquipListByTypeIgnoreID(kEquipTypeALL, 0, m_pieces);
        // Filters the array in place, because the list view was handed this very array. Worn
        // pieces, and types from treasure upwards, are left out.
        m_pieces->refill<EquipCurInfo>(m_pieces, [](const EquipCurInfo* piece) {
            return !piece->isEquiped() && piece->getEquipType() < kEquipTypeTreasure;
        });
    }
    // Ticks do not survive an update, since a ticked piece may have been sold or put on meanwhile.
    m_selected->clear();
    m_list->updateEquipView(true);
    showTotal();
}

// --- what is ticked ---

void EquipMultiSelect::toggleEquip(EquipCurInfo* piece) {
    if (isEquipSelected(piece))
        m_selected->remove(piece);
    else
        m_selected->add(piece);
    // Only the totals are renewed here; the list view redraws its rows after the call.
    showTotal();
}

void EquipMultiSelect::onGradeSelect(const std::vector<EquipGrade>& grades) {
    if (grades.empty()) return;
    m_selected->refill<EquipCurInfo>(m_pieces, [&](const EquipCurInfo* piece) {
        return std::ranges::find(grades, piece->getEquipGrade()) != grades.end();
    });
    // The pieces are the same and just their ticks differ, so the rows do not fly in again.
    m_list->updateEquipView(false);
    showTotal();
}

void EquipMultiSelect::showTotal() {
    int64_t total = 0;
    // Added up in 64 bits and shortened for display only, so two pieces at 300 and 450 make
    // exactly 750.
    for (auto* piece : m_selected->each<EquipCurInfo>()) total += equips()->getPriceForSell(piece);
    setLabel(m_pSelectCount, m_selected->count());
    setLabel(m_pTotalAmount, shortAmount(total));
}

std::set<EquipGrade> EquipMultiSelect::getGrades() const {
    std::set<EquipGrade> grades;
    // Three green pieces and a red one give two grades, as the set drops repeats.
    for (auto* piece : m_pieces->each<EquipCurInfo>()) grades.insert(piece->getEquipGrade());
    return grades;
}

// --- the buttons ---

void EquipMultiSelect::confirmCallback() {
    // Passes the page's own array, even if it is empty, as null means leaving. The next list
    // update clears this same array.
    if (m_delegate) m_delegate->selectedEquips(m_selected);
}

void EquipMultiSelect::closeCallback() {
    if (m_delegate) m_delegate->selectedEquips(nullptr);
}

void EquipMultiSelect::showPopup() {
    if (m_delegate) m_delegate->showInfoView(kEquipDelete, nullptr, nullptr);
}
