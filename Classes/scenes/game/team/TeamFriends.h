/*
 * Declares the page on which the player picks a friend, and its rows. The page hands each row a
 * friend and itself as delegate; a tap comes back with the row, from which the page reads the
 * friend. Leaving the page in whatever way goes through goTo, which tells the page's own delegate
 * where to go.
 */
#pragma once

#include <set>

#include "model/friends/FriendInfo.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/WarriorHeads.h"
#include "scenes/game/team/TeamViewDelegate.h"

class TeamFriendsCell;

// Implemented by the list page, so that a row needs to know neither the model nor the navigation.
class TeamFriendsCellDelegate {
public:
    virtual ~TeamFriendsCellDelegate() = default;
    virtual void TeamFriendsCellSelected(TeamFriendsCell* cell) = 0;
};

/// A friend with the warrior that he would lend.
class TeamFriendsCell : public TableCell, public LayoutOwner {
public:
    bool init() override;
    void setDelegate(TeamFriendsCellDelegate* delegate) { m_delegate = delegate; }
    // Ignores null and a friend without a warrior for the current place; the row then keeps its
    // former content and friend.
    void setData(friends::FriendInfo* info);
    friends::FriendInfo* getData() const { return m_friend; }

private:
    // The delegate is used unchecked and must be set first; the list's callback does so before
    // setData.
    void callBackSelect() { m_delegate->TeamFriendsCellSelected(this); }

    // Weak, since the page already holds the list and its rows.
    WeakRef<TeamFriendsCellDelegate> m_delegate;
    Ref<friends::FriendInfo> m_friend;

    Member<Node> m_pSpriteGrade{this, "m_pSpriteGrade"};
    Member<Label> m_pTTFName{this, "m_pTTFName"};
    Member<Node> m_pNodeAvatorContainer{this, "m_pNodeAvatorContainer"};
    Member<MenuItem> m_pBtnSelect{this, "m_pBtnSelect"};
    Member<WarriorTypeMark> m_pWarriorTypeMark{this, "m_pWarriorTypeMark"};
    Member<Node> m_pNodeRanout{this, "m_pNodeRanout"};
    Member<Node> m_pNodeNew{this, "m_pNodeNew"};
    Member<Node> m_pNodeAvailable{this, "m_pNodeAvailable"};
    Member<Node> m_pNodeDup{this, "m_pNodeDup"};
    Member<Node> m_pNodeNotDup{this, "m_pNodeNotDup?"};
    Member<Node> m_pNodeFate{this, "m_pNodeFate"};
    Member<BitmapLabel> m_pBMFFight{this, "m_pBMFFight"};
};

/// The friends who might help in the selected chapter, the most useful first.
class TeamFriends : public DLayer, public LayoutOwner, public TeamFriendsCellDelegate {
public:
    bool init() override;
    void onEnter() override;
    void setDelegate(TeamViewDelegate* delegate) { m_delegate = delegate; }

    void TeamFriendsCellSelected(TeamFriendsCell* cell) override;

private:
    // Run once from init. The sets are not rebuilt while the page lives, so they describe the
    // line-up as it was when the page was made.
    void collectWarriors();
    void collectFates(uint32_t warriorId);
    void updateView();
    void goTo(TeamNav target);
    // Goes back without touching the model, so a friend chosen earlier stays selected.
    void callBackCancel() { goTo(kTeamNavMake); }
    void callBackRule() { goTo(kTeamNavRule); }

    WeakRef<TeamViewDelegate> m_delegate;
    // Shared with the list. It holds the friends in display order, not in the order of the model.
    Ref<eng::Array> m_friends = eng::Array::create();
    Ref<DList> m_list;
    /// The player's own warriors, and those who would complete a fate of one of them.
    std::set<uint32_t> m_ownWarriors, m_fatePartners;

    Member<Node> m_pNodeContainer{this, "m_pNodeContainer"};
    Member<MenuItem> m_pBtnRule{this, "m_pBtnRule"};
    Member<DButton> m_pDBtnCancel{this, "m_pDBtnCancel"};
    Member<Node> m_pNodeNobody{this, "m_pNodeNobody?"};
};
