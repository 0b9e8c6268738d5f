#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace eng {

/// The number that a text begins with, after blanks; 0 when there is none or it does not fit 64 bits.
int64_t toInteger(std::string_view text, int base = 10);
float toFloat(std::string_view text);
bool toBool(std::string_view text);

std::vector<std::string> split(std::string_view text, std::string_view separator);
bool isBlank(char c);
std::string_view trim(std::string_view text);

/// UTF-8 to UTF-16 and back; false, with nothing written, for bytes that are no valid text.
bool toUtf16(std::string_view text, std::u16string& result);
bool toUtf8(std::u16string_view text, std::string& result);
/// The code points of a text; damaged bytes come as U+FFFD.
std::u32string toUtf32(std::string_view text);
std::string toUtf8(std::u32string_view text);
size_t characterCount(std::string_view text);

}  // namespace eng
