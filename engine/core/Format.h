#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>

namespace eng {

/// One argument of a checked format.
struct FormatArgument {
    enum class Kind { Integer, Float, Text, Pointer } kind;
    uint64_t integer = 0;
    int bytes = 0;
    double number = 0;
    std::string_view text;
    const void* pointer = nullptr;

    template <class T>
    requires(std::is_integral_v<T> || std::is_enum_v<T>) FormatArgument(T value)
        : kind(Kind::Integer), integer(uint64_t(int64_t(value))), bytes(sizeof(T)) {}
    FormatArgument(double value) : kind(Kind::Float), number(value) {}
    FormatArgument(const char* value) : kind(Kind::Text), text(value ? value : "") {}
    FormatArgument(std::string_view value) : kind(Kind::Text), text(value) {}
    FormatArgument(const std::string& value) : kind(Kind::Text), text(value) {}
    FormatArgument(const void* value) : kind(Kind::Pointer), pointer(value) {}
};

/// Fills the printf placeholders (%s %c %d %i %u %x %X %f %p with sign, width, precision and length, and %%)
/// of a text that may come from outside; a number for %s or a text for %d is shown as it is. When there are
/// too few arguments or a placeholder is none, the text stays as it is and the fault is logged.
std::string formatText(std::string_view format, const FormatArgument* arguments, size_t count);

/// `format("%s has %d", name, count)`. An object, not a function: a call with standard texts would otherwise
/// find `std::format` too.
inline constexpr auto format = []<class... Args>(std::string_view text, const Args&... args) {
    if constexpr (sizeof...(Args) == 0) {
        return formatText(text, nullptr, 0);
    } else {
        const FormatArgument arguments[] = {FormatArgument(args)...};
        return formatText(text, arguments, sizeof...(Args));
    }
};

}  // namespace eng
