/*
 * Gives the tabs of other players a common list. A subclass fills m_players in updateView and then
 * calls showPlayers, which redraws the rows and shows or hides the word for an empty list.
 */
#include "scenes/game/friend/FriendPage.h"

bool FriendPage::initWithLayout(const char* layout, bool showsGifts) {
    if (!DLayer::init() || !addLayout(this, layout)) return false;
    m_list = addList<FriendRecommendCell>(
        shortened(m_pPageContainer), FriendRow::kSize, m_players,
        [=](FriendRecommendCell* cell, partner::FriendBasic* player) {
            // Set before the player, so that the row is in gift mode when it is drawn.
            if (showsGifts) cell->setGiftMode();
            cell->setFriendBasic(player);
        },
        eng::FlyInStyle::OnEnter);
    return true;
}

void FriendPage::showPlayers() {
    m_list->reloadData();
    showIf(m_pEmpty, m_players->empty());
}

void FriendPage::onEnter() {
    // The rows that are there by now fly in.
    updateView();
    DLayer::onEnter();
}
