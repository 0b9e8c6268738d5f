/*
 * Draws a square of fixed size with a shader program loaded from two files. Time adds up in the
 * scheduled update and the centre is worked out when the position is set, so drawing only passes
 * stored values on as uniforms.
 */
#include "display/SPShaderNode.h"

#include <GLES2/gl2.h>

#include "graphics/Renderer.h"
#include "graphics/ShaderProgram.h"

namespace sp {

namespace {
constexpr float kSide = 128;
}

ShaderNode* ShaderNode::shaderNodeWithVertex(const std::string& vertexShader,
                                             const std::string& fragmentShader) {
    return eng::create<ShaderNode>(&ShaderNode::initWithVertex, vertexShader, fragmentShader);
}

bool ShaderNode::initWithVertex(const std::string& vertexShader, const std::string& fragmentShader) {
    if (!Node::init()) return false;
    loadShaderVertex(vertexShader, fragmentShader);
    m_resolution = {kSide, kSide};
    scheduleUpdate();
    setContentSize({kSide, kSide});
    setAnchorPoint({0.5f, 0.5f});
    return true;
}

// The attribute has to be bound before linking, because a binding takes effect at the next link,
// and uniforms can be looked up only after it. A failure returns before the program is set, and
// the node's initialisation still succeeds.
void ShaderNode::loadShaderVertex(const std::string& vertexShader, const std::string& fragmentShader) {
    auto program = eng::make<eng::ShaderProgram>();
    if (!program->initWithFiles(vertexShader, fragmentShader)) return;
    program->bindAttribute("aVertex", eng::ShaderProgram::kPosition);
    if (!program->link()) return;
    program->updateUniforms();
    setShaderProgram(program);
}

void ShaderNode::setPosition(eng::Point position) {
    Node::setPosition(position);
    // The shader gets the centre in scaled units: at a factor of 2, position (100, 50) gives (200,
    // 100).
    m_center = position * eng::Renderer::shared().getContentScaleFactor();
}

void ShaderNode::draw() {
    auto& renderer = eng::Renderer::shared();
    eng::ShaderProgram* program = getShaderProgram();
    if (!renderer.useProgram(program)) return;
    glUniform2f(program->uniformLocation("center"), m_center.x, m_center.y);
    glUniform2f(program->uniformLocation("resolution"), m_resolution.x, m_resolution.y);
    glUniform1f(program->uniformLocation("time"), m_time);

    // Two triangles that share the diagonal from (0, 0) to (128, 128).
    const eng::Point vertices[] = {{0, 0}, {kSide, 0}, {kSide, kSide}, {0, 0}, {0, kSide}, {kSide, kSide}};
    renderer.enableAttributes(eng::Renderer::kPosition);
    // OpenGL reads this local array at the draw call, so the array has to live until then.
    glVertexAttribPointer(eng::ShaderProgram::kPosition, 2, GL_FLOAT, GL_FALSE, 0, vertices);
    if (renderer.isRasterising()) glDrawArrays(GL_TRIANGLES, 0, 6);
    renderer.countDrawCall();
}

}  // namespace sp
