/*
 * Shows a picture at any size as nine quads. The setters store values and mark the quads stale,
 * and draw() has updateQuads() rebuild them when that mark is set. The rebuild cuts both axes into
 * three parts with Side, then pairs a part of the picture, found in the texture by inTexture(),
 * with its place in the node. Choosing a frame drops the insets and takes on the picture's size,
 * so insets and size are set after it.
 */
#include "graphics/NineSliceSprite.h"

#include <algorithm>

#include "core/Format.h"
#include "core/Log.h"
#include "graphics/Renderer.h"
#include "graphics/ShaderCache.h"
#include "graphics/TextureCache.h"

namespace eng {

NineSliceSprite* NineSliceSprite::create(std::string_view file, const Rect& rect, const Rect& capInsets) {
    return eng::create<NineSliceSprite>(&NineSliceSprite::initWithFile, file, rect, capInsets);
}

NineSliceSprite* NineSliceSprite::createWithSpriteFrame(SpriteFrame* frame, const Rect& capInsets) {
    return eng::create<NineSliceSprite>(&NineSliceSprite::initWithSpriteFrame, frame, capInsets);
}

NineSliceSprite* NineSliceSprite::createWithSpriteFrameName(std::string_view name, const Rect& capInsets) {
    SpriteFrame* frame = SpriteFrameCache::shared().get(name);
    if (!frame) assertion(format("Invalid spriteFrameName: %s", name));
    return createWithSpriteFrame(frame, capInsets);
}

NineSliceSprite* NineSliceSprite::resizableSpriteWithCapInsets(const Rect& capInsets) const {
    return createWithSpriteFrame(m_frame, capInsets);
}

bool NineSliceSprite::init() {
    setAnchorPoint({0.5f, 0.5f});
    setShaderProgram(ShaderCache::defaultProgram());
    setOpacityModifyRGB(true);
    return Node::init();
}

bool NineSliceSprite::initWithFile(std::string_view file, const Rect& rect, const Rect& capInsets) {
    Texture* texture = TextureCache::shared().load(file);
    if (!texture) return false;
    return initWithSpriteFrame(
        SpriteFrame::create(texture, rect == Rect() ? Rect({}, texture->getContentSize()) : rect), capInsets);
}

bool NineSliceSprite::initWithSpriteFrame(SpriteFrame* frame, const Rect& capInsets) {
    // The qualified call runs this class's own init(), even for a subclass that overrides it.
    if (!frame || !NineSliceSprite::init()) return false;
    setSpriteFrame(frame);
    setCapInsets(capInsets);
    return true;
}

void NineSliceSprite::setSpriteFrame(SpriteFrame* frame) {
    // A frame without a texture is refused and the former one stays, because updateQuads() reads
    // the texture unchecked.
    if (!frame || !frame->getTexture()) return;
    m_frame = frame;
    bool premultiplied = frame->getTexture()->hasPremultipliedAlpha();
    setBlendFunction(premultiplied ? BlendFunction::premultiplied() : BlendFunction::alpha());
    setOpacityModifyRGB(premultiplied);
    m_capInsets = {};
    setContentSize(frame->getRect().size);
}

void NineSliceSprite::setCapInsets(const Rect& capInsets) {
    m_capInsets = capInsets;
    m_dirty = true;
}

void NineSliceSprite::setContentSize(Size size) {
    ColorNode::setContentSize(size);
    m_dirty = true;
}

namespace {

/// Where the three parts of a side begin and end: in the picture, and laid out over a length.
struct Side {
    float picture[4], place[4];

    Side(float whole, float start, float middle, float length) {
        // Insets that reach past the picture are cut back: in a whole of 30, a start of 20 and a
        // middle of 15 leave 10 for the middle and nothing for the end.
        start = std::clamp(start, 0.0f, whole);
        middle = std::clamp(middle, 0.0f, whole - start);
        float end = whole - start - middle;
        // Where there is no room for both ends, they share it.
        float scale = start + end > length ? std::max(length, 0.0f) / (start + end) : 1;
        // Ends of 10 and 30 laid out over 20 get a scale of 0.5: they take 5 and 15, both inner
        // cuts fall on 5 and the middle has no length.
        const float cuts[] = {0, start, start + middle, whole},
                    places[] = {0, start * scale, length - end * scale, length};
        std::copy(cuts, cuts + 4, picture);
        std::copy(places, places + 4, place);
    }
};

/// Where a part of an upright picture lies in the texture.
Rect inTexture(const SpriteFrame& frame, const Rect& part) {
    Point origin = frame.getRect().origin;
    if (!frame.isRotated()) return {origin + part.origin, part.size};
    // The frame's size is that of the upright picture, whose height runs along the texture's x. In
    // a frame 40 high, a part at the upper left, 10 wide and 5 high, starts 35 to the right of the
    // origin.
    return {origin + Point{frame.getRect().size.height - part.maxY(), part.minX()}, part.size};
}

}  // namespace

void NineSliceSprite::updateQuads() {
    m_dirty = false;
    const Size picture = getOriginalSize(), size = getContentSize();
    Rect middle = m_capInsets;
    if (middle == Rect())
        middle = {picture.width / 3, picture.height / 3, picture.width / 3, picture.height / 3};
    const Side across(picture.width, middle.minX(), middle.size.width, size.width);
    const Side down(picture.height, middle.minY(), middle.size.height, size.height);
    Color4 color = vertexColor();
    for (size_t i = 0; i < 9; ++i) {
        size_t x = i % 3, y = i / 3;
        Rect part(across.picture[x], down.picture[y], across.picture[x + 1] - across.picture[x],
                  down.picture[y + 1] - down.picture[y]);
        const Texture& texture = *m_frame->getTexture();
        m_quads[i].setTexture(texture.toUnits(inTexture(*m_frame, part), m_frame->isRotated()),
                              m_frame->isRotated());
        // Places count down from the top but the node's y goes up, so the lower edge is the height
        // less the next cut.
        m_quads[i].setRect({across.place[x], size.height - down.place[y + 1],
                            across.place[x + 1] - across.place[x], down.place[y + 1] - down.place[y]});
        m_quads[i].setColor(color);
    }
}

void NineSliceSprite::draw() {
    if (!m_frame) return;
    if (m_dirty) updateQuads();
    Renderer::shared().draw(m_quads.data(), m_quads.size(), m_frame->getTexture(), getBlendFunction(),
                            getShaderProgram());
}

}  // namespace eng
