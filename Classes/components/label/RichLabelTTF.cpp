/*
 * Shows text by drawing it into a texture of its own. The label keeps its style in unscaled units;
 * updateTexture has _prepareTextDefinition turn that into a definition in pixels, draws a new
 * texture from it and fits the sprite to the result. Setters with an update flag let a caller
 * change several things and draw once at the end. The loader uses this: it gathers the text,
 * shadow and stroke in m_pending while the properties arrive and applies them together in
 * onPropertiesSet.
 */
#include "components/label/RichLabelTTF.h"

#include <cmath>

#include "core/Format.h"
#include "core/Log.h"
#include "graphics/Renderer.h"

using namespace eng;

RichLabelTTF* RichLabelTTF::create(std::string_view text, std::string_view font, float size, Size dimensions,
                                   TextAlignment horizontal, VerticalTextAlignment vertical) {
    return eng::create<RichLabelTTF>(&RichLabelTTF::initWithString, text, font, size, dimensions, horizontal,
                                     vertical);
}

bool RichLabelTTF::init() {
    return initWithString("", "Helvetica", 12);
}

bool RichLabelTTF::initWithString(std::string_view text, std::string_view font, float size, Size dimensions,
                                  TextAlignment horizontal, VerticalTextAlignment vertical) {
    if (!Sprite::init()) return false;
    m_dimensions = dimensions;
    m_horizontal = horizontal;
    m_vertical = vertical;
    m_fontName = font;
    m_fontSize = size;
    // Must come last, because it draws with the fields set above.
    setString(text);
    return true;
}

bool RichLabelTTF::initWithStringAndTextDefinition(std::string_view text, const RichFontDefinition& font) {
    if (!Sprite::init()) return false;
    // No drawing yet, since the text is still missing; setString does it once.
    _updateWithTextDefinition(font, false);
    setString(text);
    return true;
}

void RichLabelTTF::setString(std::string_view text) {
    // The same text returns without drawing. After changes made with update off, setString
    // therefore shows them only if the text differs as well.
    if (!check(text.data(), "Invalid string") || text == m_text) return;
    m_text = text;
    updateTexture();
}

void RichLabelTTF::enableShadow(Size offset, uint32_t color, float blur, bool update) {
    // The braces follow the field order of Shadow, with blur before color, unlike the parameters.
    change(m_shadow, {true, offset, blur, color}, update);
}

void RichLabelTTF::disableShadow(bool update) {
    // A copy with one flag changed keeps the offset, blur and color in m_shadow.
    Shadow off = m_shadow;
    off.enabled = false;
    change(m_shadow, off, update);
}

void RichLabelTTF::enableStroke(Color3 color, float size, bool update) {
    change(m_stroke, {true, color, size}, update);
}

void RichLabelTTF::disableStroke(bool update) {
    Stroke off = m_stroke;
    off.enabled = false;
    change(m_stroke, off, update);
}

void RichLabelTTF::setFontFillColor(Color3 color, bool update) {
    change(m_fillColor, color, update);
}

RichFontDefinition RichLabelTTF::_prepareTextDefinition(float scale) const {
    RichFontDefinition font;
    font.fontName = m_fontName;
    // Font sizes are cut to whole pixels: 15 at a scale of 1.5 is 22.5 and becomes 22. Dimensions,
    // stroke size and shadow offset keep their fractions.
    font.fontSize = std::trunc(m_fontSize * scale);
    font.alignment = m_horizontal;
    font.verticalAlignment = m_vertical;
    font.dimensions = m_dimensions * scale;
    font.fillColor = m_fillColor;
    if (m_stroke.enabled) {
        font.strokeEnabled = true;
        font.strokeColor = m_stroke.color;
        font.strokeSize = m_stroke.size * scale;
    }
    if (m_shadow.enabled) {
        font.shadowEnabled = true;
        font.shadowOffset = m_shadow.offset * scale;
        font.shadowBlur = m_shadow.blur;
        font.m_shadowColor = m_shadow.color;
    }
    return font;
}

// Takes the lengths as they are, in the label's unscaled units. A definition from
// _prepareTextDefinition with a scale of 2 would not fit here: a size of 20 would be stored as 40
// and drawn at 80.
void RichLabelTTF::_updateWithTextDefinition(const RichFontDefinition& font, bool update) {
    m_dimensions = font.dimensions;
    m_horizontal = font.alignment;
    m_vertical = font.verticalAlignment;
    m_fontName = font.fontName;
    m_fontSize = font.fontSize;
    // The effects and the fill colour are set with update off, so that the whole definition costs
    // at most one drawing, at the end.
    if (font.shadowEnabled) enableShadow(font.shadowOffset, font.m_shadowColor, 0, false);
    if (font.strokeEnabled) enableStroke(font.strokeColor, font.strokeSize, false);
    setFontFillColor(font.fillColor, false);
    if (update) updateTexture();
}

void RichLabelTTF::updateTexture() {
    auto texture = Ref<RichLabelTexture>::adopt(new RichLabelTexture);
    float scale = Renderer::shared().getContentScaleFactor();
    bool drawn = texture->initWithRichString(m_text, _prepareTextDefinition(scale));
    // If the drawing fails, the texture and the rectangle are both cleared, so that neither the
    // old text nor its size remains.
    setTexture(drawn ? texture.get() : nullptr);
    setTextureRect({{}, drawn ? texture->getContentSize() : Size()});
}

std::string RichLabelTTF::description() const {
    return format("<RichLabelTTF | FontName = %s, FontSize = %.1f>", m_fontName, m_fontSize);
}

// --- loader ---

Node* RichLabelTTFLoader::createNode(Node* parent, LayoutReader* reader) {
    // A loader can create several labels in turn. Without this reset, a label that lacks a
    // property would take over the text, shadow or stroke of the one before.
    m_pending = {};
    return LoaderOf::createNode(parent, reader);
}

void RichLabelTTFLoader::onText(Node* node, const PropertyName& name, std::string_view value) {
    if (name != "string") return LoaderOf::onText(node, name, value);
    // Held back, because setString would draw before the remaining properties are known.
    m_pending.text = value;
}

void RichLabelTTFLoader::onFont(Node* node, const PropertyName& name, std::string_view value) {
    if (name == "fontName") return of(node)->setFontName(value);
    LoaderOf::onFont(node, name, value);
}

void RichLabelTTFLoader::onScaledFloat(Node* node, const PropertyName& name, float value) {
    if (name == "fontSize") return of(node)->setFontSize(value);
    LoaderOf::onScaledFloat(node, name, value);
}

void RichLabelTTFLoader::onSize(Node* node, const PropertyName& name, Size value) {
    if (name == "dimensions") return of(node)->setDimensions(value);
    if (name != "shadowOffset") return LoaderOf::onSize(node, name, value);
    // The offset arrives as a size, its width and height standing for x and y. It waits in
    // m_pending, since enableShadow wants offset, colour and blur together.
    m_pending.shadowOffset = value;
}

void RichLabelTTFLoader::onIntegerLabeled(Node* node, const PropertyName& name, int value) {
    if (name == "horizontalAlignment") return of(node)->setHorizontalAlignment(TextAlignment(value));
    if (name == "verticalAlignment") return of(node)->setVerticalAlignment(VerticalTextAlignment(value));
    LoaderOf::onIntegerLabeled(node, name, value);
}

void RichLabelTTFLoader::onInteger(Node* node, const PropertyName& name, int value) {
    if (name != "shadowColor") return LoaderOf::onInteger(node, name, value);
    // The layout's integer is signed, so colours with the top bit set arrive as negative numbers.
    // The cast keeps the bits: -16777216 becomes 0xFF000000.
    m_pending.shadowColor = uint32_t(value);
}

void RichLabelTTFLoader::onFloat(Node* node, const PropertyName& name, float value) {
    if (name == "shadowBlur")
        m_pending.shadowBlur = value;
    else if (name == "strokeSize")
        m_pending.strokeSize = value;
    else
        LoaderOf::onFloat(node, name, value);
}

void RichLabelTTFLoader::onColor(Node* node, const PropertyName& name, Color3 value) {
    if (name != "strokeColor") return LoaderOf::onColor(node, name, value);
    m_pending.strokeColor = value;
}

void RichLabelTTFLoader::onCheck(Node* node, const PropertyName& name, bool value) {
    if (name == "enableShadow")
        m_pending.enableShadow = value;
    else if (name == "enableStroke")
        m_pending.enableStroke = value;
    else if (name == "strokeUsingTextColor")
        m_pending.strokeUsingTextColor = value;
    else
        LoaderOf::onCheck(node, name, value);
}

void RichLabelTTFLoader::onPropertiesSet(Node* node) {
    RichLabelTTF* label = of(node);
    // The node's ordinary colour serves as the fill colour, and also as the stroke colour if
    // strokeUsingTextColor is set. Deciding this here makes the result independent of the order in
    // which the layout lists the properties.
    Color3 color = label->getColor();
    label->setFontFillColor(color, false);
    if (m_pending.enableShadow)
        label->enableShadow(m_pending.shadowOffset, m_pending.shadowColor, m_pending.shadowBlur, false);
    if (m_pending.enableStroke)
        label->enableStroke(m_pending.strokeUsingTextColor ? color : m_pending.strokeColor,
                            m_pending.strokeSize, false);
    // Comes after the style, which was set with update off, so that this one drawing includes the
    // fill, shadow and stroke.
    label->setString(m_pending.text);
}
