/*
 * Applies the answers about chapters, maps, explorations and encounters to the campaign, the
 * player and the line-up. Exploring and rushing take the same path: settle() stores the result in
 * the settlement model, then player and warriors are rewarded from that one object. An exploration
 * delays the gains to suit the battle or the walk, while a rush grants them almost at once. The
 * encounter functions mainly show drops, and the two fights can start a battle as well.
 */
#include <algorithm>

#include "core/Log.h"
#include "core/Values.h"
#include "managers/AnalyticsManager.h"
#include "model/battle/BattleModel.h"
#include "model/formation/FormationModel.h"
#include "model/pve/PveModel.h"
#include "model/settlement/SettlementModel.h"
#include "model/user/UserModel.h"
#include "model/warrior/WarriorModel.h"
#include "network/HttpClient.h"
#include "network/answers/Answers.h"

using namespace answers;
using settlement::SettlementInfoPve;

namespace {

pve::MapInfo* mapOf(JsonView request) {
    return models()->getPveModel()->getMapInfo(request["mid"]);
}

// The settlement model keeps the PvE result, and what is returned is its current one, so it must
// be fetched after setSettlementInfoPve.
SettlementInfoPve* settle(JsonView request, JsonView result, JsonView wonders) {
    SettlementModel* settlements = models()->getSettlementModel();
    settlements->setSettlementInfoPve(result, request["uuid"].key(), wonders, request["mid"]);
    return settlements->getSettlementInfoPve();
}

// For answers whose members must be applied in a chosen order; a member that is absent is skipped.
void applyMember(const char* key, JsonView request, JsonView data) {
    if (data.has(key)) gameServer()->getHttpHandler()->parseMember(key, request, data[key]);
}

void rewardPlayer(const SettlementInfoPve& result, float delay) {
    // A negative exp counts as 0; without the clamp, -5 would become 4294967291 in the cast.
    player()->addExp(uint32_t(std::max(result.exp, 0)), delay);
    // The locks depend on the user's level, so they are updated after the experience is added.
    lineUp()->updateLockStatus(player()->getUserLv());
    player()->changeCoins(result.coin, delay);
}

void rewardLineUp(SettlementInfoPve& result, float delay) {
    // Without warrior experience the levelUps stay untouched, so they hold no entries from here.
    if (result.wExp == 0) return;
    for (auto* position : lineUp()->getPositionsArray()->each<formation::PositionInfo>()) {
        bool levelledUp = false;
        if (auto* warrior = warriors()->getWarriorCurInfoByWID(position->getWarriorId()))
            warrior->addExp(result.wExp, delay, &levelledUp);
        // A place whose warrior is not found is still entered, with false under its id.
        result.levelUps->set(int32_t(position->getWarriorId()), eng::Bool::create(levelledUp));
    }
}

/// Where the screens go on may have changed since the request, so they are led back to its map first.
void countExploration(const pve::MapInfo* map, JsonView result) {
    // Elite maps and maps that are not known are left out, and then the result does not reach
    // updateMap.
    if (!map || map->isElite) return;
    PveModel* campaign = models()->getPveModel();
    campaign->showStateOf(campaign->getFightType()).mapId = int32_t(map->mid);
    campaign->updateMap(result);
}

/// The request is sent without saving its data: the order matters, and what was gained must not show before
/// the walk or the battle has begun.
void startExplore(JsonView request, JsonView data) {
    constexpr float kBattleDelay = 5, kWalkDelay = 2;
    // The reference keeps the result alive through the calls below, even if the model should
    // replace its own.
    eng::Ref<SettlementInfoPve> result = settle(request, data["pve"], data["wonder"]);
    const float delay = result->battle ? kBattleDelay : kWalkDelay;
    pve::MapInfo* map = mapOf(request);

    // Read before countExploration passes the answer to updateMap, so it tells whether the map was
    // won before this exploration.
    result->setCanSkipBattle(map && map->isWon());
    applyMember("activeness", request, data);
    countExploration(map, data["pve"]);
    if (map) player()->changePower(map->powerCost, false);
    player()->setLocked(true);
    applyMember("drops", request, data);
    rewardPlayer(*result, delay);
    if (result->battle) battles()->setSettlementInfo(result);
    rewardLineUp(*result, delay);
    // The lock ends after the same delay as the rewards: 5 with a battle, 2 with a walk.
    player()->setLocked(false, delay);
    analytics()->logEventWithMsg("PVE", "explore");
}

void rush(JsonView request, JsonView data) {
    constexpr float kDelay = 0.1f;
    eng::Ref<SettlementInfoPve> result = settle(request, data["rush"], data["wonders"]);
    result->sweepType = data["type"];
    rewardPlayer(*result, kDelay);
    // If the answer names no power, the player keeps what he has.
    player()->setPower(data["rush"]["power"].value(player()->getPower()));
    if (pve::MapInfo* map = mapOf(request)) map->updateRush(data["rush"]);
    rewardLineUp(*result, 0);
    analytics()->logEventWithMsg("PVE", "rush");
}

void onceMore(JsonView request, JsonView data) {
    if (pve::MapInfo* map = mapOf(request)) map->setTodayTimes(data["todayTimes"]);
    analytics()->logEventWithMsg("PVE", "onceMore");
}

void chapterCollectBox(JsonView request, JsonView) {
    // The drops are shown even if the chapter is not found; only the mark on the box is skipped
    // then.
    if (auto* chapter = models()->getPveModel()->getChapterInfo(request["cid"]))
        chapter->setChpterAwardGotten(request["vip"]);
    showDrops(request);
}

void explores(JsonView request, JsonView maps) {
    // A missing chapter is only logged, and the maps are still passed on.
    if (!request.has("cid")) eng::log("explores: the request names no chapter");
    models()->getPveModel()->updateMaps(request["cid"], maps);
}

// --- encounters ---

void wonderRewards(JsonView request, JsonView) {
    showDrops(request);
}

void wonderFight(JsonView request, JsonView) {
    // A request with "gg" set gets its drops without a battle being started.
    bool isWithoutBattle = request["gg"];
    if (!isWithoutBattle) startBattle();
    showDrops(request);
}

void wonderFightBoss() {
    startBattle();
}

const Rows rows{
    onData("chapters", &PveModel::updateChapters),
    onData("chapter", &PveModel::updateChapter),
    onData("explores", explores),
    onData("explore", &PveModel::updateMap),
    onRequest("Explore_exec", startExplore),
    onRequest("Explore_rush", rush),
    onRequest("Explore_onceMore", onceMore),
    onRequest("Explore_cAward", chapterCollectBox),
    onRequest("Wonder_trader", wonderRewards),
    onRequest("Wonder_treasure", wonderRewards),
    onRequest("Wonder_warrior", wonderRewards),
    onRequest("Wonder_box", wonderRewards),
    onRequest("Wonder_fight", wonderFight),
    onRequest("Wonder_boss", wonderFightBoss),
};

}  // namespace
