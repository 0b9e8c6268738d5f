#pragma once

#include <string_view>

#include "graphics/Blended.h"
#include "graphics/SpriteFrame.h"
#include "scene/ColorNode.h"

namespace eng {

/// Makes sprites of a kind T by every way there is. Kinds of the game derive from `SpriteKind<T>`:
/// `class DSprite : public eng::SpriteKind<DSprite>`.
template <class T, class Base>
class SpriteKind;

/// A picture, or a part of one.
class Sprite : public ColorNode, public Blended {
public:
    // All give null when there is no picture.
    static Sprite* create();
    static Sprite* create(std::string_view file);
    static Sprite* create(std::string_view file, const Rect& rect);
    static Sprite* createWithTexture(Texture* texture);
    static Sprite* createWithTexture(Texture* texture, const Rect& rect);
    static Sprite* createWithSpriteFrame(SpriteFrame* frame);
    static Sprite* createWithSpriteFrameName(std::string_view name);

    bool init() override;
    virtual bool initWithFile(std::string_view file);
    virtual bool initWithFile(std::string_view file, const Rect& rect);
    /// Without a texture the sprite stays empty until it gets one.
    virtual bool initWithTexture(Texture* texture, const Rect& rect);
    bool initWithTexture(Texture* texture);
    bool initWithSpriteFrame(SpriteFrame* frame);
    bool initWithSpriteFrameName(std::string_view name);

    virtual Texture* getTexture() const { return m_texture; }
    /// Keeps the rectangle. The blend function changes only if colours are kept in another way than before.
    virtual void setTexture(Texture* texture);
    /// In design points from the texture's upper-left corner; it may be larger than a repeated texture.
    Rect getTextureRect() const { return m_rect; }
    virtual void setTextureRect(const Rect& rect);
    void setTextureRect(const Rect& rect, bool rotated, Size untrimmedSize);
    /// The texture with its rectangle, to be shared with other sprites.
    SpriteFrame* getSpriteFrame() const;
    void setSpriteFrame(SpriteFrame* frame);

    bool isFlipX() const { return m_flipX; }
    void setFlipX(bool flip);
    bool isFlipY() const { return m_flipY; }
    void setFlipY(bool flip);

    void draw() override;

protected:
    /// Colours the quad after a change of the displayed colour or opacity.
    virtual void updateColor();
    void onColorChanged() override { updateColor(); }
    /// When a batch node around the sprite draws its texture, that node's program and blend function are
    /// used, and this is true. Overrides of `draw` begin with it.
    bool drawInBatch() const;

    Quad m_quad;

private:
    void updateQuad();

    Ref<Texture> m_texture;
    Rect m_rect;
    Point m_offset;
    bool m_rotated = false;
    bool m_flipX = false, m_flipY = false;
};

template <class T, class Base = Sprite>
class SpriteKind : public Base {
public:
    static T* create() { return eng::create<T>(); }
    static T* create(std::string_view file) {
        return eng::create<T>([&](T* sprite) { return sprite->initWithFile(file); });
    }
    static T* create(std::string_view file, const Rect& rect) {
        return eng::create<T>([&](T* sprite) { return sprite->initWithFile(file, rect); });
    }
    static T* createWithTexture(Texture* texture) {
        return eng::create<T>([&](T* sprite) { return texture && sprite->initWithTexture(texture); });
    }
    static T* createWithTexture(Texture* texture, const Rect& rect) {
        return eng::create<T>([&](T* sprite) { return texture && sprite->initWithTexture(texture, rect); });
    }
    static T* createWithSpriteFrame(SpriteFrame* frame) {
        return eng::create<T>([&](T* sprite) { return sprite->initWithSpriteFrame(frame); });
    }
    static T* createWithSpriteFrameName(std::string_view name) {
        return eng::create<T>([&](T* sprite) { return sprite->initWithSpriteFrameName(name); });
    }
};

}  // namespace eng
