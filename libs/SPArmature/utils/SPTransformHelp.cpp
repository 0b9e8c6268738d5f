/*
 * Turns the position, skew and scale of a node into matrices and back, and expresses a node
 * relative to its parent.
 */
#include "utils/SPTransformHelp.h"

#include <cmath>

namespace sp {

Turn TransformHelp::turn(const Node* node) {
    if (node->skewX == 0 && node->skewY == 0) return {};
    float cosY = float(std::cos(double(node->skewY)));
    float sinY = float(std::sin(double(node->skewY)));
    // Plain rotation, by far the most frequent case, needs no second pair.
    bool rotation = node->skewX == -node->skewY;
    float cosX = rotation ? cosY : float(std::cos(double(node->skewX)));
    float sinX = rotation ? -sinY : float(std::sin(double(node->skewX)));
    return {cosY, sinY, sinX, cosX};
}

void TransformHelp::matrixToNode(const eng::AffineTransform& matrix, Node* node) {
    node->skewX = std::atan2(matrix.c, matrix.d);
    node->skewY = std::atan2(matrix.b, matrix.a);
    // Lengths are never negative, so mirroring moves into the skew: scaleX -1 without skew comes
    // back as scaleX 1 and a skewY of half a turn.
    node->scaleX = std::sqrt(matrix.a * matrix.a + matrix.b * matrix.b);
    node->scaleY = std::sqrt(matrix.c * matrix.c + matrix.d * matrix.d);
    node->x = matrix.tx;
    node->y = matrix.ty;
}

void TransformHelp::transformFromParent(Node* node, const Turn& turn, const eng::AffineTransform& parent) {
    // The node's own scale goes in first, then the parent is undone.
    matrixToNode(scaled(placed(turn, node), node).then(parent.inverted()), node);
}

}  // namespace sp
