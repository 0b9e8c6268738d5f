/*
 * Declares the page between choosing a chapter and fighting. Its exits lead to the chapters, the
 * friends and the rules, and they share goTo, which does nothing without a delegate. The friend's
 * slot is one of the seven warrior slots, picked in init, and is the one that updateView redraws.
 */
#pragma once

#include "scenes/game/common/Screen.h"
#include "scenes/game/team/TeamFormationItem.h"
#include "scenes/game/team/TeamViewDelegate.h"

/// Prepares a run of the selected chapter: the line-up with the friend's place, and what the run costs.
class TeamMake : public DLayer, public LayoutOwner, public TeamFormationItemDelegate {
public:
    bool init() override;
    void onEnter() override;
    void setDelegate(TeamViewDelegate* delegate) { m_delegate = delegate; }

    /// The friend's place.
    void TeamFormationItemSelected(TeamFormationItem* slot) override;

private:
    // Skips the friend's index, which showFriend draws.
    void showOwnWarriors();
    void updateView();
    void showFriend();
    // False hides both the VIP hint and the maximum note; true shows one of the two.
    void showMoreResets(bool lacksResets);
    void goTo(TeamNav target);
    void callBackConfirm();
    void callBackRule() { goTo(kTeamNavRule); }
    void callBackClose() { goTo(kTeamNavChapter); }

    WeakRef<TeamViewDelegate> m_delegate;
    /// Null when the chapter has no place for a friend.
    WeakRef<TeamFormationItem> m_friendSlot;

    Member<BitmapLabel> m_pBMFGold{this, "m_pBMFGold"};
    Member<Node> m_pNodeRush{this, "m_pNodeRush"};
    Member<Node> m_pNodeConfirm{this, "m_pNodeConfirm"};
    // The names count from 1 but the array from 0, so index 0 is m_pWarrior1 and index 6 is
    // m_pWarrior7. The friend index is compared with the array index.
    Members<TeamFormationItem, 7> m_pWarriors{this, "m_pWarrior%d", 1};
    Member<RichLabelTTF> m_pTTFName{this, "m_pTTFName"};
    Member<BitmapLabel> m_pBMFNum{this, "m_pBMFNum"};
    Member<MenuItem> m_pBtnRule{this, "m_pBtnRule"};
    Member<Node> m_pNodePoint{this, "m_pNodePoint"};
    Member<Node> m_pNodeFree{this, "m_pNodeFree"};
    Member<Node> m_pNodeVip{this, "m_pNodeVip"};
    Member<BitmapLabel> m_pBMFVip{this, "m_pBMFVip"};
    Member<Node> m_pNodeMax{this, "m_pNodeMax"};
    Member<MenuItem> m_pBtnGo{this, "m_pBtnGo"};
    Member<Node> m_pNodeFreeFont{this, "m_pNodeFreeFont"};
    Member<Node> m_pNodePayed{this, "m_pNodePayed"};
    Member<Node> m_pNodeLock{this, "m_pNodeLock"};
    Callbacks m_callbacks{this, {{"callBackClose", &TeamMake::callBackClose}}};
};
