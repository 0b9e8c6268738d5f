#pragma once

#include "model/otherformation/OtherFormationModel.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/WarriorHeads.h"
#include "scenes/game/pvp/PvpDelegate.h"

/// Whom the player is about to challenge: his record, his warriors and his battle array.
class PvpTargetView : public DPopup, public LayoutOwner {
public:
    using DPopup::init;
    bool init() override;
    void onEnter() override;

    void setInfo(pvp::ChTargetInfo* target);
    void setDelegate(PvpDelegate* delegate) { m_delegate = delegate; }

private:
    static constexpr size_t kHeads = 10;
    /// Has the colour of the battle array behind it.
    static constexpr size_t kArray = kHeads - 1;

    bool canChallenge() const;
    void updateFormation();
    void showWarrior(WarriorHead& head, uint32_t warriorId);
    void updateMatrix();
    void callBackChallenge();
    void callBackView();

    WeakRef<PvpDelegate> m_delegate;
    Ref<pvp::ChTargetInfo> m_target;
    Ref<otherFormation::FormationInfo> m_lineUp;

    Member<DButton> m_pDBtnClose{this, "m_pDBtnClose"};
    Member<DButton> m_pDBtnChallenge{this, "m_pDBtnChallenge"};
    Member<DButton> m_pDBtnView{this, "m_pDBtnView"};
    Member<Label> m_pTTFName{this, "m_pTTFName"};
    Member<BitmapLabel> m_pBMFFight{this, "m_pBMFFight"};
    Member<BitmapLabel> m_pBMFWin{this, "m_pBMFWin"};
    Member<BitmapLabel> m_pBMFLose{this, "m_pBMFLose"};
    Member<BitmapLabel> m_pBMFRate{this, "m_pBMFRate"};
    /// Of the VIP; its parent is the whole badge.
    Member<BitmapLabel> m_pLevel{this, "m_pLevel"};
    Member<Node> m_pMatrixContainer{this, "m_pMatrixContainer"};
    Members<WarriorHead, kHeads> m_pWarriors{this, "m_pWarrior", 0};
};
