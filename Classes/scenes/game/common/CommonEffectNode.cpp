/*
 * Hands the armature to playOnce, whose end leads to animateEnd, which calls back first and
 * removes the node last.
 */
#include "scenes/game/common/CommonEffectNode.h"

#include "components/Timing.h"
#include "utils/DesignSize.h"

CommonEffectNode* CommonEffectNode::create(sp::Armature* armature) {
    return eng::create<CommonEffectNode>([&](CommonEffectNode* effect) { return effect->init(armature); });
}

bool CommonEffectNode::init(sp::Armature* armature) {
    if (!armature || !DEffectNode::init()) return false;
    armature->setPosition(kDesignSize.width / 2, kDesignSize.height / 2);
    addChild(armature);
    playOnce(this, armature, 0, [this] { animateEnd(); });
    return true;
}

void CommonEffectNode::animateEnd() {
    // The callback may drop the last other reference to this node, and removeFromParent still
    // needs it.
    eng::Ref<CommonEffectNode> hold(this);
    callback();
    removeFromParent();
}
