/*
 * Declares the level-up popup. Its init prepares the popup alone; the layout and the numbers
 * follow on first entry, so they show the player as he is at that moment and the labels cannot be
 * used earlier.
 */
#pragma once

#include "scenes/game/common/Screen.h"

/// What a new level has brought. Posts "hide levelup" when it is gone.
class UserLevelup : public DPopup, public LayoutOwner {
public:
    bool init() override { return DPopup::init(kAnimated); }
    void onEnter() override;

    int getPriority() const override { return 100; }
    void removeFromParentAndCleanup(bool cleanup) override;

private:
    void present();
    void updateInfo();
    void onNavBut();

    // Set on the first entry and never reset, so the sound and the report come once.
    bool m_presented = false;

    Member<BitmapLabel> m_pLevel{this, "m_pLevel"};
    Member<BitmapLabel> m_awardPoints{this, "m_award1Num"};
    Member<BitmapLabel> m_awardCoins{this, "m_award2Num"};
    Member<BitmapLabel> m_maxPower{this, "m_maxPower"};
    Member<BitmapLabel> m_pEndurance{this, "m_pEndurance"};
    Member<BitmapLabel> m_unlockWarriorNum{this, "m_unlockWarriorNum"};
    Member<Node> m_pConfirmNode{this, "m_pConfirmNode"};
    Member<Node> m_pFormationNode{this, "m_pFormationNode"};
    Member<DButton> m_pConfirmButton{this, "m_pConfirmButton"};
    Member<DButton> m_pFormationButton{this, "m_pFormationButton"};
};
