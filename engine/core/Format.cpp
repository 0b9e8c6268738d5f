/*
 * Fills printf-style placeholders from an array of typed arguments. formatText copies the plain
 * stretches and lets a Reader parse what follows each percent sign; one print function then
 * chooses by conversion and argument kind, and the other hands a single value to snprintf. One
 * placeholder that cannot be read or served discards the whole result: the text is logged and
 * returned unfilled. Nothing is kept between calls.
 */
#include "core/Format.h"

#include <cmath>
#include <cstdio>
#include <optional>

#include "core/Log.h"

namespace eng {

namespace {

// Wider fields are a fault of the text, not a wish.
constexpr int kWidest = 1000;

// Width and precision stay -1 when the text gives none, which differs from an explicit 0: "%.0f"
// prints no decimals, "%f" prints six.
struct Placeholder {
    std::string flags = {};
    int width = -1;
    int precision = -1;
    char conversion = 0;
};

class Reader {
public:
    explicit Reader(std::string_view text) : m_text(text) {}
    char peek() const { return m_at < m_text.size() ? m_text[m_at] : '\0'; }
    char next() { return m_at < m_text.size() ? m_text[m_at++] : '\0'; }
    bool isIn(std::string_view set) const { return peek() != '\0' && set.find(peek()) != set.npos; }

    // Expects to stand just behind the percent sign. Nothing comes back only when a number is too
    // big; an unknown or absent conversion is left for print to refuse. A '*' is not taken as a
    // width, so it ends up as the conversion and is refused as well.
    std::optional<Placeholder> placeholder() {
        Placeholder result;
        while (isIn("-+ #0")) result.flags += next();
        if (!number(result.width)) return {};
        if (peek() == '.') {
            next();
            result.precision = 0;
            if (!number(result.precision)) return {};
        }
        while (isIn("hlzjtqL")) next();  // the argument knows its own size
        result.conversion = next();
        return result;
    }

private:
    // Leaves the value untouched when no digit follows. Checking after each digit stops it at
    // 10009 at the latest, long before an int overflows.
    bool number(int& value) {
        if (!isIn("0123456789")) return true;
        value = 0;
        while (isIn("0123456789")) {
            value = value * 10 + (next() - '0');
            if (value > kWidest) return false;
        }
        return true;
    }

    std::string_view m_text;
    size_t m_at = 0;

public:
    size_t at() const { return m_at; }
    void skipTo(size_t place) { m_at = place; }
};

// Anything narrower than eight bytes is cut to 32 bits and widened again with its sign, so an
// unsigned 4294967295 comes out as -1.
int64_t signedValue(const FormatArgument& argument) {
    return argument.bytes == 8 ? int64_t(argument.integer) : int64_t(int32_t(argument.integer));
}

// FormatArgument widens with the sign, so an int of -1 arrives as 64 set bits; cutting it to 32
// gives 4294967295 instead of 18446744073709551615.
uint64_t unsignedValue(const FormatArgument& argument) {
    return argument.bytes == 8 ? argument.integer : uint64_t(uint32_t(argument.integer));
}

// Builds a fresh format from the parsed parts, so the length letters in the text never reach
// snprintf. The conversion passed in must match T, as "lld" matches long long.
template <class T>
void print(std::string& out, const Placeholder& placeholder, const char* conversion, T value) {
    std::string format = "%" + placeholder.flags;
    if (placeholder.width >= 0) format += std::to_string(placeholder.width);
    if (placeholder.precision >= 0) format += "." + std::to_string(placeholder.precision);
    format += conversion;
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wformat-nonliteral"
    // Width and precision end at 1000 and the largest double has 309 digits before the point, so
    // the longest field, about 1311 characters, fits.
    char buffer[2048];
    int length = std::snprintf(buffer, sizeof buffer, format.c_str(), value);
#pragma GCC diagnostic pop
    if (length > 0) out.append(buffer, std::min(size_t(length), sizeof buffer - 1));
}

// Precision cuts and width pads, both counted in bytes: "%-5.2s" with "abc" gives "ab" and three
// spaces.
void printText(std::string& out, const Placeholder& placeholder, std::string_view text) {
    if (placeholder.precision >= 0) text = text.substr(0, size_t(placeholder.precision));
    size_t fill = placeholder.width > int(text.size()) ? size_t(placeholder.width) - text.size() : 0;
    bool left = placeholder.flags.find('-') != std::string::npos;
    if (!left) out.append(fill, ' ');
    out += text;
    if (left) out.append(fill, ' ');
}

/// A number without a form of its own.
std::string plainText(const FormatArgument& argument) {
    if (argument.kind == FormatArgument::Kind::Integer) return std::to_string(int64_t(argument.integer));
    std::string text;
    // Shows 3.0 as "3" and 2.5 as "2.50".
    const bool isWhole = argument.number == std::trunc(argument.number);
    print(text, {.precision = isWhole ? 0 : 2}, "f", argument.number);
    return text;
}

/// Whoever wrote the text may not have known whether a number or a text comes: a value of the other kind is
/// shown as it is.
bool print(std::string& out, const Placeholder& placeholder, const FormatArgument& argument) {
    using Kind = FormatArgument::Kind;
    const bool isInteger = argument.kind == Kind::Integer;
    switch (placeholder.conversion) {
        case 'p':
            if (argument.kind != Kind::Pointer) return false;
            print(out, placeholder, "p", argument.pointer);
            return true;
        case 's':
            if (argument.kind != Kind::Text) break;
            printText(out, placeholder, argument.text);
            return true;
        case 'f':
            if (argument.kind != Kind::Float) break;
            print(out, placeholder, "f", argument.number);
            return true;
        case 'c':
            if (!isInteger) break;
            print(out, placeholder, "c", int(argument.integer));
            return true;
        case 'd':
        case 'i':
            if (!isInteger) break;
            print(out, placeholder, "lld", (long long)signedValue(argument));
            return true;
        case 'u':
            if (!isInteger) break;
            print(out, placeholder, "llu", (unsigned long long)unsignedValue(argument));
            return true;
        case 'x':
        case 'X':
            if (!isInteger) break;
            print(out, placeholder, placeholder.conversion == 'x' ? "llx" : "llX",
                  (unsigned long long)unsignedValue(argument));
            return true;
        default:
            return false;
    }
    if (argument.kind == Kind::Pointer) return false;
    // The precision is dropped because it was meant for another kind: that of "%.2f" would cut the
    // text "hello" to "he".
    const Placeholder place{.flags = placeholder.flags, .width = placeholder.width};
    printText(out, place, argument.kind == Kind::Text ? std::string(argument.text) : plainText(argument));
    return true;
}

}  // namespace

std::string formatText(std::string_view format, const FormatArgument* arguments, size_t count) {
    std::string out;
    out.reserve(format.size() + 16 * count);
    size_t used = 0;
    Reader reader(format);
    while (reader.at() < format.size()) {
        size_t percent = format.find('%', reader.at());
        // Without a further percent sign the length is huge, and substr clamps it to the rest of
        // the text.
        out += format.substr(reader.at(), percent - reader.at());
        if (percent == format.npos) break;
        reader.skipTo(percent + 1);
        if (reader.peek() == '%') {
            out += reader.next();
            continue;
        }
        auto placeholder = reader.placeholder();
        // The count must be tested before used++ picks an argument. Arguments left over at the end
        // are not reported.
        if (!placeholder || used >= count || !print(out, *placeholder, arguments[used++])) {
            logError("text does not fit its values: %.*s", int(std::min<size_t>(format.size(), 200)),
                     format.data());
            return std::string(format);
        }
    }
    return out;
}

}  // namespace eng
