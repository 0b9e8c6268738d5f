/*
 * Passes the touches of one finger on to BaseLayer. A touch that hits something is followed until
 * it ends or is cancelled; its moves are passed on once the threshold lets them through, and other
 * touches are held back meanwhile.
 */
#include "components/DRoot.h"

using namespace eng;

bool DRoot::init() {
    if (!BaseLayer::init()) return false;
    setTouchEnabled(true);
    return true;
}

void DRoot::onExit() {
    BaseLayer::onExit();
    m_touch = nullptr;
    m_tracking = false;
}

void DRoot::dropTouch() {
    // The local reference keeps the touch alive, since stopTracking clears m_touch before the
    // handlers run.
    if (Ref<Touch> touch = m_touch) dTouchCancelled(touch, nullptr);
}

bool DRoot::dTouchBegan(Touch* touch, Event* event, bool* claimed) {
    if (m_tracking) return true;
    m_touch = touch;
    m_threshold.start(touch->getLocation());
    bool hit = BaseLayer::dTouchBegan(touch, event, claimed);
    // A handler may have taken the scene away.
    m_tracking = hit && m_touch;
    return hit;
}

void DRoot::dTouchMoved(Touch* touch, Event* event) {
    if (touch == m_touch && m_threshold.passes(touch->getLocation())) BaseLayer::dTouchMoved(touch, event);
}

bool DRoot::stopTracking(Touch* touch) {
    if (touch != m_touch) return false;
    m_touch = nullptr;
    m_tracking = false;
    return true;
}

void DRoot::dTouchEnded(Touch* touch, Event* event) {
    if (stopTracking(touch)) BaseLayer::dTouchEnded(touch, event);
}

void DRoot::dTouchCancelled(Touch* touch, Event* event) {
    if (stopTracking(touch)) BaseLayer::dTouchCancelled(touch, event);
}
