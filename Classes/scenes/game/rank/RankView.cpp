/*
 * Draws one leaderboard as a list of rows over the model's array for its type. The model's "rank
 * list update" has the rows read again, and a tap on a row goes to the delegate with the key by
 * which that board looks up a line-up.
 */
#include "scenes/game/rank/RankView.h"

#include "managers/DataManager.h"

using namespace rank;

// --- a row ---

bool RankCell::init() {
    return TableCell::init() && addLayout(this, "SN_ui/ccb/sn_paihang/SN_paihang_cell");
}

void RankCell::setRankInfo(UserRankInfo* entry) {
    m_entry = entry;
    const uint32_t place = entry->getRank();
    // The cast comes before the subtraction: place 1 gives 0, and place 0 gives -1 instead of
    // wrapping round to a huge number.
    showOnly(m_pLevels, int64_t(place) - 1);
    // From the fourth place on the plain node stands in for the three special ones.
    showIf(m_pNormal, place > m_pLevels.size());
    setLabel(m_pLevelVal, place);
    setLabel(m_pName, entry->getName());
    setLabel(m_pRankVal, entry->getNum());
    setLabel(m_pVipLevel, entry->getVip());
    showOnly(m_pTypeLabels, entry->getType() - RankTypeFight);
    showIf(m_pServerId->getParent(), entry->getGlobalID() != 0);
    setLabel(m_pServerId, entry->getGlobalID());
}

void RankCell::menuCallback() {
    if (!m_delegate || !m_entry) return;
    const bool byRank = m_entry->getType() == RankTypeGlobal;
    // The global board asks by place, the others by user id.
    m_delegate->showOtherFormation(byRank ? m_entry->getRank() : m_entry->getUserID(), byRank);
}

// --- the list ---

bool RankView::initWithType(RankType type, Size size) {
    constexpr Size kRowSize{633, 80};
    /// The player's own place, which the global board does not show.
    constexpr float kOwnEntry = 113;
    if (!DLayer::init()) return false;
    m_model = models()->getRankModel();
    m_entries = m_model->getRankListByType(type);

    const float below = type == RankTypeGlobal ? kOwnEntry : 0;
    ListHost place(this);
    // On the global board the list grows by 113 and is moved down by as much below, so a height of
    // 555 becomes 668 while the upper edge stays put.
    place.size = {size.width, size.height + below};
    m_list = addList<RankCell>(
        place, kRowSize, m_entries,
        [this](RankCell* cell, UserRankInfo* entry) {
            // Read when a row is filled, not when the list is made, because the owner sets the
            // delegate only after create.
            cell->setDelegate(m_delegate);
            cell->setRankInfo(entry);
        },
        eng::FlyInStyle::OnEnter);
    m_list->setPositionY(-below);
    return true;
}

void RankView::onEnter() {
    m_model->observeOnScene(this, &RankView::updateRankList, "rank list update");
    DLayer::onEnter();
}
