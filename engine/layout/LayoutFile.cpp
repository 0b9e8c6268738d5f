/*
 * Folds a placeholder's placement into its content: positions, rotations and skews add up, while
 * scales multiply, so 2 and 0.5 give 1.
 */
#include "layout/LayoutFile.h"

namespace eng {

Ref<Node> LayoutFile::takePlace() {
    Ref<Node> node = std::move(m_content);
    if (!node) return nullptr;
    node->setPosition(node->getPosition() + getPosition());
    node->setRotation(node->getRotation() + getRotation());
    node->setScaleX(node->getScaleX() * getScaleX());
    node->setScaleY(node->getScaleY() * getScaleY());
    node->setSkewX(node->getSkewX() + getSkewX());
    node->setSkewY(node->getSkewY() + getSkewY());
    if (!isVisible()) node->setVisible(false);
    // Zero and kNoTag leave the content's own value alone.
    if (getZOrder()) node->setZOrder(getZOrder());
    if (getTag() != kNoTag) node->setTag(getTag());
    return node;
}

}  // namespace eng
