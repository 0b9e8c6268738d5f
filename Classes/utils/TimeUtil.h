#pragma once

#include <cstdint>
#include <ctime>
#include <string>

/// Dates and durations in the server's time zone (the device's until the server has told its own). Timestamps
/// are seconds since 1970.
class TimeUtil {
public:
    /// The seconds of a day on which the clock is not changed.
    static constexpr uint32_t kDay = 86'400;

    static bool init(const std::string& zone);
    static bool isInited();

    static uint32_t getTimeToday(uint32_t time, int hour, int minute, int second);
    static uint32_t getTimeToFuture(uint32_t time, int year, int month, int day, int hour, int minute,
                                    int second);
    static uint32_t getStartTimeOfToday(uint32_t time) { return getTimeToday(time, 0, 0, 0); }
    static uint32_t getStartTimeOfTomorrow(uint32_t time);
    static uint32_t getTimeDiffToTomorrow(uint32_t time) { return getStartTimeOfTomorrow(time) - time; }
    /// The seconds from `a` to `b`.
    static int32_t getDiff(uint32_t a, uint32_t b) { return int32_t(b - a); }
    /// Whole hours since midnight.
    static unsigned getHour(uint32_t time) { return (time - getStartTimeOfToday(time)) / 3600; }
    /// 1 is Monday, 7 is Sunday.
    static int getWeekday(uint32_t time);

    /// By the format of strftime; at most 254 bytes.
    static std::string formatTime(uint32_t time, const std::string& format);
    /// The calendar fields of a time, whatever the server's zone.
    static std::tm splitUtc(uint32_t time);
    /// "2023-11-15 06:13"
    static std::string getCompleteTimeString(uint32_t time);
    /// A duration in the units that the format names, of %D, %H, %M and %S with ":" between them; the larger
    /// ones that it leaves out stay in the smaller. With units the localised words stand in place of the
    /// separator: `getSeconds2String(90061, "%D:%H", ":", "%d", true)` gives "1d1h". What is over counts as
    /// 0.
    static std::string getSeconds2String(int32_t seconds, const std::string& format = "%H:%M:%S",
                                         const std::string& separator = ":",
                                         const std::string& numberFormat = "%02d", bool withUnits = false);
};
