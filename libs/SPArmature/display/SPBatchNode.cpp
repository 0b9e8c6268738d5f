#include "display/SPBatchNode.h"

#include "display/SPDepthDrawing.h"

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
    SpriteBatchNode::draw();
}

}  // namespace sp
