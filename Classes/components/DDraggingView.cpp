/*
 * Takes touches that begin inside its rectangle and follows the finger by adding up its steps.
 */
#include "components/DDraggingView.h"

using namespace eng;

bool DDraggingView::initWithContentSize(Size size) {
    if (!Layer::init()) return false;
    setContentSize(size);
    return true;
}

bool DDraggingView::onTouchBegan(Touch* touch, Event*) {
    Size size = getContentSize();
    // Measured in world space, like the touch, so a moved or scaled view is still hit where it is
    // seen.
    Rect box = nodeToWorldTransform().apply(Rect(0, 0, size.width, size.height));
    return isVisible() && box.contains(touch->getLocation());
}

void DDraggingView::onTouchMoved(Touch* touch, Event*) {
    setPosition(getPosition() + touch->getDelta());
}
