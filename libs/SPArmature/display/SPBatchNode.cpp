#include "display/SPBatchNode.h"

#include <typeinfo>
#include <vector>

#include "display/SPDepthDrawing.h"
#include "display/SPSprite.h"

namespace sp {

BatchNode* BatchNode::create(std::string_view imagePath) {
    return eng::create<BatchNode>([&](BatchNode* node) { return node->initWithFile(imagePath); });
}

void BatchNode::setRenderType(RENDER_TYPE type) {
    if (type == m_renderType) return;
    m_renderType = type;
    setShaderProgram(programFor(type));
}

void BatchNode::draw() {
    DepthDrawing depth(m_renderType);
    sortAllChildren();
    // The pictures of the bones need no visit of their own: they go to the renderer in runs.
    static std::vector<eng::Renderer::PlacedQuad> run;
    auto endRun = [&] {
        eng::Renderer::shared().draw(run, getTexture(), getBlendFunction(), getShaderProgram());
        run.clear();
    };
    for (eng::Node* child : getChildren()) {
        // No kind derives from it, and this is far quicker than a checked cast.
        auto sprite = typeid(*child) == typeid(SPSprite) ? static_cast<SPSprite*>(child) : nullptr;
        if (sprite && sprite->isMereQuadOf(getTexture())) {
            run.emplace_back(&sprite->getQuad(), sprite->nodeToParentTransform(), sprite->getVertexZ());
        } else {
            endRun();
            visitInBatch(child);
        }
    }
    endRun();
}

}  // namespace sp
