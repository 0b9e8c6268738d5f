#include "model/TodayCount.h"

#include "managers/Shortcuts.h"

TodayCount& TodayCount::operator=(uint32_t count) {
    m_count = count;
    m_time = serverTime();
    return *this;
}

bool TodayCount::isOver() const {
    // Reckoned anew each time: the first counts come before the server has told its time zone.
    return m_time < todayAt(0);
}
