/*
 * Loads chapters, their prestige rewards and their places on the world map from table rows, and
 * works out what the player has reached. The server's part arrives through update; progress,
 * limits and rewards are computed from it on each call, with the maps and VIP data of other
 * models. Taken rewards live in awardFlags, which awardBit addresses for both reading and writing.
 */
#include "model/pve/ChapterInfo.h"

#include <algorithm>

#include "core/Text.h"
#include "managers/DataManager.h"
#include "model/pve/PveModel.h"
#include "model/user/UserModel.h"

namespace pve {

namespace {

constexpr int kShownRewards = 3;

// VIP 3 gives bit 2, the value 4. The maximum keeps level 0 from a negative shift, and levels
// above 32 get no bit, so their rewards never read as taken.
uint32_t awardBit(uint8_t vipLevel) {
    int bit = std::max(vipLevel - 1, 0);
    return bit < 32 ? 1u << bit : 0;
}

}  // namespace

void PrestigeReward::load(const TableRow& row) {
    vipLevel = row[4];
    type = row[5];
    count = row[6];
    id = row[7];
}

void ChapterInfo::load(const TableRow& row) {
    cid = row[0];
    name = row[1].text();
    basePrestige = row[2];
    activityId = row[kActivityColumn];
    auto date = eng::split(row[9], "/");
    // Without an activity or a date of three parts, the opening date stays at zeros.
    if (activityId == 0 || date.size() < 3) return;
    openYear = Cell(date[0]);
    openMonth = Cell(date[1]);
    openDay = Cell(date[2]);
}

void ChapterInfo::update(JsonView chapter) {
    chapter["pres"].to(pres);
    chapter["af"].to(awardFlags);
    chapter["grade_award"].to(gradeAward);
    chapter["great_num"].to(greatNum);
}

ChapterProgress ChapterInfo::getProgress() const {
    MapInfo* last = models()->getPveModel()->getMapInfo(lastMapId);
    // The last map alone decides whether the chapter is cleared; the count of maps with all stars
    // only lifts it to perfect.
    if (!last || !last->isWon()) return kChapterUnfinished;
    return greatNum == getMapCount() ? kChapterPerfect : kChapterCleared;
}

bool ChapterInfo::canGetAllStarReward() const {
    return !gradeAward && greatNum >= models()->getPveModel()->getMapsCount(cid);
}

uint32_t ChapterInfo::getMaxPrestige() const {
    auto* vip = models()->getUserModel()->getVipInfoByVipLevel(player()->getVipLevel());
    float maximum = float(basePrestige) * (vip ? vip->getPrestigeRatio() : 1);
    // Clamped while still a float, because converting one that is out of range to an integer is
    // undefined.
    return uint32_t(std::clamp(maximum, 0.0f, 0x1p31f));
}

PrestigeReward* ChapterInfo::getAwardByVipLv(uint8_t vipLevel) const {
    return rewards->find<PrestigeReward>([&](auto* reward) { return reward->vipLevel == vipLevel; });
}

PrestigeReward* ChapterInfo::firstAwardLeft() const {
    return rewards->find<PrestigeReward>(
        [&](auto* reward) { return !isPresAwardIsGotten(reward->vipLevel); });
}

PrestigeReward* ChapterInfo::getAwardToShow() const {
    PrestigeReward* left = firstAwardLeft();
    return left ? left : getAwardByIndex(0);
}

bool ChapterInfo::isPresAwardIsGotten(uint8_t vipLevel) const {
    return awardFlags & awardBit(vipLevel);
}

// Stricter than canGetPrestigeReward: here the player's own VIP level must reach that of the
// reward.
bool ChapterInfo::isPresAwardCanGet(uint8_t vipLevel) const {
    return !isPresAwardIsGotten(vipLevel) && isPrestigeFull() && vipLevel <= player()->getVipLevel();
}

bool ChapterInfo::canGetPrestigeReward() const {
    PrestigeReward* left = firstAwardLeft();
    // Only the first reward left is looked at. When the first three are taken, the next has index
    // 3 and the answer is false, though a reward remains.
    return left && rewards->indexOf(left) < kShownRewards && isPrestigeFull();
}

void ChapterInfo::setChpterAwardGotten(uint8_t vipLevel) {
    awardFlags |= awardBit(vipLevel);
    postNotification("pve chapter updated");
}

void ChapterExtraInfo::load(const TableRow& row) {
    cid = row[0];
    position = {row[1].value<float>(), row[2].value<float>()};
    iconId = row[3];
    styleIndex = row[4];
    animationId = row[5];
}

}  // namespace pve
