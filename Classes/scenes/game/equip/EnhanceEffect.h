#pragma once

#include "scenes/game/common/CommonEffectNode.h"
#include "scenes/game/common/Screen.h"

/// Celebrates the levels that a piece has gained.
class EnhanceEffect : public CommonEffectNode {
public:
    /// Null without its animation. One that does not block lets the player go on at once.
    static EnhanceEffect* create(unsigned levels, Point place, bool blocks) {
        return eng::create<EnhanceEffect>(&EnhanceEffect::initWithLevels, levels, place, blocks);
    }

private:
    bool initWithLevels(unsigned levels, Point place, bool blocks);
};
