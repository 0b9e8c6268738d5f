#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "core/Ref.h"
#include "graphics/Matrix.h"

namespace eng {

/// A vertex and a fragment shader, compiled and linked. The built-in uniforms, each of which a program may
/// leave out: `u_matrix` takes a vertex to the screen, `u_texture` is the sampler of texture unit 0.
class ShaderProgram : public Object {
public:
    enum Attribute { kPosition, kColor, kTexCoord };

    ShaderProgram();
    ~ShaderProgram() override;

    /// Compiles the sources; a program that had others before is rebuilt in place. False, with the compiler's
    /// words in the log, when one does not compile.
    bool initWithSource(std::string_view vertex, std::string_view fragment);
    bool initWithFiles(std::string_view vertexFile, std::string_view fragmentFile);
    /// Counts from the next `link`.
    void bindAttribute(std::string_view name, unsigned index);
    /// Binds "a_position" to 0, "a_color" to 1 and "a_texCoord" to 2.
    void bindDefaultAttributes();
    bool link();
    /// Looks the built-in uniforms up, after linking.
    void updateUniforms();

    /// -1 when the program has no such uniform.
    int uniformLocation(const char* name) const;
    /// The value is kept and given to the program again when it is rebuilt for a new context.
    void setUniform(std::string_view name, float value);
    unsigned getName() const { return m_name; }
    /// Its vertex shader is not the usual one, so that it may draw a quad anywhere.
    bool mayMoveVertices() const { return m_mayMoveVertices; }

    /// Used by the renderer once the program is in use.
    void setMatrix(const Matrix& matrix);

    /// Compiles every living program anew, for a new context.
    static void restoreAll();

private:
    void dispose();
    void applyValues();

    unsigned m_name = 0;
    int m_matrixLocation = -1;
    bool m_matrixKnown = false;
    bool m_mayMoveVertices = false;
    Matrix m_matrix;
    std::string m_vertexSource, m_fragmentSource;
    std::vector<std::pair<std::string, unsigned>> m_attributes;
    std::vector<std::pair<std::string, float>> m_values;
};

}  // namespace eng
