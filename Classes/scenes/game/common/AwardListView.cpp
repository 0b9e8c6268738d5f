/*
 * Shows several rewards as a table of rows with a fixed number of slots, and chooses between this
 * list and the popup for a single reward. The base class keeps the rewards, cuts them into rows
 * and builds the table, while a derived class supplies the surrounding layout through
 * addChildrenBeforeList.
 */
#include "scenes/game/common/AwardListView.h"

#include "components/DCCBReader.h"
#include "core/Log.h"
#include "scenes/game/common/AwardItemView.h"

using drop::Drop;
using eng::Array;

namespace {
constexpr const char* kRowLayout = "SN_ui/ccb/sn_beibao/SN_beibao_row";
constexpr size_t kPerRow = AwardListViewCell::kSlots;
}  // namespace

// --- a row ---

AwardListViewCell* AwardListViewCell::create(LayoutSource layout) {
    return eng::create<AwardListViewCell>([&](AwardListViewCell* row) { return row->init(layout); });
}

void AwardListViewCell::setAwardItems(Array* rewards) {
    // The same array is not drawn twice, so a change inside it would go unnoticed;
    // tableCellAtIndex passes a new array each time.
    if (!rewards || rewards == m_rewards) return;
    m_rewards = rewards;
    // Goes through all slots, even past the end of a short row, because a reused row still has its
    // former rewards there.
    for (size_t i = 0; i < kSlots; ++i)
        if (m_pItems[i]) m_pItems[i]->updateView(rewards->at<Drop>(i));
}

// --- the list ---

bool BaseAwardListView::init(Array* rewards) {
    // Stored before anything else, since addChildrenBeforeList already reads it.
    m_rewards = rewards;
    if (!rewards || !DPopup::init(kAnimated)) return false;
    // Must come before addTable: the derived class loads the layout here, and that provides
    // m_pContainer.
    addChildrenBeforeList();
    m_rowLayout = DCCBReader::loadKept(kRowLayout);
    m_table = addTable(m_pContainer, this);
    return true;
}

void BaseAwardListView::onEnter() {
    updateAwardListView();
    DPopup::onEnter();
}

unsigned BaseAwardListView::numberOfCellsInTableView(TableView*) {
    // Rounds up so that a partly filled last row counts: with 4 slots, 9 rewards would give (9 +
    // 3) / 4 = 3 rows.
    return m_rewards ? unsigned((m_rewards->count() + kPerRow - 1) / kPerRow) : 0;
}

TableCell* BaseAwardListView::tableCellAtIndex(TableView* table, unsigned index) {
    auto row = eng::as<AwardListViewCell>(table->dequeueCell());
    if (!row) row = AwardListViewCell::create(m_rowLayout);
    if (!row) return nullptr;
    auto rewards = Array::create();
    for (size_t i = index * kPerRow; i < m_rewards->count() && rewards->count() < kPerRow; ++i)
        rewards->add(m_rewards->at(i));
    row->setAwardItems(rewards);
    return row;
}

// --- what was received ---

AwardListView* AwardListView::create(Array* rewards) {
    return eng::create<AwardListView>([&](AwardListView* view) { return view->init(rewards); });
}

bool AwardListView::init(Array* rewards) {
    if (!BaseAwardListView::init(rewards)) return false;
    fill(m_pEffectNode, resources()->getUIAnimate("rewardmulti"));
    return true;
}

void AwardListView::addChildrenBeforeList() {
    addLayout(this, kListLayout);
    closeWith({m_pCloseButton, m_pConfirmButton});
    // The first reward alone decides the title, so a list that starts with a soul is headed as
    // souls whatever follows.
    auto first = m_rewards->at<Drop>(0);
    if (first && first->getSoul()) showOnly({m_pTitleSoul, m_pTitleCommon}, 0);
}

// Two or more rewards open the list, fewer the single view. The result can be null, also for a
// reward that AwardItemView cannot show, so callers have to check it.
DPopup* AwardViewFactory::create(Array* rewards) {
    if (!rewards) return nullptr;
    if (rewards->count() < 2) return AwardItemView::create(rewards->at<Drop>(0));
    return AwardListView::create(rewards);
}
