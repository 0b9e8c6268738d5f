/*
 * Builds the rows of the player's warrior list and lets one of them at a time stand open. A tap on
 * a row's opener goes to the list, which remembers the warrior rather than the row, lays the cells
 * out anew and reloads; rowFor then gives each row its state back from that memory. The other
 * buttons go to the host, which shows the wanted view for the row's warrior.
 */
#include "scenes/game/warrior/WarriorListView.h"

#include "model/warrior/WarriorModel.h"

using namespace warrior;

// --- a row ---

bool WarriorListCell::init() {
    if (!WarriorCell::init() || !addLayout(this, "SN_ui/ccb/sn_hero/SN_hero_xy_cell")) return false;
    whenTapped(m_pAvatarButton, this, &WarriorListCell::onAvatarClick);
    whenTapped(m_pExplodeButton, this, &WarriorListCell::onExplodeClick);
    whenTapped(m_pStrengthen, this, &WarriorListCell::onTransferClick);
    whenTapped(m_pDevelop, this, &WarriorListCell::onDevelopClick);
    whenTapped(m_pPromote, this, &WarriorListCell::onPromoteClick);
    return true;
}

void WarriorListCell::updateView() {
    WarriorCell::updateView();
    const WarriorCurInfo* warrior = getWarrior();
    if (!warrior) return;
    showIf(m_pUpAvailable, warriors()->isPromotionReady(warrior));
    showEither(m_pFontReborn, m_pFontUp, warrior->willReborn());
    enableIf(m_pStrengthen, !warrior->checkLevelLimit());
    enableIf(m_pPromote, warrior->isPromoteable() && !warrior->checkPromoteLimit());
}

void WarriorListCell::setExploded(bool exploded) {
    m_isExploded = exploded;
    // Raises the root by the height that the row gains, so that the head of the row stays at the
    // cell's top edge and the room opens below it. If rows were 110 high, it would rise by 210 -
    // 110 = 100.
    m_pRoot->setPositionY(exploded ? kExplodedHeight - FiltableWarriorList::kRowSize.height : 0);
    showIf(m_pExplodeContainer, exploded);
}

void WarriorListCell::open(WarriorViewType view) {
    if (m_host) m_host->showInfoView(view, getWarrior(), nullptr);
}

void WarriorListCell::onDevelopClick() {
    // Too low a level is answered with a tip on the tap, while strengthening and promotion have
    // their buttons disabled in updateView.
    if (!getWarrior()->checkDevelopLevel())
        return tip("WarriorLevel%dCantDev", WarriorCurInfo::kDevelopLevel);
    open(kDevelopView);
}

void WarriorListCell::onExplodeClick() {
    // An open row passes null to close itself, but names itself as the tapped one either way.
    if (list()) list()->setSelectedCell(m_isExploded ? nullptr : this, this, false);
}

// --- the list ---

bool WarriorListTable::initWithHost(Size size, WarriorDelegate* host) {
    m_host = host;
    return initWithRows(size, [this](unsigned i) {
        // Compares warriors and not row numbers, so the height follows him when sorting or
        // filtering moves his row.
        const bool isExploded = m_exploded && m_warriors->at(i) == m_exploded;
        return Size(kRowSize.width, isExploded ? WarriorListCell::kExplodedHeight : kRowSize.height);
    });
}

WarriorCell* WarriorListTable::rowFor(TableView* table, WarriorCurInfo* warrior) {
    auto row = table->reuseOrCreate<WarriorListCell>();
    if (!row) return nullptr;
    row->setDelegate(this);
    row->setHost(m_host);
    row->setWarrior(warrior);
    // Must be set both ways, because a reused row still has the state of the warrior it showed
    // before.
    row->setExploded(warrior == m_exploded);
    return row;
}

void WarriorListTable::setSelectedCell(WarriorCell* cell, WarriorCell* tapped, bool) {
    // Comes first, since the row heights and rowFor both read m_exploded during the two calls
    // below.
    m_exploded = cell ? cell->getWarrior() : nullptr;
    m_table->updateCellPositions(tapped);
    m_table->reloadData();
}

// --- the page ---

bool WarriorListView::initWithHost(WarriorDelegate* host, WarriorFilterDelegate* filter, Size size) {
    if (!DLayer::init()) return false;
    m_list = WarriorListTable::create(size, host);
    m_list->setFilter(filter);
    addChild(m_list);
    return true;
}
