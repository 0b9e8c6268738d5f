/*
 * Wraps an armature that is fetched by name once a layout has been read. The loader writes the
 * name and the flags into the node first; onNodeLoaded then uses them to choose the render type,
 * add the armature and perhaps start movement 0. The play calls set m_runningAnimation, and the
 * armature's "complete" event clears it and goes on to the delegate.
 */
#include "components/gui/UIAnimate.h"

#include <algorithm>

#include "core/Log.h"
#include "core/Random.h"
#include "managers/ResourceManager.h"

using namespace eng;

namespace {

// Goes on below children that are not Colored as well, so coloured nodes deeper down are reached.
// Each gets the same value, not a product with its parent's.
void setOpacityBelow(Node* node, uint8_t opacity) {
    for (Node* child : node->getChildren()) {
        if (auto colored = as<Colored>(child)) colored->setOpacity(opacity);
        setOpacityBelow(child, opacity);
    }
}

}  // namespace

UIAnimate::~UIAnimate() {
    // The armature was given a plain pointer to this object and must not report to it any more if
    // someone else still holds the armature.
    if (m_armature) animation()->removeObserver(this, "complete");
}

sp::RENDER_TYPE UIAnimate::renderType() const {
    if (m_usingBatchNode) return m_maxZOrder ? sp::BATCHNODE_VERTEXZ : sp::BATCHNODE_ZORDER;
    return m_maxZOrder ? sp::RENDER_MAX : sp::ZORDER;
}

void UIAnimate::onNodeLoaded(Node*, NodeLoader*) {
    m_armature = ResourceManager::sharedResourceManager()->getUIAnimateOnly(m_animateName, renderType());
    if (!m_armature) return;
    addChild(m_armature);
    animation()->addObserver(this, &UIAnimate::animationComplete, "complete");
    if (m_autoPlay) playAtIndex(0);
}

void UIAnimate::playAtIndex(int index) {
    sp::AnimationData* movements = animation() ? animation()->getAnimationData() : nullptr;
    // An unknown movement returns before the flag is set; otherwise the flag would stay true with
    // no completion to clear it.
    if (!movements || !movements->getMovementByIndex(index)) return;
    m_runningAnimation = true;
    animation()->playByIndex(index, -1, -1, true);
}

void UIAnimate::playWithName(std::string_view name) {
    sp::AnimationData* movements = animation() ? animation()->getAnimationData() : nullptr;
    if (!movements || !movements->getMovement(name)) return;
    m_runningAnimation = true;
    animation()->play(name, -1, -1, true);
}

void UIAnimate::playRandomly() {
    if (!animation()) return;
    int count = int(animation()->getMovementCount());
    // With 4 movements, 0.6 gives int(2.4) = 2. The min keeps a product that reaches 4 at the last
    // index, 3.
    playAtIndex(std::min(int(float(count) * randomUnit()), count - 1));
}

void UIAnimate::playStill() {
    // Leaves m_runningAnimation as it was, unlike the other play calls.
    if (animation()) animation()->playByIndex(0, 0, 0, true);
}

void UIAnimate::stop() {
    if (animation()) animation()->stop();
}

void UIAnimate::replaceNodeInBone(Node* node, std::string_view boneName, int displayIndex) {
    check(!m_usingBatchNode, "Animation should not use batch node. Edit CCB file!!!");
    sp::Bone* bone = m_armature ? m_armature->getBone(boneName) : nullptr;
    if (bone) bone->replaceDisplayAt(node, displayIndex);
}

void UIAnimate::setColor(Color3 color) {
    ColorNode::setColor(color);
    if (m_armature) m_armature->setColor(color);
}

void UIAnimate::setOpacity(uint8_t opacity) {
    ColorNode::setOpacity(opacity);
    setOpacityBelow(this, opacity);
}

void UIAnimate::animationComplete(sp::Armature*, std::string_view, std::string_view) {
    // Cleared before the delegate is told, so that a play call made from there sets it again and
    // it stays set.
    m_runningAnimation = false;
    if (m_delegate) m_delegate->animationComplete(this);
}

void UIAnimateLoader::onString(Node* node, const PropertyName& name, std::string_view value) {
    if (name != "animateName") return LoaderOf::onString(node, name, value);
    of(node)->m_animateName = value;
}

void UIAnimateLoader::onCheck(Node* node, const PropertyName& name, bool value) {
    if (name == "autoPlay")
        of(node)->m_autoPlay = value;
    else if (name == "usingBatchNode")
        of(node)->m_usingBatchNode = value;
    else if (name == "maxZOrder")
        of(node)->m_maxZOrder = value;
    else
        LoaderOf::onCheck(node, name, value);
}
