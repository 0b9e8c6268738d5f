/*
 * Fills the tower's records from server answers and table rows. TowerInfo, TowerAdd and
 * TowerFightResult are long-lived and read each field with to(), so an answer may name only what
 * changed, while the other records are built whole from one row. TowerInfo::load also settles
 * whether a buff has to be chosen, and that depends on the order of its steps.
 */
#include "model/tower/TowerInfo.h"

#include "managers/DataManager.h"
#include "model/ConfigModel.h"
#include "model/ParsedRecords.h"
#include "model/item/ItemModel.h"
#include "utils/Saturate.h"

namespace tower {

void TowerBuff::parse(JsonView offer) {
    id = offer["id"];
    kind = offer["bid"];
    percent = offer["value"];
    cost = offer["cost"];
}

void TowerInfo::load(JsonView tower) {
    tower["mid"].to(floor);
    tower["mnum"].to(floorsToday);
    tower["oldnum"].to(floorsYesterday);
    tower["scores"].to(scores);
    tower["all_scores"].to(allScores);
    tower["surplus_num"].to(pendingChoices);
    tower["rnum"].to(runsToday);
    tower["rstatus"].to(status);
    tower["item_lv"].to(itemDifficulty);
    tower["continue"].to(revives);
    tower["lid"].to(lid);
    tower["last_hard"].to(lastHard);
    tower["real_last_hard"].to(sweepLimit);
    tower["points"].to(points);
    // pendingChoices may come from an earlier answer, so the flag can rise without "surplus_num"
    // here. The offer list below is read later and overrides it either way.
    if (pendingChoices) needChooseBuf = true;
    if (!tower["m_item"].empty()) models()->getItemModel()->parseItem(tower["m_item"], item);
    if (tower.has("buffstr")) {
        parseRecords<TowerBuff>(tower["buffstr"], *buffs);
        needChooseBuf = !buffs->empty();
    }
    // Needs the status read above. A status other than 1 or 3 counts as no run, and then offers
    // that this same answer brought are dropped too.
    if (hasRun()) return;
    // What was not chosen by midnight is gone with its run.
    buffs->clear();
    needChooseBuf = false;
    pendingChoices = 0;
}

uint32_t TowerInfo::todayRound() const {
    return excess(configUnsigned("TOWER_MAX_NUM"), runsToday);
}

void TowerAdd::load(JsonView bonuses) {
    bonuses["hp"].to(hp);
    bonuses["att"].to(att);
    bonuses["def"].to(def);
    bonuses["speed"].to(speed);
    bonuses["dodge"].to(dodge);
    bonuses["crit"].to(crit);
    bonuses["block"].to(block);
}

void TowerFightResult::load(JsonView fight) {
    fight["win"].to(win);
    parseRecords<TowerBuff>(fight["buff"], *buffs);
}

void TowerContinueData::load(const TableRow& row) {
    number = row[0];
    vipLevel = row[1];
    coinBase = row[2];
    pointsPrice = row[3];
    bonusPercent = percentOf(row[4]);
}

// Leaves rank alone; TowerModel numbers the rows once the whole list has been read.
void TowerRankInfo::parse(JsonView row) {
    uid = row["uid"];
    name = row["name"].text();
    level = row["lv"];
    leaderId = row["lid"];
    leaderDressId = row["ldid"];
    floors = row["mnum"];
    inRank = row["inrank"];
}

uint16_t percentOf(double fraction) {
    // 0.125 gives 12.5 and is kept as 12.
    return saturate<uint16_t>(fraction * 100);
}

}  // namespace tower
