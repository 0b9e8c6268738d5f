#pragma once

#include "Canvas.h"
#include "Element.h"

/// Draws the shapes, ridges, glyphs and texts of a <picture>; sample/README.md describes them.
Canvas drawPicture(const Element& picture, Mistakes& mistakes);

/// Pictures side by side, row under row, in one.
struct Sheet {
    explicit Sheet(const std::vector<Canvas>& pictures);

    Canvas canvas{1, 1};
    /// The top left corner of each.
    std::vector<std::pair<int, int>> places;
};

struct BitmapFontFiles {
    std::string description;
    Canvas picture;
};
/// Draws the characters of a <font> as a <text> would. The description names the picture `pictureFile`.
BitmapFontFiles drawFont(const Element& font, const std::string& pictureFile, Mistakes& mistakes);
