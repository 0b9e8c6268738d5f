/*
 * Copies the server's answers into the player's own matches, bets and ranking rows, and lets an
 * own match reveal its result as rounds pass.
 */
#include "model/match/MatchInfo.h"

namespace match {

void MatchInfo::load(JsonView info) {
    info["finalNum"].to(finalNum);
    info["mid"].to(mid);
    info["win"].to(win);
    info["status"].to(status);
    oppDesp->load(info["oppDisp"]);
}

void MatchInfo::refreshWithFinalCat(uint32_t round) {
    // A code above `round` belongs to an earlier round. One already shown returns here, so the
    // news goes out once.
    if (isWatched || finalNum <= round) return;
    isWatched = true;
    postNotification("update match award status");
}

void BetInfo::load(JsonView bet) {
    bet["id"].to(id);
    bet["finalNum"].to(finalNum);
    bet["mid"].to(mid);
    bet["betUser"].to(betUser);
    bet["result"].to(result);
    bet["status"].to(status);
}

void MatchRankInfo::parse(JsonView row) {
    row["uid"].to(uid);
    row["lv"].to(lv);
    row["name"].to(name);
    row["lid"].to(lid);
    row["ldid"].to(ldid);
    row["score"].to(score);
}

}  // namespace match
