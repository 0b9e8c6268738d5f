/*
 * Builds a destiny from its table rows, takes in the player's progress and answers questions about
 * level, slots and reward. load must run before loadLevel, because the require type it reads
 * decides what kind of level a row becomes. Questions about slots go through m_level to the
 * current level, so that number has to be right before slots are read or filled. A destiny that
 * takes any soul stays with its first level object, whatever m_level says.
 */
#include "model/destiny/DestinyInfo.h"

#include "core/Log.h"
#include "managers/Shortcuts.h"
#include "model/user/UserModel.h"

namespace destiny {

namespace {

/// Each slot has two columns: its warrior and the count.
constexpr size_t kFirstSlotColumn = 6;

DestinyUpgradeInfo* createAnyLevel(DestinyInfo* owner, const DestinySlot* progress = nullptr) {
    auto* slot = DestinySlotAny::create();
    slot->copyFrom(progress);
    // copyFrom also brings the source's owner along, so the new owner has to be set after it;
    // otherwise a copy would follow the level of the original.
    slot->setOwner(owner);
    auto* level = DestinyAnyUpgradeInfo::create();
    level->setOwner(owner);
    level->addSlot(slot);
    return level;
}

DestinyUpgradeInfo* createAssignedLevel(DestinyInfo* owner, const TableRow& row) {
    auto* level = DestinyUpgradeInfo::create();
    level->setOwner(owner);
    // Six pairs fill columns 6 to 17, and the reward begins at 18. A pair without a warrior is
    // left out, so slot indexes count the used pairs.
    for (size_t column = kFirstSlotColumn; column < kFirstSlotColumn + 2 * MAX_SLOTS; column += 2) {
        uint32_t warriorId = row[column];
        if (warriorId == 0) continue;
        auto* slot = DestinySlot::create();
        slot->setOwner(owner);
        slot->setWarriorID(warriorId);
        slot->setUpgradeNum(row[column + 1]);
        level->addSlot(slot);
    }
    return level;
}

}  // namespace

void DestinyInfo::load(const TableRow& row) {
    m_id = row[0];
    m_name = row[1].text();
    m_requireType = DestinyRequireType(row[4].value<uint32_t>());
    m_rewardType = DestinyRewardType(row[5].value<uint32_t>());
    m_grade = DestinyGrade(row[21].value<uint32_t>());
    m_level = 0;
    m_maxLevel = isRequireAny() ? kMaxLevelForAnySoulDestiny : row[3].value<uint16_t>();
    m_limitLevel = row[22];
}

void DestinyInfo::loadLevel(const TableRow& row) {
    auto* level = isRequireAny() ? createAnyLevel(this) : createAssignedLevel(this, row);
    level->setRewardItemType(DestinyRewardItemType(row[18].value<uint32_t>()));
    level->setRewardItemID(row[19]);
    level->setRewardItemNum(row[20]);
    addDestinyUpgradeInfo(level);
}

void DestinyInfo::update(JsonView progress) {
    m_level = progress["level"];
    m_rewardTime = progress["rewardTs"];
    int index = 0;
    // The counts match the slots by position, and the slots are those of the level set above; with
    // the old level still in place they could land in the wrong one.
    for (auto* slot : slots().each<DestinySlot>()) slot->setCurrentNum(progress["nums"][index++]);
    postNotification("destiny updated");
}

void DestinyInfo::copyFrom(const DestinyInfo* source) {
    if (!source) return;
    eng::check(source->isRequireAny(), "only a destiny that takes any soul can be copied");
    m_id = source->m_id;
    m_name = source->m_name;
    m_level = source->m_level;
    m_maxLevel = source->m_maxLevel;
    m_limitLevel = source->m_limitLevel;
    m_requireType = source->m_requireType;
    m_rewardType = source->m_rewardType;
    m_rewardTime = source->m_rewardTime;
    m_grade = source->m_grade;

    auto* level = createAnyLevel(this, source->getDestinySlotByIndex(0));
    level->copyFrom(source->getCurrentDestinyUpgradeInfo());
    m_levels.clear();
    m_levels.add(level);
}

// --- levels ---

bool DestinyInfo::isEqUserLevel() const {
    return m_level == player()->getUserLv();
}

unsigned DestinyInfo::getLvDisplay() const {
    // With 7 levels complete this shows 8, but it shows 7 if the player's own level is 7 too.
    if (isRequireAny()) return isFullLevel() || isEqUserLevel() ? m_level : m_level + 1;
    return isWaitingForReward() ? m_level : std::min<unsigned>(m_level + 1, m_maxLevel);
}

void DestinyInfo::addDestinyUpgradeInfo(DestinyUpgradeInfo* level) {
    if (level) m_levels.add(level);
}

unsigned DestinyInfo::getUpgradeIndexByLevel(uint16_t level) const {
    size_t count = std::min<size_t>(m_maxLevel, m_levels.count());
    // The number of finished levels is also the index of the next one: 2 of 5 gives index 2, the
    // third level, while 5 of 5 stays at index 4.
    return isRequireAny() || count == 0 ? 0 : unsigned(std::min<size_t>(level, count - 1));
}

DestinyUpgradeInfo* DestinyInfo::getCurrentDestinyUpgradeInfo() const {
    return m_levels.at<DestinyUpgradeInfo>(getUpgradeIndexByLevel(m_level));
}

// --- slots ---

const eng::Array& DestinyInfo::slots() const {
    static const eng::Array none;
    auto* level = getCurrentDestinyUpgradeInfo();
    return level ? level->getSlots() : none;
}

float DestinyInfo::getPercent() const {
    uint64_t collected = 0, needed = 0;
    for (auto* slot : slots().each<DestinySlot>()) {
        collected += slot->getCurrentNum();
        needed += slot->getUpgradeNum();
    }
    // The slot for any soul is built without an upgrade number, so needed is 0 there and the
    // result is 0, with no division.
    return needed == 0 ? 0 : float(std::min(collected, needed)) / float(needed);
}

bool DestinyInfo::isCanCollect() const {
    return slots().find<DestinySlot>(&DestinySlot::isCanCollect);
}

// --- the reward ---

bool DestinyInfo::isCanReward() const {
    if (m_level == 0) return false;
    if (m_rewardType == kDestinyRewardOnce) return m_rewardTime == 0;
    // A daily reward that was never taken has time 0, which lies before today and so counts as
    // due.
    return m_rewardType == kDestinyRewardDaily && m_rewardTime < todayAt(0);
}

bool DestinyInfo::isReWard() const {
    if (m_rewardType == kDestinyRewardOnce) return m_rewardTime != 0;
    return m_rewardType == kDestinyRewardDaily && m_rewardTime > todayAt(0);
}

}  // namespace destiny
