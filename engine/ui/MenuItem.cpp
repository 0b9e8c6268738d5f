/*
 * Gives pressable items their reaction to a press and their look: a bare area, three nodes swapped
 * by state, or a label that grows. The base class keeps the enabled and selected flags; subclasses
 * extend the setters and then bring their parts in line. Pictures and labels are registered as
 * parts, through which a shader set on the item reaches them.
 */
#include "ui/MenuItem.h"

#include "core/EventCenter.h"
#include "ui/Hit.h"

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
    return eng::isHit(this, {{}, size}, world);
}

void MenuItem::setShaderProgram(ShaderProgram* program) {
    ColorNode::setShaderProgram(program);
    // Reaches the parts present now; a picture set later gets the shader in exchange().
    for (Node* part : parts()) part->setShaderProgram(program);
}

void MenuItem::activate() {
    if (!m_enabled) return;
    // A target may remove the item from its menu. This reference keeps it alive until the script
    // function has been called too.
    Ref<MenuItem> hold(this);
    playSound();
    callTargets();
}

void MenuItem::playSound() {
    EventCenter::shared().post("play sfx");
}

void MenuItem::callTargets() {
    m_target(this);
    m_scriptTapHandler(getTag(), this);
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
    // Null just empties the slot, and updateLook() falls back to the normal image.
    if (!other) return updateLook();
    // Puts the picture's lower-left corner on the item's, so that it covers the area that is hit.
    other->setIgnoreAnchorPointForPosition(false);
    other->setAnchorPoint({0, 0});
    other->setPosition(0, 0);
    if (getShaderProgram()) other->setShaderProgram(getShaderProgram());
    addPart(other);
    colorParts();
    updateLook();
}

void SpriteMenuItem::setNormalImage(Node* image) {
    exchange(m_normalImage, image);
    // Without a normal image the last size stays, and with it the area that reacts.
    if (image) setContentSize(image->getContentSize());
}

void SpriteMenuItem::setEnabled(bool enabled) {
    MenuItem::setEnabled(enabled);
    // The base call has just cleared the selection, so this flag alone picks the disabled or the
    // normal look.
    m_looksDisabled = !enabled;
    updateLook();
}

void SpriteMenuItem::setSelected(bool selected) {
    MenuItem::setSelected(selected);
    m_looksDisabled = false;
    updateLook();
}

void SpriteMenuItem::updateLook() {
    // Selected wins over disabled. If the normal image is missing as well, all parts are hidden.
    Node* shown = isSelected() ? m_selectedImage : m_looksDisabled ? m_disabledImage : m_normalImage;
    if (!shown) shown = m_normalImage;
    for (Node* image : parts()) image->setVisible(image == shown);
}

// --- pictures and text ---

bool ImageMenuItem::initWithImages(std::string_view normal, std::string_view selected,
                                   std::string_view disabled, SenderCallback target) {
    if (!init()) return false;
    auto picture = [](std::string_view name) { return name.empty() ? nullptr : Sprite::create(name); };
    setNormalImage(picture(normal));
    setSelectedImage(picture(selected));
    setDisabledImage(picture(disabled));
    setTarget(std::move(target));
    return true;
}

TextMenuItem* TextMenuItem::create(std::string_view text, SenderCallback target) {
    return eng::create<TextMenuItem>(&TextMenuItem::initWithText, text, target);
}

bool TextMenuItem::initWithText(std::string_view text, SenderCallback target) {
    constexpr float kFontSize = 32;
    if (!init()) return false;
    m_label = Label::create(text, "", kFontSize);
    addPart(m_label);
    // The label has its text already; this call is for the item's size and the label's place.
    setString(text);
    setTarget(std::move(target));
    return true;
}

void TextMenuItem::setString(std::string_view text) {
    m_label->setString(text);
    Size size = m_label->getContentSize();
    setContentSize(size);
    m_label->setPosition(size.width / 2, size.height / 2);
}

void TextMenuItem::setSelected(bool selected) {
    constexpr float kGrown = 1.2f;
    MenuItem::setSelected(selected);
    // Just the label is scaled: one 100 wide is drawn 120 wide, while the item still reacts over
    // 100.
    m_label->setScale(selected ? kGrown : 1);
}

}  // namespace eng
