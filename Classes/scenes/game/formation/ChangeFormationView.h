#pragma once

#include "components/BaseLayer.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/WarriorHeads.h"
#include "scenes/game/formation/FormationDelegate.h"

class ChangeFormationView;

/// A place on the board. Its warrior can be dragged onto another one's place; a tap picks who stands there.
class ChangeFormationItem : public eng::Layer, public LayoutOwner {
public:
    /// Counted from 0 among the open positions, which the locked ones follow.
    void setIndex(uint8_t index);
    void setDelegate(ChangeFormationView* board) { m_board = board; }
    void updateView();
    /// Covers a locked place while a warrior is dragged.
    void setMaskVisible(bool visible);

    /// Null while it is locked.
    formation::PositionInfo* position() const;
    /// Where it is on the screen.
    eng::Rect place() const;

    void onEnter() override;
    void onExit() override;
    bool onTouchBegan(eng::Touch* touch, eng::Event* event) override;
    void onTouchMoved(eng::Touch* touch, eng::Event* event) override;
    void onTouchEnded(eng::Touch* touch, eng::Event* event) override;
    void onTouchCancelled(eng::Touch* touch, eng::Event* event) override;

private:
    enum ZOrder { kAtHome = 1, kHeld = 10, kDropped = 150 };

    void hideMask();
    void showLocked();
    void showWarrior(const warrior::WarriorCurInfo* warrior);
    /// Ends what the touch has begun, with the item back in its place.
    void putBack(ZOrder zOrder);
    void changeZOrder(ZOrder zOrder);
    void changeButtonCallBack();

    WeakRef<ChangeFormationView> m_board;
    uint8_t m_index = 0;
    bool m_isEmpty = true, m_isLocked = true, m_isHeld = false, m_isMoved = false;
    Point m_home;
    TouchThreshold m_threshold;

    Member<Label> m_pName{this, "m_pName"};
    Member<BitmapLabel> m_pLevel{this, "m_pLevel"};
    Member<Node> m_pHeadContainer{this, "m_pHeadContainer"};
    Member<WarriorTypeMark> m_pWarriorTypeMark{this, "m_pWarriorTypeMark"};
    Members<Node, 5> m_pBgColors{this,
                                 {"m_pBgColor1Sprite", "m_pBgColor2Sprite", "m_pBgColor3Sprite",
                                  "m_pBgColor4Sprite", "m_pBgColor5Sprite"}};
    Member<Node> m_pGradeNode{this, "m_pGradeNode"};
    Member<Node> m_pWarriorInfoNode{this, "m_pWarriorInfoNode"};
    Member<Node> m_pNoWarriorNode{this, "m_pNoWarriorNode"};
    Member<Label> m_pLockedLabel{this, "m_pLockedLabel"};
    Member<Node> m_pChangeButtonNode{this, "m_pChangeButtonNode"};
    Member<ImageMenuItem> m_pChangeButton{this, "m_pChangeButton"};
    Member<Node> m_pTitleChange{this, "m_pTitleChange"};
    Member<Node> m_pTitleUp{this, "m_pTitleUp"};
    Member<Sprite> m_pMask{this, "m_pMask"};

    Callbacks m_callbacks{this, {{"changeButtonCallBack", &ChangeFormationItem::changeButtonCallBack}}};
};

using ChangeFormationItemLoader = eng::LayerLoader<ChangeFormationItem>;

/// The whole line-up on its board, where two positions change places.
class ChangeFormationView : public DLayer, public LayoutOwner {
public:
    bool init() override;
    void onEnter() override;
    void setDelegate(FormationDelegate* delegate) { m_delegate = delegate; }

    void join(uint32_t warriorId, uint32_t positionId);

    // --- what its places tell ---
    void showFormationSelectView(formation::PositionInfo* position);
    void touchMoveBeganFormationItem(const ChangeFormationItem* dragged);
    /// It is still where it was dropped.
    void touchMoveEndFormationItem(const ChangeFormationItem* dragged);
    void hideMasks();

private:
    void updateView();
    /// The place that it covers most, or null.
    const ChangeFormationItem* placeBeneath(const ChangeFormationItem* dragged) const;
    void navToFormation();

    WeakRef<FormationDelegate> m_delegate;

    Member<BitmapLabel> m_pFight{this, "m_pFight"};
    Members<ChangeFormationItem, 9> m_pWarriors{this, "m_pWarrior", 1};
    Member<ImageMenuItem> m_pBackButton{this, "m_pBackButton"};
};
