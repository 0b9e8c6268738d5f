#pragma once

#include "graphics/Sprite.h"

/// The picture that a bone displays.
class SPSprite final : public eng::SpriteKind<SPSprite> {
public:
    /// Its quad, placed, is all that it shows, and that is a part of the texture.
    bool isMereQuadOf(const eng::Texture* texture) const {
        return isFlatLeaf() && Sprite::getTexture() == texture;
    }
    const eng::Quad& getQuad() const { return m_quad; }
};
