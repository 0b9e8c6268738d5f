#pragma once

#include "SPRenderType.h"
#include "graphics/Renderer.h"
#include "graphics/ShaderCache.h"

namespace sp {

/// What nodes of a render type are drawn with.
inline eng::ShaderProgram* programFor(RENDER_TYPE type) {
    return eng::ShaderCache::sharedShaderCache()->programForKey(
        type == BATCHNODE_VERTEXZ ? "ShaderPositionTextureColorAlphaTest" : "ShaderPositionTextureColor");
}

/// While it lives, nodes of the render type BATCHNODE_VERTEXZ hide each other by depth.
class DepthDrawing {
public:
    explicit DepthDrawing(RENDER_TYPE type) : m_on(type == BATCHNODE_VERTEXZ) {
        if (!m_on) return;
        m_depthTest = renderer().isDepthTest();
        m_projection = renderer().getProjection();
        set(true, eng::Renderer::Projection::Flat);
    }
    ~DepthDrawing() {
        if (m_on) set(m_depthTest, m_projection);
    }
    DepthDrawing(const DepthDrawing&) = delete;
    DepthDrawing& operator=(const DepthDrawing&) = delete;

private:
    static eng::Renderer& renderer() { return eng::Renderer::shared(); }
    static void set(bool depthTest, eng::Renderer::Projection projection) {
        renderer().setDepthTest(depthTest);
        renderer().setProjection(projection);
    }

    bool m_on, m_depthTest = false;
    eng::Renderer::Projection m_projection = {};
};

}  // namespace sp
