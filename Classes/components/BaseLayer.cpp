/*
 * Gives screens their size and passes the engine's touches on to the `dTouch` methods, which
 * subclasses override. `TouchThreshold` helps them to tell drags from taps.
 */
#include "components/BaseLayer.h"

#include <cmath>

#include "scene/Director.h"
#include "utils/DesignSize.h"

using namespace eng;

bool BaseLayer::init() {
    if (!Layer::init()) return false;
    setContentSize({Director::shared().getWinSize().width, kDesignSize.height});
    setTouchRoot(this);
    return true;
}

void BaseLayer::onEnter() {
    // Before the base class enters, so the layers below are already switched off by then.
    setChildrenTouchDisable(this);
    Layer::onEnter();
}

void BaseLayer::onExit() {
    Layer::onExit();
    forgetTouches();
}

// Goes down the whole tree, also through nodes that are no layers. A `DLayerModal` ignores the
// switch, but its children are still visited.
void BaseLayer::setChildrenTouchDisable(Node* node) {
    if (!node) return;
    for (Node* child : node->getChildren()) {
        if (auto layer = as<Layer>(child)) layer->setTouchEnabled(false);
        setChildrenTouchDisable(child);
    }
}

bool BaseLayer::onTouchBegan(Touch* touch, Event* event) {
    return dTouchBegan(touch, event, nullptr);
}
void BaseLayer::onTouchMoved(Touch* touch, Event* event) {
    dTouchMoved(touch, event);
}
void BaseLayer::onTouchEnded(Touch* touch, Event* event) {
    dTouchEnded(touch, event);
}
void BaseLayer::onTouchCancelled(Touch* touch, Event* event) {
    dTouchCancelled(touch, event);
}

// From a start at (100, 100), a move to (108, 95) does not pass, (111, 100) does, and a return to
// (100, 100) still passes.
bool TouchThreshold::passes(Point place) {
    constexpr float kBox = 10;
    Point way = place - m_start;
    m_passed = m_passed || std::abs(way.x) > kBox || std::abs(way.y) > kBox;
    return m_passed;
}
