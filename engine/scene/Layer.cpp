/*
 * Connects a node to the director's touch and key dispatchers while it is on the scene. The
 * switches and the priority are stored at once but reach the dispatchers only while the layer is
 * running; `onEnter` applies what was set before. Touches are passed on to the script function, if
 * there is one.
 */
#include "scene/Layer.h"

#include "scene/Director.h"

namespace eng {

bool Layer::init() {
    setIgnoreAnchorPointForPosition(true);
    setAnchorPoint({0.5f, 0.5f});
    // The window's size at this moment; nothing here follows a later change.
    setContentSize(Director::shared().getWinSize());
    return true;
}

void Layer::setTouchEnabled(bool enabled) {
    if (m_touchEnabled == enabled) return;
    m_touchEnabled = enabled;
    // The flag is already stored, and `onEnter` will act on it.
    if (!isRunning()) return;
    if (enabled)
        registerWithTouchDispatcher();
    else
        Director::shared().getTouchDispatcher().switchOff(this);
}

void Layer::setTouchPriority(int priority) {
    m_touchPriority = priority;
    if (isRunning() && m_touchEnabled) Director::shared().getTouchDispatcher().setPriority(this, priority);
}

void Layer::registerWithTouchDispatcher() {
    Director::shared().getTouchDispatcher().add(this, m_touchPriority, true);
}

void Layer::setKeypadEnabled(bool enabled) {
    if (m_keypadEnabled == enabled) return;
    m_keypadEnabled = enabled;
    if (!isRunning()) return;
    if (enabled)
        Director::shared().getKeyDispatcher().add(this);
    else
        Director::shared().getKeyDispatcher().remove(this);
}

void Layer::onEnter() {
    // A refused entry must register nothing, so this stands before all else.
    if (!canEnter()) return;
    // Registered before the children enter: theirs come later and thus stand in front.
    if (m_touchEnabled) registerWithTouchDispatcher();
    if (m_keypadEnabled) Director::shared().getKeyDispatcher().add(this);
    Node::onEnter();
}

void Layer::onExit() {
    // Does not ask the flag, unlike the keys below: a layer whose touch was switched off while it
    // was running is taken out as well.
    Director::shared().getTouchDispatcher().remove(this);
    if (m_keypadEnabled) Director::shared().getKeyDispatcher().remove(this);
    Node::onExit();
}

bool Layer::onTouchBegan(Touch* touch, Event*) {
    // Only this call needs an answer, so it does not go through `tellScript`. The touch is asked
    // for its place only when a handler is set.
    Point place = m_scriptTouchHandler ? touch->getLocation() : Point();
    return askScript(true, m_scriptTouchHandler.id(), "began", place.x, place.y);
}

void Layer::tellScript(const char* what, Touch* touch) {
    if (m_scriptTouchHandler) m_scriptTouchHandler(what, touch->getLocation().x, touch->getLocation().y);
}

void Layer::onTouchMoved(Touch* touch, Event*) {
    tellScript("moved", touch);
}
void Layer::onTouchEnded(Touch* touch, Event*) {
    tellScript("ended", touch);
}
void Layer::onTouchCancelled(Touch* touch, Event*) {
    tellScript("cancelled", touch);
}

}  // namespace eng
