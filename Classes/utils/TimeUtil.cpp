/*
 * Converts between timestamps and calendar fields in the zone of the process and writes dates and
 * durations as text. init sets that zone for the whole process, so every later local conversion
 * follows it. The date functions split a time with toLocal, change fields and join them again with
 * fromLocal, which leaves fields out of range to mktime.
 */
#include "utils/TimeUtil.h"

#include <algorithm>
#include <cstdlib>
#include <ctime>

#include "core/Format.h"
#include "core/Text.h"
#include "utils/Lang.h"

namespace {

bool inited = false;

tm toLocal(uint32_t time) {
    time_t seconds = time;
    tm local{};
    localtime_r(&seconds, &local);
    return local;
}

uint32_t fromLocal(tm local) {
    // Whether summer time holds is decided for the new date.
    local.tm_isdst = -1;
    return uint32_t(mktime(&local));
}

}  // namespace

bool TimeUtil::init(const std::string& zone) {
    setenv("TZ", zone.c_str(), 1);
    // Makes the C library take up the new TZ value, as localtime_r need not look at it by itself.
    tzset();
    inited = true;
    return true;
}

bool TimeUtil::isInited() {
    return inited;
}

uint32_t TimeUtil::getTimeToday(uint32_t time, int hour, int minute, int second) {
    tm local = toLocal(time);
    local.tm_hour = hour;
    local.tm_min = minute;
    local.tm_sec = second;
    return fromLocal(local);
}

uint32_t TimeUtil::getTimeToFuture(uint32_t time, int year, int month, int day, int hour, int minute,
                                   int second) {
    tm local = toLocal(time);
    // tm counts years from 1900 and months from 0.
    local.tm_year = year - 1900;
    local.tm_mon = month - 1;
    local.tm_mday = day;
    local.tm_hour = hour;
    local.tm_min = minute;
    local.tm_sec = second;
    return fromLocal(local);
}

uint32_t TimeUtil::getStartTimeOfTomorrow(uint32_t time) {
    // Not 86,400 seconds on: days with a change of the clock are longer or shorter.
    tm local = toLocal(time);
    // The day may run past the month: 31 December 2023 passes day 32 of month 12, which mktime
    // turns into 1 January 2024.
    return getTimeToFuture(time, local.tm_year + 1900, local.tm_mon + 1, local.tm_mday + 1, 0, 0, 0);
}

int TimeUtil::getWeekday(uint32_t time) {
    int day = toLocal(time).tm_wday;
    // tm_wday has Sunday as 0.
    return day == 0 ? 7 : day;
}

std::string TimeUtil::formatTime(uint32_t time, const std::string& format) {
    tm local = toLocal(time);
    char text[255];
    // strftime returns 0 when the result does not fit, so a text that is too long comes back empty
    // rather than cut.
    return {text, strftime(text, sizeof text, format.c_str(), &local)};
}

tm TimeUtil::splitUtc(uint32_t time) {
    time_t seconds = time;
    tm fields{};
    gmtime_r(&seconds, &fields);
    return fields;
}

std::string TimeUtil::getCompleteTimeString(uint32_t time) {
    return formatTime(time, "%Y-%m-%d %H:%M");
}

std::string TimeUtil::getSeconds2String(int32_t seconds, const std::string& format,
                                        const std::string& separator, const std::string& numberFormat,
                                        bool withUnits) {
    struct Unit {
        const char* token;
        const char* word;
        int32_t length;
        int32_t amount = 0;
    } units[] = {{"%D", "Time_Day", 86400},
                 {"%H", "Time_Hour", 3600},
                 {"%M", "Time_Minute", 60},
                 {"%S", "Time_Second", 1}};
    seconds = std::max(seconds, 0);
    // From the largest unit down, whatever order the format has. 90061 with %H:%M:%S gives
    // 25:01:01, as the day stays in the hours; with %D:%H it gives 1 and 1, and the remaining 61
    // seconds are dropped.
    for (Unit& unit : units) {
        if (format.find(unit.token) == format.npos) continue;
        unit.amount = seconds / unit.length;
        seconds %= unit.length;
    }

    std::string text;
    for (const std::string& token : eng::split(format, ":")) {
        for (const Unit& unit : units) {
            // A token must equal the unit exactly to be written, and parts appear in the order of
            // the format.
            if (token != unit.token) continue;
            if (!text.empty() && !withUnits) text += separator;
            text += eng::format(numberFormat, unit.amount);
            if (withUnits) text += Lang::getLocalString(unit.word);
        }
    }
    return text;
}
