#pragma once

#include "scenes/game/settlement/SettlementView.h"

/// After a fight in the arena: who fought whom, and the gains counting up.
class SettlementViewPvp : public SettlementView {
public:
    bool init(SettlementDelegate* delegate, settlement::SettlementInfo* info) override;
    void closeView() override { quitBattle(); }

private:
    void numberAction1(float reward);
    void numberAction2(float points);

    void quitBattle() { m_delegate->quitBattle(); }
    void cardCallBack(Object* sender);
    void replayBattle();
    void viewOtherFormation() { m_delegate->showOtherFormation(m_info->tid); }

    Ref<settlement::SettlementInfoPvp> m_info;

    Member<Node> m_pWin{this, "m_pWin"};
    Member<Node> m_pLose{this, "m_pLose"};
    Member<Label> m_pNameLeft{this, "m_pNameLeft"};
    Member<Label> m_pNameRight{this, "m_pNameRight"};
    Member<BitmapLabel> m_pFightLeft{this, "m_pFightLeft"};
    Member<BitmapLabel> m_pFightRight{this, "m_pFightRight"};
    Member<BitmapLabel> m_pCoin{this, "m_pCoin"};
    Member<BitmapLabel> m_pScore{this, "m_pScore"};
    Member<BitmapLabel> m_pEndu{this, "m_pEndu"};
    /// Replay on the left and the opponent's formation on the right, once for each outcome.
    Members<DButton, 2> m_pButtonsLeft{this, "m_pButtonLeft", 1};
    Members<DButton, 2> m_pButtonsRight{this, "m_pButtonRight", 1};
    Callbacks m_callbacks{this,
                          {{"closeCallBack", &SettlementViewPvp::quitBattle},
                           {"cardCallBack", &SettlementViewPvp::cardCallBack}}};
};
