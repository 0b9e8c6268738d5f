#pragma once

#include "SPRenderType.h"
#include "graphics/SpriteBatchNode.h"

namespace sp {

/// Holds the displays that are cut from one armature file, and draws them in one go.
class BatchNode final : public eng::SpriteBatchNode {
public:
    /// Null when the picture cannot be loaded.
    static BatchNode* create(std::string_view imagePath);

    RENDER_TYPE getRenderType() const { return m_renderType; }
    void setRenderType(RENDER_TYPE type);
    void draw() override;

private:
    RENDER_TYPE m_renderType = BATCHNODE_ZORDER;
};

}  // namespace sp
