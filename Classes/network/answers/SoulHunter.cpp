/*
 * Passes hunt answers to the soul hunter model and starts the battle after an attack. Two errors
 * are handled as outcomes of the hunt: the model reacts first, then the player gets a tip.
 */
#include "managers/AnalyticsManager.h"
#include "managers/Shortcuts.h"
#include "model/soulhunter/SoulHunterModel.h"
#include "network/answers/Answers.h"

using namespace answers;

namespace {

void huntAttack(JsonView request, JsonView data) {
    // The award is stored before the battle starts.
    soulHunt()->parseSoulHunterAwardInfo(request, data);
    startBattle();
    analytics()->logEventWithMsg("hunt", "attack");
}

void soulHunterNotExist() {
    soulHunt()->handleRivalNotExist();
    showErrorTip("3603");
}

void soulHunterNoMoreSnatch() {
    soulHunt()->handleWarriorNoMoreSnatch();
    tip("SoulHunterNotWarrior");
}

const Rows rows{
    onRequest("Hunt_get", "hunt", &SoulHunterModel::parseSoulHunterInfo),
    onRequest("Hunt_targets", "huntTargets", &SoulHunterModel::parseSoulHunterRivalsInfo),
    onRequest("Hunt_attack", huntAttack),
    onError("3603", soulHunterNotExist),
    onError("3604", soulHunterNoMoreSnatch),
};

}  // namespace
