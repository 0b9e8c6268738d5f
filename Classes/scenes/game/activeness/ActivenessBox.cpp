/*
 * Draws one tier as a chest that is locked, ready or opened, and passes taps on to a delegate. The
 * state is worked out anew from dailyTasks() on its messages and whenever a tier is set.
 */
#include "scenes/game/activeness/ActivenessBox.h"

#include "model/activeness/ActivenessModel.h"

void ActivenessBox::onEnter() {
    Node::onEnter();
    dailyTasks()->observeOnScene(this, &ActivenessBox::updateView, "draw activenesses award",
                                 "update activeness");
}

void ActivenessBox::setAwardInfo(activeness::AwardInfo* tier) {
    m_tier = tier;
    updateView();
}

void ActivenessBox::updateView() {
    // The messages can arrive before a tier has been set.
    if (!m_tier) return;
    const uint32_t points = m_tier->getRequirePoint();
    const bool isAvailable = dailyTasks()->isAwardAvailable(points);
    // For a tier of 30, 20 points show the locked chest; from 30 on it is hidden, and the ready or
    // opened one depends on whether the reward was drawn.
    showIf(m_pBoxUnqualified, dailyTasks()->getPoint() < points);
    showIf({m_pBoxAvailable, m_pBoxAvailableEffect}, isAvailable);
    fill(m_pBoxAvailableEffect, isAvailable ? resources()->getUIAnimate("activeness_get") : nullptr);
    showIf(m_pBoxOpened, dailyTasks()->isAwardDrawn(points));
    whenTapped(m_pButton, this, &ActivenessBox::onViewClick);
}

void ActivenessBox::onViewClick() {
    if (m_delegate) m_delegate->showAwardView(m_tier);
}
