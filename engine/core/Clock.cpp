/*
 * Adds the time since boot to a start of boot worked out once from the system clock, unless a held
 * time replaces the sum.
 */
#include "core/Clock.h"

#include <ctime>

namespace eng {

using namespace std::chrono;

namespace {

std::optional<microseconds> heldTime;

nanoseconds sinceBoot() {
    timespec passed{};
    clock_gettime(CLOCK_BOOTTIME, &passed);
    return seconds(passed.tv_sec) + nanoseconds(passed.tv_nsec);
}

}  // namespace

microseconds deviceTime() {
    // Fixed by the first call, even if the time is held then.
    static const nanoseconds boot = system_clock::now().time_since_epoch() - sinceBoot();
    return heldTime ? *heldTime : duration_cast<microseconds>(boot + sinceBoot());
}

void holdDeviceTime(std::optional<microseconds> time) {
    heldTime = time;
}

}  // namespace eng
