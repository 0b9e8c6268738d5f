/*
 * Carries the DragonValley answers into the shared tomb model, then shows drops or starts a battle
 * where the request calls for it. Rows with a member's name pass on that member alone, so their
 * handlers see just a tomb or a list. A find, a finished occupation and a won dragon mark the
 * ranks as outdated.
 */
#include "model/kingtomb/KingTombModel.h"
#include "network/answers/Answers.h"

using namespace answers;

namespace {

void occupyList(JsonView data) {
    tombs()->parseAssistUserIds(data["allAssistUserIds"]);
    tombs()->setSearchTimes(data["searchTimes"]);
    tombs()->parseOccupyList(data["occupyList"]);
}

/// In silence: the screen shows the find when its search animation has ended.
void found(JsonView tomb) {
    // Only `occupy` reaches this handler, so the count is raised here rather than read: after 4
    // searches it becomes 5.
    tombs()->setSearchTimes(tombs()->getSearchTimes() + 1);
    tombs()->outdateRanks();
    tombs()->changeKingTombInfo(tomb, true);
}

void nothingFound() {
    showErrorTip("5602");
    tombs()->setStopAin(true);
}

void spedUp(JsonView tomb) {
    tombs()->changeKingTombInfo(tomb, false);
}

void occupyFinish(JsonView request, JsonView) {
    // The position is the one kept in the model, since the answer's data is not read.
    tombs()->removeKingTombInfoByPos(tombs()->getRewordPos(), false);
    tombs()->outdateRanks();
    showDrops(request);
}

void battleStart(JsonView request, JsonView data) {
    tombs()->addAssistUserId();
    tombs()->removeSeleteUse();
    tombs()->setDragonEnd(data["dragonEnd"]);
    tombs()->setDragonWin(data["dragonWin"]);
    // Read back after the setter above, so it is this battle's result; without a win the ranks are
    // left as they are.
    if (tombs()->getDragonWin()) tombs()->outdateRanks();
    // The tomb is brought up to date before the battle starts.
    tombs()->changeKingTombInfo(data["occupy"], false);
    startBattle();
    showDrops(request);
}

void memberRank(JsonView data) {
    tombs()->parseMeetRare(data["meetRare"]);
    // `true` goes with `myGuildRank`; `guildRank` below passes `false` to the same parser.
    tombs()->parseRank(data["myGuildRank"], true);
}

void guildRank(JsonView data) {
    tombs()->parseMeetRare(data["meetRare"]);
    tombs()->parseRank(data["guildRank"], false);
}

void assistBonus(JsonView request, JsonView) {
    tombs()->removeAssistBonusById(request["id"]);
    showDrops(request);
}

void allAssistBonuses(JsonView request, JsonView) {
    tombs()->removeAllAssistBonus();
    showDrops(request);
}

const Rows rows{
    onRequest("DragonValley_getOccupyList", occupyList),
    onRequest("DragonValley_search", "occupy", found),
    onRequest("DragonValley_speedUp", "occupy", spedUp),
    onRequest("DragonValley_occupyFinish", occupyFinish),
    onRequest("DragonValley_battleStart", battleStart),
    onRequest("DragonValley_getMyGuildRank", memberRank),
    onRequest("DragonValley_getGuildRank", guildRank),
    onRequest("DragonValley_getAssistBonusList", "assistBonusList", &KingTombModel::parseAssistBonusList),
    onRequest("DragonValley_getAssistBonus", assistBonus),
    onRequest("DragonValley_getAllAssistBonus", allAssistBonuses),
    onRequest("DragonValley_getLog", "occupyLogList", &KingTombModel::parseLog),
    onError("5602", nothingFound),
};

}  // namespace
