/*
 * Declares the rival list and its rows. A row only displays a rival and hands out its button; the
 * view wires that button, since it knows the index and the warrior. Closing is left to the
 * delegate, which owns the popup's place on the screen.
 */
#pragma once

#include "model/soulhunter/SoulHunterInfo.h"
#include "scenes/game/soulhunter/SoulHunterDelegate.h"
#include "scenes/game/soulhunter/SoulHunterWarriorView.h"

/// Somebody who holds souls of the chosen warrior.
class SoulHunterRivalCell : public TableCell, public LayoutOwner {
public:
    bool init() override {
        return TableCell::init() && addLayout(this, "ui/ccb/soulHunter/soulHunterListCell");
    }
    void setData(soulhunter::SoulHunterRivalInfo* rival);
    MenuItem* getButtonSnatch() const { return m_pSnatchButton; }

private:
    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<BitmapLabel> m_pLevel{this, "m_pLevel"};
    Member<Label> m_pName{this, "m_pName"};
    Member<MenuItem> m_pSnatchButton{this, "m_pSnatchButton"};
};

/// Those from whom the player may take souls of one warrior.
class SoulHunterRivalView : public DLayer, public LayoutOwner {
public:
    bool init() override;
    void onEnter() override;
    // Without a delegate the close button has no effect.
    void setDelegate(SoulHunterDelegate* delegate) { m_delegate = delegate; }
    void setData(warrior::WarriorCurInfo* warrior);

private:
    void updateRivals();
    void refreshRivals();
    void onSnatchClick(Object* sender);
    void closeCallBack();

    // Weak, so that the list does not keep alive the screen that opened it.
    WeakRef<SoulHunterDelegate> m_delegate;
    // Zero until setData() has run; refreshRivals() sends nothing in that case.
    uint32_t m_warriorId = 0;
    Ref<DTableView> m_list;

    Member<SoulHunterWarriorView> m_pTargetWarrior{this, "m_pTargetWarrior"};
    Member<Node> m_pNoRivalSprite{this, "m_pNoRivalSprite"};
    Member<Node> m_pRivalListContainer{this, "m_pRivalListContainer"};
    Member<MenuItem> m_pRefreshRivalMenuItem{this, "m_pRefreshRivalMenuItem"};
    Member<MenuItem> m_pCloseRivalMenuItem{this, "m_pCloseRivalMenuItem"};
};
