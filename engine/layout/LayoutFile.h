#pragma once

#include "scene/Node.h"

namespace eng {

/// Stands in a layout for another layout file. Once that is read, its root takes this node's place.
class LayoutFile : public Node {
public:
    static LayoutFile* create() { return eng::create<LayoutFile>(); }

    Node* getContentNode() const { return m_content; }
    void setContentNode(Node* node) { m_content = node; }
    /// The content, which now stands as if it were in this node.
    Ref<Node> takePlace();

private:
    Ref<Node> m_content;
};

}  // namespace eng
