#include "ui/MenuItem.h"

#include "core/EventCenter.h"

namespace eng {

MenuItem* MenuItem::create(SenderCallback target) {
    auto item = eng::create<MenuItem>();
    item->setTarget(target);
    return item;
}

bool MenuItem::init() {
    setAnchorPoint({0.5f, 0.5f});
    return true;
}

void MenuItem::setEnabled(bool enabled) {
    m_enabled = enabled;
    m_selected = false;
}

void MenuItem::setSelected(bool selected) {
    m_selected = selected;
}

bool MenuItem::isHit(Point world) const {
    Size size = getContentSize();
    return Rect(0, 0, size.width, size.height).contains(convertToNodeSpace(world));
}

void MenuItem::activate() {
    if (!m_enabled) return;
    Ref<MenuItem> hold(this);
    playSound();
    callTargets();
}

void MenuItem::playSound() {
    EventCenter::shared().post("play sfx");
}

void MenuItem::callTargets() {
    m_target(this);
}

// --- three nodes ---

SpriteMenuItem* SpriteMenuItem::create(Node* normal, Node* selected, Node* disabled, SenderCallback target) {
    auto item = eng::create<SpriteMenuItem>();
    item->setNormalImage(normal);
    item->setSelectedImage(selected);
    item->setDisabledImage(disabled);
    item->setTarget(target);
    return item;
}

void SpriteMenuItem::exchange(Ref<Node>& image, Node* other) {
    if (image == other) return;
    if (image) removePart(image);
    image = other;
    if (!other) return updateLook();
    other->setIgnoreAnchorPointForPosition(false);
    other->setAnchorPoint({0, 0});
    other->setPosition(0, 0);
    if (getShaderProgram()) other->setShaderProgram(getShaderProgram());
    addPart(other);
    onColorChanged();
    updateLook();
}

void SpriteMenuItem::setNormalImage(Node* image) {
    exchange(m_normalImage, image);
    if (image) setContentSize(image->getContentSize());
}

void SpriteMenuItem::setEnabled(bool enabled) {
    MenuItem::setEnabled(enabled);
    updateLook();
}

void SpriteMenuItem::setSelected(bool selected) {
    MenuItem::setSelected(selected);
    updateLook();
}

void SpriteMenuItem::updateLook() {
    Node* shown = isSelected() ? m_selectedImage : isEnabled() ? m_normalImage : m_disabledImage;
    if (!shown) shown = m_normalImage;
    for (Node* image : parts()) image->setVisible(image == shown);
}

void SpriteMenuItem::setShaderProgram(ShaderProgram* program) {
    MenuItem::setShaderProgram(program);
    for (Node* image : parts()) image->setShaderProgram(program);
}

/// The pictures are the item's own look: they always show its colour and opacity.
void SpriteMenuItem::onColorChanged() {
    for (Node* image : parts()) {
        auto colored = as<Colored>(image);
        if (!colored) continue;
        colored->updateDisplayedColor(getDisplayedColor());
        colored->updateDisplayedOpacity(getDisplayedOpacity());
    }
}

}  // namespace eng
