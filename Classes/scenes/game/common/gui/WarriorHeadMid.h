/*
 * Declares a line-up position that shows either a warrior or an empty place. Both updates can be
 * called again on the same node: they replace the head picture and restart or stop the experience
 * count. The remaining accessors hand out the layout's nodes, so that an owner can adjust them
 * after an update.
 */
#pragma once

#include "scenes/game/common/Screen.h"

namespace friends {
class FriendWarrior;
}
namespace warrior {
class WarriorCurInfo;
}

/// One position of a line-up after a battle: a warrior with what it has gained, or an empty or locked place.
class WarriorHeadMid : public Node, public LayoutOwner {
public:
    /// The experience counts up. The position, from 1, matters only without a warrior.
    void updateView(warrior::WarriorCurInfo* warrior, int exp, bool levelUp, int position = -1);
    /// A friend's warrior, or a blank place.
    void updateView(friends::FriendWarrior* warrior, int level);
    // Called for each step of the running count as well as for the starting 0. Fractions are cut
    // off, so 12.9 shows as "+12".
    void updateAddExp(float exp) { setLabel(m_pExpAdd, "+%d", int(exp)); }

    eng::Bool* getIsFlash() const { return m_flash; }
    // Puts a new object in place of the old one, so a pointer taken from getIsFlash earlier does
    // not follow the change.
    void setFlash(bool flash) { m_flash = eng::Bool::create(flash); }

    Node* getHeadBgSprite() const { return m_pHeadBgSprite; }
    // The layout's names count from 1 and the array from 0, so ground 1 is at index 0.
    Node* getBgColor1Sprite() const { return m_pGrounds[0]; }
    Node* getBgColor2Sprite() const { return m_pGrounds[1]; }
    Node* getBgColor3Sprite() const { return m_pGrounds[2]; }
    Node* getBgColor4Sprite() const { return m_pGrounds[3]; }
    Node* getGrade() const { return m_pGrade; }
    Node* getWarriorHead() const { return m_pWarriorHead; }
    Label* getWarriorName() const { return m_pWarriorName; }
    Node* getUpLevel() const { return m_pUpLevel; }
    BitmapLabel* getLevel() const { return m_pLevel; }
    BitmapLabel* getExpAdd() const { return m_pExpAdd; }
    Node* getLevelupEffect() const { return m_pLevelupEffect; }
    Node* getWarriorContainer() const { return m_pWarriorContainer; }
    Node* getExpAddNode() const { return m_pExpAddNode; }
    Label* getUnlockLevel() const { return m_pUnlockLevel; }
    Node* getLock() const { return m_pLock; }
    Node* getUnlock() const { return m_pUnlock; }
    Node* getCanChange() const { return m_pCanChange; }

private:
    // Chooses between the locked and the open mark by the player's level.
    void showEmptyPosition(int position);
    // Zero or less hides the gain and starts no action.
    void countUp(int exp);

    Member<Node> m_pHeadBgSprite{this, "m_pHeadBgSprite"};
    /// Orange and above, purple, blue, green and below.
    Members<Node, 4> m_pGrounds{this, "m_pBgColor%dSprite", 1};
    Member<Node> m_pGrade{this, "m_pGrade?"};
    Member<Node> m_pWarriorHead{this, "m_pWarriorHead"};
    Member<Label> m_pWarriorName{this, "m_pWarriorName"};
    Member<Node> m_pUpLevel{this, "m_pUpLevel?"};
    Member<BitmapLabel> m_pLevel{this, "m_pLevel"};
    Member<BitmapLabel> m_pExpAdd{this, "m_pExpAdd"};
    Member<Node> m_pLevelupEffect{this, "m_pLevelupEffect"};
    // Hidden whenever there is no warrior or it has no base record.
    Member<Node> m_pWarriorContainer{this, "m_pWarriorContainer"};
    Member<Node> m_pExpAddNode{this, "m_pExpAddNode"};
    // Written only for a position above 0; otherwise it keeps its last text.
    Member<Label> m_pUnlockLevel{this, "m_pUnlockLevel"};
    Member<Node> m_pLock{this, "m_pLock"};
    Member<Node> m_pUnlock{this, "m_pUnlock"};
    Member<Node> m_pCanChange{this, "m_pCanChange?"};
    Member<eng::Bool> m_flash{this, "flash"};
};

using WarriorHeadMidLoader = eng::LoaderOf<WarriorHeadMid>;
