#pragma once

#include <vector>

#include "model/TodayCount.h"
#include "model/battle/BattleTables.h"
#include "model/pve/ChapterInfo.h"

namespace pve {

/// A map of a chapter, or an elite map. Posts "pve map updated".
class MapInfo : public ValueObjcet {
public:
    static constexpr uint8_t kFullGrade = 3;
    static constexpr uint16_t kStyleBoss = 2;

    void load(const TableRow& row);
    /// Takes the members that an entry of the server's list has, without a post.
    void update(JsonView map);
    /// Takes what a sweep has changed, here and in the chapter.
    void updateRush(JsonView rush);
    void setTodayTimes(uint32_t count);
    /// Tells its observers, and then its chapter's.
    void postUpdated(float delay = 0);

    uint32_t getMapId() const { return mid; }
    bool isWon() const { return score != 0; }
    bool hasDrops() const;
    eng::Point getSpot() const { return {float(posX), float(posY)}; }
    /// Negative when more were made than a day allows.
    int64_t getTimesLeft() const { return int64_t(dailyTimes) - todayTimes; }
    /// The explorations made of the present pass.
    uint32_t getStep() const { return steps ? times % steps : 0; }
    /// The next exploration ends a pass, with the battle.
    bool isNextStepLast() const { return getStep() + 1 == steps; }

    uint32_t mid = 0, cid = 0;
    std::string name;
    /// Null when the chapter is not there, as that of another activity.
    eng::Ref<ChapterInfo> chapter;
    /// `steps` explorations make one pass.
    uint16_t dailyTimes = 0, powerCost = 0, steps = 0, mapStyle = 0, suggestLevel = 0;
    /// The rewards that it shows: each one's drop::DropType and id.
    std::vector<uint32_t> dropTypes, dropIds;
    /// The enemies of the last step and of the others.
    uint32_t bossWarriorId = 0, stepWarriorId = 0;
    /// Its place on the chapter's picture, and the zoom there.
    int32_t posX = 0, posY = 0;
    float scale = 1;

    bool isUnlocked = false;
    /// The best grade so far.
    uint8_t score = 0;
    uint32_t times = 0, lastBattleTs = 0;
    TodayCount todayTimes;

    bool isElite = false;
    /// The server's list of elite maps has named it.
    bool isEliteLoaded = false;
    uint32_t eliteCoin = 0, eliteGold = 0;
};

/// One line of a chapter's story.
class MapDialogInfo : public battle::BattleDialogInfo {
public:
    /// The path of its voice.
    const std::string& getSound() const { return sound; }

    std::string sound;
};

}  // namespace pve
