#pragma once

#include "scenes/game/common/gui/WarriorHeadMid.h"
#include "scenes/game/settlement/SettlementView.h"

/// After a battle of the campaign: stars, gains and the line-up, or advice after a defeat. Posts
/// "show pveSettlement", and asks for the battle's rewards when it closes.
class SettlementViewPve : public SettlementView {
public:
    bool init(SettlementDelegate* delegate, settlement::SettlementInfo* info) override;
    void closeView() override { quitBattle(); }

private:
    void showOutcome();

    void quitBattle();
    void gotoEnhanceEquip();
    void goToMallView();
    void replayBattle() { m_delegate->replayBattle(); }

    Ref<settlement::SettlementInfoPve> m_info;

    Members<WarriorHeadMid, 9> m_pWarriorNodes{this, "m_pWarriorNode", 1};
    Member<BitmapLabel> m_pMapName{this, "m_pMapName"};
    Member<Sprite> m_pWin{this, "m_pWin"};
    Member<Sprite> m_pLose{this, "m_pLose"};
    Members<MenuItem, 3> m_pStars{this, "m_pStar", 1};
    Member<Node> m_pEffectNode{this, "m_pEffectNode"};
    Member<Node> m_pWarriors{this, "m_pWarriors"};
    Member<Node> m_pUpgrade{this, "m_pUpgrade"};
    Members<ImageMenuItem, 4> m_pLoseMenus{this, "m_pLoseMenu", 1};
    Member<BitmapLabel> m_pGold{this, "m_pGold"};
    Member<BitmapLabel> m_pExp{this, "m_pExp"};
    Member<Node> m_pExpFirst{this, "m_pExpFirst"};
    Member<DButton> m_pReplay{this, "m_pReplay"};
    Member<DButton> m_pDBClose{this, "m_pDBClose"};
    Member<MenuItem> m_pClose{this, "m_pClose"};
};
