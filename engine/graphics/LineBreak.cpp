/*
 * Tells from two neighbouring characters alone whether a line may be wrapped between them.
 */
#include "graphics/LineBreak.h"

namespace eng {

namespace {

/// Characters of the kinds of writing that have no blanks between words.
bool isWide(char32_t c) {
    return (c >= 0x2E80 && c < 0xA4D0) || (c >= 0xAC00 && c < 0xD7B0) || (c >= 0xF900 && c < 0xFB00) ||
           (c >= 0xFE30 && c < 0xFE50) || (c >= 0xFF00 && c < 0xFFF0) || c >= 0x1F300;
}

}  // namespace

bool isSpace(char32_t c) {
    return c == ' ' || c == '\t' || c == 0x3000;
}

bool canBreakBetween(char32_t before, char32_t after) {
    // Tested first, so blanks stay at the end of a line: "a b" breaks only before the b.
    if (isSpace(after)) return false;
    if (isSpace(before)) return true;
    if (!isWide(before) && !isWide(after)) return false;
    constexpr std::u32string_view closing = U"、。，．：；？！）］｝〕〉》」』】…—～·,.:;?!)]}%’”";
    constexpr std::u32string_view opening = U"（［｛〔〈《「『【([{‘“";
    // Closing marks may not begin a line, nor opening ones end it.
    return closing.find(after) == closing.npos && opening.find(before) == opening.npos;
}

}  // namespace eng
