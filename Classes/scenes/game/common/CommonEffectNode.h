#pragma once

#include "SPArmature.h"
#include "components/DEffectNode.h"

/// Plays an armature's first movement once in the middle of the screen, then calls back and goes.
class CommonEffectNode : public DEffectNode {
public:
    /// Null without an armature.
    static CommonEffectNode* create(sp::Armature* armature);
    using DEffectNode::init;
    virtual bool init(sp::Armature* armature);

private:
    void animateEnd();
};
