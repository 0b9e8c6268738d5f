/*
 * Builds the friends screen with its three tabs and runs the menu that opens over it for one
 * friend. A row of the list calls showMenu, which keeps the friend's id and shows the popup. A
 * tapped entry reaches onMenu, which closes the popup and picks the action by the entry's tag. The
 * id stays set after the popup is gone, and the actions rely on that.
 */
#include "scenes/game/friend/Friend.h"

#include "managers/DataManager.h"
#include "model/otherformation/OtherFormationModel.h"
#include "model/partner/FriendModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "scenes/game/friend/FriendFormation.h"
#include "scenes/game/friend/FriendGift.h"
#include "scenes/game/friend/FriendListView.h"
#include "scenes/game/friend/FriendRecommend.h"
#include "scenes/game/friend/FriendsMessageView.h"

namespace {

/// The tags of the menu's entries.
enum MenuEntry { kViewEntry = 2, kChallengeEntry, kDeleteEntry, kMailEntry };

}  // namespace

bool Friend::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_haoyou/sn_haoyou")) return false;
    hideAll({m_pPopup, m_pFriendless});
    whenTapped(m_pCloseButton, this, &Friend::closeCallBack);
    for (Node* button : NodeList{m_pBtnClose, m_pConfirmButton})
        whenTapped(button, this, &Friend::onMenuClose);
    for (Node* entry : NodeList{m_pView, m_pChallenge, m_pDelete, m_pMail})
        whenTapped(entry, this, &Friend::onMenu);

    TabLook look = kBigTabs;
    look.margin = 5;
    look.headroom = 8;
    addTabs(m_pContainer, m_pContainerPos, look,
            {{FriendListView::create(this, shortened(m_pContainerPos).size),
              "SN_ui/haoyou/haoyou_btn_txt_wode.png"},
             {eng::create<FriendRecommend>(), "SN_ui/haoyou/haoyou_btn_txt_tuijian.png"},
             {eng::create<FriendGift>(), "SN_ui/haoyou/haoyou_btn_txt_naili.png"}});
    return true;
}

void Friend::onEnter() {
    friendModel()->onEnter();
    FriendRequestPoll::onEnter();
}

void Friend::toggleView(bool empty) {
    showIf(m_pFriendless, empty);
}

void Friend::closeCallBack() {
    game()->NavigateTo(navigation::kNavHome, false, nullptr, true);
}

// What lies on top goes first: an open line-up, then the menu, then the screen itself. Each branch
// returns, so one press closes one thing.
void Friend::onBackKey() {
    if (m_lineUp) return m_lineUp->close();
    if (m_pPopup->isVisible()) return onMenuClose();
    closeCallBack();
}

// --- what can be done with a friend ---

void Friend::showMenu(uint32_t friendId) {
    m_friendId = friendId;
    showIf(m_pPopup, true);
}

void Friend::onMenuClose() {
    showIf(m_pPopup, false);
}

void Friend::onMenu(Object* item) {
    // Zero means that no friend has been chosen yet.
    if (m_friendId == 0) return;
    onMenuClose();
    // The tags of the entries must match MenuEntry, which counts on from 2: view 2, challenge 3,
    // delete 4, mail 5. Another tag just closes the menu.
    switch (tagOf(item)) {
        case kViewEntry:
            return showLineUp();
        case kChallengeEntry:
            return challenge();
        case kDeleteEntry:
            return gameServer()->deleteFriend(m_friendId);
        case kMailEntry:
            return writeMessage();
    }
}

void Friend::showLineUp() {
    m_lineUp = eng::create<FriendFormation>();
    // With false and no record, the view looks the line-up up by the friend's id and requests it.
    m_lineUp->setInfo(m_friendId, false, nullptr);
    addChild(m_lineUp, 2);
}

void Friend::challenge() {
    gameServer()->getOtherFormation(m_friendId);
    models()->getOtherFormationModel()->setCurrentWarriorId(m_friendId);
    gameServer()->challengeFriend(m_friendId);
}

void Friend::writeMessage() {
    const auto* info = friendModel()->getFriendInfoByID(m_friendId);
    // Without a record there is no name to put on the message, so no window opens.
    if (!info) return;
    auto message = FriendsMessageView::create();
    message->setName(info->getName());
    message->setUserID(m_friendId);
    message->setType(mail::kMailTypeFriend);
    game()->openPopup(message);
}
