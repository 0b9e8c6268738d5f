/*
 * Declares a prompt with two ways out, both of which end the step; they differ in whether the game
 * then navigates to the feature.
 */
#pragma once

#include "scenes/game/tutorials/Step.h"

/// Tells of a feature and offers to open it.
class StepPrompt : public Step {
public:
    void closeCallBack();

private:
    void trigger() override;
    void loadUI() override;
    void updateContentInfo() override;
    void onStepFinished() override;
    void goCallBack();

    bool m_goPressed = false;

    Member<Node> m_pIconContainer{this, "m_pIconContainer"};
    Member<DButton> m_pGoButton{this, "m_pGoButton"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
};
