#include "model/AnswerTime.h"

#include "managers/Shortcuts.h"

void AnswerTime::note() {
    m_time = serverTime();
    m_epoch = s_epoch;
}

bool AnswerTime::isWithin(uint32_t seconds) const {
    return isKnown() && serverTime() - m_time <= seconds;
}

bool AnswerTime::isOfToday() const {
    return isSince(todayAt(0));
}
