/*
 * Applies the answers of two cups, one within a server and one across servers, and of the
 * influence screen. Members such as "cup" or "bets" are bound by their name in the data, the other
 * rows by the name of the request. Replays of both cups start a battle, have the model choose the
 * match and then share setUpReplay(). Rewards show their drops and tell the model what was taken.
 */
#include "managers/AnalyticsManager.h"
#include "managers/Shortcuts.h"
#include "model/battle/BattleModel.h"
#include "model/force/ForceModel.h"
#include "model/match/MatchModel.h"
#include "model/matchserver/MatchServerModel.h"
#include "model/settlement/SettlementModel.h"
#include "network/answers/Answers.h"

using namespace answers;

namespace {

/// A replay ends with the settlement that its screen has prepared.
void setUpReplay() {
    battles()->setSettlementInfo(models()->getSettlementModel()->getSettlementInfoMatch());
    battles()->setIsShowResult(false);
}

// --- the cup of one server ---

void process(JsonView matches) {
    // The time of the answer goes along with the matches, since the data given here is only the
    // list.
    cup()->parseMatchs(matches, answerTime());
}

void signUp() {
    cup()->signedUp();
    analytics()->logEventWithMsg("Cup", "signUp");
}

void cupMReward(JsonView request, JsonView) {
    cup()->mReward(request["finalNum"], request["mid"]);
    showDrops(request);
    analytics()->logEventWithMsg("Cup", "reward");
}

void cupMRep(JsonView request, JsonView) {
    startBattle(battle::kSkipCup);
    // The match is chosen before setUpReplay() fetches the match settlement, so the settlement is
    // read as it stands after this call.
    cup()->watchReplay(request["finalNum"], request["mid"]);
    analytics()->logEventWithMsg("Cup", "replay");
    setUpReplay();
    battles()->setBattleType(battle::kBattleBet);
}

// The new rates come from the answer, but the match they belong to is known only from the
// request's finalNum and mid.
void cupBet(JsonView request, JsonView data) {
    cup()->updateMatchRate(request["finalNum"], request["mid"], data["rate1"], data["rate2"]);
    analytics()->logEventWithMsg("Cup", "bet");
}

// --- the cup of all servers ---

void crosscupReport() {
    startBattle(battle::kSkipCup);
    crossCup()->watchReplay();
    setUpReplay();
}

void crosscupBet(JsonView request, JsonView data) {
    crossCup()->addBetInfo(data["crossUser"]["bets"]);
    // Not every bet brings something, so the drops are shown only if the answer has a "drop".
    if (data.has("drop")) showDrops(request);
}

// Shared by the cheer, match and bet rewards.
void crosscupReward(JsonView request, JsonView) {
    showDrops(request);
    crossCup()->getRewardSuccess();
}

void crosscupWorship(JsonView request, JsonView) {
    showDrops(request);
    // The time of worship is taken from the server clock, and is skipped while there is no cross
    // user.
    if (auto* user = crossCup()->getmCrossUser()) user->worshipTs = serverTime();
}

const Rows rows{
    onData("cup", &MatchModel::parseSignUp),
    onData("process", process),
    onData("mTable", &MatchModel::parseVSMatchs),
    onData("bet", &MatchModel::parseBet),
    onData("bets", &MatchModel::parseBets),
    onRequest("Cup_init", &MatchModel::inited),
    onRequest("Cup_signUp", signUp),
    onRequest("Cup_mReward", cupMReward),
    onRequest("Cup_mRep", cupMRep),
    onRequest("Cup_bet", cupBet),
    onRequest("Cup_rank", "cupRank", &MatchModel::parseRanks),

    onRequest("CrossCup_init", &MatchServerModel::parseInitData),
    onRequest("CrossCup_report", crosscupReport),
    onRequest("CrossCup_cheerInfo", &MatchServerModel::parseCheerInfo),
    onRequest("CrossCup_cheer", &MatchServerModel::parseCrossCupCheer),
    onRequest("CrossCup_bet", crosscupBet),
    onRequest("CrossCup_cheerReward", crosscupReward),
    onRequest("CrossCup_matchReward", crosscupReward),
    onRequest("CrossCup_betReward", crosscupReward),
    onRequest("CrossCup_worship", crosscupWorship),

    onRequest("Influence_getInfluenceInfo", &ForceModel::parseVSForce),
    onRequest("Influence_watching", [] { startBattle(); }),
};

}  // namespace
