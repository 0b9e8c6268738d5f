/*
 * Shows both fighters of an arena battle with the outcome, and lets the two rewards count up from
 * zero. The number actions feed numberAction1 and numberAction2, which both write through
 * showCount. Replay, the opponent's formation and the exit all go to the delegate.
 */
#include "scenes/game/settlement/SettlementViewPvp.h"

#include "components/NumberBy.h"
#include "core/Log.h"
#include "scenes/game/Game.h"

namespace {

constexpr float kCountSeconds = 1.5f;

// While it runs the count has a plus sign and one decimal, and at the end it turns into the plain
// total. With a total of 30, the value 12.34 reads "+12.3" and 30 reads "30".
void showCount(Node* label, float value, uint32_t total) {
    // A float cannot hold every total, so the end is compared as one.
    if (value >= float(total)) return setLabel(label, total);
    setLabel(label, "+%.1f", value);
}

}  // namespace

bool SettlementViewPvp::init(SettlementDelegate* delegate, settlement::SettlementInfo* info) {
    m_info = eng::as<settlement::SettlementInfoPvp>(info);
    if (!initWithLayout(delegate, m_info, "SN_ui/ccb/sn_lunjian/SN_lunjian_jiesuan")) return false;

    // The outcome serves as the index: false picks m_pLose, true m_pWin. Swapping the two would
    // reverse the result.
    showOnly({m_pLose, m_pWin}, m_info->win);
    setLabel(m_pNameLeft, m_info->selfName);
    setLabel(m_pNameRight, m_info->targetName);
    setLabel(m_pFightLeft, m_info->selfFight);
    setLabel(m_pFightRight, m_info->targetFight);
    setLabel(m_pEndu, m_info->endurance);

    for (Node* button : m_pButtonsLeft) whenTapped(button, this, &SettlementViewPvp::replayBattle);
    for (Node* button : m_pButtonsRight) {
        whenTapped(button, this, &SettlementViewPvp::viewOtherFormation);
        // Without an opponent's id there is no formation to ask for, so the button stays disabled.
        enableIf(button, m_info->tid != 0);
    }
    // Both counts run side by side on this view and take the same time, whatever their totals.
    runAction(NumberTo::create(kCountSeconds, 0, float(m_info->rewardyb), &SettlementViewPvp::numberAction1));
    runAction(NumberTo::create(kCountSeconds, 0, float(m_info->point), &SettlementViewPvp::numberAction2));
    return true;
}

void SettlementViewPvp::numberAction1(float reward) {
    showCount(m_pCoin, reward, m_info->rewardyb);
}

void SettlementViewPvp::numberAction2(float points) {
    showCount(m_pScore, points, m_info->point);
}

void SettlementViewPvp::cardCallBack(Object* sender) {
    constexpr int kShopTag = 4;
    // The sender's tag decides the target: 4 opens the lottery, any other tag the formation.
    game()->NavigateTo(tagOf(sender) == kShopTag ? navigation::kNavMallLottery : navigation::kNavFormation);
    quitBattle();
}

void SettlementViewPvp::replayBattle() {
    eng::log("%s", "SettlementViewPvp::replayBattle");
    m_delegate->replayBattle();
}
