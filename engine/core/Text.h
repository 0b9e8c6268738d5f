#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace eng {

/// The number that a text begins with, after blanks; none when it does not begin with one, or with one that
/// is too large.
std::optional<int64_t> findInteger(std::string_view text, int base = 10);
std::optional<double> findDecimal(std::string_view text);
/// The same, with 0 for none.
int64_t toInteger(std::string_view text, int base = 10);
float toFloat(std::string_view text);
bool toBool(std::string_view text);

std::vector<std::string> split(std::string_view text, std::string_view separator);
bool isBlank(char c);
std::string_view trim(std::string_view text);
/// The start of a text, at most so many bytes, without a torn character at its end.
std::string_view cut(std::string_view text, size_t bytes);
/// The first so many characters of a text.
std::string_view cutCharacters(std::string_view text, size_t count);
/// The text with `to` in the place of each `from`; what was put in is not searched again.
std::string replaceAll(std::string text, std::string_view from, std::string_view to);
/// Makes a foreign text, such as another player's name, harmless inside a marked-up one.
std::string escapeMarkup(std::string_view text);

/// UTF-8 to UTF-16 and back; false, with nothing written, for bytes that are no valid text.
bool toUtf16(std::string_view text, std::u16string& result);
bool toUtf8(std::u16string_view text, std::string& result);
/// The code points of a text; damaged bytes come as U+FFFD.
std::u32string toUtf32(std::string_view text);
std::string toUtf8(std::u32string_view text);
size_t characterCount(std::string_view text);

}  // namespace eng
