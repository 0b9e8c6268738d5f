#pragma once

#include "graphics/Sprite.h"

/// A picture that shows only where its mask is opaque. The mask can be moved within the picture.
class DMaskedSprite : public eng::Sprite {
public:
    // All give null when the picture cannot be loaded; a missing mask leaves the sprite without one.
    static DMaskedSprite* create() { return eng::create<DMaskedSprite>(); }
    static DMaskedSprite* create(std::string_view file);
    static DMaskedSprite* create(std::string_view file, const eng::Rect& rect);
    static DMaskedSprite* create(std::string_view file, std::string_view maskFile,
                                 const eng::Rect& rect = {});
    static DMaskedSprite* create(std::string_view file, eng::Texture* mask);

    bool init() override { return initWithTextureAndMaskTexture(nullptr, nullptr, {}); }
    using Sprite::initWithFile;
    virtual bool initWithFile(std::string_view file, std::string_view maskFile, const eng::Rect& rect = {});
    virtual bool initWithFileAndMaskTexture(std::string_view file, eng::Texture* mask, const eng::Rect& rect);
    /// Without a rectangle the whole texture is used.
    virtual bool initWithTextureAndMaskTexture(eng::Texture* texture, eng::Texture* mask,
                                               const eng::Rect& rect);

    virtual void setMask(std::string_view file);
    virtual void setMask(eng::Sprite* sprite);
    virtual void setMask(eng::Texture* texture);
    /// Moves the mask to the right and down within the picture; nothing without a mask.
    virtual void setMaskPosition(eng::Point position);

    void setShaderProgram(eng::ShaderProgram* program) override;
    void draw() override;

private:
    eng::Ref<eng::Texture> m_mask;
    int m_maskLocation = -1, m_offsetLocation = -1;
    /// In parts of the mask's sides.
    eng::Point m_maskOffset;
};
