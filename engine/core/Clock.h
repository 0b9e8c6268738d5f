#pragma once

#include <chrono>
#include <optional>

namespace eng {

/// The device's time since 1970.
std::chrono::microseconds deviceTime();
/// Makes the device's clock stand at a time; without one it runs again.
void holdDeviceTime(std::optional<std::chrono::microseconds> time);

}  // namespace eng
