/*
 * Keeps its own filtered and sorted array of the player's warriors and shows it as a list. Notices
 * about warriors or freshly fetched data lead to updateView, which rebuilds the array from the
 * model; setSortList merely reorders what is there. The rows are made by the subclass, which
 * reports taps back through setSelectedCell.
 */
#include "scenes/game/warrior/FiltableWarriorList.h"

#include "model/formation/FormationModel.h"
#include "model/warrior/WarriorModel.h"
#include "scenes/game/warrior/WarriorCell.h"

using namespace warrior;

namespace {

/// The highest key comes first.
template <class Key>
void sortBy(eng::Array* warriors, Key key) {
    warriors->sort<WarriorCurInfo>([key](const auto* a, const auto* b) { return key(a) > key(b); });
}

/// Works out each key only once.
void sortByForce(eng::Array* warriors) {
    // Filled for the whole array before sorting starts, so the lookup with at() finds each
    // warrior.
    std::unordered_map<const WarriorCurInfo*, uint32_t> forces;
    for (const auto* warrior : warriors->each<WarriorCurInfo>())
        forces[warrior] = warrior->computeWarriorForce();
    sortBy(warriors, [&](const auto* warrior) { return forces.at(warrior); });
}

}  // namespace

bool FiltableWarriorList::initWithRows(Size size, RowSize rowSize) {
    if (!DLayer::init()) return false;
    ListHost host(this);
    host.size = size;
    m_table = addMixedList(
        host, std::move(rowSize), [this] { return m_warriors->count(); },
        [this](TableView* table, unsigned i) { return rowFor(table, m_warriors->at<WarriorCurInfo>(i)); },
        eng::FlyInStyle::OnEnter);
    return true;
}

void FiltableWarriorList::onEnter() {
    DLayer::onEnter();
    warriors()->observeOnScene(this, &FiltableWarriorList::updateView, "update warriorList");
    // Their forces count equipment, which comes after them.
    gameCenter()->listenOnScene(this, &FiltableWarriorList::updateView, "fetched anew");
}

void FiltableWarriorList::onExit() {
    // Lets go of the chosen cell, so that the list enters again without a former choice.
    m_selectedCell = nullptr;
    DLayer::onExit();
}

void FiltableWarriorList::updateView() {
    // Until the warriors are synced, the list stays as it was.
    if (!warriors()->isSynced) return;
    m_warriors->refill<WarriorCurInfo>(warriors()->getWarriors(), [this](WarriorCurInfo* warrior) {
        return !m_filter || (*m_filter)(warrior);
    });
    // Done before the sort, which then decides by line-up and colour grade; the reversal is left
    // to show among equals.
    if (m_bReverse) m_warriors->reverse();
    sortBy(m_warriors, [](const auto* warrior) {
        // Pairs compare their first part first: a warrior in the line-up with grade 2 stands
        // before one outside it with grade 5.
        return std::pair(lineUp()->isWarriorBattle(warrior->getWid()), warrior->getColorGrade());
    });
    m_table->reloadData();
}

// Sorts the array in place, so the order lasts until the next updateView. A type not handled here
// keeps the present order but still scrolls back to the start.
void FiltableWarriorList::setSortList(WarriorSortType type) {
    if (type == kSortTypeLevel)
        sortBy(m_warriors, [](const auto* warrior) { return warrior->getWarriorLv(); });
    else if (type == kSortTypeColorGrade)
        sortBy(m_warriors, [](const auto* warrior) { return warrior->getColorGrade(); });
    else if (type == kSortTypeQuality)
        sortBy(m_warriors, [](const auto* warrior) { return warrior->getBaseInfo()->getQuality(); });
    else if (type == kSortTypeForce)
        sortByForce(m_warriors);
    m_table->reloadFromStart();
}

void FiltableWarriorList::setSelectedCell(WarriorCell* cell, WarriorCell* tapped, bool keepOthers) {
    // The former cell loses its mark unless it is chosen again or the caller wants to keep it.
    if (m_selectedCell && m_selectedCell != cell && !keepOthers) m_selectedCell->setSelected(false);
    // A tapped cell that did not become the choice is unmarked, as when the choice ends with null.
    if (tapped && tapped != cell) tapped->setSelected(false);
    m_selectedCell = cell;
    // Even the former one: it may show another warrior by now.
    if (cell) cell->setSelected(true);
}
