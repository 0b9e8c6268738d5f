#include "core/Clock.h"

namespace eng {

using namespace std::chrono;

namespace {
std::optional<microseconds> heldTime;
}

microseconds deviceTime() {
    return heldTime ? *heldTime : duration_cast<microseconds>(system_clock::now().time_since_epoch());
}

void holdDeviceTime(std::optional<microseconds> time) {
    heldTime = time;
}

}  // namespace eng
