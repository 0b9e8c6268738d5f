#pragma once

#include "scenes/game/tutorials/StepEnForce.h"

/// Leads into a battle of the campaign, leaves the player alone with it, and goes on over its settlement.
/// After a restart it begins again, unless the server counts it as finished.
class StepPve : public StepEnForce {
public:
    StepPve() : StepPve(10) {}

protected:
    explicit StepPve(unsigned lastBeforeBattle) : m_lastBeforeBattle(lastBeforeBattle) {}
    virtual void waitForSettlement();

private:
    void nextSubStep() override;
    void continueStep(Object*);

    unsigned m_lastBeforeBattle;
};

class StepSecondPve : public StepPve {
public:
    StepSecondPve() : StepPve(8) {}

private:
    void waitForSettlement() override;
};
