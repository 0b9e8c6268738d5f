#pragma once

#include <map>
#include <string>
#include <string_view>

#include "core/Geometry.h"
#include "graphics/Texture.h"

namespace eng {

/// A picture that is part of a texture. Rectangles and sizes are in design points, a texture's y counts down.
class SpriteFrame : public Object {
public:
    /// `offset` moves the cut-out part off the middle of the untrimmed picture. A rotated frame lies in the
    /// texture turned clockwise by a quarter; its rectangle keeps the size of the upright picture.
    SpriteFrame(Texture* texture, const Rect& rect, bool rotated, Point offset, Size originalSize)
        : m_texture(texture),
          m_rect(rect),
          m_offset(offset),
          m_originalSize(originalSize),
          m_rotated(rotated) {}
    static SpriteFrame* create(Texture* texture, const Rect& rect) {
        return make<SpriteFrame>(texture, rect, false, Point(), rect.size);
    }
    static SpriteFrame* create(Texture* texture, const Rect& rect, bool rotated, Point offset,
                               Size originalSize) {
        return make<SpriteFrame>(texture, rect, rotated, offset, originalSize);
    }

    Texture* getTexture() const { return m_texture; }
    const Rect& getRect() const { return m_rect; }
    bool isRotated() const { return m_rotated; }
    Point getOffset() const { return m_offset; }
    Size getOriginalSize() const { return m_originalSize; }

private:
    Ref<Texture> m_texture;
    Rect m_rect;
    Point m_offset;
    Size m_originalSize;
    bool m_rotated;
};

/// Sprite frames by name.
class SpriteFrameCache {
public:
    static SpriteFrameCache& shared();

    /// Null when there is no such frame.
    SpriteFrame* get(std::string_view name) const;
    void add(SpriteFrame* frame, std::string_view name);
    void remove(std::string_view name);
    void removeAllOf(const Texture* texture);
    /// Those that nobody else holds.
    void removeUnused();
    void clear() { m_frames.clear(); }

private:
    std::map<std::string, Ref<SpriteFrame>, std::less<>> m_frames;
};

}  // namespace eng
