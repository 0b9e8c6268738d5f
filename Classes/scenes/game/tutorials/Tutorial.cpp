/*
 * Keeps one shared node over the game and swaps its child from step to step. A step reaches
 * nextStep through its delegate, and the shared node is dropped once the model reports all steps
 * complete.
 */
#include "scenes/game/tutorials/Tutorial.h"

#include "core/Shared.h"
#include "managers/DataManager.h"
#include "scenes/game/tutorials/StepPrompt.h"

namespace {

eng::StaticRef<Tutorial> s_tutorial;

}  // namespace

Tutorial* Tutorial::sharedTutorial() {
    return eng::obtain(s_tutorial, &Tutorial::init);
}

void Tutorial::purgeTutorial() {
    s_tutorial = nullptr;
}

bool Tutorial::init() {
    if (!Node::init()) return false;
    m_model = models()->getTutorialModel();
    nextStep();
    return true;
}

void Tutorial::nextStep() {
    // Both purgeTutorial and the removal of the children may drop references while this method
    // still runs.
    const Ref<Tutorial> hold(this);
    removeAllChildren();
    if (m_model->isAllStepComplete()) return purgeTutorial();
    if (Step* step = Step::create(m_model->getNextStep())) {
        step->setDelegate(this);
        addChild(step);
    }
}

StepPrompt* Tutorial::getShownPrompt() {
    // Asked first, so that a complete tutorial is not created again just to look for a prompt.
    if (models()->getTutorialModel()->isAllStepComplete()) return nullptr;
    auto prompt = eng::as<StepPrompt>(sharedTutorial()->getChildren().last());
    return prompt && prompt->isVisible() ? prompt : nullptr;
}
