#include "model/TodayCount.h"

#include "managers/Shortcuts.h"
#include "utils/TimeUtil.h"

TodayCount& TodayCount::operator=(uint32_t count) {
    m_count = count;
    m_midnight = TimeUtil::getStartTimeOfTomorrow(serverTime());
    return *this;
}

bool TodayCount::isOver() const {
    return serverTime() >= m_midnight;
}
