#pragma once

#include <array>
#include <string_view>

#include "graphics/Blended.h"
#include "graphics/SpriteFrame.h"
#include "scene/ColorNode.h"

namespace eng {

/// A picture of any size whose corners keep theirs: the middle part is stretched both ways, the parts beside
/// it one way.
class NineSliceSprite : public ColorNode, public Blended {
public:
    // All give null when there is no picture. `rect` is the part of the picture that is used.
    static NineSliceSprite* create() { return eng::create<NineSliceSprite>(); }
    static NineSliceSprite* create(std::string_view file, const Rect& rect = {}, const Rect& capInsets = {});
    static NineSliceSprite* create(const Rect& capInsets, std::string_view file) {
        return create(file, {}, capInsets);
    }
    static NineSliceSprite* createWithSpriteFrame(SpriteFrame* frame, const Rect& capInsets = {});
    static NineSliceSprite* createWithSpriteFrameName(std::string_view name, const Rect& capInsets = {});
    /// The same picture with other insets.
    NineSliceSprite* resizableSpriteWithCapInsets(const Rect& capInsets) const;

    bool init() override;
    bool initWithFile(std::string_view file, const Rect& rect, const Rect& capInsets);
    bool initWithSpriteFrame(SpriteFrame* frame, const Rect& capInsets);

    /// The new picture is shown at its own size; the insets start anew.
    void setSpriteFrame(SpriteFrame* frame);
    SpriteFrame* getSpriteFrame() const { return m_frame; }
    Size getOriginalSize() const { return m_frame ? m_frame->getRect().size : Size(); }
    Size getPreferredSize() const { return getContentSize(); }
    void setPreferredSize(Size size) { setContentSize(size); }
    /// The part that is stretched both ways, in design points from the picture's upper-left corner. Without
    /// any, it is the middle third.
    Rect getCapInsets() const { return m_capInsets; }
    void setCapInsets(const Rect& capInsets);

    void setContentSize(Size size) override;
    void draw() override;

protected:
    void onColorChanged() override { m_dirty = true; }

private:
    void updateQuads();

    Ref<SpriteFrame> m_frame;
    Rect m_capInsets;
    std::array<Quad, 9> m_quads;
    bool m_dirty = true;
};

}  // namespace eng
