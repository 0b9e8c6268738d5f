/*
 * Tracks the tutorial: a finished step unlocks its feature, becomes the last step and is reported.
 */
#include "managers/AnalyticsManager.h"
#include "model/navigation/NavigationModel.h"
#include "model/tutorial/TutorialModel.h"
#include "network/answers/Answers.h"

using namespace answers;

namespace {

void finishRookie(JsonView request, JsonView) {
    TutorialModel* model = models()->getTutorialModel();
    // Read before `setLastStep` moves the model on; a step without a navigation id, or no step at
    // all, unlocks nothing.
    if (auto* finished = model->getNextStep(); finished && finished->getNavId())
        models()->getNavigationModel()->setUnlockStatus(finished->getNavId(), true);
    uint16_t id = request["id"];
    model->setLastStep(id);
    analytics()->tutorialStep(id);
    if (id == tutorial::kStepInputName) analytics()->createRole();
}

const Rows rows{
    onRequest("Rookie_get", "lastStep", &TutorialModel::setLastStep),
    onRequest("Rookie_finish", finishRookie),
};

}  // namespace
