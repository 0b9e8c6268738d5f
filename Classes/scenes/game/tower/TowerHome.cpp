/*
 * Shows today's rounds and floors with the bonuses they earn, and starts a run. The button sends
 * the request, and the page gives way to the first floor only after a successful answer.
 */
#include "scenes/game/tower/TowerHome.h"

#include <algorithm>

#include "network/HttpClient.h"

namespace {

/// The bonus of all warriors for the floors of the day before, in percent.
int warriorBonus(int floors) {
    constexpr int kFloors = 5, kBonus = 3, kMost = 30;
    // The division comes first, so only full groups of five count: 12 floors give 2 * 3 = 6
    // percent. From 50 floors on it stays at 30.
    return std::min(floors / kFloors * kBonus, kMost);
}

}  // namespace

bool TowerHome::init() {
    return initWithLayout("SN_ui/ccb/sn_huodong/SN_tianshoufuge/sn_tsfg_home");
}

void TowerHome::UpdateInfo() {
    enableIf(m_StartFight, run()->hasRound());
    setLabel(m_todayNum, run()->todayRound());
    setLabel(m_TodayValue, run()->floorsToday);
    setLabel(m_WarriorTodayValue, "+%d%%", warriorBonus(run()->floorsYesterday));
    setLabel(m_WarriorTomValue, "+%d%%", warriorBonus(run()->floorsToday));
}

void TowerHome::onSelectFight() {
    gameServer()->towerStart({this, &TowerHome::StartResult});
}

void TowerHome::StartResult(const Json::Value&, const Json::Value& answer) {
    if (leadsOn(answer)) goTo(tower::kNavDifficulty);
}
