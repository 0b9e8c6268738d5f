/*
 * Presents the player that the model keeps as the latest search result and asks for his
 * friendship. `FriendsSearchView` leads here after a successful answer, and the labels are filled
 * on entering the scene. A successful request closes the popup through the delegate.
 */
#include "scenes/game/friends/FriendsFoundView.h"

#include "model/friends/FriendsModel.h"
#include "model/warrior/WarriorModel.h"
#include "network/HttpClient.h"

bool FriendsFoundView::init() {
    if (!DLayer::init() || !addLayout(this, "ui/ccb/friends/friendFound")) return false;
    // Blanks the layout's own texts, since `updateView` leaves the labels alone when there is no
    // found player.
    setLabel(m_pTTFName, "");
    setLabel(m_pTTFTips, "");
    return true;
}

void FriendsFoundView::onEnter() {
    DLayer::onEnter();
    updateView();
}

void FriendsFoundView::updateView() {
    friends::FriendBasic* found = friendsDungeon()->getFound();
    if (!found) return;
    setLabel(m_pTTFName, found->getName());
    setLabel(m_pTTFTips, tr("FriendCofirm%s", found->getName()));
    setLabel(m_pBMFLevel, found->getLevel());
    fill(m_pContainer, resources()->getWarriorIcon60PForFriendFound(int(found->getAvatarID())));
    // The tint depends on the leader being known; otherwise the layout's colour stays.
    if (auto leader = warriors()->getWarriorBaseByWID(found->getLeaderID()))
        tint(m_pRgbaGrade, warriors()->getWarriorColorByColorGrade(leader->getColorGrade()));
}

void FriendsFoundView::callBackAdd() {
    if (friendsDungeon()->lacksRoom() || !friendsDungeon()->getFound()) return;
    gameServer()->addFriend(friendsDungeon()->getFound()->getFriendID(), {this, &FriendsFoundView::onAdd});
}

void FriendsFoundView::onAdd(const Json::Value&, const Json::Value& answer) {
    // The answer can come after the popup has left the scene, and closing then could shut a
    // different one.
    if (succeeded(answer) && isRunning()) callBackClose();
}

void FriendsFoundView::callBackClose() {
    if (m_delegate) m_delegate->FriendsNavigateTo(kFriendsNavNoPopup);
}
