/*
 * Counts the running requests and derives the rest from that count: after each change
 * updateBusyLayer sets touch, visibility and animation together. With two requests running, the
 * first hideBusy leaves 1 and the screen stays blocked.
 */
#include "network/BusyLayer.h"

#include "core/Log.h"
#include "managers/ResourceManager.h"

namespace {
// Before every other layer of the game.
constexpr int kPriority = -999;
constexpr eng::Point kCenter{320, 568};
}  // namespace

bool BusyLayer::init() {
    if (!DLayerModal::init()) return false;
    setTouchPriority(kPriority);
    m_loading = ResourceManager::sharedResourceManager()->getUIAnimate("loading");
    if (m_loading) m_loading->setPosition(kCenter);
    updateBusyLayer();
    return true;
}

void BusyLayer::showBusy() {
    ++m_busyCount;
    updateBusyLayer();
}

void BusyLayer::hideBusy() {
    // At 0 the unsigned count would wrap to 65535 and keep the screen blocked.
    if (eng::check(m_busyCount > 0, "hidden more often than shown")) --m_busyCount;
    updateBusyLayer();
}

void BusyLayer::updateBusyLayer() {
    bool isBusy = m_busyCount > 0;
    // The modal layer's own switch ignores every call.
    Layer::setTouchEnabled(isBusy);
    setVisible(isBusy);
    // Without the animation the layer still blocks touches.
    if (!m_loading) return;
    if (!isBusy)
        m_loading->removeFromParent();
    else if (!m_loading->getParent())
        addChild(m_loading);
}
