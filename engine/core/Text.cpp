/*
 * Reads numbers out of texts, cuts and splits strings, and converts between UTF-8, UTF-16 and code
 * points. The number readers share numberStart, which deals with blanks and a plus sign. UTF-8 is
 * decoded by takeCodePoint, which shortens the caller's view from the front, and encoded by
 * append. Functions that return a string_view point into the caller's text, which must outlive the
 * result.
 */
#include "core/Text.h"

#include <charconv>
#include <clocale>
#include <cmath>
#include <cstdlib>
#include <limits>

namespace eng {

bool isBlank(char c) {
    return c == ' ' || (c >= '\t' && c <= '\r');
}

std::string_view trim(std::string_view text) {
    while (!text.empty() && isBlank(text.front())) text.remove_prefix(1);
    while (!text.empty() && isBlank(text.back())) text.remove_suffix(1);
    return text;
}

namespace {

// A plus is dropped because from_chars accepts a minus but no plus. It stays in "+-5", which then
// counts as no number instead of -5.
std::string_view numberStart(std::string_view text) {
    while (!text.empty() && isBlank(text.front())) text.remove_prefix(1);
    if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
    return text;
}

}  // namespace

std::optional<int64_t> findInteger(std::string_view text, int base) {
    text = numberStart(text);
    if (base == 0) {
        base = 10;
        // With base 0 the prefix chooses: "0x1F" gives 31, "017" gives 15, and "0" alone is read
        // as octal 0. The "0x" has to go, since from_chars would stop at the x.
        if (text.starts_with("0x") || text.starts_with("0X")) {
            text.remove_prefix(2);
            base = 16;
        } else if (text.starts_with("0")) {
            base = 8;
        }
    }
    int64_t value = 0;
    auto result = std::from_chars(text.data(), text.data() + text.size(), value, base);
    // Reading stops at the first character that is no digit, so "12px" gives 12.
    return result.ec == std::errc() ? std::optional(value) : std::nullopt;
}

namespace {

/// Reads the usual short decimals several times as fast as the library. Their digits and powers of ten are
/// exact as doubles, so that the quotient is the nearest one. Others are left to the library.
std::optional<double> findShortDecimal(std::string_view text) {
    constexpr double powers[] = {1,   1e1, 1e2,  1e3,  1e4,  1e5,  1e6,  1e7,
                                 1e8, 1e9, 1e10, 1e11, 1e12, 1e13, 1e14, 1e15};
    bool negative = text.starts_with('-');
    size_t i = negative, digits = 0, point = text.npos;
    int64_t value = 0;
    // Runs on to a sixteenth digit, so that the check below can tell a longer number from one of
    // exactly 15 digits, which still lies below 2^53.
    for (; i < text.size() && digits <= 15; ++i) {
        if (text[i] >= '0' && text[i] <= '9') {
            value = value * 10 + (text[i] - '0');
            ++digits;
        } else if (text[i] == '.' && point == text.npos) {
            point = i;
        } else {
            break;
        }
    }
    bool hasExponent = i < text.size() && (text[i] == 'e' || text[i] == 'E');
    if (digits == 0 || digits > 15 || hasExponent) return {};
    // For "-12.50" value is 1250, point 3 and i 6, so this divides by powers[2] and gets 12.5. The
    // sign comes last so that "-0" keeps its negative zero, which an integer cannot hold.
    double result = double(value) / powers[point == text.npos ? 0 : i - point - 1];
    return negative ? -result : result;
}

}  // namespace

std::optional<double> findDecimal(std::string_view text) {
    text = numberStart(text);
    if (auto result = findShortDecimal(text)) return result;
    // The library would read hexadecimal numbers and words too, and knows no end but a zero.
    static const locale_t plain = newlocale(LC_ALL_MASK, "C", nullptr);
    const std::string number(text.substr(0, text.find_first_not_of("0123456789+-.eE")));
    char* end = nullptr;
    double value = strtod_l(number.c_str(), &end, plain);
    // numberStart removes one plus, so "++5" arrives with a second that strtod_l would accept. An
    // overflow such as "1e999" comes as infinity and counts as none.
    bool found = end != number.c_str() && !number.starts_with('+') && std::isfinite(value);
    return found ? std::optional(value) : std::nullopt;
}

int64_t toInteger(std::string_view text, int base) {
    return findInteger(text, base).value_or(0);
}

float toFloat(std::string_view text) {
    double value = findDecimal(text).value_or(0);
    return std::abs(value) <= std::numeric_limits<float>::max() ? float(value) : 0;
}

bool toBool(std::string_view text) {
    return text == "true" || toInteger(text) != 0;
}

// text[bytes] is the first byte left out; while it continues a character, the cut moves back. With
// "aé" and 2 bytes it is the last byte of é, so "a" remains.
std::string_view cut(std::string_view text, size_t bytes) {
    if (text.size() <= bytes) return text;
    while (bytes > 0 && (text[bytes] & 0xC0) == 0x80) --bytes;
    return text.substr(0, bytes);
}

std::string_view cutCharacters(std::string_view text, size_t count) {
    for (size_t i = 0; i < text.size(); ++i)
        if ((text[i] & 0xC0) != 0x80 && count-- == 0) return text.substr(0, i);
    return text;
}

std::string replaceAll(std::string text, std::string_view from, std::string_view to) {
    // An empty `from` would match at every position and the loop would not end.
    if (from.empty()) return text;
    for (size_t at = 0; (at = text.find(from, at)) != text.npos; at += to.size())
        text.replace(at, from.size(), to);
    return text;
}

std::vector<std::string> split(std::string_view text, std::string_view separator) {
    std::vector<std::string> parts;
    if (separator.empty()) return {std::string(text)};
    for (size_t at = 0;;) {
        size_t end = text.find(separator, at);
        // For the last part end is npos, and substr clamps the length to the rest. "a,,b" gives
        // "a", "" and "b"; an empty text gives one empty part.
        parts.emplace_back(text.substr(at, end - at));
        if (end == text.npos) return parts;
        at = end + separator.size();
    }
}

namespace {

constexpr char32_t kDamaged = 0xFFFD;

/// Takes one code point off the front of the text; an impossible sequence costs one byte.
char32_t takeCodePoint(std::string_view& text, bool& valid) {
    auto byte = [&](size_t i) { return uint8_t(text[i]); };
    // The text must not be empty. Bytes 0x80 to 0xC1 continue a character or could begin only
    // overlong forms, and from 0xF5 on the code would exceed 0x10FFFF; these get length 0.
    uint8_t lead = byte(0);
    size_t length = lead < 0x80                   ? 1
                    : lead >= 0xF0 && lead < 0xF5 ? 4
                    : lead >= 0xE0 && lead < 0xF0 ? 3
                    : lead >= 0xC2 && lead < 0xE0 ? 2
                                                  : 0;
    // Keeps the payload bits of the lead byte. For é, C3 A9, 0xC3 & 0x1F is 3, and the loop makes
    // it 3 << 6 | 0x29, which is 0xE9.
    char32_t code = length == 1 ? lead : lead & (0x7F >> length);
    bool good = length > 0 && length <= text.size();
    for (size_t i = 1; good && i < length; ++i) {
        good = (byte(i) & 0xC0) == 0x80;
        code = code << 6 | (byte(i) & 0x3F);
    }
    // The least code that needs so many bytes, by length. It refuses overlong forms such as E0 80
    // 80, a second spelling of zero.
    constexpr char32_t smallest[] = {0, 0, 0x80, 0x800, 0x10000};
    good = good && code >= smallest[length] && code <= 0x10FFFF && (code < 0xD800 || code > 0xDFFF);
    text.remove_prefix(good ? length : 1);
    if (!good) valid = false;
    return good ? code : kDamaged;
}

void append(std::string& text, char32_t code) {
    if (code < 0x80) {
        text += char(code);
    } else if (code < 0x800) {
        text += {char(0xC0 | code >> 6), char(0x80 | (code & 0x3F))};
    } else if (code < 0x10000) {
        text += {char(0xE0 | code >> 12), char(0x80 | (code >> 6 & 0x3F)), char(0x80 | (code & 0x3F))};
    } else {
        text += {char(0xF0 | code >> 18), char(0x80 | (code >> 12 & 0x3F)), char(0x80 | (code >> 6 & 0x3F)),
                 char(0x80 | (code & 0x3F))};
    }
}

/// Control characters, and those that change the direction of what follows.
bool isUnseen(char32_t code) {
    return code < ' ' || (code >= 0x7F && code < 0xA0) || code == 0x61C || code == 0x200E || code == 0x200F ||
           (code >= 0x2028 && code <= 0x202E) || (code >= 0x2066 && code <= 0x2069);
}

}  // namespace

std::string escapeMarkup(std::string_view text) {
    constexpr char32_t kNoWidth = 0x200B;
    std::string escaped;
    for (char32_t code : toUtf32(text)) {
        // Must come before isUnseen, which would drop the line feed and join the words around it.
        if (code == '\n') code = ' ';
        if (isUnseen(code)) continue;
        if (code == '[' || code == ']') escaped += '\\';
        append(escaped, code);
    }
    // It would escape the tag behind the text.
    if (escaped.ends_with('\\')) append(escaped, kNoWidth);
    return escaped;
}

bool toUtf16(std::string_view text, std::u16string& result) {
    std::u16string converted;
    converted.reserve(text.size());
    bool valid = true;
    while (!text.empty()) {
        char32_t code = takeCodePoint(text, valid);
        if (code < 0x10000) {
            converted += char16_t(code);
        } else {
            // 0xD7C0 is 0xD800 less 0x10000 >> 10. U+1F600 becomes 0xD7C0 + 0x7D = 0xD83D and
            // 0xDC00 + 0x200 = 0xDE00.
            converted += char16_t(0xD7C0 + (code >> 10));
            converted += char16_t(0xDC00 + (code & 0x3FF));
        }
    }
    if (valid) result = std::move(converted);
    return valid;
}

bool toUtf8(std::u16string_view text, std::string& result) {
    std::string converted;
    converted.reserve(text.size());
    for (size_t i = 0; i < text.size(); ++i) {
        char32_t code = text[i];
        if (code >= 0xD800 && code < 0xE000) {
            bool pair = code < 0xDC00 && i + 1 < text.size() && text[i + 1] >= 0xDC00 && text[i + 1] < 0xE000;
            if (!pair) return false;
            code = 0x10000 + ((code - 0xD800) << 10) + (text[++i] - 0xDC00);
        }
        append(converted, code);
    }
    result = std::move(converted);
    return true;
}

std::u32string toUtf32(std::string_view text) {
    std::u32string result;
    result.reserve(text.size());
    bool valid = true;
    while (!text.empty()) result += takeCodePoint(text, valid);
    return result;
}

std::string toUtf8(std::u32string_view text) {
    std::string result;
    for (char32_t code : text) append(result, code);
    return result;
}

size_t characterCount(std::string_view text) {
    size_t count = 0;
    for (char c : text) count += (c & 0xC0) != 0x80;
    return count;
}

}  // namespace eng
