// Amounts that stop at their limits instead of wrapping.
#pragma once

#include <algorithm>
#include <cmath>
#include <concepts>
#include <cstdint>
#include <limits>
#include <type_traits>

/// The nearest number that a type of up to 32 bits can hold.
template <class T = uint32_t>
T saturate(int64_t value) {
    return T(std::clamp<int64_t>(value, std::numeric_limits<T>::min(), std::numeric_limits<T>::max()));
}

/// The same for the whole part of a fraction; 0 for what is no number.
template <class T = uint32_t>
T saturate(std::floating_point auto value) {
    if (std::isnan(value)) return 0;
    return T(std::clamp<double>(value, std::numeric_limits<T>::min(), std::numeric_limits<T>::max()));
}

/// By how much an amount is above another; 0 when it is not.
template <std::unsigned_integral T>
constexpr T excess(T amount, std::type_identity_t<T> other) {
    return amount > other ? amount - other : 0;
}
