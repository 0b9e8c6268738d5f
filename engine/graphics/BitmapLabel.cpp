/*
 * Builds one textured quad per character that the font has and hands them all to the renderer in
 * one call. The setters store their value and call refresh, which rebuilds the quads, the content
 * size and the colours from the text, font, width and alignment.
 */
#include "graphics/BitmapLabel.h"

#include <algorithm>

#include "core/Text.h"
#include "graphics/LineBreak.h"
#include "graphics/Renderer.h"
#include "graphics/ShaderCache.h"

namespace eng {

BitmapLabel* BitmapLabel::create(std::string_view text, std::string_view fontFile, float width,
                                 TextAlignment alignment) {
    BitmapLabel* label = create();
    // The fields are written directly, so that the text is laid out at most once, by setFontFile.
    label->m_text = text;
    label->m_width = width;
    label->m_alignment = alignment;
    label->setFontFile(fontFile);
    return label;
}

bool BitmapLabel::init() {
    setAnchorPoint({0.5f, 0.5f});
    setShaderProgram(ShaderCache::defaultProgram());
    setOpacityModifyRGB(true);
    return Node::init();
}

void BitmapLabel::setString(std::string_view text) {
    if (text == m_text) return;
    m_text = text;
    refresh();
}

void BitmapLabel::setFontFile(std::string_view file) {
    if (file == m_fontFile) return;
    m_fontFile = file;
    m_font = file.empty() ? nullptr : BitmapFont::load(file);
    refresh();
}

void BitmapLabel::setWidth(float width) {
    m_width = width;
    refresh();
}

void BitmapLabel::setAlignment(TextAlignment alignment) {
    m_alignment = alignment;
    refresh();
}

// Works in two passes, because the final width and height are known only after all lines are
// broken. With a line height of 20, two lines first have their tops at 0 and -20; moving them up
// by 40 puts them at 40 and 20, above the node's lower edge.
void BitmapLabel::refresh() {
    m_quads.clear();
    if (!m_font) return setContentSize({});

    struct Line {
        size_t firstQuad;
        float width;
    };
    std::vector<Line> lines;
    // Kerning is not part of this measure, though addLine adds it to the pen.
    auto advance = [&](char32_t character) {
        const BitmapFont::Glyph* glyph = m_font->glyph(character);
        return glyph ? glyph->advance : 0;
    };
    // Lines are laid out downwards from 0 first.
    auto addLine = [&](std::u32string_view text) {
        Line& line = lines.emplace_back(Line{m_quads.size(), 0});
        float pen = 0, top = -m_font->getLineHeight() * float(lines.size() - 1);
        char32_t before = 0;
        for (char32_t character : text) {
            const BitmapFont::Glyph* glyph = m_font->glyph(character);
            if (!glyph) continue;
            pen += m_font->kerning(before, character);
            Size size = glyph->rect.size;
            Quad& quad = m_quads.emplace_back();
            quad.setRect(
                {pen + glyph->offset.x, top - glyph->offset.y - size.height, size.width, size.height});
            quad.setTexture(m_font->getTexture()->toUnits(glyph->rect));
            pen += glyph->advance;
            // A character without a glyph is skipped above, so kerning joins its neighbours.
            before = character;
        }
        line.width = pen;
    };
    if (!m_text.empty()) breakText(toUtf32(m_text), m_width, advance, addLine);

    float width = m_width, height = m_font->getLineHeight() * float(lines.size());
    // A line wider than m_width widens the label, so rest is never negative. With m_width 0 and
    // lines of 100 and 60, centring moves the second by 20.
    for (const Line& line : lines) width = std::max(width, line.width);
    for (size_t i = 0; i < lines.size(); ++i) {
        float rest = width - lines[i].width;
        float shift = m_alignment == TextAlignment::Left     ? 0
                      : m_alignment == TextAlignment::Center ? rest / 2
                                                             : rest;
        size_t end = i + 1 < lines.size() ? lines[i + 1].firstQuad : m_quads.size();
        for (size_t k = lines[i].firstQuad; k < end; ++k) m_quads[k].move(shift, height);
    }
    setContentSize({lines.empty() ? 0 : width, height});
    onColorChanged();
}

void BitmapLabel::onColorChanged() {
    for (Quad& quad : m_quads) quad.setColor(vertexColor());
}

void BitmapLabel::draw() {
    // Quads exist only while m_font is set, as refresh clears them first.
    if (m_quads.empty()) return;
    Renderer::shared().draw(m_quads.data(), m_quads.size(), m_font->getTexture(), getBlendFunction(),
                            getShaderProgram());
}

}  // namespace eng
