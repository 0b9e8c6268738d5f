/*
 * Makes the nodes that bones display and keeps them in step with their bones, with one factory for
 * each kind of display. The manager creates a factory when its type is first asked for and shares
 * it from then on, so the factories hold no state of a bone. A display is built by
 * createDisplay(), put on show by changeDisplay() and moved by updateDisplay(), which reads the
 * bone's transform and the combined frame data. Armature displays nest: building one builds
 * another armature, which may come back here for its own bones.
 */
#include "display/SPDisplayFactory.h"

#include <algorithm>
#include <vector>

#include "SPArmature.h"
#include "SPBone.h"
#include "display/SPShaderNode.h"
#include "display/SPSprite.h"
#include "graphics/ParticleSystem.h"
#include "utils/SPBatchNodeManager.h"

namespace sp {

using eng::Ref;

namespace {

// Combined colours can leave the range of a byte: 300 becomes 255 here, where a bare cast would
// wrap it to 44.
uint8_t toChannel(int16_t value) {
    return uint8_t(std::clamp<int>(value, 0, 255));
}

/// Gives a node with colour and opacity those of the bone.
template <class T>
void colorize(T* node, const FrameData* combined) {
    eng::Color3 color{toChannel(combined->r), toChannel(combined->g), toChannel(combined->b)};
    uint8_t opacity = toChannel(combined->a);
    // The setters run just when a value differs, as this is called for displays in the course of a
    // step.
    if (node->getColor() != color) node->setColor(color);
    if (node->getOpacity() != opacity) node->setOpacity(opacity);
}

// Reads one property through a member pointer; without a node the result is a default value.
template <class T>
T measure(const eng::Node* node, T (eng::Node::*get)() const) {
    return node ? (node->*get)() : T();
}

}  // namespace

// --- all kinds ---

void DisplayFactory::addDisplay(Bone* bone, DecorativeDisplay* display, DisplayData* data) {
    // The display gets its own copy, because createDisplay() may write to it, as the armature
    // factory does with skeletonName.
    display->setDisplayData(data->copy());
    createDisplay(bone, display);
}

void DisplayFactory::changeDisplay(Bone* bone, DecorativeDisplay* display) {
    eng::Node* node = getRenderNode(bone, display);
    // A current layer goes before the armature's batch node. A node that already has a parent
    // stays where it is.
    eng::Node* container = BatchNodeManager::sharedBatchNodeManager()->getCurrentLayer();
    if (!container && bone->getArmature()) container = bone->getArmature()->getBatchNode();
    if (node && container && !node->getParent()) container->addChild(node);
    setDisplay(bone, display, node);
}

void DisplayFactory::updateDisplay(Bone* bone, DecorativeDisplay* display, const FrameData*) {
    if (eng::Node* node = getRenderNode(bone, display)) node->setAdditionalTransform(bone->getTransform());
}

eng::Node* DisplayFactory::getRenderNode(Bone*, DecorativeDisplay* display) {
    return display->getDisplay();
}

eng::Rect DisplayFactory::getBoundingBox(Bone* bone, DecorativeDisplay* display) {
    return measure(getRenderNode(bone, display), &eng::Node::boundingBox);
}
eng::Size DisplayFactory::getContentSize(Bone* bone, DecorativeDisplay* display) {
    return measure(getRenderNode(bone, display), &eng::Node::getContentSize);
}
eng::Point DisplayFactory::getAnchorPoint(Bone* bone, DecorativeDisplay* display) {
    return measure(getRenderNode(bone, display), &eng::Node::getAnchorPoint);
}
eng::Point DisplayFactory::getAnchorPointInPoints(Bone* bone, DecorativeDisplay* display) {
    return measure(getRenderNode(bone, display), &eng::Node::getAnchorPointInPoints);
}

void DisplayFactory::setDisplay(Bone* bone, DecorativeDisplay*, eng::Node* node) {
    // Without a node the former render node stays set, so a caller that wants it gone has to clear
    // it first.
    if (!node) return;
    bone->placeInDepth(node);
    bone->getDisplayManager()->setDisplayRenderNode(node);
}

// --- sprites ---

void SpriteDisplayFactory::createDisplay(Bone* bone, DecorativeDisplay* display) {
    // The cast is unchecked: the data must be of the kind that createDisplayData() makes for this
    // factory's type.
    auto data = static_cast<SpriteDisplayData*>(display->getDisplayData());
    SPSprite* sprite = nullptr;
    if (!data->displayName.empty()) sprite = SPSprite::createWithSpriteFrameName(data->displayName + ".png");
    if (sprite) sprite->getTexture()->setAntialiased();
    // With no name or no such frame the bone gets an empty sprite, so there is still a node to
    // place and colour.
    display->setDisplay(sprite ? sprite : SPSprite::create());
    if (Armature* armature = bone->getArmature())
        display->setTextureData(armature->getTextureData(data->displayName));
}

void SpriteDisplayFactory::changeDisplay(Bone* bone, DecorativeDisplay* display) {
    eng::Node* node = getRenderNode(bone, display);
    // Unlike the base class, this passes over the current layer and uses the armature's batch
    // node.
    eng::Node* container = bone->getArmature() ? bone->getArmature()->getBatchNode() : nullptr;
    if (node && container && !node->getParent()) container->addChild(node);
    // The bone showed an armature until now. It is dropped and the render node cleared before the
    // sprite takes its place; the other way round the clearing would remove the new sprite.
    if (bone->getChildArmature()) {
        bone->getDisplayManager()->dropChildArmature();
        bone->getDisplayManager()->setDisplayRenderNode(nullptr);
    }
    setDisplay(bone, display, node);
}

void SpriteDisplayFactory::updateDisplay(Bone* bone, DecorativeDisplay* display, const FrameData* combined) {
    eng::Sprite* sprite = display->getSprite();
    if (!sprite) return;
    const TextureData* texture = display->getTextureData();
    constexpr float least = 1.1920929e-7f;
    // Guards the divisions below; without a usable size the sprite keeps its anchor.
    if (texture && std::abs(texture->width) >= least && std::abs(texture->height) >= least) {
        // Turns pivots in pixels into a fraction of the picture, with y flipped. For a picture of
        // 100 by 50 with its pivot at (50, 25) and a frame pivot of (10, 5), the anchor is 60 /
        // 100 = 0.6 and (50 - 25 - 5) / 50 = 0.4.
        eng::Point anchor{(combined->pivotX + texture->pivotX) / texture->width,
                          (texture->height - texture->pivotY - combined->pivotY) / texture->height};
        if (anchor != sprite->getAnchorPoint()) sprite->setAnchorPoint(anchor);
    }
    sprite->setAdditionalTransform(bone->getTransform());
    // The transform is passed on in every call, the colour just when the bone marks it as changed.
    if (!bone->isColorDirty()) return;
    colorize(sprite, combined);
    sprite->setCascadeColorEnabled(true);
    sprite->setCascadeOpacityEnabled(true);
}

// --- armatures ---

namespace {

/// The armatures that are being made, each as a display of the one before it.
std::vector<const Armature*> unfinished;

/// An armature that shows itself would never end, and a few that show each other again and again are
/// millions.
bool canShow(const std::string& armature) {
    constexpr size_t deepest = 16, most = 1000;
    // A child joins its parent after it is finished, so the counts of the whole chain are added
    // up. Comparing names along the chain also finds detours: if A shows B and B shows A, the list
    // is A, B when A is asked for again, and it is refused.
    size_t made = 0;
    for (const Armature* parent : unfinished) {
        if (parent->getName() == armature) return false;
        made += parent->countArmatures();
    }
    return unfinished.size() <= deepest && made < most;
}

}  // namespace

void ArmatureDisplayFactory::createDisplay(Bone* bone, DecorativeDisplay* display) {
    auto data = static_cast<ArmatureDisplayData*>(display->getDisplayData());
    Armature* parent = bone->getArmature();
    if (!parent) return;
    data->skeletonName = parent->getSkeletonName();

    // The parent has to be on the list before canShow() looks at it, or an armature could show
    // itself. Armature::create() can come back into this method, so push and pop must stay paired
    // around it.
    unfinished.push_back(parent);
    Armature* child = nullptr;
    if (canShow(data->displayName))
        child = Armature::create(data->skeletonName, data->displayName, parent->getRenderType(),
                                 parent->getRestoreScale(), parent->getFileInfo());
    unfinished.pop_back();
    // The display then stays without a node, which getRenderNode() and changeDisplay() allow for.
    if (!child) return;
    Bone* root = child->getRootBone();
    // For a bone "arm" and a root called "root" this gives "arm_child_rootroot".
    root->setName(bone->getName() + "_child_root" + root->getName());
    parent->addChildArmature(child);
    display->setDisplay(child);
}

// An armature is represented by what its root bone shows, so the measuring methods of the base
// class give the size of that node, not of the whole armature.
eng::Node* ArmatureDisplayFactory::getRenderNode(Bone*, DecorativeDisplay* display) {
    auto child = eng::as<Armature>(display->getDisplay());
    return child ? child->getRootBone()->getDisplayManager()->getDisplayRenderNode() : nullptr;
}

void ArmatureDisplayFactory::changeDisplay(Bone* bone, DecorativeDisplay* display) {
    // Cleared first, as setDisplay() leaves the old node in place when the child's root bone shows
    // nothing.
    bone->getDisplayManager()->setDisplayRenderNode(nullptr);
    auto child = eng::as<Armature>(display->getDisplay());
    // Forced, so that the child begins anew each time it is put on show, even if this movement was
    // its last.
    if (child) child->getAnimation()->playByIndex(0, -1, -1, true);
    bone->setChildArmature(child);
    setDisplay(bone, display, getRenderNode(bone, display));
}

void ArmatureDisplayFactory::resetDisplay(Bone*, DecorativeDisplay* display) {
    // Not forced: a child whose last movement was this one is left as it is.
    if (auto child = eng::as<Armature>(display->getDisplay())) child->getAnimation()->playByIndex(0);
}

void ArmatureDisplayFactory::updateDisplay(Bone* bone, DecorativeDisplay*, const FrameData* combined) {
    Armature* child = bone->getChildArmature();
    if (!child) return;
    // The shift is written back to the bone, so it adds up if this runs twice on the same
    // transform. A pivot of (10, 5) moves it by -10 and +5.
    bone->setTransform(bone->getTransform().translated(-combined->pivotX, combined->pivotY));
    child->setAdditionalTransform(bone->getTransform());
    if (bone->isColorDirty()) colorize(child, combined);
}

// --- particles ---

void ParticleDisplayFactory::createDisplay(Bone*, DecorativeDisplay* display) {
    auto data = static_cast<ParticleDisplayData*>(display->getDisplayData());
    display->setDisplay(eng::ParticleQuad::create(data->plist));
}

void ParticleDisplayFactory::updateDisplay(Bone* bone, DecorativeDisplay* display,
                                           const FrameData* combined) {
    eng::Node* node = getRenderNode(bone, display);
    if (!node) return;
    // Particles take the bone's place from its matrix but the scale from the frame data; rotation,
    // skew and colour are not passed on.
    node->setPosition(bone->getTransform().tx, bone->getTransform().ty);
    node->setScaleX(combined->scaleX);
    node->setScaleY(combined->scaleY);
}

// --- shaders ---

void ShaderDisplayFactory::createDisplay(Bone*, DecorativeDisplay* display) {
    auto data = static_cast<ShaderDisplayData*>(display->getDisplayData());
    display->setDisplay(ShaderNode::shaderNodeWithVertex(data->vertexShader, data->fragmentShader));
}

// --- the factories ---

namespace {

// Filled on demand, with the display type as index.
Ref<DisplayFactory> g_DisplayFactoryMap[DISPLAY_SHADER + 1];

Ref<DisplayFactory>& placeOf(DisplayType type) {
    // A type outside the table shares the sprite's place. A negative one turns into a huge size_t
    // and so fails the same comparison.
    return g_DisplayFactoryMap[size_t(type) < std::size(g_DisplayFactoryMap) ? type : DISPLAY_SPRITE];
}

}  // namespace

DisplayFactory* DisplayFactoryManager::getFactory(DisplayType type) {
    // A reference into the table, not a copy: addtoMap() fills the same place, and the return
    // below sees the new factory.
    auto& known = placeOf(type);
    if (known) return known;
    switch (type) {
        case DISPLAY_ARMATURE:
            addtoMap(type, eng::make<ArmatureDisplayFactory>());
            break;
        case DISPLAY_PARTICLE:
            addtoMap(type, eng::make<ParticleDisplayFactory>());
            break;
        case DISPLAY_SHADER:
            addtoMap(type, eng::make<ShaderDisplayFactory>());
            break;
        default:
            addtoMap(type, eng::make<SpriteDisplayFactory>());
    }
    return known;
}

void DisplayFactoryManager::addtoMap(DisplayType type, DisplayFactory* factory) {
    // Replaces a factory that is there already, so later calls of getFactory() for this type
    // return the new one.
    placeOf(type) = factory;
}

DisplayData* DisplayFactoryManager::createDisplayData(DisplayType type) {
    switch (type) {
        case DISPLAY_ARMATURE:
            return eng::make<ArmatureDisplayData>();
        case DISPLAY_PARTICLE:
            return eng::make<ParticleDisplayData>();
        case DISPLAY_SHADER:
            return eng::make<ShaderDisplayData>();
        // Unknown types become sprites, in line with getFactory(), so that data and factory fit
        // together.
        default:
            return eng::make<SpriteDisplayData>();
    }
}

}  // namespace sp
