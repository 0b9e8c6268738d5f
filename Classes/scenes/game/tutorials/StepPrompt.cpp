/*
 * Shows a single page as soon as its trigger holds. Both buttons finish the step, and a flag
 * carries the choice across the wait for the server to onStepFinished.
 */
#include "scenes/game/tutorials/StepPrompt.h"

#include "scenes/game/Game.h"

void StepPrompt::trigger() {
    Step::trigger();
    loadUI();
    updateContentInfo();
}

void StepPrompt::loadUI() {
    addLayout(this, "SN_ui/ccb/sn_xinshou/sn_xinshou_gongneng");
    setContentId(1);
    whenTapped(m_pCloseButton, this, &StepPrompt::closeCallBack);
    whenTapped(m_pGoButton, this, &StepPrompt::goCallBack);
}

void StepPrompt::updateContentInfo() {
    Step::updateContentInfo();
    if (const tutorial::StepDialog* dialog = getDialog())
        fill(m_pIconContainer, Sprite::create(dialog->getPromptIconPath()));
}

void StepPrompt::closeCallBack() {
    // An earlier press of the other button may have been refused by the server, and closing must
    // not navigate then.
    m_goPressed = false;
    finishStep();
}

void StepPrompt::goCallBack() {
    m_goPressed = true;
    finishStep();
}

void StepPrompt::onStepFinished() {
    // Anew, for the player may be somewhere in that feature already.
    if (m_goPressed) game()->NavigateTo(navigation::NavigationType(m_info->getNavId()), true);
    nextStep();
}
