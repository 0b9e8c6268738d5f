#pragma once

#include "model/friends/Dungeon.h"
#include "scenes/game/common/gui/WarriorHeadMid.h"
#include "scenes/game/common/gui/WarriorHeads.h"

class TeamFormationItem;

class TeamFormationItemDelegate {
public:
    virtual ~TeamFormationItemDelegate() = default;
    virtual void TeamFormationItemSelected(TeamFormationItem* slot) = 0;
};

/// What the player may use on a warrior between two battles of a run.
enum TeamBuffItem : uint32_t { kTeamRevival = 9093, kTeamRecovery = 9094, kTeamEnhancement = 9095 };

/// One of the seven places of the dungeon's line-up. Without a delegate it cannot be tapped.
class TeamFormationItem : public DLayer, public LayoutOwner {
public:
    void setDelegate(TeamFormationItemDelegate* delegate) { m_delegate = delegate; }

    /// Null for nobody. The friend's place invites the player to choose one.
    void updateView(friends::FriendWarrior* warrior, int level, bool isFriend);
    /// A place of the board without a warrior, or still closed.
    void updateViewUnlock(int position);
    /// In a run: as the next battle will find the warrior, with the items that are chosen for it.
    void updateViewWithHealth(friends::DungeonWarrior* warrior, bool isFriend);
    friends::DungeonWarrior* getDungeonWarrior() const { return m_dungeonWarrior; }

    /// Lights the place up if the item is of use there; 0 for no item.
    void selectedIfAvailable(uint32_t itemId);
    bool getAnimating() const { return m_isAnimating; }

private:
    void callBackTouch() {
        if (m_delegate) m_delegate->TeamFormationItemSelected(this);
    }

    WeakRef<TeamFormationItemDelegate> m_delegate;
    Ref<friends::DungeonWarrior> m_dungeonWarrior;
    bool m_isAnimating = false;

    Member<DProgressBar> m_pPBHealth{this, "m_pPBHealth"};
    Member<WarriorHeadMid> m_pWarrior{this, "m_pWarrior"};
    Member<UIAnimate> m_pAnimateSelected{this, "m_pAnimateSelected"};
    Member<WarriorTypeMark> m_pWarriorTypeMark{this, "m_pWarriorTypeMark"};
    Member<Node> m_pNodeDefense{this, "m_pNodeDefense"};
    Member<Node> m_pNodeAttack{this, "m_pNodeAttack"};
    Member<Node> m_pNodeDead{this, "m_pNodeDead"};
    Member<Node> m_pNodeFriend{this, "m_pNodeFriend"};
    Member<UIAnimate> m_pAnimateAdd{this, "m_pAnimateAdd"};
    Callbacks m_callbacks{this, {{"callBackTouch", &TeamFormationItem::callBackTouch}}};
};

inline OwnLoader teamFormationItemLoader() {
    return loaderOf<TeamFormationItem>("TeamFormationItem");
}
