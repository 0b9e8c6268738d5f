/*
 * Draws the cells of the bar over the line-up and works out how many there are and what each
 * stands for. The counts are read from the models at each call and not stored, so they follow the
 * player's level and his opened positions. The cell itself only shows a warrior; the bar decides
 * which one, and whether the box looks locked, occupied or empty.
 */
#include "scenes/game/formation/FormationListView.h"

#include "managers/DataManager.h"
#include "model/formation/FormationModel.h"
#include "model/riravu/RiravuEngineerFModel.h"
#include "model/user/UserModel.h"
#include "model/warrior/WarriorModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/warrior/WarriorLook.h"

using namespace formation;

namespace {

// With this many open, nothing is left to unlock and the bar needs one cell less.
constexpr unsigned kMostPositions = 9;

unsigned openPositions() {
    return lineUp()->getUnlockedPositionsCount();
}

/// 1 once warriors can stand behind the line-up as partners.
unsigned partnersOpen() {
    // The bool becomes 0 or 1, so that it can be added to a number of cells.
    return models()->getRiravuEFModel()->isRiravuOpen(player()->getUserLv());
}

const PositionInfo* nextLockedPosition() {
    // The first closed one in the order of the array; cellFor expects null when all are open.
    return lineUp()->getPositionsArray()->find<PositionInfo>(
        [](const PositionInfo* position) { return !position->isOpened(); });
}

}  // namespace

// --- a cell ---

bool FormationListViewCell::init() {
    if (!PositionCell::init()) return false;
    hideAll({m_pWarriorNameNode, m_pUpLevelNode});
    return true;
}

void FormationListViewCell::setWarriorInfo(warrior::WarriorCurInfo* warrior) {
    // Name and promotion level are not touched by updateView, so a cell that becomes empty must
    // hide them here.
    if (!warrior) hideAll({m_pWarriorNameNode, m_pUpLevelNode});
    // The same warrior only needs a redraw; his record is already being followed.
    if (warrior == m_warrior) return updateView();
    showRecord(m_warrior, warrior, this, &FormationListViewCell::updateView, "update warriorInfo");
}

void FormationListViewCell::updateView() {
    // Reached with no warrior too: the head is then reset and the frame gets grade 0.
    m_warrior ? head()->setWarriorInfo(m_warrior.get()) : head()->resetWarriorInfo();
    showFrame(m_warrior ? m_warrior->getColorGrade() : 0, m_warrior && m_warrior->getReborn());
}

void FormationListViewCell::showWarriorName(bool shown) {
    // False hides nothing. Call this after setWarriorInfo, as the texts come from the warrior set
    // there.
    if (!shown || !m_warrior) return;
    showIf({m_pWarriorNameNode, m_pUpLevelNode}, true);
    setLabel(m_pWarriorName, m_warrior->getBaseInfo()->getWarriorName());
    setLabel(m_pUpLevel, shownUpLevel(m_warrior));
}

// --- the bar ---

unsigned FormationListView::count() const {
    const unsigned open = openPositions();
    // With five positions and the partners open: 5 + 1 + 3 = 9 cells. With all nine open: 9 + 1 +
    // 2 = 12.
    return open + partnersOpen() + (open == kMostPositions ? 2 : 3);
}

PositionBar::Kind FormationListView::kindAt(unsigned index) const {
    const unsigned open = openPositions();
    if (index < open) return Kind::Position;
    const unsigned partners = open == kMostPositions ? open : open + partnersOpen();
    if (index < partners) return Kind::Locked;
    constexpr Kind kPages[] = {Kind::Partner, Kind::Matrix, Kind::Sword};
    return kPages[std::min(index - partners, 2u)];
}

PositionCell* FormationListView::cellFor(TableView* table, Kind kind, unsigned index) {
    auto cell = table->reuseOrCreate<FormationListViewCell>();
    if (!cell) return nullptr;
    // Only for this kind is the index of the cell also an index into the unlocked positions.
    const PositionInfo* position =
        kind == Kind::Position ? lineUp()->getUnlockedPositionInfoByIndex(uint8_t(index)) : nullptr;
    // A warrior id of 0 means that nobody stands there.
    auto warrior =
        position && position->iWarriorId ? warriors()->getWarriorCurInfoByWID(position->iWarriorId) : nullptr;
    // Done for every kind, with null if need be, since a reused cell still holds its former
    // warrior.
    cell->setWarriorInfo(warrior);
    // Only the next position to open is named, not each closed one.
    if (const PositionInfo* next = kind == Kind::Locked ? nextLockedPosition() : nullptr)
        cell->setUnLockInfo(lineUp()->getUnlockLevel(next->iPosId));
    cell->setWarriorBoxState(kind == Kind::Locked ? kWarriorBoxLocked
                             : warrior            ? kWarriorBoxOccupied
                                                  : kWarriorBoxEmpty);
    return cell;
}

void FormationListView::openMatrix() {
    // With an object, the screen shows the array in use and leads back here.
    game()->NavigateTo(navigation::kNavMatrix, false, eng::Bool::create(true), true);
}
