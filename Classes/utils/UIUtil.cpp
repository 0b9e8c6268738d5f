/*
 * Static helpers that work on node trees handed in by the caller: they build shaders, change
 * looks, draw outlines, swap labels, copy nodes and move them between parents. No state is kept
 * here; shader programs live in the shared cache. The tree helpers handle a node and then call
 * themselves for its children, except the opacity one, which sets only what is below the node it
 * gets. Copying rests on the `duplicate` overloads: each typed one copies its own properties and
 * ends in the overload for plain nodes, and `copyNode` picks among them.
 */
#include "utils/UIUtil.h"

#include <GLES2/gl2.h>

#include <cmath>
#include <numbers>

#include "action/Actions.h"
#include "components/label/RichLabelTTF.h"
#include "core/Format.h"
#include "core/Log.h"
#include "graphics/BitmapLabel.h"
#include "graphics/Label.h"
#include "graphics/NineSliceSprite.h"
#include "graphics/ParticleSystem.h"
#include "graphics/RenderTexture.h"
#include "graphics/ShaderCache.h"
#include "script_bridge/LuaEventHandler.h"
#include "utils/DesignSize.h"

using namespace eng;

// --- shaders and opacity ---

ShaderProgram* UIUtil::shaderForKey(std::string_view key, std::string_view vertex,
                                    std::string_view fragment) {
    ShaderCache* cache = ShaderCache::sharedShaderCache();
    // A hit ignores the sources, so different shaders need different keys.
    if (ShaderProgram* program = cache->programForKey(key)) return program;
    auto program = make<ShaderProgram>();
    if (!program->initWithSource(vertex, fragment)) return nullptr;
    // Attribute locations take effect only at linking, so they are bound before it; uniform
    // locations can be asked for only afterwards.
    program->bindDefaultAttributes();
    if (!program->link()) return nullptr;
    program->updateUniforms();
    if (GLenum error = glGetError()) assertion(format("OpenGL error 0x%04X", error));
    // Reached only by a program that has compiled and linked, so a failed build is tried again at
    // the next call.
    cache->addProgram(program, key);
    return program;
}

// Walks the parts as well as the children, each with their own subtrees.
void UIUtil::setShaderWithChildren(Node* node, ShaderProgram* program) {
    if (!node) return;
    node->setShaderProgram(program);
    for (Node* part : node->parts()) setShaderWithChildren(part, program);
    for (Node* child : node->getChildren()) setShaderWithChildren(child, program);
}

void UIUtil::setOpacityRecursive(Node* node, unsigned opacity) {
    if (!node) return;
    for (Node* child : node->getChildren()) {
        setOpacityRecursive(child, opacity);
        // A child without a colour is skipped, but the call above has already gone through its
        // children. The cast keeps the low eight bits, so the opacity must stay within 0 to 255:
        // 256 would become 0.
        if (auto colored = as<Colored>(child)) colored->setOpacity(uint8_t(opacity));
    }
}

void UIUtil::runPopUpAction(Node* node, float duration) {
    if (!node) return;
    node->setAnchorPoint({0.5f, 0.5f});
    // The position counts in the parent's space, so the node lands mid-screen only under a parent
    // whose origin is the screen's and which is not scaled.
    node->setPosition(kDesignSize.width / 2, kDesignSize.height / 2);
    node->setScale(0);
    // Grows from 0 to a little over 1 and settles at 1, whatever scale the node had before.
    node->runAction(Ease::backOut(ScaleTo::create(duration, 1)));
}

// --- labels and particles ---

RenderTexture* UIUtil::createStroke(Label* label, float size, Color3 color) {
    if (!label || size <= 0 || !label->getTexture()) return nullptr;
    const Size text = label->getTexture()->getContentSize();
    // Leaves room for the outline on all four sides: a text of 100 by 30 with size 2 needs 104 by
    // 34.
    auto stroke = RenderTexture::create(int(text.width + 2 * size), int(text.height + 2 * size));
    if (!stroke) return nullptr;
    const Size own = label->getContentSize();
    // The label's middle in its parent's space. It must be worked out here, before the label is
    // moved about for drawing.
    stroke->setPosition(label->nodeToParentTransform().apply(Point{own.width / 2, own.height / 2}));

    // The label itself serves as the stamp, so what the drawing changes is saved here and put back
    // after it.
    const Point position = label->getPosition(), anchor = label->getAnchorPoint();
    const Color3 ownColor = label->getColor();
    const BlendFunction blend = label->getBlendFunction();
    label->setAnchorPoint({0.5f, 0.5f});
    label->setColor(color);
    label->setBlendFunction(BlendFunction::additive());
    const Point center{text.width / 2 + size, text.height / 2 + size};
    stroke->begin();
    // Stamps the label 24 times on a circle around the picture's centre, at 15 degree steps: 0
    // degrees shifts it by `size` upwards, 90 degrees by `size` to the right.
    for (int degrees = 0; degrees < 360; degrees += 15) {
        float angle = float(degrees) * std::numbers::pi_v<float> / 180;
        label->setPosition(center + Point{std::sin(angle), std::cos(angle)} * size);
        label->visit();
    }
    stroke->end();
    label->setBlendFunction(blend);
    label->setColor(ownColor);
    label->setAnchorPoint(anchor);
    label->setPosition(position);
    return stroke;
}

void UIUtil::fixLabel(Node* node, float scale, bool recursive, std::string_view fontName) {
    if (!node) return;
    if (auto label = as<Label>(node)) {
        // With scale 2, a font of 20 becomes 40 and a box 100 wide becomes 200, both shown at half
        // scale. The scale must not be 0, and it replaces the one the label had. Each label may go
        // through this only once: a second call would make the font 80 but leave the scale at a
        // half, so the text would look twice as big.
        label->setScale(1 / scale);
        label->setFontSize(label->getFontSize() * scale);
        label->setDimensions(label->getDimensions() * scale);
        // Tests the pointer, not the length: an empty literal still counts as a name.
        if (fontName.data()) label->setFontName(fontName);
    }
    if (!recursive) return;
    for (Node* child : node->getChildren()) fixLabel(child, scale, true, fontName);
}

void UIUtil::fixParticle(Node* node, float duration, float life, bool recursive) {
    if (!node) return;
    if (auto particles = as<ParticleSystem>(node)) {
        particles->settings().duration = duration;
        particles->settings().life.value = life;
        particles->setAutoRemoveOnFinish(true);
    }
    if (!recursive) return;
    for (Node* child : node->getChildren()) fixParticle(child, duration, life, true);
}

void UIUtil::fixParticleWithHandler(Node* node, LuaEventHandler* handler, bool recursive) {
    if (!node || !handler) return;
    if (as<ParticleSystem>(node)) handler->action(node);
    if (!recursive) return;
    for (Node* child : node->getChildren()) fixParticleWithHandler(child, handler, true);
}

RichLabelTTF* UIUtil::replaceByRichLabel(Label* label) {
    if (!label || !label->getParent()) return nullptr;
    auto rich = RichLabelTTF::create("", label->getFontName(), label->getFontSize(), label->getDimensions(),
                                     label->getHorizontalAlignment(), label->getVerticalAlignment());
    // Opacity and colour are handed over here because the call for plain nodes below does not copy
    // them.
    rich->setOpacity(label->getOpacity());
    rich->setFontFillColor(label->getColor());
    duplicate(static_cast<Node*>(rich), static_cast<Node*>(label));
    // The new label goes in while the old one still has a parent to ask for. Removing the old one
    // comes last, since that may free it.
    label->getParent()->addChild(rich);
    label->removeFromParent();
    return rich;
}

// --- copies ---

void UIUtil::duplicate(Node* destination, Node* source) {
    if (!destination || !source) return;
    destination->setPosition(source->getPosition());
    destination->setContentSize(source->getContentSize());
    destination->setAnchorPoint(source->getAnchorPoint());
    destination->setScaleX(source->getScaleX());
    destination->setScaleY(source->getScaleY());
    destination->setRotation(source->getRotation());
    destination->setVisible(source->isVisible());
    destination->setVertexZ(source->getVertexZ());
    destination->setSkewX(source->getSkewX());
    destination->setSkewY(source->getSkewY());
    destination->setOrderOfArrival(source->getOrderOfArrival());
    destination->setIgnoreAnchorPointForPosition(source->isIgnoreAnchorPointForPosition());
    destination->setGLServerState(source->getGLServerState());
}

void UIUtil::duplicate(NineSliceSprite* destination, NineSliceSprite* source) {
    if (!destination || !source) return;
    destination->setSpriteFrame(source->getSpriteFrame());
    destination->setPreferredSize(source->getPreferredSize());
    destination->setCapInsets(source->getCapInsets());
    destination->setOpacity(source->getOpacity());
    destination->setColor(source->getColor());
    // Comes last, so that the source's content size wins over any size the setters above have
    // caused. The other typed overloads keep the same order.
    duplicate(as<Node>(destination), as<Node>(source));
}

void UIUtil::duplicate(Sprite* destination, Sprite* source) {
    if (!destination || !source) return;
    destination->setSpriteFrame(source->getSpriteFrame());
    destination->setOpacity(source->getOpacity());
    destination->setColor(source->getColor());
    destination->setFlipX(source->isFlipX());
    destination->setFlipY(source->isFlipY());
    destination->setBlendFunction(source->getBlendFunction());
    duplicate(as<Node>(destination), as<Node>(source));
}

void UIUtil::duplicate(BitmapLabel* destination, BitmapLabel* source) {
    if (!destination || !source) return;
    destination->setFontFile(source->getFontFile());
    destination->setOpacity(source->getOpacity());
    destination->setColor(source->getColor());
    destination->setBlendFunction(source->getBlendFunction());
    duplicate(as<Node>(destination), as<Node>(source));
}

void UIUtil::duplicate(Label* destination, Label* source) {
    if (!destination || !source) return;
    destination->setFontName(source->getFontName());
    destination->setFontSize(source->getFontSize());
    destination->setOpacity(source->getOpacity());
    destination->setDimensions(source->getDimensions());
    destination->setHorizontalAlignment(source->getHorizontalAlignment());
    destination->setVerticalAlignment(source->getVerticalAlignment());
    duplicate(as<Node>(destination), as<Node>(source));
}

void UIUtil::duplicate(ParticleSystem* destination, ParticleSystem* source) {
    if (!destination || !source) return;
    // Takes over all the settings in one assignment; the setters after it cover what is kept
    // outside them.
    destination->settings() = source->settings();
    destination->setBatchNode(source->getBatchNode());
    destination->setTexture(source->getTexture());
    destination->setBlendFunction(source->getBlendFunction());
    destination->setOpacityModifyRGB(source->isOpacityModifyRGB());
    destination->setPositionType(source->getPositionType());
    destination->setAutoRemoveOnFinish(source->isAutoRemoveOnFinish());
    duplicate(as<Node>(destination), as<Node>(source));
}

void UIUtil::duplicate(ParticleQuad* destination, ParticleQuad* source) {
    // A quad has nothing of its own to copy, so the cast picks the overload for particle systems.
    duplicate(as<ParticleSystem>(destination), as<ParticleSystem>(source));
}

namespace {

/// Null when the node is of another kind.
template <class Kind, class Copy = Kind>
Node* copyAs(Node* node) {
    auto source = as<Kind>(node);
    if (!source) return nullptr;
    auto copy = Copy::create();
    // The cast picks the overload for `Kind` even when the copy is of another class: a particle
    // system is copied into a new `ParticleQuad`, but with the particle system's properties.
    UIUtil::duplicate(static_cast<Kind*>(copy), source);
    return copy;
}

}  // namespace

Node* UIUtil::copyNode(Node* node, bool recursive) {
    if (!node) return nullptr;
    Node* copy = nullptr;
    // The first kind that fits wins, so a derived kind must stand before its base. `Node` fits
    // everything and must stay last; it also ensures that `copy` is set before children are added
    // to it. A node of an unlisted kind is copied as the first listed kind it derives from.
    for (auto make : {copyAs<Label>, copyAs<BitmapLabel>, copyAs<ParticleSystem, ParticleQuad>,
                      copyAs<Sprite>, copyAs<NineSliceSprite>, copyAs<Node>})
        if ((copy = make(node))) break;
    if (recursive)
        for (Node* child : node->getChildren()) copy->addChild(copyNode(child, true));
    return copy;
}

// --- places ---

Node* UIUtil::changeParent(Node* node, Node* parent, int zOrder, int tag) {
    if (!node || !parent) return node;
    // Removal may drop the last reference to the node; without this one it could be freed before
    // its new parent takes it.
    Ref<Node> hold(node);
    node->removeFromParent();
    parent->addChild(node, zOrder, tag);
    return node;
}

Point UIUtil::positionRelative(Node* node, Node* other) {
    if (!node || !other) return {};
    const Node* parent = node->getParent();
    // A node's position is given in its parent's space; without a parent it is taken as a world
    // position. For unscaled, unrotated nodes: at (10, 5) under a parent at (100, 50), the world
    // position is (110, 55), which is (50, 5) for another node at (60, 50).
    Point world = parent ? parent->convertToWorldSpace(node->getPosition()) : node->getPosition();
    return other->convertToNodeSpace(world);
}
