#pragma once

#include "scene/Node.h"

namespace eng {

/// Shows its children only where its stencil, any node, draws something.
class ClippingNode : public Node {
public:
    static ClippingNode* create(Node* stencil = nullptr);

    /// Stands in this node's space, but not among the children. Without a stencil nothing is inside.
    Node* getStencil() const { return m_stencil; }
    void setStencil(Node* stencil);
    /// Below 1, only the stencil's pixels with an alpha above it count.
    float getAlphaThreshold() const { return m_alphaThreshold; }
    void setAlphaThreshold(float threshold) { m_alphaThreshold = threshold; }
    /// Shows the children outside the stencil.
    bool isInverted() const { return m_inverted; }
    void setInverted(bool inverted) { m_inverted = inverted; }

    void visit() override;

private:
    Ref<Node> m_stencil;
    float m_alphaThreshold = 1;
    bool m_inverted = false;
};

}  // namespace eng
