/*
 * Works out the colour and opacity with which a node is shown, from its own values and those its
 * parent passes down. A setter stores the own value, fetches the parent's share and sends the
 * product on through parts and children, as far as each node on the way cascades it.
 * `onColorChanged` is called at each node reached, after its displayed value is set and before its
 * children get theirs.
 */
#include "scene/ColorNode.h"

namespace eng {

namespace {

// 255 leaves the other value as it is and 0 gives 0; the rest is rounded down: 200 and 128 give
// 25600 / 255 = 100.
uint8_t combine(uint8_t a, uint8_t b) {
    return uint8_t(a * b / 255);
}

Color3 combine(Color3 a, Color3 b) {
    return {combine(a.r, b.r), combine(a.g, b.g), combine(a.b, b.b)};
}

}  // namespace

Colored::Colored(Node* node) : m_node(node) {
    node->m_colored = this;
}

Color3 Colored::colorFromParent() const {
    Colored* parent = as<Colored>(m_node->getParent());
    return parent && parent->m_cascadeColor ? parent->m_displayedColor : Color3{};
}

uint8_t Colored::opacityFromParent() const {
    Colored* parent = as<Colored>(m_node->getParent());
    // 255 is the neutral share, given when the parent has no colour interface or does not cascade.
    return parent && parent->m_cascadeOpacity ? parent->m_displayedOpacity : 255;
}

// Reaches one level only. A child without the interface is passed over, and so is all that hangs
// below it.
template <class Change>
void Colored::forChildren(Change change) {
    for (const ChildList* list : {&m_node->m_parts, &m_node->m_children})
        for (Node* child : *list)
            if (child->m_colored) change(child->m_colored);
}

void Colored::setColor(Color3 color) {
    m_color = color;
    updateDisplayedColor(colorFromParent());
}

void Colored::setOpacity(uint8_t opacity) {
    m_opacity = opacity;
    updateDisplayedOpacity(opacityFromParent());
}

void Colored::updateDisplayedColor(Color3 parent) {
    m_displayedColor = combine(m_color, parent);
    onColorChanged();
    if (m_cascadeColor) forChildren([&](Colored* c) { c->updateDisplayedColor(m_displayedColor); });
}

void Colored::updateDisplayedOpacity(uint8_t parent) {
    m_displayedOpacity = combine(m_opacity, parent);
    onColorChanged();
    if (m_cascadeOpacity) forChildren([&](Colored* c) { c->updateDisplayedOpacity(m_displayedOpacity); });
}

void Colored::colorParts() {
    for (Node* part : m_node->m_parts) {
        if (!part->m_colored) continue;
        part->m_colored->updateDisplayedColor(m_displayedColor);
        part->m_colored->updateDisplayedOpacity(m_displayedOpacity);
    }
}

void Colored::setCascadeColorEnabled(bool enabled) {
    if (m_cascadeColor == enabled) return;
    m_cascadeColor = enabled;
    // Switching off sends the neutral value, so that the children fall back to their own colour
    // instead of keeping the last product.
    forChildren([&](Colored* c) { c->updateDisplayedColor(enabled ? m_displayedColor : Color3{}); });
}

void Colored::setCascadeOpacityEnabled(bool enabled) {
    if (m_cascadeOpacity == enabled) return;
    m_cascadeOpacity = enabled;
    forChildren([&](Colored* c) { c->updateDisplayedOpacity(enabled ? m_displayedOpacity : 255); });
}

void Colored::setOpacityModifyRGB(bool modify) {
    if (modify == m_opacityModifiesColor) return;
    m_opacityModifiesColor = modify;
    onColorChanged();
}

Color4 Colored::vertexColor() const {
    uint8_t opacity = m_displayedOpacity;
    Color3 color = m_displayedColor;
    // With opacity 128, a red of 200 becomes 100, while the opacity itself stays 128. The switch
    // is asked through the virtual method, so an override counts.
    if (isOpacityModifyRGB()) color = combine(color, {opacity, opacity, opacity});
    return {color.r, color.g, color.b, opacity};
}

void Colored::inheritFromParent() {
    Color3 color = colorFromParent();
    // Compared first, so that a node whose product stays the same neither calls `onColorChanged`
    // nor walks its children.
    if (m_displayedColor != combine(m_color, color)) updateDisplayedColor(color);
    uint8_t opacity = opacityFromParent();
    if (m_displayedOpacity != combine(m_opacity, opacity)) updateDisplayedOpacity(opacity);
}

}  // namespace eng
