#pragma once

#include <string>
#include <vector>

#include "graphics/BitmapFont.h"
#include "graphics/Blended.h"
#include "graphics/Font.h"
#include "graphics/HasText.h"
#include "scene/ColorNode.h"

namespace eng {

/// A text written with the characters of a picture. Characters that the font lacks are left out.
class BitmapLabel : public ColorNode, public HasText, public Blended {
public:
    static BitmapLabel* create() { return eng::create<BitmapLabel>(); }
    static BitmapLabel* create(std::string_view text, std::string_view fontFile, float width = 0,
                               TextAlignment alignment = TextAlignment::Left);
    bool init() override;

    void setString(std::string_view text) override;
    const std::string& getString() const override { return m_text; }
    void setFontFile(std::string_view file);
    const std::string& getFontFile() const { return m_fontFile; }
    /// Null without a readable font file.
    BitmapFont* getFont() const { return m_font; }
    /// Lines are wrapped at it; 0 stands for any width.
    float getWidth() const { return m_width; }
    void setWidth(float width);
    TextAlignment getAlignment() const { return m_alignment; }
    void setAlignment(TextAlignment alignment);

    void draw() override;

protected:
    void onColorChanged() override;

private:
    void refresh();

    std::string m_text, m_fontFile;
    Ref<BitmapFont> m_font;
    float m_width = 0;
    TextAlignment m_alignment = TextAlignment::Left;
    std::vector<Quad> m_quads;
};

}  // namespace eng
