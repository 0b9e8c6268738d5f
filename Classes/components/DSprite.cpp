/*
 * Extends the sprite with a colour for each corner and a repeating texture. The corner colours are
 * written into the quad's vertices by updateColor for as long as m_gradient is set. The loader
 * gathers place and size from two separate layout properties and applies them as one rectangle.
 */
#include "components/DSprite.h"

#include <GLES2/gl2.h>

#include "graphics/Renderer.h"

using namespace eng;

void DSprite::setColor(Color3 color) {
    // Cleared first, so that an updateColor set off by the base class paints the plain colour.
    m_gradient = false;
    Sprite::setColor(color);
}

void DSprite::setColor(Color3 top, Color3 bottom) {
    setColor(top, top, bottom, bottom);
}

void DSprite::setColor(Color3 topLeft, Color3 topRight, Color3 bottomLeft, Color3 bottomRight) {
    m_topLeft = topLeft;
    m_topRight = topRight;
    m_bottomLeft = bottomLeft;
    m_bottomRight = bottomRight;
    m_gradient = true;
    updateColor();
}

void DSprite::updateDisplayedColor(Color3 parentColor) {
    m_gradient = false;
    Sprite::updateDisplayedColor(parentColor);
}

void DSprite::updateColor() {
    if (!m_gradient) return Sprite::updateColor();
    uint8_t opacity = getDisplayedOpacity();
    // Where opacity is to modify the colour, each channel is scaled by it: 200 at opacity 128
    // becomes 100. Otherwise the channel stays 200.
    float share = isOpacityModifyRGB() ? float(opacity) / 255 : 1;
    auto corner = [&](Color3 c) {
        return Color4{uint8_t(float(c.r) * share), uint8_t(float(c.g) * share), uint8_t(float(c.b) * share),
                      opacity};
    };
    m_quad.topLeft.color = corner(m_topLeft);
    m_quad.topRight.color = corner(m_topRight);
    m_quad.bottomLeft.color = corner(m_bottomLeft);
    m_quad.bottomRight.color = corner(m_bottomRight);
}

void DSprite::draw() {
    Texture* texture = getTexture();
    if (!texture || !m_textureRepeat) return Sprite::draw();
    Renderer& renderer = Renderer::shared();
    if (!renderer.useProgram(getShaderProgram())) return;
    renderer.setBlend(getBlendFunction());
    // Other sprites of the texture must not repeat it.
    TextureParameters former = texture->getParameters();
    // In OpenGL ES 2.0, GL_REPEAT works only for textures whose sides are powers of two.
    texture->setParameters({GL_LINEAR, GL_LINEAR, GL_REPEAT, GL_REPEAT});
    renderer.bindTexture(texture);
    renderer.drawStrip(m_quad.vertices(), 4);
    texture->setParameters(former);
}

void DSpriteLoader::onPoint(Node* node, const PropertyName& name, Point value) {
    if (name != "UV") return SpriteLoader::onPoint(node, name, value);
    m_rect.origin = value;
    showRect(node);
}

void DSpriteLoader::onSize(Node* node, const PropertyName& name, Size value) {
    if (name != "preferedSize") return SpriteLoader::onSize(node, name, value);
    m_rect.size = value;
    showRect(node);
}

void DSpriteLoader::onCheck(Node* node, const PropertyName& name, bool value) {
    if (name == "textureRepeat") return of(node)->setTextureRepeat(value);
    SpriteLoader::onCheck(node, name, value);
}

void DSpriteLoader::showRect(Node* node) {
    // The first value of all waits for the other one.
    if (m_seen) of(node)->setTextureRect(m_rect);
    m_seen = true;
}
