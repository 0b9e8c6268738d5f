#pragma once

#include "model/expedition/ExpeditionInfo.h"
#include "scenes/game/common/gui/WarriorExpeditionHead.h"

/// A stage with those who guard it. The way into its battle, for the one to fight next.
class ExpeditionTargetView : public DPopup, public LayoutOwner {
public:
    bool init() override;
    void setInfo(expedition::ExMatchInfo* stage);
    /// Closes what has been opened over it first.
    void onBackKey() override;

private:
    static constexpr size_t kPositions = 18;

    bool isPassed() const;
    void updateFormation(Object* = nullptr);
    void callBackChallenge();
    void callBackClose(Object*) { removeFromParent(); }

    Ref<expedition::ExMatchInfo> m_stage;
    Ref<DPopupLayer> m_popups = eng::create<DPopupLayer>();

    Member<DButton> m_pDBtnClose{this, "m_pDBtnClose"};
    Member<MenuItem> m_pStartBtn{this, "m_pStartBtn"};
    Member<Label> m_pTarName{this, "m_pTarName"};
    Member<BitmapLabel> m_pMatchCount{this, "m_pMatchCount"};
    Member<BitmapLabel> m_pLevel{this, "m_pLevel"};
    Member<Node> m_pStartNode{this, "m_pStartNode"};
    Member<Node> m_pVictory{this, "m_pVictory"};
    Members<WarriorExpeditionHead, kPositions> m_pWarriors{this, "m_pWarrior", 1};
};
