#pragma once

#include <optional>
#include <string>

#include "Canvas.h"

/// An emoji in its colours, `size` high; nothing when the font lacks it, or when it is joined from several.
std::optional<Canvas> drawColorGlyph(std::string_view emoji, float size);

/// A line of text in white, as high as the font's lines and as wide as its letters advance, with a margin
/// around. The font is named as for fontconfig: "Vollkorn:bold". Nothing when the font lacks a letter.
std::optional<Canvas> drawLetters(std::u32string_view text, const std::string& font, float size, int margin);
