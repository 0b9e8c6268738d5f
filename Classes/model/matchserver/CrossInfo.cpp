/*
 * Fills the cup's records: `parse` reads the named fields of an answer, `load` the columns of a
 * table row by their position. CrossUser::parse passes the bets on to parseBets, which also works
 * alone when an answer brings nothing but bets.
 */
#include "model/matchserver/CrossInfo.h"
#include "model/ParsedRecords.h"

namespace marchServer {

const Turn* findTurn(uint32_t finalNum) {
    for (const Turn& turn : kTurns)
        if (turn.finalNum == finalNum) return &turn;
    return nullptr;
}

void Bet::parse(JsonView bet) {
    bet["f"].to(finalNum);
    bet["mid"].to(mid);
    bet["w"].to(winner);
    bet["b"].to(amount);
    bet["d"].to(rewarded);
}

void MReward::parse(JsonView reward) {
    reward["f"].to(finalNum);
    reward["mid"].to(mid);
}

void CReward::parse(JsonView reward) {
    reward["f"].to(finalNum);
    reward["mid"].to(mid);
    reward["lv"].to(lv);
}

void CrossUser::parse(JsonView user) {
    user["cheerNum"].to(cheerNum);
    user["worshipTs"].to(worshipTs);
    parseBets(user["bets"]);
}

void CrossUser::parseBets(JsonView list) {
    parseRecords<Bet>(list, *bets);
}

void CrossChampion::parse(JsonView champion) {
    // The player is made anew for each answer, so no warrior of a former champion can stay in the
    // line-up.
    player = eng::create<match::VSPlayer>();
    player->desp->load(champion["disp"]);
    player->addWarriors(champion["detail"]);
    champion["same"].to(same);
    champion["server"].to(server);
}

void MatchServerConfig::load(const TableRow& row) {
    finalNum = row[0];
    limit = row[1];
    lv = row[2];
    type = row[3];
    id = row[4];
    count = row[5];
}

void MatchServerTime::load(const TableRow& row) {
    finalNum = row[0];
    hour = row[1];
    extra = row[2];
}

}  // namespace marchServer
