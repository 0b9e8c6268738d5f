/*
 * Asks the player of a fallen run to pay for going on or to give up. The model names the next
 * revival and the limit; showPrice displays its price, and revive checks the limit and the funds
 * before it sends the request. Going on leads to the next floor once the server agrees, while
 * giving up opens the failure popup at once.
 */
#include "scenes/game/tower/TowerContinue.h"

#include <algorithm>

#include "managers/DataManager.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"

using namespace tower;

bool TowerContinue::init() {
    if (!initWithLayout("SN_ui/ccb/sn_huodong/SN_tianshoufuge/sn_tsfg_lose")) return false;
    whenTapped(m_btnContinueCancel, this, &TowerContinue::giveUp);
    whenTapped(m_btnContinueOk, this, &TowerContinue::revive);
    whenTapped(m_btnReplay, this, &TowerContinue::replayCallBack);
    // Decided once, when the page is built; later updates don't touch it.
    showIf(m_pNodeReplay, towerModel()->isCanReplayBattle());
    return true;
}

/// The player may buy silver over the page, and a VIP level.
void TowerContinue::onEnter() {
    TowerFloorPage::onEnter();
    player()->listenOnScene(this, &TowerContinue::UpdateInfo, "update useinfo");
}

void TowerContinue::UpdateInfo() {
    const auto [next, limit] = towerModel()->getNextRevive();
    // With no further revival known, the page keeps what it shows, the floor and the bonuses
    // included.
    if (!next) return;
    TowerFloorPage::UpdateInfo();
    showPrice(next);
    setLabel(m_Buff, "+%d%%", next->bonusPercent);
    // With a limit of 3 and 1 revival used, 2 are left; more revivals than the limit still show 0.
    setLabel(m_RebirthCounts, std::max(0, limit - run()->revives));
    setLabel(m_CanRebirthCounts, limit);
    setLabel(m_pVipNow, player()->getVipLevel());
}

void TowerContinue::showPrice(const TowerContinueData* revive) {
    // Zero coins means that the price is in points. The icons, the price and the player's holdings
    // all follow this one value, so they can't mix currencies.
    const uint32_t coins = towerModel()->getNeedCoins(revive);
    for (Node* icon : NodeList{m_Icon, m_HaveIcon})
        fill(icon, Sprite::create(coins ? "SN_ui/all/all_tongbi.png" : "SN_ui/all/all_yuanbao.png"));
    setLabel(m_Money, coins ? coins : revive->pointsPrice);
    setLabel(m_HavePower, coins ? player()->getCoins() : player()->getPoints());
}

void TowerContinue::giveUp() {
    // The popup doesn't wait for the answer to this request.
    gameServer()->towerEnd();
    goTo(kNavFailure);
}

void TowerContinue::revive() {
    const auto [next, limit] = towerModel()->getNextRevive();
    if (!next) return;
    // The limit comes before the price, so a player without revivals left hears of that and not of
    // missing money.
    if (run()->revives >= limit) return refuseRevive();
    const uint32_t coins = towerModel()->getNeedCoins(next);
    if (!coins && lacksPoints(next->pointsPrice)) return;
    // With a price in points coins is 0, and this test lets it pass.
    if (player()->getCoins() < coins) return postToGame("not enough coin");
    gameServer()->towerGoon({this, &TowerContinue::ContinueResult});
}

void TowerContinue::refuseRevive() {
    const int level = player()->getVipLevel();
    if (level >= models()->getUserModel()->getMaxVipLevel()) return tip("CantNotRebirth");
    // The text names the next level: a player at VIP level 2 reads of level 3.
    postToGame("not enough vip level", eng::String::create(tr("RebirthNumIsOk%d", level + 1)));
}

void TowerContinue::ContinueResult(const Json::Value&, const Json::Value& answer) {
    if (leadsOn(answer)) goTo(kNavDifficulty);
}
