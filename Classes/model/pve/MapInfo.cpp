/*
 * Loads a map from its table row and merges in what the server reports about it. update does so
 * silently, while updateRush also carries the chapter's prestige and then notifies the observers
 * of both.
 */
#include "model/pve/MapInfo.h"

#include <algorithm>

#include "core/Text.h"

namespace pve {

namespace {

/// An empty piece is a 0, and so is an empty cell.
std::vector<uint32_t> numbersOf(std::string_view cell) {
    std::vector<uint32_t> numbers;
    for (auto& piece : eng::split(cell, ",")) numbers.push_back(Cell(piece).value<uint32_t>());
    return numbers;
}

}  // namespace

void MapInfo::load(const TableRow& row) {
    mid = row[0];
    cid = row[1];
    name = row[2].text();
    dailyTimes = row[3];
    suggestLevel = row[4];
    powerCost = row[6];
    steps = row[7];
    dropTypes = numbersOf(row[8]);
    dropIds = numbersOf(row[9]);
    bossWarriorId = row[10];
    mapStyle = row[11];
    posX = row[12];
    posY = row[13];
    // The table holds a percentage: 150 becomes a zoom of 1.5.
    scale = row[14].value<float>() / 100;
    stepWarriorId = row[15];
}

void MapInfo::update(JsonView map) {
    map["score"].to(score);
    map["times"].to(times);
    // The present count is passed as the fallback, so an entry without this member keeps it.
    todayTimes = map["todayTimes"].value<uint32_t>(todayTimes);
    map["lastBattleTs"].to(lastBattleTs);
}

void MapInfo::updateRush(JsonView rush) {
    if (chapter) {
        // Remembered so that the prestige post goes out only when the value has changed.
        uint16_t former = chapter->pres;
        rush["pres"].to(chapter->pres);
        if (chapter->pres != former) chapter->postNotification("pve chapter pres add");
    }
    rush["times"].to(times);
    todayTimes = rush["todayTimes"].value<uint32_t>(todayTimes);
    postUpdated();
}

void MapInfo::setTodayTimes(uint32_t count) {
    todayTimes = count;
    postNotification("pve map updated");
}

void MapInfo::postUpdated(float delay) {
    postNotification("pve map updated", delay);
    if (chapter) chapter->postNotification("pve chapter updated", delay);
}

bool MapInfo::hasDrops() const {
    // One type of 0 is enough for false. An empty cell is such a case, since numbersOf turns it
    // into a single 0.
    return std::ranges::count(dropTypes, 0u) == 0;
}

}  // namespace pve
