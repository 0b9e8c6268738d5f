#pragma once

#include "core/Geometry.h"
#include "utils/SPDatas.h"

namespace sp {

/// Between the values of a key and an affine transform. Keeps no state: the loader's thread uses it too.
class TransformHelp {
public:
    static Turn turn(const Node* node);
    /// Rotation and position of the node without its scale.
    static eng::AffineTransform unscaledMatrix(const Node* node) { return placed(turn(node), node); }
    static eng::AffineTransform placed(const Turn& turn, const Node* node) {
        return {turn.a, turn.b, turn.c, turn.d, node->x, node->y};
    }
    static eng::AffineTransform scaled(const eng::AffineTransform& unscaled, const Node* node) {
        return {unscaled.a * node->scaleX,
                unscaled.b * node->scaleX,
                unscaled.c * node->scaleY,
                unscaled.d * node->scaleY,
                unscaled.tx,
                unscaled.ty};
    }
    static eng::AffineTransform nodeToMatrix(const Node* node) { return scaled(unscaledMatrix(node), node); }
    /// Writes position, skew and scale; the rest of the node stays.
    static void matrixToNode(const eng::AffineTransform& matrix, Node* node);
    /// Expresses a node of the armature's space in the space of its parent, which is given by its matrix.
    static void transformFromParent(Node* node, const Turn& turn, const eng::AffineTransform& parent);
};

}  // namespace sp
