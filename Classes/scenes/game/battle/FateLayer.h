#pragma once

#include <vector>

#include "scenes/game/common/Screen.h"

class UnitView;

/// Shows before a battle what their fates give to the warriors of a side. Removing it ends all that.
class FateLayer : public Node {
public:
    using Side = std::vector<Ref<UnitView>>;

    /// Gives the seconds that it takes, which are 0 for a side without an active fate.
    float playSideFateEffect(const Side& side, float delay);

private:
    void playFateNum(const Side& side);
    void playSlot(int slot, UnitView* unit);
    void play(sp::Armature* armature, int zOrder);
};
