#pragma once

#include "scenes/game/common/gui/GradeFrames.h"
#include "scenes/game/tower/TowerPage.h"

/// The next floor of a run: the player chooses how hard it is, or sweeps up to where he has been before.
class TowerDifficulty : public TowerFloorPage {
public:
    bool init() override;

private:
    void UpdateInfo() override;
    void showBonusItem();
    void onSelectFight(Object* sender);

    // The sweep, in the order of its steps.
    /// In the player's points.
    static uint16_t sweepPrice();
    void onSelectCleanDown();
    void onQuitConfirm(MessageType answer, DMessageBox*);
    void playSweep();
    void showCleanDownCallBack(float);
    void SweepResult(const Json::Value& request, const Json::Value& answer);

    Ref<sp::Armature> m_sweep;

    Member<MenuItem> m_btnEasyFight{this, "m_btnEasyFight"};
    Member<MenuItem> m_btnNormalFight{this, "m_btnNormalFight"};
    Member<MenuItem> m_btnHardFight{this, "m_btnHardFight"};
    Members<BitmapLabel, 3> m_rewards{this, {"m_EasyReward", "m_NormalReward", "m_HardReward"}};
    Members<BitmapLabel, 3> m_towerPoints{this, {"m_EasyInteral", "m_NormalInteral", "m_HardInteral"}};
    Members<Node, 3> m_items{this, {"m_EasyItem", "m_NormalItem", "m_HardItem"}};
    Members<WarriorGradeBg, 3> m_itemGrades{this, {"m_EasyItemBg", "m_NormalItemBg", "m_HardItemBg"}};
    Member<BitmapLabel> m_HavePower{this, "m_HavePower"};
    Member<Label> m_pass{this, "m_pass"};
    Member<MenuItem> m_CleanDown{this, "m_CleanDown"};
    Member<UIAnimate> m_pCleanBtnAni{this, "m_pCleanBtnAni"};
    Callbacks m_callbacks{this,
                          {{"onSelectFight", &TowerDifficulty::onSelectFight},
                           {"onSelectCleanDown", &TowerDifficulty::onSelectCleanDown}}};
};
