/*
 * Draws a stencil as a clip shape and then the children within it, using the shared renderer to
 * begin and end both stages.
 */
#include "graphics/ClippingNode.h"

#include "graphics/Renderer.h"

namespace eng {

ClippingNode* ClippingNode::create(Node* stencil) {
    ClippingNode* node = eng::create<ClippingNode>();
    node->setStencil(stencil);
    return node;
}

void ClippingNode::setStencil(Node* stencil) {
    if (stencil == m_stencil) return;
    if (m_stencil) removePart(m_stencil);
    m_stencil = stencil;
    if (stencil) addPart(stencil);
}

void ClippingNode::visit() {
    if (!isVisible() || getChildren().empty()) return;
    Renderer& renderer = Renderer::shared();
    pushTransform();
    // Inside another shape all that is drawn belongs to that shape.
    bool clips = !renderer.isDrawingClipShape() &&
                 renderer.beginClipShape(m_inverted, m_alphaThreshold < 1 ? m_alphaThreshold : -1);
    // beginClipShape, endClipShape and endClipping belong together in this order; when clipping
    // did not begin, the children are drawn without it.
    if (clips) {
        if (m_stencil) m_stencil->visit();
        renderer.endClipShape();
    }
    sortAllChildren();
    for (Node* child : getChildren()) child->visit();
    if (clips) renderer.endClipping();
    popTransform();
}

}  // namespace eng
