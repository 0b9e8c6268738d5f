/*
 * Sets sprites up from files, textures and frames, and keeps their look ready in one quad. The
 * ways of setting up all lead to `initWithTexture` with a rectangle. Changes of texture,
 * rectangle, offset or flipping end in `updateQuad`, which works out corners, texture coordinates
 * and colour again. `draw` then only hands the quad to the renderer, with the program and blend
 * function of the current batch if that has the same texture, else with the sprite's own.
 */
#include "graphics/Sprite.h"

#include "core/Format.h"
#include "core/Log.h"
#include "graphics/Renderer.h"
#include "graphics/ShaderCache.h"
#include "graphics/SpriteBatchNode.h"
#include "graphics/TextureCache.h"

namespace eng {

using Maker = SpriteKind<Sprite>;

Sprite* Sprite::create() {
    return Maker::create();
}
Sprite* Sprite::create(std::string_view file) {
    return Maker::create(file);
}
Sprite* Sprite::create(std::string_view file, const Rect& rect) {
    return Maker::create(file, rect);
}
Sprite* Sprite::createWithTexture(Texture* texture) {
    return Maker::createWithTexture(texture);
}
Sprite* Sprite::createWithTexture(Texture* texture, const Rect& rect) {
    return Maker::createWithTexture(texture, rect);
}
Sprite* Sprite::createWithSpriteFrame(SpriteFrame* frame) {
    return Maker::createWithSpriteFrame(frame);
}
Sprite* Sprite::createWithSpriteFrameName(std::string_view name) {
    return Maker::createWithSpriteFrameName(name);
}

bool Sprite::init() {
    return initWithTexture(nullptr, {});
}

bool Sprite::initWithFile(std::string_view file) {
    Texture* texture = TextureCache::shared().load(file);
    return texture && initWithTexture(texture);
}

bool Sprite::initWithFile(std::string_view file, const Rect& rect) {
    Texture* texture = TextureCache::shared().load(file);
    return texture && initWithTexture(texture, rect);
}

bool Sprite::initWithTexture(Texture* texture) {
    return initWithTexture(texture, texture ? Rect({}, texture->getContentSize()) : Rect());
}

bool Sprite::initWithTexture(Texture* texture, const Rect& rect) {
    if (!Node::init()) return false;
    setAnchorPoint({0.5f, 0.5f});
    // `setTexture` counts a missing texture as premultiplied and acts only on a change, so the
    // sprite has to start in that state.
    setOpacityModifyRGB(true);
    setShaderProgram(ShaderCache::defaultProgram());
    // Named with the class, these two calls skip overrides in derived kinds, whose own members may
    // not be set up yet.
    Sprite::setTexture(texture);
    Sprite::setTextureRect(rect);
    return true;
}

bool Sprite::initWithSpriteFrame(SpriteFrame* frame) {
    // This first pass takes only texture and rectangle; `setSpriteFrame` then adds rotation,
    // offset and untrimmed size.
    if (!frame || !initWithTexture(frame->getTexture(), frame->getRect())) return false;
    setSpriteFrame(frame);
    return true;
}

bool Sprite::initWithSpriteFrameName(std::string_view name) {
    SpriteFrame* frame = SpriteFrameCache::shared().get(name);
    if (!frame) assertion(format("Invalid spriteFrameName: %s", name));
    // A null frame makes this return false, should `assertion` come back.
    return initWithSpriteFrame(frame);
}

void Sprite::setTexture(Texture* texture) {
    auto premultiplied = [](const Texture* t) { return !t || t->hasPremultipliedAlpha(); };
    // A blend function set by hand survives a change between two textures that keep alpha the same
    // way.
    if (bool now = premultiplied(texture); now != premultiplied(m_texture)) {
        setBlendFunction(now ? BlendFunction::premultiplied() : BlendFunction::alpha());
        setOpacityModifyRGB(now);
    }
    m_texture = texture;
    updateQuad();
}

void Sprite::setTextureRect(const Rect& rect) {
    setTextureRect(rect, false, rect.size);
}

void Sprite::setTextureRect(const Rect& rect, bool rotated, Size untrimmedSize) {
    m_rect = rect;
    m_rotated = rotated;
    // A plain rectangle has no offset, so one left from an earlier frame must not move it.
    m_offset = {};
    setContentSize(untrimmedSize);
    updateQuad();
}

SpriteFrame* Sprite::getSpriteFrame() const {
    return SpriteFrame::create(getTexture(), m_rect, m_rotated, m_offset, getContentSize());
}

void Sprite::setSpriteFrame(SpriteFrame* frame) {
    if (!frame) return;
    if (frame->getTexture() != m_texture) setTexture(frame->getTexture());
    setTextureRect(frame->getRect(), frame->isRotated(), frame->getOriginalSize());
    // Has to come after `setTextureRect`, which clears the offset and builds the quad without it;
    // hence the second `updateQuad`.
    m_offset = frame->getOffset();
    updateQuad();
}

void Sprite::setFlipX(bool flip) {
    if (flip == m_flipX) return;
    m_flipX = flip;
    updateQuad();
}

void Sprite::setFlipY(bool flip) {
    if (flip == m_flipY) return;
    m_flipY = flip;
    updateQuad();
}

// Puts the trimmed part in the middle of the content size and then moves it by the offset. With a
// content width of 100, a rectangle 60 wide and an offset of 5, the left edge is at 5 + 20 = 25,
// which leaves 15 free on the right. Flipped, it is at -5 + 20 = 15, so the margins change sides
// with the picture.
void Sprite::updateQuad() {
    Size size = getContentSize();
    Point offset{m_flipX ? -m_offset.x : m_offset.x, m_flipY ? -m_offset.y : m_offset.y};
    m_quad.setRect({offset.x + (size.width - m_rect.size.width) / 2,
                    offset.y + (size.height - m_rect.size.height) / 2, m_rect.size.width,
                    m_rect.size.height});
    if (m_texture) m_quad.setTexture(m_texture->toUnits(m_rect, m_rotated), m_rotated, m_flipX, m_flipY);
    updateColor();
}

void Sprite::updateColor() {
    m_quad.setColor(vertexColor());
}

bool Sprite::drawInBatch() const {
    const SpriteBatchNode* batch = SpriteBatchNode::current();
    // A sprite with another texture draws itself as if there were no batch.
    if (!batch || batch->getTexture() != m_texture) return false;
    Renderer::shared().draw(m_quad, m_texture, batch->getBlendFunction(), batch->getShaderProgram());
    return true;
}

void Sprite::draw() {
    if (!m_texture || drawInBatch()) return;
    Renderer::shared().draw(m_quad, m_texture, getBlendFunction(), getShaderProgram());
}

}  // namespace eng
