// Steps through the line-up. No id of the step table leads to them at present.
#pragma once

#include "scenes/game/tutorials/StepEnForce.h"

/// Opens the line-up before it begins.
class StepEquip : public StepEnForce {
private:
    void trigger() override;
};

/// Where a sub-step has no common layout, it has one for each role that the first warrior may have.
class StepFormation : public StepEnForce {
private:
    void loadUI() override;
};
