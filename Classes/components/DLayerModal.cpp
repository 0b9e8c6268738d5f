/*
 * Blocks what lies below by claiming touches, even those it does not pass on to its own content.
 */
#include "components/DLayerModal.h"

#include "components/DCCBReader.h"

using namespace eng;

bool DLayerModal::init() {
    if (!DLayer::init()) return false;
    setTouchPriority(kTouchPriority);
    // Calls the base class directly, since the override here does nothing.
    Layer::setTouchEnabled(true);
    return true;
}

bool DLayerModal::dTouchBegan(Touch* touch, Event* event, bool* claimed) {
    // Starts even when touch is off, so moves are measured from this touch.
    m_threshold.start(touch->getLocation());
    if (isDTouchEnabled()) DLayer::dTouchBegan(touch, event, claimed);
    return isSeen() && !lacksLayout(this);
}

void DLayerModal::dTouchMoved(Touch* touch, Event* event) {
    if (m_threshold.passes(touch->getLocation())) DLayer::dTouchMoved(touch, event);
}
