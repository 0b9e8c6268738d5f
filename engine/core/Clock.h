#pragma once

#include <chrono>
#include <optional>

namespace eng {

/// The device's time since 1970, as its clock had it when this was first asked. From then on it goes by what
/// has really passed, also while the device slept, whatever the player sets the clock to.
std::chrono::microseconds deviceTime();
/// Makes the device's clock stand at a time; without one it runs again.
void holdDeviceTime(std::optional<std::chrono::microseconds> time);

}  // namespace eng
