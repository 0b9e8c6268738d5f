/*
 * Fills the settlement of a campaign battle from its record: map, line-up, coins and experience,
 * then stars after a victory or advice after a defeat. Every way out except the replay goes
 * through quitBattle, which asks for the rewards before it tells the delegate.
 */
#include "scenes/game/settlement/SettlementViewPve.h"

#include "managers/DataManager.h"
#include "managers/GamePosts.h"
#include "model/pve/PveModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/settlement/LineUpGains.h"

bool SettlementViewPve::init(SettlementDelegate* delegate, settlement::SettlementInfo* info) {
    m_info = eng::as<settlement::SettlementInfoPve>(info);
    if (!initWithLayout(delegate, m_info, "SN_ui/ccb/sn_battle/SN_battleover")) return false;

    PveModel* campaign = models()->getPveModel();
    pve::MapInfo* map = campaign->getMapInfo(m_info->mid);
    setLabel(m_pMapName, map ? map->name : "");
    // The slots come in the order of the line-up's positions, so the first slot shows index 0 and
    // the ninth index 8.
    for (uint8_t index = 0; WarriorHeadMid * slot : m_pWarriorNodes) showLineUpGain(slot, index++, *m_info);
    showIf(m_pExpFirst, campaign->getFightType() != pve::kPveElite);
    showOutcome();
    setLabel(m_pGold, m_info->coin);
    setLabel(m_pExp, m_info->exp);

    whenTapped(m_pReplay, this, &SettlementViewPve::replayBattle);
    whenTapped(m_pDBClose, this, &SettlementViewPve::quitBattle);
    whenTapped(m_pClose, this, &SettlementViewPve::quitBattle);
    postToGame("show pveSettlement");
    // The advice menus are hidden after a victory and need no taps.
    if (m_info->won) return true;
    for (Node* advice : m_pLoseMenus) whenTapped(advice, this, &SettlementViewPve::gotoEnhanceEquip);
    whenTapped(m_pLoseMenus[3], this, &SettlementViewPve::goToMallView);
    return true;
}

void SettlementViewPve::showOutcome() {
    const bool won = m_info->won;
    // The first group shows after a victory, the second after a defeat.
    showEither({m_pWin, m_pEffectNode, m_pWarriors}, {m_pLose, m_pUpgrade}, won);
    fill(m_pEffectNode, won ? resources()->getUIAnimate("starsflash") : nullptr);
    if (!won) return;
    // Each star is compared with its own number: a grade of 2 selects the first two and leaves the
    // third unselected.
    for (int grade = 1; Node * star : m_pStars) {
        showIf(star, true);
        selectIf(star, m_info->grade >= grade++);
    }
}

/// The battle gives way to the new screen, over which its rewards open.
void SettlementViewPve::gotoEnhanceEquip() {
    game()->NavigateTo(navigation::kNavFormation);
    quitBattle();
}

void SettlementViewPve::goToMallView() {
    game()->NavigateTo(navigation::kNavMallLottery);
    quitBattle();
}

void SettlementViewPve::quitBattle() {
    // m_info keeps the record for this moment, long after init.
    showDrops(m_info->uuid);
    m_delegate->quitBattle();
}
