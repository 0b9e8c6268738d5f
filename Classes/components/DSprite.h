#pragma once

#include "graphics/Sprite.h"

/// A sprite whose colour may run from corner to corner and whose texture may repeat.
class DSprite : public eng::SpriteKind<DSprite> {
public:
    /// With repeat on, a texture rectangle larger than the texture shows it several times.
    virtual bool getTextureRepeat() const { return m_textureRepeat; }
    virtual void setTextureRepeat(bool repeat) { m_textureRepeat = repeat; }

    /// Any change of the one colour, also a parent's, ends the run of colours.
    void setColor(eng::Color3 color) override;
    virtual void setColor(eng::Color3 top, eng::Color3 bottom);
    virtual void setColor(eng::Color3 topLeft, eng::Color3 topRight, eng::Color3 bottomLeft,
                          eng::Color3 bottomRight);
    void updateDisplayedColor(eng::Color3 parentColor) override;

    void draw() override;

protected:
    void updateColor() override;

private:
    bool m_textureRepeat = false;
    bool m_gradient = false;
    eng::Color3 m_topLeft, m_bottomLeft, m_topRight, m_bottomRight;
};
