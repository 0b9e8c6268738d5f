#pragma once

#include <string>

#include "model/ValueObjcet.h"
#include "model/navigation/NavigationType.h"
#include "utils/Json.h"

namespace activeness {

/// A task of every day.
class ActivenessInfo : public ValueObjcet {
public:
    static ActivenessInfo* create() { return eng::create<ActivenessInfo>(); }
    void loadLine(const TableRow& row);

    uint32_t getId() const { return m_id; }
    /// The key of its title.
    const std::string& getName() const { return m_name; }
    const std::string& getDesc() const { return m_desc; }
    /// How often it must be done.
    uint16_t getTarget() const { return m_target; }
    uint32_t getPoint() const { return m_point; }
    /// The feature in which it is done, and an argument for that feature (0 for none).
    navigation::NavigationType getNavType() const { return m_feature; }
    uint8_t getNavTag() const { return m_navTag; }
    /// The player can enter that feature.
    bool isUnlocked() const;

private:
    uint32_t m_id = 0, m_point = 0;
    uint16_t m_target = 1;
    navigation::NavigationType m_feature = navigation::kNavNIL;
    uint8_t m_navTag = 0;
    std::string m_name, m_desc;
};

/// How often the player has done a task today. Posts "update user activeness".
class UserActiveness : public ValueObjcet {
public:
    static UserActiveness* create() { return eng::create<UserActiveness>(); }
    void loadData(JsonView progress);

    uint32_t getTimes() const { return m_times; }
    /// Null for a task that the table lacks.
    ActivenessInfo* getInfo() const { return m_info; }
    void setInfo(ActivenessInfo* info) { m_info = info; }
    bool isTargetAchieved() const { return m_info && m_times >= m_info->getTarget(); }

private:
    uint32_t m_times = 0;
    eng::Ref<ActivenessInfo> m_info;
};

}  // namespace activeness
