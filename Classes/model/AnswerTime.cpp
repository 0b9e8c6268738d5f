/*
 * Stamps an answer with its time and the current epoch, and measures its age by the server's
 * clock.
 */
#include "model/AnswerTime.h"

#include "managers/Shortcuts.h"
#include "utils/Saturate.h"

void AnswerTime::note(uint32_t time) {
    m_time = time ? time : serverTime();
    m_epoch = s_epoch;
}

uint32_t AnswerTime::getAge() const {
    return isKnown() ? excess(serverTime(), m_time) : UINT32_MAX;
}

bool AnswerTime::isOfToday() const {
    return isSince(todayAt(0));
}
