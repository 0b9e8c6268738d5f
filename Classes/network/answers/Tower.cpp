/*
 * Keeps the tower model current and turns a fight's answer into a battle, with drops and a report
 * at the end. Ranks are stored with the answer's time.
 */
#include "managers/AnalyticsManager.h"
#include "model/tower/TowerModel.h"
#include "network/HttpClient.h"
#include "network/answers/Answers.h"

using namespace answers;

namespace {

/// A fight saves no data by itself: the screens must not learn its end before the battle has been played.
void fightResult(JsonView request, JsonView data) {
    // Only these two members are parsed right away, each if present.
    for (const char* member : {"drops", "activeness"})
        if (data.has(member)) gameServer()->getHttpHandler()->parseMember(member, request, data[member]);
    // Compared before `tower_get` takes the new state: with `lastHard` 30, a `mid` of 30 is
    // settled and starts no battle, while 31 starts one.
    bool isSettled = towerModel()->getTowerInfo()->lastHard >= data["tower"]["mid"].value<uint32_t>();
    towerModel()->tower_get(data["tower"], isSettled);
    towerModel()->SetFightResult(data);
    if (!isSettled) startBattle(battle::kSkipNotInTower);
    showDrops(request);
    analytics()->logEventWithMsg("Tower", "fight");
}

void towerRank(JsonView data) {
    towerModel()->updateTowerRanks(data["towerranks"], data["myrank"], answerTime());
}

const Rows rows{
    onData("tower", [](JsonView tower) { towerModel()->tower_get(tower, true); }),
    onData("tower_add", &TowerModel::tower_add),
    onRequest("Tower_fight", fightResult),
    onRequest("Tower_rank", towerRank),
    onRequest("Tower_old_rank", "towerranks", &TowerModel::updateTowerOldRanks),
    onRequest("Tower_reward", [](JsonView request, JsonView) { showDrops(request); }),
};

}  // namespace
