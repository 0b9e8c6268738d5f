#pragma once

#include "scene/Node.h"

namespace eng {

/// Whether a place of the world lies in a rectangle of the node's space. In a node that is scaled to nothing,
/// as before it springs up, nothing does.
inline bool isHit(const Node* node, const Rect& box, Point world) {
    const AffineTransform t = node->nodeToWorldTransform();
    return t.a * t.d != t.b * t.c && box.contains(t.inverted().apply(world));
}

}  // namespace eng
