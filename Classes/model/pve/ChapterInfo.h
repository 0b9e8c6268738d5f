#pragma once

#include <string>

#include "core/Geometry.h"
#include "model/ValueObjcet.h"
#include "utils/Json.h"

namespace pve {

/// What a chapter gives to a player of some VIP level once its prestige is full.
class PrestigeReward : public ValueObjcet {
public:
    void load(const TableRow& row);

    uint8_t vipLevel = 0;
    /// `type` is a drop::DropType.
    int32_t type = 0, count = 0, id = 0;
};

enum ChapterProgress { kChapterUnfinished, kChapterCleared, kChapterPerfect };

/// A chapter; `isSynced` tells that its maps are known. Posts "pve chapter updated" and
/// "pve chapter pres add".
class ChapterInfo : public ValueObjcet {
public:
    static constexpr size_t kActivityColumn = 8;
    void load(const TableRow& row);
    /// Takes the members that the object has.
    void update(JsonView chapter);

    uint32_t getCid() const { return cid; }
    uint32_t getMapCount() const { return lastMapId - firstMapId + 1; }
    ChapterProgress getProgress() const;
    bool canGetAllStarReward() const;

    // --- prestige; a reward goes by its VIP level, and one that is not there is null ---
    /// It grows with the player's VIP level.
    uint32_t getMaxPrestige() const;
    bool isPrestigeFull() const { return pres >= uint16_t(getMaxPrestige()); }
    PrestigeReward* getAwardByIndex(size_t index) const { return rewards->at<PrestigeReward>(index); }
    PrestigeReward* getAwardByVipLv(uint8_t vipLevel) const;
    /// The first that is not taken, or else the first.
    PrestigeReward* getAwardToShow() const;
    bool isPresAwardIsGotten(uint8_t vipLevel) const;
    bool isPresAwardCanGet(uint8_t vipLevel) const;
    /// The prestige is full and a reward is left, whatever VIP level it takes.
    bool canGetPrestigeReward() const;
    bool isReWardGottenAll() const { return !firstAwardLeft(); }
    void setChpterAwardGotten(uint8_t vipLevel);

    uint32_t cid = 0;
    std::string name;
    uint16_t pres = 0, basePrestige = 0;
    bool isUnlocked = false;
    uint32_t firstMapId = 0, lastMapId = 0;
    /// The award for all stars is taken.
    bool gradeAward = false;
    /// Its maps that have all stars.
    uint32_t greatNum = 0;
    /// 0 for a chapter that is always there. The others open at the start of their day.
    int32_t activityId = 0;
    uint32_t openYear = 0, openMonth = 0, openDay = 0;
    /// A bit for each prestige reward that is taken; VIP levels 0 and 1 share the lowest.
    uint32_t awardFlags = 0;
    eng::Ref<eng::Array> rewards = eng::Array::create();

private:
    PrestigeReward* firstAwardLeft() const;
};

/// How a chapter stands on the map of the world.
class ChapterExtraInfo : public ValueObjcet {
public:
    void load(const TableRow& row);

    uint32_t cid = 0;
    eng::Point position;
    int32_t iconId = 0;
    /// Its building, from 1.
    int32_t styleIndex = 0;
    int32_t animationId = 0;
};

}  // namespace pve
