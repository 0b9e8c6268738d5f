#pragma once

#include "graphics/Sprite.h"
#include "utils/SPDatas.h"

namespace sp {

/// One of the displays that a bone can show.
class DecorativeDisplay : public eng::Object {
public:
    static DecorativeDisplay* create() { return eng::create<DecorativeDisplay>(); }
    bool init() { return true; }

    /// The node to show or an armature; null when it could not be made.
    eng::Node* getDisplay() const { return m_display; }
    void setDisplay(eng::Node* display) {
        m_display = display;
        m_sprite = eng::as<eng::Sprite>(display);
    }
    /// The display when it is a sprite, which is looked up in every step.
    eng::Sprite* getSprite() const { return m_sprite; }

    DisplayData* getDisplayData() const { return m_displayData; }
    void setDisplayData(DisplayData* data) { m_displayData = data; }
    /// The picture's size and pivot in the texture atlas, or null.
    TextureData* getTextureData() const { return m_textureData; }
    void setTextureData(TextureData* data) { m_textureData = data; }

private:
    eng::Ref<eng::Node> m_display;
    eng::Sprite* m_sprite = nullptr;
    eng::Ref<DisplayData> m_displayData;
    eng::Ref<TextureData> m_textureData;
};

}  // namespace sp
