#pragma once

#include "graphics/Font.h"
#include "graphics/Image.h"
#include "graphics/Texture.h"

/// How a marked-up text looks. Lengths are pixels where it is drawn and design points where labels show it.
struct RichFontDefinition : eng::FontDefinition {
    /// Alpha, red, green, blue; stands in place of the plain colour.
    uint32_t m_shadowColor = 0xFF333333;
};

/// The bitmap that the Java side handed over last; whoever asked for it takes it.
struct CLBitmapDC {
    int width = 0, height = 0;
    std::vector<uint8_t> pixels;

    static CLBitmapDC& shared();
};

/// The picture of a marked-up text. The application draws it.
class RichLabelImage : public eng::Image {
public:
    bool initWithRichStringShadowStroke(std::string_view text, const RichFontDefinition& font);
};

class RichLabelTexture : public eng::Texture {
public:
    bool initWithRichString(std::string_view text, const RichFontDefinition& font);
    /// Without markup; the application is not asked.
    bool initWithRichString(std::string_view text, std::string_view font, float size,
                            eng::Size dimensions = {},
                            eng::TextAlignment horizontal = eng::TextAlignment::Center,
                            eng::VerticalTextAlignment vertical = eng::VerticalTextAlignment::Top);
    /// One line for the log.
    std::string description() const;
};
