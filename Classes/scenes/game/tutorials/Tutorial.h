#pragma once

#include "model/tutorial/TutorialModel.h"
#include "scene/Node.h"

class StepPrompt;

class TutorialDelegate {
public:
    virtual ~TutorialDelegate() = default;
    /// The server has taken the current step as finished.
    virtual void nextStep() = 0;
};

/// Stands over the game scene and shows the steps of a new player, one at a time.
class Tutorial : public eng::Node, public TutorialDelegate {
public:
    /// Null when the tutorial is complete.
    static Tutorial* sharedTutorial();
    static void purgeTutorial();

    bool init() override;
    void nextStep() override;
    /// The current step, if it is a prompt that the player sees.
    static StepPrompt* getShownPrompt();

    /// Where the finger pointed last; the zero point when it was not shown.
    eng::Point getLastFingerPositon() const { return m_lastFingerPosition; }
    void setLastFingerPositon(eng::Point position) { m_lastFingerPosition = position; }

private:
    eng::Point m_lastFingerPosition;
    eng::Ref<TutorialModel> m_model;
};
