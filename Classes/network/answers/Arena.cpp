/*
 * Brings the answers of the arena and world boss requests into their models. The table at the end
 * ties request names to functions, some of which take both the request that was sent and the data
 * that came back. The challenge functions set the new grade first, then tell the arena that the
 * challenge is complete, and log the event last.
 */
#include "managers/AnalyticsManager.h"
#include "model/battle/BattleModel.h"
#include "model/pvp/PvpModel.h"
#include "model/worldboss/WorldBossModel.h"
#include "network/answers/Answers.h"

using namespace answers;

namespace {

// Serves both Challenge_challenge and Challenge_challengeLoser. Battle type and grade are set
// first, so they are in place when onChallengeTargetComplete runs.
void chPvpTarget(JsonView request, JsonView data) {
    battles()->setBattleType(battle::kBattleArena);
    arena()->setGrade(data["grade"]);
    arena()->onChallengeTargetComplete(request["uuid"].key(), data["challenge"], data);
    analytics()->logEventWithMsg("PVP", "target");
}

void chPvpNPC(JsonView request, JsonView data) {
    arena()->setGrade(data["grade"]);
    arena()->onChallengeNpcComplete(request["uuid"].key());
    analytics()->logEventWithMsg("PVP", "npc");
}

void chPvpBoss(JsonView request, JsonView data) {
    arena()->setGrade(data["grade"]);
    arena()->onChallengeBossComplete(request["uuid"].key());
    analytics()->logEventWithMsg("PVP", "boss");
}

// The answer's own data is not read: the award is looked up in the arena by the "reward" that the
// request named.
void getPvpAward(JsonView request, JsonView) {
    arena()->drawAward(request["uuid"].key(), arena()->getAward(request["reward"]));
    analytics()->logEventWithMsg("PVP", "award");
}

void challengeExchange(JsonView request, JsonView data) {
    showDrops(request);
    arena()->exchanged(request, data);
}

const Rows rows{
    onRequest("Challenge_init", &PvpModel::onInitComplete),
    onRequest("Challenge_info", "challenge", &PvpModel::onInfoComplete),
    onRequest("Challenge_targets", &PvpModel::onTargetsComplete),
    onRequest("Challenge_challenge", chPvpTarget),
    onRequest("Challenge_challengeLoser", chPvpTarget),
    onRequest("Challenge_challengeNpc", chPvpNPC),
    onRequest("Challenge_challengeBoss", chPvpBoss),
    onRequest("Challenge_getReward", getPvpAward),
    onRequest("Challenge_exchange", challengeExchange),
    onRequest("Challenge_refresh", "chMall", &PvpModel::parseChMall),

    onRequest("WorldBoss_get", "worldBoss", &WorldBossModel::parseInfo),
    onRequest("WorldBoss_rank", "worldBossRank", &WorldBossModel::parseRankInfo),
};

}  // namespace
