#pragma once

#include <map>

#include "model/Model.h"
#include "model/weekly/WeeklyTypeInfo.h"
#include "utils/Json.h"

/// The weekly features, which scripts draw: which are open, and their weather. Posts "weekly update" to the
/// game.
class WeeklyModel : public Model {
public:
    static WeeklyModel* create() { return eng::create<WeeklyModel>(); }
    bool init() override;
    /// Keeps everything.
    void reset() override {}

    /// A new list of weekly::WeeklyTypeInfo in the order of the table.
    eng::Array* getWeeklyList() const;
    // By a navigation::NavigationType.
    bool isWeekly(int feature) const { return findByFeature(feature); }
    bool isWeeklyActive(int feature) const;
    /// 0 when the type, its weather or that weather's effect is unknown.
    int getWeatherEffect(uint32_t type) const;

    /// The server's time after which there are weekly features at all.
    uint32_t getOpenTs() const { return m_openTime; }
    void setOpenTs(uint32_t time) { m_openTime = time; }
    bool isOpen() const;
    /// A part of a day counts as one; 0 once they are open.
    uint32_t getDaysToUnlock() const;

    /// Opens these types and leaves the others as they are.
    void parseInfo(JsonView types);
    /// Opens these types, with their weather, and closes the others.
    void parseWeekly(JsonView activities);
    /// Changes only the weather.
    void parseOneWeekly(JsonView activity);

private:
    weekly::WeeklyTypeInfo* findByType(uint32_t type) const {
        return m_types.get<weekly::WeeklyTypeInfo>(type);
    }
    weekly::WeeklyTypeInfo* findByFeature(int feature) const;

    uint32_t m_openTime = 0;
    eng::Dictionary m_types;
    std::map<uint32_t, int> m_weatherEffects;
};
