#pragma once

#include <algorithm>
#include <cstdint>
#include <limits>

namespace warrior {

/// The nearest number that the type can hold.
template <class T = uint32_t>
T saturate(int64_t value) {
    return T(std::clamp<int64_t>(value, std::numeric_limits<T>::min(), std::numeric_limits<T>::max()));
}

}  // namespace warrior
