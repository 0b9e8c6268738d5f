/*
 * Keeps a text and its font as a sprite that is measured at once but drawn late. refresh sets the
 * size and marks the picture stale; draw and getTexture go through drawPicture, which makes the
 * texture and clears the mark. Several changes before a frame thus cost several measurings but one
 * drawing. Lengths are kept in design points and scaled to pixels only for measuring and drawing.
 */
#include "graphics/Label.h"

#include "graphics/Renderer.h"

namespace eng {

namespace {

/// The definition in pixels of the text's picture.
FontDefinition scaled(FontDefinition font, float scale) {
    font.fontSize *= scale;
    font.dimensions = font.dimensions * scale;
    font.shadowOffset = font.shadowOffset * scale;
    font.shadowBlur *= scale;
    font.strokeSize *= scale;
    return font;
}

}  // namespace

Label* Label::create(std::string_view text, std::string_view font, float size, Size dimensions,
                     TextAlignment alignment, VerticalTextAlignment vertical) {
    Label* label = create();
    // Written directly instead of through the setters, so that the text is measured once.
    label->m_font.fontName = font;
    label->m_font.fontSize = size;
    label->m_font.dimensions = dimensions;
    label->m_font.alignment = alignment;
    label->m_font.verticalAlignment = vertical;
    label->m_text = text;
    label->refresh();
    return label;
}

bool Label::init() {
    m_font.fontName = "Helvetica";
    // Differs from FontDefinition and the longer create, whose default is Center.
    m_font.alignment = TextAlignment::Left;
    return Sprite::init();
}

void Label::setString(std::string_view text) {
    if (text == m_text) return;
    m_text = text;
    refresh();
}

void Label::setFontName(std::string_view name) {
    change(m_font.fontName, std::string(name));
}

void Label::enableShadow(Size offset, Color4 color, float blur, bool update) {
    // Edits a copy, so change compares all fields together and refreshes at most once.
    FontDefinition font = m_font;
    font.shadowEnabled = true;
    font.shadowOffset = offset;
    font.shadowColor = {color.r, color.g, color.b};
    font.shadowOpacity = float(color.a) / 255;
    font.shadowBlur = blur;
    change(m_font, font, update);
}

void Label::enableStroke(Color3 color, float size, bool update) {
    FontDefinition font = m_font;
    font.strokeEnabled = true;
    font.strokeColor = color;
    font.strokeSize = size;
    change(m_font, font, update);
}

void Label::setTextDefinition(const FontDefinition& font) {
    change(m_font, font);
}

void Label::refresh() {
    m_stale = true;
    float scale = Renderer::shared().getContentScaleFactor();
    // Measured in pixels, then brought back to points: at scale 2, 101 pixels become 50.5.
    setTextureRect({{}, measureText(m_text, scaled(m_font, scale)) * (1 / scale)});
}

void Label::drawPicture() {
    if (!m_stale) return;
    // Cleared before drawing, so a text that gives no picture is not tried again each frame.
    m_stale = false;
    Ref<Texture> texture = Ref<Texture>::adopt(new Texture);
    PixelFormatScope format(PixelFormat::RGBA8888);
    bool drawn = texture->initWithText(m_text, scaled(m_font, Renderer::shared().getContentScaleFactor()));
    Sprite::setTexture(drawn ? texture.get() : nullptr);
}

Texture* Label::getTexture() const {
    const_cast<Label*>(this)->drawPicture();
    return Sprite::getTexture();
}

void Label::setTexture(Texture* texture) {
    // Drops a pending drawing, which would otherwise replace the given texture at the next draw.
    m_stale = false;
    Sprite::setTexture(texture);
}

void Label::draw() {
    drawPicture();
    Sprite::draw();
}

}  // namespace eng
