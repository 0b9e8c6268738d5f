/*
 * Lists equipment for several uses: sale, smelting, inheritance and two kinds of matrix choice.
 * The purpose decides where the pieces come from, how a row is drawn and who keeps the ticks. For
 * a sale that is the sale page, for inheritance m_picked, and otherwise the refinery. A tap
 * arrives in setSelectedCell, goes to that keeper and ends with a refresh of the list.
 */
#include "scenes/game/equip/EquipMultiSelectView.h"

#include "model/burn/BurnModel.h"
#include "model/equip/EquipModel.h"
#include "model/matrix/MatrixModel.h"
#include "scenes/game/equip/EquipMultiSelect.h"

using namespace equip;

EquipMultiSelectView* EquipMultiSelectView::create(EquipMultiSelect* sale, Size size) {
    auto view = eng::create<EquipMultiSelectView>(&EquipMultiSelectView::initWith, kSale, size);
    view->m_sale = sale;
    // Shares the page's array, so what the page filters is what the list shows.
    view->m_pieces = sale->getEquipList();
    return view;
}

EquipMultiSelectView* EquipMultiSelectView::create(EquipType type, Size size, EquipGrade grade) {
    auto view = eng::create<EquipMultiSelectView>(&EquipMultiSelectView::initWith, kBurn, size);
    view->m_type = type;
    view->m_grade = grade;
    return view;
}

bool EquipMultiSelectView::initWith(Purpose purpose, Size size) {
    if (!DLayer::init()) return false;
    m_purpose = purpose;
    ListHost place(this);
    place.size = size;
    m_list = addList<EquipSelectViewCell>(
        place, {640, 128}, m_pieces,
        [this](EquipSelectViewCell* row, EquipCurInfo* piece) { showRow(row, piece); },
        eng::FlyInStyle::OnReload);
    return true;
}

void EquipMultiSelectView::setInheritSelect(EquipInheritSelectDelegate* delegate, EquipCurInfo* source) {
    // Must be set before the list is entered or updated, since updateEquipList chooses its query
    // by purpose and source.
    m_purpose = kInherit;
    m_pInheritDelegate = delegate;
    m_source = source;
}

void EquipMultiSelectView::setPicked(EquipCurInfo* piece) {
    m_picked = piece;
    updateListView();
}

void EquipMultiSelectView::onEnter() {
    DLayer::onEnter();
    equips()->listenOnScene(this, &EquipMultiSelectView::updateListView, "update equipList");
    // A change of battle array can alter which matrix is in use, and so which pieces may be
    // listed.
    battleArrays()->listenOnScene(this, &EquipMultiSelectView::updateListView, "matrix_set");
    updateEquipView(true);
}

void EquipMultiSelectView::updateEquipView(bool flyIn) {
    // For a sale the page has already filled the shared array; a query here would overwrite its
    // filter.
    if (m_purpose != kSale) updateEquipList();
    // The style has to be in place before the reload, which is what starts the flight.
    m_list->setFlyInStyle(flyIn ? eng::FlyInStyle::OnReload : eng::FlyInStyle::Never);
    m_list->reloadData();
}

void EquipMultiSelectView::updateEquipList() {
    // Cleared first, so an inheritance source of another type, which matches no branch below,
    // leaves the list empty.
    m_pieces->clear();
    if (m_purpose != kInherit)
        equips()->getEquipListByTypeIgnoreID(m_type, 0, m_pieces, m_grade);
    else if (!m_source)
        equips()->getEquipListByTypeLimitLv(m_type, 0, m_pieces, 1, true);
    else if (m_source->getEquipType() == m_type)
        equips()->getEquipListByTypeLimitLv(m_type, 0, m_pieces, m_source->getLevel(), false,
                                            m_source->getEquipGrade());

    if (m_purpose == kMatrixBurn) m_pieces->reverse();
    // The matrix in use must not be smelted. With 12, 57 and 80 owned and 57 in use, the reversed
    // list keeps 80 and 12. For other purposes the 0 rules out no real piece.
    const uint32_t inUse = m_purpose == kMatrixBurn ? battleArrays()->getMatrixId() : 0;
    m_pieces->refill<EquipCurInfo>(
        m_pieces, [=](const EquipCurInfo* piece) { return !piece->isEquiped() && piece->getId() != inUse; });
}

void EquipMultiSelectView::showRow(EquipSelectViewCell* row, EquipCurInfo* piece) {
    row->setListDelegate(this);
    if (m_purpose == kMatrixBurn || m_purpose == kMatrixSelect)
        row->setMatrixInfo(piece, m_purpose == kMatrixBurn);
    else
        row->setEquipInfo(piece);
    // Rows are reused, so the tick is set each time and not only when it is on.
    row->setSelected(isSelected(piece));
}

// --- what is ticked ---

bool EquipMultiSelectView::isSelected(const EquipCurInfo* piece) const {
    if (m_purpose == kSale) return m_sale && m_sale->isEquipSelected(piece);
    // Compares the objects themselves, not their ids.
    if (m_purpose == kInherit) return piece == m_picked;
    return refinery()->isSelected(piece->getId(), BurnModel::kBurnTypeEquip);
}

void EquipMultiSelectView::setSelectedCell(EquipSelectViewCell* cell) {
    // Held because the calls below may refresh the list and give the cell another piece.
    Ref<EquipCurInfo> piece = cell->getEquipInfo();
    if (m_purpose == kInherit) {
        // Picked before the delegate hears of it, so the list already shows the choice when the
        // delegate acts.
        setPicked(piece);
        if (m_pInheritDelegate) m_pInheritDelegate->onSelectInheritConfirm(piece);
    } else if (m_purpose != kSale) {
        toggle(piece);
    } else if (m_sale) {
        m_sale->toggleEquip(piece);
    }
    updateListView();
}

void EquipMultiSelectView::toggle(const EquipCurInfo* piece) {
    const auto kind = m_purpose == kMatrixBurn ? BurnModel::kBurnTypeMatrix : BurnModel::kBurnTypeEquip;
    // Removal is tried first, so a piece can still be unticked when the slots are full. The limit
    // applies to adding alone: with kSlots pieces chosen, another tap leaves the list as it is and
    // shows a tip.
    if (refinery()->isSelected(piece->getId(), kind))
        refinery()->removeFromList(piece->getId(), kind);
    else if (refinery()->getEquipList()->count() < BurnModel::kSlots)
        refinery()->addToList(piece->getId(), kind);
    else
        tip("EquipRefineTip4");
}
