#pragma once

#include <optional>

#include "scenes/game/tutorials/Step.h"

/// Leads the player through its sub-steps. Each has a dialog and one place to tap, at which a finger points;
/// a tap on a button is then played again on the game below.
class StepEnForce : public Step {
public:
    bool dTouchBegan(eng::Touch* touch, eng::Event* event, bool* claimed) override;

protected:
    void trigger() override;
    void loadUI() override;
    void updateContentInfo() override;
    void nextStep() override;
    void onStepFinished() override { nextSubStep(); }

    virtual void nextSubStep();
    /// Shows the sub-step after the current one, or ends the step after the last.
    void showNextSubStep();
    /// Also saves the sub-step for the next start of the game.
    void updateContentId();
    /// Whether the player had passed the step's key sub-step before this start of the game.
    virtual bool checkWhetherNeedSkipKeyStep() const;
    /// Gives the game the tap that waits for it.
    void simTouch();

    /// Counted from 1.
    unsigned m_subStep = 0;

    Member<Node> m_pAwContainer{this, "m_pAwContainer?"};

private:
    void setRunning(bool running);
    void placeTarget(const tutorial::StepDialog& dialog);
    void showFinger(float delay);
    void runArrowTapAction();

    void touchMenuCallBack(Object* item);
    void areaCallBack() { nextSubStep(); }
    void buttonCallBack(Object* item);
    void finishCallBack(Object* item);
    /// Remembers a tap on the middle of the item.
    void simTouch(Object* item);
    void delayToNextSubStep(float) { nextSubStep(); }

    Ref<sp::Armature> m_finger;
    bool m_keyStepSkipped = false;
    /// In the window's coordinates.
    std::optional<Point> m_replayPoint;

    Callbacks m_callbacks{this,
                          {{"buttonCallBack", &StepEnForce::buttonCallBack},
                           {"finishCallBack", &StepEnForce::finishCallBack},
                           {"areaCallBack", &StepEnForce::areaCallBack}}};
};
