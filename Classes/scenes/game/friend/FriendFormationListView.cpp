/*
 * Fills the bar over another player's line-up: one cell for each position, then three for the
 * partners, the sword and the matrix. The table asks kindAt what an index stands for and cellFor
 * for its cell, which then follows its warrior's record and redraws when that changes.
 */
#include "scenes/game/friend/FriendFormationListView.h"

using namespace otherFormation;

// --- a cell ---

void FriendFormationListViewCell::setWarriorInfo(WarriorPropInfo* warrior) {
    // The same record may have new contents, so it is redrawn without being observed anew.
    if (warrior == m_warrior) return updateView();
    showRecord(m_warrior, warrior, this, &FriendFormationListViewCell::updateView, "update warriorInfo");
}

void FriendFormationListViewCell::updateView() {
    // An empty place has no base record and gets a frame of grade 0.
    warrior::WarriorBaseInfo* base = m_warrior ? m_warrior->getBaseInfo() : nullptr;
    head()->setWarriorInfo(base);
    showFrame(base ? base->getColorGrade() : 0, m_warrior && m_warrior->getIsReincarnation());
}

// --- the bar ---

bool FriendFormationListView::init() {
    constexpr float kWidth = 480, kIndent = 20;
    if (!initWithWidth(kWidth)) return false;
    m_strip->setPositionX(kIndent);
    return true;
}

PositionBar::Kind FriendFormationListView::kindAt(unsigned index) const {
    constexpr Kind kPages[] = {Kind::Partner, Kind::Sword, Kind::Matrix};
    // With 6 positions, indices 0 to 5 are positions, 6 is Partner, 7 Sword and 8 Matrix. The min
    // keeps a larger index on Matrix instead of reading past the array.
    return index < positions() ? Kind::Position : kPages[std::min(index - positions(), 2u)];
}

PositionCell* FriendFormationListView::cellFor(TableView* table, Kind kind, unsigned index) {
    auto cell = table->reuseOrCreate<FriendFormationListViewCell>();
    if (!cell) return nullptr;
    cell->setWarriorInfo(kind == Kind::Position ? m_formation->getWarriorAtIndex(index) : nullptr);
    cell->setWarriorBoxState(kWarriorBoxReadOnly);
    return cell;
}

void FriendFormationListView::openPosition(unsigned index) {
    // The partner view covers the page, so it is put away before the position opens.
    getDelegate()->showPartnerView(false);
    PositionBar::openPosition(index);
}
