/*
 * Shows one background and one label out of those set for each state, and turns touches into
 * control events. Changes to a look lead to updateLook, which falls back to the normal look for
 * what a state lacks, then sizes and places the parts. A touch sets m_pushed and highlights the
 * button. Lifting, cancelling and leaving the scene go through letGo before the closing event is
 * sent, so targets find the button already let go.
 */
#include "ui/ControlButton.h"

#include <algorithm>

#include "action/Actions.h"
#include "graphics/BitmapLabel.h"
#include "graphics/Label.h"

namespace eng {

namespace {

constexpr int kZoomTag = 0x7a6f6f6d;
constexpr float kZoom = 1.1f;
constexpr float kZoomTime = 0.05f;

constexpr int kBehindTitle = -1;

constexpr float kLongPressDelay = 0.8f;
constexpr float kRepeatInterval = 0.2f;
// This is 0.06 seconds. The interval is cut to three quarters while it is above this, which takes
// five cuts from 0.2 to about 0.047.
constexpr float kFastEnough = 0.3f * kRepeatInterval;

}  // namespace

ControlButton* ControlButton::create(Node* titleLabel, NineSliceSprite* background) {
    auto button = eng::create<ControlButton>();
    button->setBackgroundSprite(background);
    button->setTitleLabel(titleLabel);
    return button;
}

ControlButton* ControlButton::create(std::string_view title, std::string_view font, float size) {
    return create(Label::create(title, font, size), nullptr);
}

bool ControlButton::init() {
    if (!Control::init()) return false;
    setIgnoreAnchorPointForPosition(false);
    setPreferredSize({});
    return true;
}

// --- look ---

size_t ControlButton::placeOf(State state) {
    // The states are the bits 1, 2, 4 and 8 and cannot serve as an index themselves; kSelected,
    // which is 8, gives 3.
    return state == kHighlighted ? 1 : state == kDisabled ? 2 : state == kSelected ? 3 : 0;
}

template <class T>
void ControlButton::exchange(Ref<T>& part, T* other) {
    if (part == other) return;
    // Taken out while the Ref still holds it, since that may be its last reference.
    if (part) removePart(part);
    part = other;
    if (other) addPart(other);
    updateLook();
}

void ControlButton::setPreferredSize(Size size) {
    m_preferredSize = size;
    updateLook();
}

void ControlButton::setMargins(float horizontal, float vertical) {
    m_margins = {horizontal, vertical};
    updateLook();
}

void ControlButton::setLabelAnchorPoint(Point anchor) {
    m_labelAnchor = anchor;
    updateLook();
}

NineSliceSprite* ControlButton::getBackgroundSpriteForState(State state) const {
    const Look& own = look(state);
    return own.background ? own.background : look(kNormal).background;
}

void ControlButton::setBackgroundSpriteForState(NineSliceSprite* sprite, State state) {
    if (sprite) sprite->setZOrder(kBehindTitle);
    exchange(look(state).background, sprite);
}

void ControlButton::setBackgroundSpriteFrameForState(SpriteFrame* frame, State state) {
    setBackgroundSpriteForState(NineSliceSprite::createWithSpriteFrame(frame), state);
}

Node* ControlButton::getTitleLabelForState(State state) const {
    const Look& own = look(state);
    return own.label ? own.label : look(kNormal).label;
}

void ControlButton::setTitleLabelForState(Node* label, State state) {
    // Stored before exchange, whose updateLook writes the look's text and colour into the label.
    // The label would otherwise get the former or the normal ones.
    if (auto text = as<HasText>(label)) look(state).title = text->getString();
    if (auto colored = as<Colored>(label)) look(state).color = colored->getColor();
    exchange(look(state).label, label);
}

const std::string& ControlButton::getCurrentTitle() const {
    return getTitleForState(getState());
}

const std::string& ControlButton::getTitleForState(State state) const {
    static const std::string none;
    // An empty title of its own counts as set and hides the normal one.
    if (auto& title = look(state).title) return *title;
    auto& normal = look(kNormal).title;
    return normal ? *normal : none;
}

void ControlButton::setTitleForState(std::string_view title, State state) {
    // States without a label share the normal one, so there must be one to write the title into.
    if (!look(kNormal).label) textLabelForState(kNormal);
    look(state).title = title;
    updateLook();
}

Color3 ControlButton::getTitleColorForState(State state) const {
    if (auto& color = look(state).color) return *color;
    return look(kNormal).color.value_or(Color3{});
}

void ControlButton::setTitleColorForState(Color3 color, State state) {
    look(state).color = color;
    updateLook();
}

Label* ControlButton::textLabelForState(State state) {
    constexpr float kFontSize = 30;
    // Looks only at the state's own label, so a font for one state does not change the shared
    // normal label.
    if (auto label = as<Label>(look(state).label.get())) return label;
    auto label = Label::create(getTitleForState(state), "", kFontSize);
    // The cast makes T a Node for both arguments.
    exchange(look(state).label, static_cast<Node*>(label));
    return label;
}

std::string ControlButton::getTitleTTFForState(State state) const {
    auto label = as<Label>(getTitleLabelForState(state));
    return label ? label->getFontName() : std::string();
}

void ControlButton::setTitleTTFForState(std::string_view font, State state) {
    textLabelForState(state)->setFontName(font);
    updateLook();
}

void ControlButton::setTitleTTFSizeForState(float size, State state) {
    textLabelForState(state)->setFontSize(size);
    updateLook();
}

std::string ControlButton::getTitleBMFontForState(State state) const {
    auto label = as<BitmapLabel>(getTitleLabelForState(state));
    return label ? label->getFontFile() : std::string();
}

void ControlButton::setTitleBMFontForState(std::string_view fontFile, State state) {
    Node* label = BitmapLabel::create(getTitleForState(state), fontFile);
    exchange(look(state).label, label);
}

void ControlButton::updateLook() {
    State state = getState();
    m_background = getBackgroundSpriteForState(state);
    m_label = getTitleLabelForState(state);
    for (Node* part : parts()) part->setVisible(part == m_background || part == m_label);

    Size title;
    if (m_label) {
        // The text is set before measuring, as a shared label may still show the title of the
        // state before.
        if (auto text = as<HasText>(m_label.get())) text->setString(getTitleForState(state));
        if (auto colored = as<Colored>(m_label.get())) colored->setColor(getTitleColorForState(state));
        title = m_label->getContentSize();
    }
    // With a preferred size of 100 by 0, a title of 80 by 20 and margins of 15 and 5, this gives
    // 110 by 30.
    Size size{std::max(m_preferredSize.width, title.width + 2 * m_margins.width),
              std::max(m_preferredSize.height, title.height + 2 * m_margins.height)};
    if (size == Size{} && m_background) size = m_background->getOriginalSize();
    Node::setContentSize(size);
    Point middle{size.width / 2, size.height / 2};
    if (m_background) {
        m_background->setContentSize(size);
        m_background->setPosition(middle);
    }
    if (m_label) {
        m_label->setAnchorPoint(m_labelAnchor);
        m_label->setPosition(middle);
    }
    colorParts();
}

void ControlButton::setHighlighted(bool highlighted) {
    Control::setHighlighted(highlighted);
    // Asking for m_zoomed too lets the button shrink back even if zooming was switched off during
    // the touch.
    if (highlighted != m_zoomed && (m_zoomOnTouchDown || m_zoomed)) zoom(highlighted);
}

void ControlButton::zoom(bool in) {
    // During a running zoom the scale is somewhere in between: pressed again at 1.05, the button
    // would take that for its resting scale and stay too large. The check must come before the
    // action is stopped.
    if (in && !getActionByTag(kZoomTag)) m_restingScale = {getScaleX(), getScaleY()};
    m_zoomed = in;
    stopActionByTag(kZoomTag);
    Point scale = m_restingScale * (in ? kZoom : 1);
    auto action = ScaleTo::create(kZoomTime, scale.x, scale.y);
    action->setTag(kZoomTag);
    runAction(action);
}

// --- touch ---

bool ControlButton::onTouchBegan(Touch* touch, eng::Event*) {
    // Takes one touch at a time; a second finger is refused until letGo.
    if (m_pushed || !isEnabled() || !isSeen() || !isTouchInside(touch)) return false;
    m_pushed = true;
    setHighlighted(true);
    if (hasTarget(kLongPress)) scheduleOnce(&ControlButton::startLongPress, kLongPressDelay);
    sendActionsForControlEvents(kTouchDown);
    return true;
}

void ControlButton::onTouchMoved(Touch* touch, eng::Event*) {
    if (!m_pushed) return;
    // The highlight remembers where the finger was last, so entered means that it crossed the edge
    // either way: the first move out sends kDragExit, the next one kDragOutside.
    bool inside = isTouchInside(touch), entered = inside != isHighlighted();
    if (entered) setHighlighted(inside);
    if (inside)
        sendActionsForControlEvents(entered ? kDragEnter : kDragInside);
    else
        sendActionsForControlEvents(entered ? kDragExit : kDragOutside);
}

void ControlButton::letGo() {
    unschedule(&ControlButton::startLongPress);
    unschedule(&ControlButton::repeatLongPress);
    m_pushed = m_longPressed = false;
    setHighlighted(false);
}

void ControlButton::onTouchEnded(Touch* touch, eng::Event*) {
    if (!m_pushed) return;
    // Read before letGo clears it. After a long press kLongPressEnd takes the place of the
    // touch-up events.
    bool longPressed = m_longPressed;
    letGo();
    if (longPressed)
        sendActionsForControlEvents(kLongPressEnd);
    else if (isEnabled())
        sendActionsForControlEvents(isTouchInside(touch) ? kTouchUpInside : kTouchUpOutside);
}

void ControlButton::onTouchCancelled(Touch*, eng::Event*) {
    if (!m_pushed) return;
    letGo();
    sendActionsForControlEvents(kTouchCancel);
}

void ControlButton::onExit() {
    const bool held = m_pushed;
    if (held) letGo();
    // letGo may just have begun to zoom out; here the resting scale is set at once instead.
    if (getActionByTag(kZoomTag)) {
        stopActionByTag(kZoomTag);
        setScaleX(m_restingScale.x);
        setScaleY(m_restingScale.y);
    }
    Control::onExit();
    if (held) sendActionsForControlEvents(kTouchCancel);
}

void ControlButton::startLongPress(float) {
    // The button may have been disabled or hidden during the delay.
    if (!isEnabled() || !isSeen()) return;
    m_longPressed = true;
    m_repeats = 0;
    m_repeatInterval = kRepeatInterval;
    // Scheduled before the first event goes out, so that a target which removes the button also
    // ends the repeats, through onExit and letGo.
    schedule(&ControlButton::repeatLongPress, m_repeatInterval);
    repeatLongPress(0);
}

void ControlButton::repeatLongPress(float) {
    ++m_repeats;
    // Each pace lasts about 1.2 seconds: 6 repeats at 0.2, then 8 at 0.15.
    if (m_fasterRepeat && m_repeatInterval > kFastEnough &&
        float(m_repeats) >= 6 * kRepeatInterval / m_repeatInterval) {
        m_repeatInterval *= 0.75f;
        m_repeats = 0;
        schedule(&ControlButton::repeatLongPress, m_repeatInterval);
    }
    sendActionsForControlEvents(kLongPress);
}

}  // namespace eng
