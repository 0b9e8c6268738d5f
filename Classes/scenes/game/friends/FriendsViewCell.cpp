/*
 * Shows one player in a reusable row and turns taps into calls on the delegate. `setData` moves
 * the row's observers from the old player to the new one and redraws it; later notifications
 * redraw either the basic data or the gift state. The gift state is kept in `m_status`, which
 * settles both what the row shows and what a tap means.
 */
#include "scenes/game/friends/FriendsViewCell.h"

#include "model/drop/Drop.h"
#include "model/friends/FriendsModel.h"
#include "scenes/game/common/Armatures.h"

using namespace partner;

namespace {

BitmapLabel* addNumber(const Member<UIAnimate>& animation) {
    auto number = BitmapLabel::create("", "fonts/number.fnt");
    number->setAnchorPoint({0, 0.5f});
    // Placed in the armature's bone, the number moves along with the animation.
    putInBone(animation->getArmature(), "num", number);
    return number;
}

void showGain(const Member<UIAnimate>& animation, BitmapLabel* number, uint32_t amount) {
    showIf(animation, amount > 0);
    // A gain of nothing stays hidden, so a gift of coins alone plays only the coin animation.
    if (amount == 0) return;
    setLabel(number, amount);
    animation->playAtIndex(0);
}

}  // namespace

bool FriendsViewCell::init() {
    Node* layout = TableCell::init() ? addLayout(this, kLayout) : nullptr;
    if (!layout) return false;
    // The list knows how high a row is.
    layout->setContentSize({});
    // Gives the buttons a defined look before the first player arrives.
    setStatus(kGiftNone);
    m_power = addNumber(m_pAnimatePower);
    m_coins = addNumber(m_pAnimateCoins);
    whenTapped(m_pBtnFriend, this, &FriendsViewCell::callBackFriend);
    whenTapped(m_pBtnFormation, this, &FriendsViewCell::callBackFriend);
    whenTapped(m_pBtnAdd, this, &FriendsViewCell::callBackAdd);
    whenTapped(m_pBtnAgree, this, &FriendsViewCell::callBackAgree);
    return true;
}

void FriendsViewCell::setType(FriendsViewCellType type) {
    // The type is used as an index, so the nodes must stand in the order of `FriendsViewCellType`:
    // `kFriendsRequest` is 2 and picks `m_pNodeApply`.
    showOnly({m_pNodeFriend, m_pNodeAdd, m_pNodeApply}, type);
}

void FriendsViewCell::setData(friends::FriendBasic* player) {
    if (!player) return;
    // Rows are reused. Without this, the former player's changes would still redraw a row that now
    // shows someone else.
    if (m_player) m_player->removeAllObservers(this);
    m_player = player;
    player->addObserver(this, &FriendsViewCell::updateView, "friends_basic_refresh");
    player->addObserver(this, &FriendsViewCell::updateStatus, "friends_status_refresh");
    // A gain still showing would belong to the former player.
    hideAll({m_pAnimatePower, m_pAnimateCoins});
    updateView();
    // Null means that there is no gain to play, only a state to show.
    updateStatus(nullptr);
}

void FriendsViewCell::updateView() {
    setLabel(m_pTTFName, m_player->getName());
    setLabel(m_pBMFLevel, m_player->getLevel());
    fill(m_pNodeAvatorContainer, resources()->getWarriorIcon50PForList(int(m_player->getAvatarID())));
    showEither(m_pNodeInvited, m_pNodeInvite, m_player->getHasRequested());
    enableIf(m_pBtnAdd, !m_player->getHasRequested());
}

void FriendsViewCell::updateStatus(Object* gain) {
    // Only a `FriendInfo` has a gift state; for other players the status stays as it is.
    if (auto info = eng::as<friends::FriendInfo>(m_player.get())) setStatus(FriendsModel::getGiftState(info));
    auto reward = eng::as<drop::Drop>(gain);
    if (!reward) return;
    showGain(m_pAnimatePower, m_power, reward->getPower());
    showGain(m_pAnimateCoins, m_coins, reward->getCoin());
}

void FriendsViewCell::setStatus(GiftState status) {
    m_status = status;
    showOnly({m_pNodeGift, m_pNodeReceive, m_pNodeFormation, m_pNodeReturn}, status);
    showEither(m_pBtnFormation, m_pBtnFriend, status == kGiftWaiting || status == kGiftSent);
}

// Both buttons end here, and the status decides, not the button that was tapped.
void FriendsViewCell::callBackFriend() {
    if (!m_delegate) return;
    if (m_status == kGiftWaiting)
        m_delegate->FriendsViewCellReceive(this);
    else if (m_status == kGiftSent)
        m_delegate->FriendsViewCellFormation(this);
    else
        m_delegate->FriendsViewCellGift(this);
}

void FriendsViewCell::callBackAdd() {
    if (m_delegate) m_delegate->FriendsViewCellAdd(this);
}

void FriendsViewCell::callBackAgree() {
    if (m_delegate) m_delegate->FriendsViewCellAgree(this);
}
