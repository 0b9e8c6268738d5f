/*
 * Draws its children inside a scissor rectangle, worked out anew at each visit from its place and
 * size in the world.
 */
#include "components/DClippingNode.h"

#include "utils/DesignSize.h"

using namespace eng;

bool DClippingNode::init() {
    if (!Node::init()) return false;
    setContentSize(kDesignSize);
    return true;
}

Rect DClippingNode::getViewRect() const {
    float scaleX = 1, scaleY = 1;
    // Multiplies the scales up to the root: a width of 200 at scale 0.5 in a parent at scale 2
    // stays 200.
    for (const Node* node = this; node; node = node->getParent()) {
        scaleX *= node->getScaleX();
        scaleY *= node->getScaleY();
    }
    Size size = getContentSize();
    return {convertToWorldSpace({0, 0}), {size.width * scaleX, size.height * scaleY}};
}

void DClippingNode::visit() {
    if (!isVisible()) return;
    pushTransform();
    beforeDraw();
    visitChildren();
    // Must follow every `beforeDraw`, or the clip would reach nodes drawn later.
    afterDraw();
    popTransform();
}
