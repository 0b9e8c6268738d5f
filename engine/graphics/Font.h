#pragma once

#include <string>
#include <string_view>

#include "core/Geometry.h"
#include "core/Ref.h"

namespace eng {

class Image;

enum class TextAlignment { Left, Center, Right };
enum class VerticalTextAlignment { Top, Center, Bottom };

/// How a text looks. All lengths are pixels of the picture that is drawn.
struct FontDefinition {
    /// A font file in the search paths, or the name of a family. Unknown names give the default font.
    std::string fontName;
    float fontSize = 12;
    TextAlignment alignment = TextAlignment::Center;
    VerticalTextAlignment verticalAlignment = VerticalTextAlignment::Top;
    /// A side of 0 becomes as long as the text needs. Lines are wrapped at the width when there is one.
    Size dimensions;
    Color3 fillColor;

    bool shadowEnabled = false;
    /// To the right and upwards.
    Size shadowOffset;
    float shadowBlur = 0;
    float shadowOpacity = 1;
    Color3 shadowColor{0x33, 0x33, 0x33};

    bool strokeEnabled = false;
    Color3 strokeColor;
    float strokeSize = 0;

    bool operator==(const FontDefinition&) const = default;
};

/// The size that the text's picture will have.
Size measureText(std::string_view text, const FontDefinition& font);
/// The text's picture; null for a text without any extent.
Ref<Image> drawText(std::string_view text, const FontDefinition& font);
/// Closes the fonts; they are opened again when needed.
void purgeFonts();

}  // namespace eng
