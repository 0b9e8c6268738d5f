/*
 * Reads a greeting's table row once, turning the texts of its date and daily time window into
 * numbers, and works out the date's timestamp later, on demand.
 */
#include "model/loginreward/WelcomeData.h"

#include "core/Text.h"
#include "managers/Shortcuts.h"
#include "utils/ClockText.h"
#include "utils/TimeUtil.h"

namespace loginreward {

namespace {

/// The numbers of "2024/1/31"; missing ones are 0.
std::array<uint16_t, 3> dateOf(std::string_view text) {
    std::array<uint16_t, 3> date{};
    auto parts = eng::split(text, "/");
    for (size_t i = 0; i < date.size() && i < parts.size(); ++i) date[i] = uint16_t(eng::toInteger(parts[i]));
    return date;
}

// An hour of 8 and a minute of 30 give 30600. Seconds play no part, so a window begins and ends on
// a full minute.
uint32_t secondOfDay(std::string_view text) {
    const ClockText time(text);
    return uint32_t(time.hour) * 3600 + uint32_t(time.minute) * 60;
}

}  // namespace

void WelcomeData::load(const TableRow& row) {
    m_id = row[0];
    m_isDated = row[1].value<int>() == 1;
    m_date = dateOf(row[2]);
    m_start = secondOfDay(row[3]);
    m_end = secondOfDay(row[4]);
    m_picture = row[5];
    m_sound = row[6].text();
    m_text = tr(row[7].text());
}

uint32_t WelcomeData::getDate() const {
    auto [year, month, day] = m_date;
    return TimeUtil::getTimeToFuture(todayAt(0), year, month, day, 0, 0, 0);
}

}  // namespace loginreward
