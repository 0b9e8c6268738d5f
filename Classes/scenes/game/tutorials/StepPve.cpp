/*
 * Plays sub-steps up to a set number, hides while the player fights, and returns with the next one
 * when the settlement shows.
 */
#include "scenes/game/tutorials/StepPve.h"

void StepPve::nextSubStep() {
    if (!isTriggered()) return;
    simTouch();
    const bool battleBegins = m_subStep == m_lastBeforeBattle && m_subStep <= m_info->getSteps();
    // The last one stays, to be tapped again should the server refuse.
    if (battleBegins || m_subStep < m_info->getSteps()) removeAllChildren();
    battleBegins ? waitForSettlement() : showNextSubStep();
}

void StepPve::waitForSettlement() {
    setVisible(false);
    gameCenter()->addObserver(this, &StepPve::continueStep, "show pveSettlement");
}

void StepPve::continueStep(Object*) {
    gameCenter()->removeAllObservers(this);
    setVisible(true);
    // Going through nextSubStep would start the wait again, because the counter has not moved
    // since.
    showNextSubStep();
}

void StepSecondPve::waitForSettlement() {
    StepPve::waitForSettlement();
    updateContentId();
}
