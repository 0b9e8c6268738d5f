#pragma once

#include <cmath>
#include <cstdint>
#include <limits>
#include <optional>
#include <string>
#include <type_traits>
#include <utility>

/// A value from outside, such as the cell of a table or a member of an answer. It takes the type of whatever
/// it is stored in, and is 0, false or empty when it is missing, too large, negative where it must not be, or
/// of another kind. Fields of 8 and 16 bits keep the low bits of a larger number.
///
///     m_id = row[0];                  // any number, bool, text or enumeration class
///     m_rate = row[3].value(1.0f);    // with a default of its own
///     data["lv"].to(m_level);         // leaves the field alone when there is no such value
///
/// `Source` offers findInteger, findDecimal, findBool and findText.
template <class Source>
class Field {
    // A plain enumeration may not hold every number; a char would make `text = field` ambiguous.
    template <class T>
    static constexpr bool isTarget =
        !std::is_same_v<T, char> &&
        (std::is_arithmetic_v<T> || (std::is_enum_v<T> && !std::is_convertible_v<T, int>));

public:
    template <class T>
    requires isTarget<T>
    operator T() const { return value<T>(); }
    operator std::string() const { return text(); }

    template <class T>
    T value(T fallback = T()) const {
        return read<T>().value_or(fallback);
    }
    std::string text(std::string fallback = {}) const {
        return read<std::string>().value_or(std::move(fallback));
    }

    /// An id as the key of a dictionary: unsigned ones come back unchanged.
    int32_t key() const { return int32_t(value<int64_t>()); }

    template <class T>
    bool to(T& field) const {
        auto found = read<T>();
        if (found) field = *std::move(found);
        return found.has_value();
    }

private:
    template <class T>
    std::optional<T> read() const {
        auto& source = static_cast<const Source&>(*this);
        if constexpr (std::is_same_v<T, std::string>) {
            return source.findText();
        } else if constexpr (std::is_same_v<T, bool>) {
            return source.findBool();
        } else if constexpr (std::is_floating_point_v<T>) {
            auto found = source.findDecimal();
            if (!found || std::abs(*found) > std::numeric_limits<T>::max()) return {};
            return T(*found);
        } else if constexpr (std::is_enum_v<T>) {
            auto found = read<std::underlying_type_t<T>>();
            return found ? std::optional(T(*found)) : std::nullopt;
        } else {
            using Word = std::conditional_t<std::is_signed_v<T>, int32_t, uint32_t>;
            using Wide = std::conditional_t<(sizeof(T) > 4), T, Word>;
            auto found = source.findInteger();
            if (!found || !std::in_range<Wide>(*found)) return {};
            return T(*found);
        }
    }
};
