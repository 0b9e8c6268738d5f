/*
 * Declares the row for one player, the kinds of list it can appear in and the interface that
 * receives its taps. The row decides which action a tap stands for and passes itself along, so the
 * receiver reads the player from `getData`. It changes no player data itself. The expected order
 * is `create`, `setDelegate` and `setType`, then `setData` for each player shown.
 */
#pragma once

#include "model/friends/FriendInfo.h"
#include "scenes/game/common/Screen.h"

/// Whom a list of players holds.
enum FriendsViewCellType { kFriendsFriend, kFriendsRecommended, kFriendsRequest };

class FriendsViewCell;

// Carries out what the row only reports; each method gets the row that was tapped.
class FriendsViewCellDelegate {
public:
    virtual ~FriendsViewCellDelegate() = default;
    virtual void FriendsViewCellGift(FriendsViewCell* cell) = 0;
    virtual void FriendsViewCellReceive(FriendsViewCell* cell) = 0;
    virtual void FriendsViewCellFormation(FriendsViewCell* cell) = 0;
    virtual void FriendsViewCellAdd(FriendsViewCell* cell) = 0;
    virtual void FriendsViewCellRefuse(FriendsViewCell* cell) = 0;
    virtual void FriendsViewCellAgree(FriendsViewCell* cell) = 0;
};

/// A player, with a button for what comes next: a gift or the line-up for a friend, else the friendship.
class FriendsViewCell : public TableCell, public LayoutOwner {
public:
    static constexpr const char* kLayout = "ui/ccb/friends/friendsListSelectCell";

    static FriendsViewCell* create() { return eng::create<FriendsViewCell>(); }
    bool init() override;

    void setDelegate(FriendsViewCellDelegate* delegate) { m_delegate = delegate; }
    void setType(FriendsViewCellType type);
    /// Null changes nothing.
    void setData(friends::FriendBasic* player);
    // Null until `setData` has been given a player.
    friends::FriendBasic* getData() const { return m_player; }

private:
    // Keeps the state for `callBackFriend` and switches the nodes and the two friend buttons to
    // match.
    void setStatus(partner::GiftState status);
    void updateView();
    /// The object may be the gain that the friend's gift has brought.
    void updateStatus(Object* gain);
    void callBackFriend();
    void callBackAdd();
    void callBackAgree();

    // Held weakly: a row doesn't keep its receiver alive, and without one the taps do nothing.
    WeakRef<FriendsViewCellDelegate> m_delegate;
    // Owned, so the player whose observers point at this row lives at least until another replaces
    // him.
    Ref<friends::FriendBasic> m_player;
    partner::GiftState m_status = partner::kGiftNone;
    // Created in `init` and placed inside the two animations, so the layout has no members for
    // them.
    Ref<BitmapLabel> m_power, m_coins;

    Member<Node> m_pNodeFriend{this, "m_pNodeFriend"};
    Member<Node> m_pNodeAdd{this, "m_pNodeAdd"};
    Member<Node> m_pNodeApply{this, "m_pNodeApply"};
    Member<Label> m_pTTFName{this, "m_pTTFName"};
    Member<Node> m_pNodeAvatorContainer{this, "m_pNodeAvatorContainer"};
    Member<BitmapLabel> m_pBMFLevel{this, "m_pBMFLevel"};
    Member<Node> m_pBtnFriend{this, "m_pBtnFriend"};
    Member<Node> m_pBtnFormation{this, "m_pBtnFormation"};
    Member<Node> m_pNodeGift{this, "m_pNodeGift"};
    Member<Node> m_pNodeReceive{this, "m_pNodeReceive"};
    Member<Node> m_pNodeFormation{this, "m_pNodeFormation"};
    Member<Node> m_pNodeReturn{this, "m_pNodeReturn"};
    Member<Node> m_pBtnAdd{this, "m_pBtnAdd"};
    Member<Node> m_pNodeInvite{this, "m_pNodeInvite"};
    Member<Node> m_pNodeInvited{this, "m_pNodeInvited"};
    Member<Node> m_pBtnAgree{this, "m_pBtnAgree"};
    Member<UIAnimate> m_pAnimatePower{this, "m_pAnimatePower"};
    Member<UIAnimate> m_pAnimateCoins{this, "m_pAnimateCoins"};
};
