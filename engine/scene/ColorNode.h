#pragma once

#include "scene/Node.h"

namespace eng {

/// What every node with a colour and an opacity offers; ask for it with `as<Colored>(node)`. The displayed
/// values are the node's own ones combined with those of ancestors that pass theirs down.
class Colored {
public:
    /// `node` is the node that this interface is a base of.
    explicit Colored(Node* node);
    virtual ~Colored() = default;

    virtual Color3 getColor() const { return m_color; }
    virtual void setColor(Color3 color);
    virtual uint8_t getOpacity() const { return m_opacity; }
    virtual void setOpacity(uint8_t opacity);
    Color3 getDisplayedColor() const { return m_displayedColor; }
    uint8_t getDisplayedOpacity() const { return m_displayedOpacity; }

    /// Passing the values down to the children is off until it is switched on.
    bool isCascadeColorEnabled() const { return m_cascadeColor; }
    void setCascadeColorEnabled(bool enabled);
    bool isCascadeOpacityEnabled() const { return m_cascadeOpacity; }
    void setCascadeOpacityEnabled(bool enabled);
    virtual void updateDisplayedColor(Color3 parentColor);
    virtual void updateDisplayedOpacity(uint8_t parentOpacity);

    /// The drawn colour is multiplied by the opacity, as premultiplied pictures need it.
    virtual bool isOpacityModifyRGB() const { return m_opacityModifiesColor; }
    virtual void setOpacityModifyRGB(bool modify);

protected:
    /// The displayed colour or opacity changed, or whether the one modifies the other.
    virtual void onColorChanged() {}
    /// Shows colour and opacity on the parts of the node's own look, whether or not the children get them.
    void colorParts();
    /// The displayed colour and opacity as the corners of drawn shapes carry them.
    Color4 vertexColor() const;

private:
    friend class Node;
    /// Takes over what the parent passes down, or drops what an earlier one did; for nodes that just got one.
    void inheritFromParent();
    Color3 colorFromParent() const;
    uint8_t opacityFromParent() const;
    template <class Change>
    void forChildren(Change change);

    Node* m_node;
    Color3 m_color, m_displayedColor;
    uint8_t m_opacity = 255, m_displayedOpacity = 255;
    bool m_cascadeColor = false, m_cascadeOpacity = false, m_opacityModifiesColor = false;
};

/// Nodes know it without a search through their bases.
template <>
inline Colored* as<Colored, Node>(Node* node) {
    return node ? node->getColored() : nullptr;
}

class ColorNode : public Node, public Colored {
public:
    ColorNode() : Colored(this) {}
    static ColorNode* create() { return eng::create<ColorNode>(); }
};

}  // namespace eng
