#pragma once

#include "model/destiny/DestinyUpgradeInfo.h"
#include "utils/Json.h"

namespace destiny {

/// Whether the levels ask for certain warriors, or take any.
enum DestinyRequireType : uint32_t { kDestinyRequireAssign = 1, kDestinyRequireAny };
enum DestinyRewardType : uint32_t { kDestinyRewardOnce = 1, kDestinyRewardDaily, kDestinyRewardProperty };
enum DestinyGrade : uint32_t { kDestinyGradeGreen = 1, kDestinyGradeBlue };
inline constexpr uint16_t kMaxLevelForAnySoulDestiny = 60;

/// A destiny, which the player raises by giving up warriors and souls. Posts "destiny updated".
class DestinyInfo : public ValueObjcet {
public:
    static DestinyInfo* create() { return eng::create<DestinyInfo>(); }
    /// Reads what all its rows share.
    void load(const TableRow& row);
    void loadLevel(const TableRow& row);
    /// Takes the player's progress from the server.
    void update(JsonView progress);
    /// Becomes a copy, for previews, of a destiny that takes any soul.
    void copyFrom(const DestinyInfo* source);

    uint32_t getID() const { return m_id; }
    void setID(uint32_t id) { m_id = id; }
    const std::string& getName() const { return m_name; }
    void setName(std::string_view name) { m_name = name; }
    DestinyRequireType getRequireType() const { return m_requireType; }
    void setRequireType(DestinyRequireType type) { m_requireType = type; }
    bool isRequireAny() const { return m_requireType == kDestinyRequireAny; }
    DestinyGrade getDestinyGrade() const { return m_grade; }
    void setDestinyGrade(DestinyGrade grade) { m_grade = grade; }

    // --- levels ---
    /// How many levels are complete.
    uint16_t getLevel() const { return m_level; }
    void setLevel(uint16_t level) { m_level = level; }
    uint16_t getMaxLevel() const { return m_maxLevel; }
    void setMaxLevel(uint16_t level) { m_maxLevel = level; }
    uint16_t getLimitLevel() const { return m_limitLevel; }
    void setLimitLevel(uint16_t level) { m_limitLevel = level; }
    bool isFullLevel() const { return m_level == m_maxLevel; }
    bool isEqUserLevel() const;
    /// The level that screens show: mostly the one being filled.
    unsigned getLvDisplay() const;
    void addDestinyUpgradeInfo(DestinyUpgradeInfo* level);
    unsigned getUpgradeIndexByLevel(uint16_t level) const;
    /// The level being filled, or the last one. Null only when there are none.
    DestinyUpgradeInfo* getCurrentDestinyUpgradeInfo() const;

    // --- the slots of that level ---
    unsigned getDestinySlotCount() const { return unsigned(slots().count()); }
    DestinySlot* getDestinySlotByIndex(unsigned index) const { return slots().at<DestinySlot>(index); }
    /// How far they are filled, from 0 to 1.
    float getPercent() const;
    bool isCanCollect() const;
    /// Lets the views ask `isCanCollect` again.
    void setCanCollectDirty() { postNotification("destiny updated"); }

    // --- the reward ---
    DestinyRewardType getRewardType() const { return m_rewardType; }
    void setRewardType(DestinyRewardType type) { m_rewardType = type; }
    /// When it was last taken; 0 for never.
    uint32_t getRewardTime() const { return m_rewardTime; }
    void setRewardTime(uint32_t time) { m_rewardTime = time; }
    /// It is something to take, not a lasting bonus.
    bool isNeedReAward() const { return m_rewardType != kDestinyRewardProperty; }
    bool isCanReward() const;
    /// The finished level stays on show until its one-time reward is taken.
    bool isWaitingForReward() const { return m_rewardType == kDestinyRewardOnce && isCanReward(); }
    /// It has been taken.
    bool isReWard() const;
    /// The next one comes tomorrow.
    bool isNeedShowInterval() const { return m_rewardType == kDestinyRewardDaily && isReWard(); }

private:
    const eng::Array& slots() const;

    std::string m_name;
    uint32_t m_id = UINT32_MAX, m_rewardTime = 0;
    uint16_t m_level = 1, m_maxLevel = 0, m_limitLevel = 0;
    DestinyRequireType m_requireType = kDestinyRequireAssign;
    DestinyRewardType m_rewardType = kDestinyRewardOnce;
    DestinyGrade m_grade = kDestinyGradeGreen;
    eng::Array m_levels;
};

/// The colour of a grade.
class DestinyColorConfig : public ValueObjcet {
public:
    static DestinyColorConfig* create() { return eng::create<DestinyColorConfig>(); }
    void load(const TableRow& row) { color = eng::toColor(row[1]); }

    eng::Color3 color;
};

}  // namespace destiny
