#pragma once

#include "SPRenderType.h"
#include "graphics/Sprite.h"

namespace sp {

/// Wraps nodes of the game, so that a bone can display them:
///
///     auto container = sp::SPContainer::create(armature->getRenderType());
///     container->addChild(label);
///     armature->getBone("number")->replaceDisplayAt(container, 0);
class SPContainer : public eng::Sprite {
public:
    static SPContainer* create(RENDER_TYPE type);
    bool init(RENDER_TYPE type);
    void visit() override;

private:
    RENDER_TYPE m_renderType = BATCHNODE_ZORDER;
};

}  // namespace sp
