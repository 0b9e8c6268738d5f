#pragma once

#include <string_view>

namespace eng {

/// Blanks, those of wide scripts too.
bool isSpace(char32_t character);
/// Whether a line may end between the two: after blanks, and beside Chinese characters unless a punctuation
/// mark would be torn off its text.
bool canBreakBetween(char32_t before, char32_t after);

/// Cuts a paragraph into lines no wider than `width` (0 stands for any) and hands them on;
/// `advance(character)` is a character's width.
template <class Advance, class AddLine>
void breakLines(std::u32string_view text, float width, Advance advance, AddLine addLine) {
    do {
        size_t end = text.size(), lastBreak = 0;
        float length = 0;
        for (size_t i = 0; width > 0 && i < text.size(); ++i) {
            if (i > 0 && canBreakBetween(text[i - 1], text[i])) lastBreak = i;
            length += advance(text[i]);
            if (length <= width || i == 0 || isSpace(text[i])) continue;
            end = lastBreak > 0 ? lastBreak : i;
            break;
        }
        // The blanks where a line was cut belong to neither side.
        size_t last = end;
        while (end < text.size() && last > 0 && isSpace(text[last - 1])) --last;
        addLine(text.substr(0, last));
        while (end < text.size() && isSpace(text[end])) ++end;
        text.remove_prefix(end);
    } while (!text.empty());
}

/// The same for a text with line feeds, each of which ends a paragraph.
template <class Advance, class AddLine>
void breakText(std::u32string_view text, float width, Advance advance, AddLine addLine) {
    for (size_t start = 0; start <= text.size();) {
        size_t end = std::min(text.find(U'\n', start), text.size());
        breakLines(text.substr(start, end - start), width, advance, addLine);
        start = end + 1;
    }
}

}  // namespace eng
