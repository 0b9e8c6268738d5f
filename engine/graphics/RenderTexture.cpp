/*
 * Lets other nodes be drawn into a texture, which a sprite inside this node shows. begin() hangs
 * the texture and a depth and stencil buffer on a new framebuffer and makes it the renderer's
 * target; end() returns to the former target and deletes both, so the two come in pairs. A nonzero
 * m_framebuffer marks a pass under way. clear() and readImage() join such a pass or open and close
 * one of their own.
 */
#include "graphics/RenderTexture.h"

#include <GLES2/gl2.h>
#include <GLES2/gl2ext.h>

#include "core/Log.h"
#include "graphics/Image.h"
#include "graphics/Renderer.h"

namespace eng {

bool RenderTexture::initWithSize(int width, int height, PixelFormat format) {
    // Sizes come in design points: 100 × 50 at a scale of 2 makes a texture of 200 × 100 pixels.
    float scale = Renderer::shared().getContentScaleFactor();
    // Alpha alone cannot be drawn to.
    if (format == PixelFormat::A8) format = PixelFormat::RGBA8888;
    auto texture = Ref<Texture>::adopt(new Texture);
    if (!Node::init() ||
        !texture->initWithPixels({}, int(float(width) * scale), int(float(height) * scale), format))
        return false;
    m_sprite = Sprite::createWithTexture(texture);
    addPart(m_sprite);
    clear({0, 0, 0, 0});
    return true;
}

void RenderTexture::begin() {
    if (!check(!m_framebuffer, "the render texture is being drawn into already")) return;
    const Texture* texture = getTexture();
    glGenFramebuffers(1, &m_framebuffer);
    glGenRenderbuffers(1, &m_depthAndStencil);
    Renderer& renderer = Renderer::shared();
    // The attachments below go to the framebuffer that is bound, so the target has to change
    // first.
    renderer.pushTarget(m_framebuffer, texture->getPixelsWide(), texture->getPixelsHigh(),
                        texture->getContentSize());
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture->getName(), 0);
    glBindRenderbuffer(GL_RENDERBUFFER, m_depthAndStencil);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8_OES, texture->getPixelsWide(),
                          texture->getPixelsHigh());
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, m_depthAndStencil);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_STENCIL_ATTACHMENT, GL_RENDERBUFFER, m_depthAndStencil);
    // glClear() obeys the stencil mask, and one left narrower by earlier drawing would keep old
    // bits.
    glStencilMask(~0u);
    glClearStencil(0);
    glClear(GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
}

void RenderTexture::beginWithClear(Color4 color) {
    begin();
    clear(color);
}

void RenderTexture::end() {
    if (!m_framebuffer) return;
    Renderer::shared().popTarget();
    glDeleteFramebuffers(1, &m_framebuffer);
    glDeleteRenderbuffers(1, &m_depthAndStencil);
    m_framebuffer = m_depthAndStencil = 0;
}

void RenderTexture::clear(Color4 color) {
    const bool inside = m_framebuffer;
    if (!inside) begin();
    // Clearing takes effect at once, so quads still waiting in the renderer must go out first or
    // they would land on the cleared picture.
    Renderer::shared().flush();
    glClearColor(float(color.r) / 255, float(color.g) / 255, float(color.b) / 255, float(color.a) / 255);
    glClear(GL_COLOR_BUFFER_BIT);
    if (!inside) end();
}

Image* RenderTexture::readImage() {
    const Texture* texture = getTexture();
    std::vector<uint8_t> pixels(size_t(texture->getPixelsWide()) * size_t(texture->getPixelsHigh()) * 4);
    const bool inside = m_framebuffer;
    if (!inside) begin();
    // Pixels are read from the bound framebuffer, so this has to happen before end(), and after
    // waiting quads are drawn.
    Renderer::shared().flush();
    glPixelStorei(GL_PACK_ALIGNMENT, 4);
    glReadPixels(0, 0, texture->getPixelsWide(), texture->getPixelsHigh(), GL_RGBA, GL_UNSIGNED_BYTE,
                 pixels.data());
    if (!inside) end();
    return eng::create<Image>([&](Image* image) {
        return image->initWithPixels(texture->getPixelsWide(), texture->getPixelsHigh(), std::move(pixels),
                                     true);
    });
}

}  // namespace eng
