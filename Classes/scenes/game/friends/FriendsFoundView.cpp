#include "scenes/game/friends/FriendsFoundView.h"

#include "managers/DataManager.h"
#include "model/friends/FriendsModel.h"
#include "model/warrior/WarriorModel.h"
#include "network/HttpClient.h"

bool FriendsFoundView::init() {
    if (!DLayer::init() || !addLayout(this, "ui/ccb/friends/friendFound")) return false;
    setLabel(m_pTTFName, "");
    setLabel(m_pTTFTips, "");
    return true;
}

void FriendsFoundView::onEnter() {
    DLayer::onEnter();
    updateView();
}

void FriendsFoundView::updateView() {
    friends::FriendBasic* found = models()->getFriendsModel()->getFound();
    if (!found) return;
    setLabel(m_pTTFName, found->getName());
    setLabel(m_pTTFTips, tr("FriendCofirm%s", found->getName()));
    setLabel(m_pBMFLevel, found->getLevel());
    fill(m_pContainer, resources()->getWarriorIcon60PForFriendFound(int(found->getAvatarID())));
    WarriorModel* warriors = models()->getWarriorModel();
    if (auto leader = warriors->getWarriorBaseByWID(found->getLeaderID()))
        tint(m_pRgbaGrade, warriors->getWarriorColorByColorGrade(leader->getColorGrade()));
}

void FriendsFoundView::callBackAdd() {
    FriendsModel* model = models()->getFriendsModel();
    if (model->lacksRoom() || !model->getFound()) return;
    gameServer()->addFriend(model->getFound()->getFriendID(), {this, &FriendsFoundView::onAdd});
}

void FriendsFoundView::onAdd(const Json::Value&, const Json::Value& answer) {
    if (succeeded(answer) && isRunning()) callBackClose();
}

void FriendsFoundView::callBackClose() {
    if (m_delegate) m_delegate->FriendsNavigateTo(kFriendsNavNoPopup);
}
