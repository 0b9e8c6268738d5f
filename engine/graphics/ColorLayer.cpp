/*
 * Draws a layer as one quad, in a single colour or in a gradient between its corners.
 * setContentSize writes the quad's positions and updateColor its colours, so draw only hands it
 * over. Colour changes reach updateColor through onColorChanged, and GradientLayer overrides it to
 * give each corner its own colour.
 */
#include "graphics/ColorLayer.h"

#include <cmath>

#include "graphics/Renderer.h"
#include "graphics/ShaderCache.h"

namespace eng {

bool ColorLayer::initWithColor(Color4 color) {
    if (!Layer::init()) return false;
    setShaderProgram(ShaderCache::defaultProgram());
    setOpacityModifyRGB(true);
    setColor({color.r, color.g, color.b});
    setOpacity(color.a);
    return true;
}

bool ColorLayer::initWithColor(Color4 color, Size size) {
    if (!initWithColor(color)) return false;
    setContentSize(size);
    return true;
}

void ColorLayer::setContentSize(Size size) {
    Layer::setContentSize(size);
    m_quad.setRect({{}, size});
}

// The products are divided by 255 and rounded down. A red of 200 on an opaque white layer with a
// corner opacity of 128 gives alpha 128 and, with isOpacityModifyRGB, a red of 200 * 128 / 255 =
// 100.
Color4 ColorLayer::cornerColor(Color3 color, uint8_t opacity) const {
    int alpha = opacity * getDisplayedOpacity() / 255;
    int strength = isOpacityModifyRGB() ? alpha : 255;
    auto part = [&](int a, int b) { return uint8_t(a * b / 255 * strength / 255); };
    Color3 own = getDisplayedColor();
    return {part(color.r, own.r), part(color.g, own.g), part(color.b, own.b), uint8_t(alpha)};
}

void ColorLayer::updateColor() {
    m_quad.setColor(cornerColor({}, 255));
}

void ColorLayer::draw() {
    Renderer& renderer = Renderer::shared();
    // Covers of the whole screen are often transparent, and far from free.
    if (getDisplayedOpacity() == 0 && getBlendFunction() == BlendFunction::premultiplied() &&
        !renderer.isDrawingClipShape())
        return;
    // Other blend functions may change pixels even at opacity 0, and a clip shape needs its quad.
    renderer.draw(m_quad, nullptr, getBlendFunction(), getShaderProgram());
}

GradientLayer* GradientLayer::create(Color4 start, Color4 end, Point direction) {
    GradientLayer* layer = eng::create<GradientLayer>();
    layer->m_start = {start.r, start.g, start.b};
    layer->m_end = {end.r, end.g, end.b};
    layer->m_startOpacity = start.a;
    layer->m_endOpacity = end.a;
    // setDirection runs updateColor, so it comes after the fields above.
    layer->setDirection(direction);
    return layer;
}

bool GradientLayer::init() {
    return initWithColor({255, 255, 255, 255});
}

void GradientLayer::updateColor() {
    float reach = std::abs(m_direction.x) + std::abs(m_direction.y);
    if (!(reach > 0)) reach = 1;
    // The corners that lie farthest in the direction, and against it, have the pure colours.
    auto corner = [&](float x, float y) {
        // t runs from 0 to 1 whatever the direction's length: for (1, -1) the top left gets 0, the
        // top right 0.5 and the bottom right 1. A zero direction gives 0.5 everywhere.
        float t = 0.5f + (x * m_direction.x + y * m_direction.y) / reach / 2;
        auto mix = [&](int from, int to) { return uint8_t(std::lround(float(from) + t * float(to - from))); };
        Color3 color{mix(m_start.r, m_end.r), mix(m_start.g, m_end.g), mix(m_start.b, m_end.b)};
        return cornerColor(color, mix(m_startOpacity, m_endOpacity));
    };
    m_quad.topLeft.color = corner(-1, 1);
    m_quad.bottomLeft.color = corner(-1, -1);
    m_quad.topRight.color = corner(1, 1);
    m_quad.bottomRight.color = corner(1, -1);
}

}  // namespace eng
