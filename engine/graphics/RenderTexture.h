#pragma once

#include "graphics/Sprite.h"

namespace eng {

/// A picture that nodes are drawn into by hand: `begin`, `node->visit()`, `end`. As a node it shows that
/// picture, centred on its place.
class RenderTexture : public Node {
public:
    /// In design points; null when no such texture can be made.
    static RenderTexture* create(int width, int height, PixelFormat format = PixelFormat::RGBA8888) {
        return eng::create<RenderTexture>(&RenderTexture::initWithSize, width, height, format);
    }
    bool initWithSize(int width, int height, PixelFormat format);

    /// Until `end`, everything is drawn into the texture, whose lower-left corner is the origin.
    void begin();
    void beginWithClear(Color4 color);
    void end();
    void clear(Color4 color);

    Texture* getTexture() const { return m_sprite->getTexture(); }
    /// The sprite that shows the picture.
    Sprite* getSprite() const { return m_sprite; }
    /// A copy of the picture in memory.
    Image* readImage();

private:
    Ref<Sprite> m_sprite;
    // They exist only while something is drawn.
    unsigned m_framebuffer = 0, m_depthAndStencil = 0;
};

}  // namespace eng
