#include "model/loginreward/WelcomeData.h"

#include "core/Text.h"
#include "managers/Shortcuts.h"
#include "utils/TimeUtil.h"

namespace loginreward {

namespace {

/// The numbers of "2024/1/31" or "8:30"; missing ones are 0.
template <size_t count>
std::array<uint16_t, count> numbers(std::string_view text, std::string_view separator) {
    std::array<uint16_t, count> found{};
    auto parts = eng::split(text, separator);
    for (size_t i = 0; i < count && i < parts.size(); ++i) found[i] = uint16_t(eng::toInteger(parts[i]));
    return found;
}

uint32_t secondOfDay(std::string_view time) {
    auto [hour, minute] = numbers<2>(time, ":");
    return hour * 3600u + minute * 60u;
}

}  // namespace

void WelcomeData::load(const TableRow& row) {
    m_id = row[0];
    m_isDated = row[1].value<int>() == 1;
    m_date = numbers<3>(row[2], "/");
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
