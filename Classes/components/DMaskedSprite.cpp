/*
 * Makes sprites that are drawn through the alpha of a second texture. The factories and init
 * methods narrow down to initWithTextureAndMaskTexture, which sets picture, mask, blending and
 * shader, and draw() hands these to the renderer with the mask's offset. Set the mask before its
 * position: the position is stored as a share of the current mask's size and isn't worked out
 * again for another mask.
 */
#include "components/DMaskedSprite.h"

#include "core/Log.h"
#include "graphics/Renderer.h"
#include "graphics/ShaderCache.h"
#include "graphics/TextureCache.h"
#include "scene/Director.h"

using namespace eng;

namespace {

Texture* loadMask(std::string_view file) {
    // Only the alpha of a mask counts.
    PixelFormatScope format(PixelFormat::A8);
    return file.empty() ? nullptr : TextureCache::shared().load(file);
}

}  // namespace

DMaskedSprite* DMaskedSprite::create(std::string_view file) {
    return create(file, static_cast<Texture*>(nullptr));
}

DMaskedSprite* DMaskedSprite::create(std::string_view file, const Rect& rect) {
    return eng::create<DMaskedSprite>(&DMaskedSprite::initWithFileAndMaskTexture, file, nullptr, rect);
}

DMaskedSprite* DMaskedSprite::create(std::string_view file, std::string_view maskFile, const Rect& rect) {
    return eng::create<DMaskedSprite>(
        [&](DMaskedSprite* sprite) { return sprite->initWithFile(file, maskFile, rect); });
}

DMaskedSprite* DMaskedSprite::create(std::string_view file, Texture* mask) {
    return eng::create<DMaskedSprite>(&DMaskedSprite::initWithFileAndMaskTexture, file, mask, Rect());
}

bool DMaskedSprite::initWithFile(std::string_view file, std::string_view maskFile, const Rect& rect) {
    return initWithFileAndMaskTexture(file, loadMask(maskFile), rect);
}

bool DMaskedSprite::initWithFileAndMaskTexture(std::string_view file, Texture* mask, const Rect& rect) {
    Texture* texture = TextureCache::shared().load(file);
    return texture && initWithTextureAndMaskTexture(texture, mask, rect);
}

bool DMaskedSprite::initWithTextureAndMaskTexture(Texture* texture, Texture* mask, const Rect& rect) {
    // A default rectangle stands for the whole texture. Without a texture, as from init(), the
    // rectangle is passed on even when it is the default one.
    bool isWhole = texture && rect == Rect();
    if (!(isWhole ? initWithTexture(texture) : initWithTexture(texture, rect))) return false;
    setMask(mask);
    setBlendFunction(BlendFunction::premultiplied());
    // This runs the override below, which also finds the uniforms; without it draw() would pass on
    // locations of -1.
    setShaderProgram(ShaderCache::sharedShaderCache()->programForKey("shader_mask"));
    return true;
}

void DMaskedSprite::setShaderProgram(ShaderProgram* program) {
    Sprite::setShaderProgram(program);
    if (!program) return;
    // Locations hold for one program only, so a new program needs them looked up again.
    m_maskLocation = program->uniformLocation("u_mask");
    m_offsetLocation = program->uniformLocation("v_offset");
}

void DMaskedSprite::setMask(std::string_view file) {
    setMask(loadMask(file));
}

void DMaskedSprite::setMask(Sprite* sprite) {
    setMask(sprite ? sprite->getTexture() : nullptr);
}

void DMaskedSprite::setMask(Texture* texture) {
    m_mask = texture;
    // The setting lies on the texture itself, so it also affects other sprites that draw with it.
    if (m_mask) m_mask->setAliased();
}

void DMaskedSprite::setMaskPosition(Point position) {
    if (!m_mask) return;
    float scale = Director::shared().getView().getContentScaleFactor();
    // Points become pixels and then a share of the mask: at scale 2, 50 points on a mask 200
    // pixels wide give 0.5.
    m_maskOffset = {position.x * scale / float(m_mask->getPixelsWide()),
                    position.y * scale / float(m_mask->getPixelsHigh())};
}

void DMaskedSprite::draw() {
    if (!getTexture()) return;
    Renderer::shared().drawMasked(m_quad, getTexture(), getBlendFunction(), getShaderProgram(),
                                  {m_mask, m_maskOffset, m_maskLocation, m_offsetLocation});
}
