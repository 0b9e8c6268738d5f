#pragma once

#include "graphics/Font.h"
#include "graphics/HasText.h"
#include "graphics/Sprite.h"

namespace eng {

/// A text in one font. Its size is right at once after every change; the picture is drawn when it is first
/// needed. The node's colour tints the picture, which has a fill colour of its own.
class Label : public Sprite, public HasText {
public:
    static Label* create() { return eng::create<Label>(); }
    static Label* create(std::string_view text, std::string_view font, float size, Size dimensions = {},
                         TextAlignment alignment = TextAlignment::Center,
                         VerticalTextAlignment vertical = VerticalTextAlignment::Top);
    bool init() override;

    void setString(std::string_view text) override;
    const std::string& getString() const override { return m_text; }

    const std::string& getFontName() const { return m_font.fontName; }
    void setFontName(std::string_view name);
    /// In design points, like all lengths here.
    float getFontSize() const { return m_font.fontSize; }
    void setFontSize(float size) { change(m_font.fontSize, size); }
    /// (0, 0): as large as the text. (w, 0): wrapped at w, as high as the text.
    Size getDimensions() const { return m_font.dimensions; }
    void setDimensions(Size dimensions) { change(m_font.dimensions, dimensions); }
    TextAlignment getHorizontalAlignment() const { return m_font.alignment; }
    void setHorizontalAlignment(TextAlignment alignment) { change(m_font.alignment, alignment); }
    VerticalTextAlignment getVerticalAlignment() const { return m_font.verticalAlignment; }
    void setVerticalAlignment(VerticalTextAlignment alignment) {
        change(m_font.verticalAlignment, alignment);
    }

    // Without `update` the change is seen only after the next one.
    Color3 getFontFillColor() const { return m_font.fillColor; }
    void setFontFillColor(Color3 color, bool update = true) { change(m_font.fillColor, color, update); }
    void enableShadow(Size offset, Color4 color, float blur, bool update = true);
    void disableShadow(bool update = true) { change(m_font.shadowEnabled, false, update); }
    void enableStroke(Color3 color, float size, bool update = true);
    void disableStroke(bool update = true) { change(m_font.strokeEnabled, false, update); }
    const FontDefinition& getTextDefinition() const { return m_font; }
    void setTextDefinition(const FontDefinition& font);

    Texture* getTexture() const override;
    void setTexture(Texture* texture) override;
    void draw() override;

private:
    template <class T>
    void change(T& member, const T& value, bool update = true) {
        if (member == value) return;
        member = value;
        if (update) refresh();
    }
    void refresh();
    void drawPicture();

    std::string m_text;
    FontDefinition m_font;
    bool m_stale = false;
};

}  // namespace eng
