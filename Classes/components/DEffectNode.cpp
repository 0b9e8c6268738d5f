/*
 * Effects report their end through a callback and leave through the queue, which `DEffectLayer`
 * fills: the first is shown at once, later ones wait.
 */
#include "components/DEffectNode.h"

#include "core/Log.h"

using namespace eng;

bool DEffectNode::init() {
    if (!DLayerModal::init()) return false;
    // After the base class, which sets its own priority.
    setTouchPriority(kTouchPriority);
    return true;
}

void DEffectNode::callback() {
    // The callback may drop the last other reference to the effect.
    Ref<DEffectNode> hold(this);
    m_callback(this);
}

void DEffectNode::removeFromParentAndCleanup(bool cleanup) {
    leaveQueue(this, [&] { DLayerModal::removeFromParentAndCleanup(cleanup); });
}

void DEffectLayer::addNode(DEffectNode* effect, bool immediate) {
    if (!effect) return;
    if (immediate || getChildrenCount() == 0)
        show(effect);
    else
        wait(effect);
}

void DEffectLayer::removeAllNode() {
    if (m_waiting.empty()) return;
    // Else each would follow the one removed before it.
    m_waiting.clear();
    unscheduleUpdate();
    removeAllChildrenWithCleanup(true);
}

void DEffectLayer::addChild(Node*, int, int) {
    assertion("plz use addNode");
}
