// Nothing here shows this; it stays for the phone.
#pragma once

#include "managers/ResourceManager.h"
#include "scenes/game/common/CommonEffectNode.h"

/// Celebrates an achievement over the whole screen, once.
class AchievementEffect : public CommonEffectNode {
public:
    /// Null without its animation.
    static AchievementEffect* create() { return eng::create<AchievementEffect>(); }
    bool init() override {
        return CommonEffectNode::init(resources()->getUIAnimate("achievement", sp::ZORDER));
    }
};
