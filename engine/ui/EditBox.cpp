/*
 * Joins a button to a platform editor, which holds the text and does the typing. A touch released
 * inside the box reaches touchDownAction, which opens the editor's keyboard. Setters pass their
 * values on to the editor, while fonts, placeholder and length limit are remembered here as well.
 * Initialisation has to succeed before the text, font or keyboard methods are called, since they
 * use the editor without asking whether it exists.
 */
#include "ui/EditBox.h"

#include "core/Log.h"

namespace eng {

bool EditBox::initWithSizeAndBackgroundSprite(Size size, NineSliceSprite* background) {
    if (!ControlButton::init()) return false;
    setBackgroundSprite(background);
    // Until this line there is no editor, which is why the position, anchor, size and visibility
    // overrides below test for null.
    m_impl = __createSystemEditBox(this);
    if (!m_impl->initWithSize(size)) return false;
    setZoomOnTouchDown(false);
    setPreferredSize(size);
    setPosition(0, 0);
    // The keyboard opens on release, not on touch-down as the method's name suggests, so a finger
    // that slides off the box first opens nothing.
    addTarget(this, &EditBox::touchDownAction, kTouchUpInside);
    return true;
}

bool EditBox::initWithBackgrounds(Size size, NineSliceSprite* normal, NineSliceSprite* pressed,
                                  NineSliceSprite* disabled) {
    if (!initWithSizeAndBackgroundSprite(size, normal)) return false;
    if (pressed) setBackgroundSpriteForState(pressed, kHighlighted);
    if (disabled) setBackgroundSpriteForState(disabled, kDisabled);
    return true;
}

void EditBox::touchDownAction(Object*, unsigned) {
    m_impl->openKeyboard();
}

bool EditBox::attachWithIME() {
    touchDownAction(nullptr, 0);
    return true;
}

// --- text ---

void EditBox::setText(std::string_view text) {
    m_impl->setText(text);
}

const std::string& EditBox::getText() const {
    return m_impl->getText();
}

void EditBox::setPlaceHolder(std::string_view text) {
    if (!text.data()) return;
    m_placeHolder = text;
    m_impl->setPlaceHolder(text);
}

void EditBox::setFont(std::string_view name, int size) {
    m_fontName = name;
    m_fontSize = size;
    m_impl->setFont(name, size);
}

// A name alone is only remembered: with the size unset, setFontName("Arial") sends nothing, and a
// later setFontSize(20) sends setFont("Arial", 20). The opposite order works too.
void EditBox::setFontName(std::string_view name) {
    m_fontName = name;
    if (m_fontSize != kUnset) m_impl->setFont(name, m_fontSize);
}

void EditBox::setFontSize(int size) {
    m_fontSize = size;
    if (!m_fontName.empty()) m_impl->setFont(m_fontName, size);
}

// The Android editor's setFont changes the placeholder's font as well, so a different placeholder
// font has to be set after it.
void EditBox::setPlaceholderFont(std::string_view name, int size) {
    m_placeholderFontName = name;
    m_placeholderFontSize = size;
    m_impl->setPlaceholderFont(name, size);
}

void EditBox::setPlaceholderFontName(std::string_view name) {
    m_placeholderFontName = name;
    if (m_placeholderFontSize != kUnset) m_impl->setPlaceholderFont(name, m_placeholderFontSize);
}

void EditBox::setPlaceholderFontSize(int size) {
    m_placeholderFontSize = size;
    if (!m_placeholderFontName.empty()) m_impl->setPlaceholderFont(m_placeholderFontName, size);
}

void EditBox::setMaxLength(int length) {
    m_maxLength = length;
    m_impl->setMaxLength(length);
}

// --- keyboard ---

void EditBox::keyboardWillShow(const KeyboardNotice& notice) {
    constexpr float kGap = 4;
    Size size = getContentSize();
    Rect box = nodeToWorldTransform().apply(Rect(0, 0, size.width, size.height));
    box.origin.y -= kGap;
    if (!box.intersects(notice.end)) return log("needn't to adjust view layout.");
    // With the box's lower edge at 104 and the keyboard's top at 300, minY is 100 after the gap
    // and the shift is 200.
    m_adjustHeight = notice.end.maxY() - box.minY();
    m_impl->doAnimationWhenKeyboardMove(notice.duration, m_adjustHeight);
}

void EditBox::keyboardWillHide(const KeyboardNotice& notice) {
    m_impl->doAnimationWhenKeyboardMove(notice.duration, -m_adjustHeight);
}

// --- node: the editor hears of everything, once there is one ---

void EditBox::setPosition(Point position) {
    ControlButton::setPosition(position);
    if (m_impl) m_impl->setPosition(position);
}

void EditBox::setAnchorPoint(Point anchor) {
    ControlButton::setAnchorPoint(anchor);
    if (m_impl) m_impl->setAnchorPoint(anchor);
}

void EditBox::setContentSize(Size size) {
    ControlButton::setContentSize(size);
    if (m_impl) m_impl->setContentSize(size);
}

void EditBox::setVisible(bool visible) {
    ControlButton::setVisible(visible);
    if (m_impl) m_impl->setVisible(visible);
}

void EditBox::visit() {
    ControlButton::visit();
    m_impl->visit();
}

void EditBox::onEnter() {
    ControlButton::onEnter();
    m_impl->onEnter();
}

void EditBox::onExit() {
    ControlButton::onExit();
    m_impl->closeKeyboard();
}

}  // namespace eng
