/*
 * A switch whose one or two thumbs slide between two places on a mask. A touch darkens the thumbs,
 * and its end picks the new state and hands it to setOn, which moves the thumbs and reports the
 * change. Both thumbs travel together, so with two of them only the opacity tells the states
 * apart.
 */
#include "components/DSwitchButton.h"

#include "action/Actions.h"
#include "graphics/Label.h"

using namespace eng;

namespace {

constexpr float kSlideSeconds = 0.2f;
constexpr Color3 kPressed{166, 166, 166};

}  // namespace

DSwitchButton* DSwitchButton::create(Sprite* maskSprite, Sprite* onThumb, Sprite* offThumb, Label* onLabel,
                                     Label* offLabel) {
    return eng::create<DSwitchButton>(&DSwitchButton::initWithMaskSprite, maskSprite, onThumb, offThumb,
                                      onLabel, offLabel);
}

bool DSwitchButton::initWithMaskSprite(Sprite* maskSprite, Sprite* onThumb, Sprite* offThumb, Label* onLabel,
                                       Label* offLabel) {
    // The mask and the first thumb are required, while the labels and the second thumb may be
    // null.
    if (!maskSprite || !onThumb || !Control::init()) return false;
    m_on = true;
    m_onThumb = onThumb;
    m_offThumb = offThumb;
    setTouchEnabled(true);

    const Size size = maskSprite->getContentSize();
    // For a mask 200 wide, centred at 100, with a border of 2, the way is 48, so the thumb rests
    // at 52 or 148.
    const Point center = maskSprite->getPosition(), way{size.width / 4 - m_frameBorder, 0};
    m_offPosition = center - way + Point{0, m_frameBorder};
    m_onPosition = center + way + Point{0, m_frameBorder};

    auto container = Node::create();
    container->setContentSize(size);
    container->setPosition(size.width / 2, size.height / 2);
    // The order matters: later children are drawn over earlier ones, so the thumbs cover the
    // labels and the mask.
    for (Node* part :
         {as<Node>(maskSprite), as<Node>(onLabel), as<Node>(offLabel), as<Node>(onThumb), as<Node>(offThumb)})
        if (part) container->addChild(part);
    onThumb->setPosition(m_offPosition);
    if (offThumb) {
        offThumb->setPosition(m_offPosition);
        offThumb->setOpacity(0);
    }
    addChild(container);
    setIgnoreAnchorPointForPosition(false);
    setAnchorPoint({0.5f, 0.5f});
    setContentSize(size);
    return true;
}

void DSwitchButton::setOn(bool on, bool animated) {
    m_on = on;
    showState(animated);
    // Sent on each call, even if the state stays the same, so a handler that calls setOn sets it
    // off again.
    sendActionsForControlEvents(kValueChanged);
}

void DSwitchButton::showState(bool animated) {
    // A single thumb shows in both states.
    showThumb(m_onThumb, m_on || !m_offThumb, animated);
    if (m_offThumb) showThumb(m_offThumb, !m_on, animated);
}

void DSwitchButton::showThumb(Sprite* thumb, bool visible, bool animated) {
    const Point place = m_on ? m_onPosition : m_offPosition;
    const uint8_t opacity = visible ? 255 : 0;
    // An earlier slide still running would pull the thumb towards its old goal.
    thumb->stopAllActions();
    if (animated) {
        thumb->runAction(MoveTo::create(kSlideSeconds, place));
        thumb->runAction(FadeTo::create(kSlideSeconds, opacity));
    } else {
        thumb->setPosition(place);
        thumb->setOpacity(opacity);
    }
}

void DSwitchButton::tintThumbs(Color3 color) {
    m_onThumb->setColor(color);
    if (m_offThumb) m_offThumb->setColor(color);
}

bool DSwitchButton::onTouchBegan(Touch* touch, eng::Event*) {
    if (!isEnabled() || !isSeen() || !isTouchInside(touch)) return false;
    m_held = true;
    m_moved = false;
    tintThumbs(kPressed);
    return true;
}

void DSwitchButton::onTouchEnded(Touch* touch, eng::Event*) {
    // If onExit has already dropped the touch, its end must not switch anything.
    if (!std::exchange(m_held, false)) return;
    tintThumbs({255, 255, 255});
    // A tap flips the state. After a drag, the half where the finger lifts decides: at width 200,
    // 100 and above is on.
    bool on = m_moved ? getTouchLocation(touch).x >= getContentSize().width / 2 : !m_on;
    setOn(on, true);
}

void DSwitchButton::onExit() {
    // A finger that still holds the switch has lost it, and a slide may not go on.
    m_held = false;
    tintThumbs({255, 255, 255});
    // Puts the thumbs where the present state wants them, without an event, since the state has
    // not changed.
    showState(false);
    Control::onExit();
}
