#pragma once

#include "model/Model.h"

/// The activities that scripts show.
class ActivityModel : public Model {
public:
    /// What is special about today, from 1 to 7; 0 for nothing.
    uint32_t getDailyactivityType() const { return m_dailyActivityType; }
    void setDailyactivityType(uint32_t type) { m_dailyActivityType = type; }

private:
    uint32_t m_dailyActivityType = 0;
};
