/*
 * Shows a target that turns to its broken picture at the first hit, tells the delegate, and leaves
 * half a second after it came on, hit or not.
 */
#include "scenes/game/pvp/WorldBossItem.h"

#include "core/Log.h"
#include "input/Touch.h"

bool WorldBossItem::init() {
    constexpr Point kHitCorner{2, 2};
    if (!Layer::init()) return false;
    m_whole = addPicture(this, "SN_ui/shijieboss/shijieboss_bda.png", {});
    m_broken = addPicture(this, "SN_ui/shijieboss/shijieboss_bdl.png", {});
    showIf(m_broken, false);
    setContentSize(m_whole->getContentSize());
    m_hitBox = {kHitCorner, getContentSize()};
    return true;
}

void WorldBossItem::onEnter() {
    constexpr float kLife = 0.5f;
    Layer::onEnter();
    timers()->scheduleOnceOnScene(this, &WorldBossItem::onRemoveItem, kLife);
}

bool WorldBossItem::onTouchBegan(eng::Touch* touch, eng::Event*) {
    // A target that was hit refuses further touches, so each one is reported once at most, even
    // though it stays on show until its time is up.
    if (m_isHit || !m_hitBox.contains(convertToNodeSpace(touch->getLocation()))) return false;
    eng::log("item is TOUCH");
    m_isHit = true;
    showEither(m_broken, m_whole, true);
    if (m_delegate) m_delegate->onTouchBack();
    return true;
}
