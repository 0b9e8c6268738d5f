#pragma once

#include "layout/Loaders.h"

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

/// "UV" and "preferedSize" are the place and size of the part of the texture that is shown.
class DSpriteLoader : public eng::SpriteLoader<DSprite> {
public:
    static DSpriteLoader* loader() { return eng::make<DSpriteLoader>(); }
    void onPoint(eng::Node* node, const eng::PropertyName& name, eng::Point value) override;
    void onSize(eng::Node* node, const eng::PropertyName& name, eng::Size value) override;
    void onCheck(eng::Node* node, const eng::PropertyName& name, bool value) override;

private:
    void showRect(eng::Node* node);

    // Layouts rely on both going on from one sprite to the next: a sprite that gives one takes over the
    // other.
    eng::Rect m_rect;
    bool m_seen = false;
};
