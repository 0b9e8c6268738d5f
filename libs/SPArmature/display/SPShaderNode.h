#pragma once

#include <string>

#include "scene/Node.h"

namespace sp {

/// A square on which a shader program draws by itself. The program gets its vertices as "aVertex", and the
/// uniforms "center", "resolution" and "time".
class ShaderNode : public eng::Node {
public:
    /// The shaders are given as files.
    static ShaderNode* shaderNodeWithVertex(const std::string& vertexShader,
                                            const std::string& fragmentShader);
    bool initWithVertex(const std::string& vertexShader, const std::string& fragmentShader);
    void loadShaderVertex(const std::string& vertexShader, const std::string& fragmentShader);

    using Node::setPosition;
    void setPosition(eng::Point position) override;
    void update(float seconds) override { m_time += seconds; }
    void draw() override;

private:
    eng::Point m_center, m_resolution;
    float m_time = 0;
};

}  // namespace sp
