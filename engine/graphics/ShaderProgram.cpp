/*
 * Compiles and links GL programs, gives them their uniforms and makes them again for a new
 * context. A program goes through `initWithSource`, the attribute bindings, `link` and
 * `updateUniforms`, in that order. Sources, bindings and float values are kept, and `restoreAll`
 * runs the same steps from them for the objects in the list of living programs. `m_name` is 0 as
 * long as there is no GL program.
 */
#include "graphics/ShaderProgram.h"

#include <GLES2/gl2.h>

#include <algorithm>
#include <cstring>

#include "core/Log.h"
#include "files/Files.h"
#include "graphics/Renderer.h"
#include "graphics/ShaderCache.h"

namespace eng {

namespace {

// Never destroyed, so that a program that dies while the process ends can still take itself off
// the list.
std::vector<ShaderProgram*>& living() {
    static auto& programs = *new std::vector<ShaderProgram*>;
    return programs;
}

/// What the driver says about a shader or program, cut to a readable length.
template <class Read>
std::string complaint(unsigned name, Read read) {
    // Starts empty, so the result is a valid text even if the driver writes nothing.
    char text[1024] = "";
    read(name, sizeof text, nullptr, text);
    return text;
}

unsigned compile(unsigned kind, const std::string& source) {
    unsigned shader = glCreateShader(kind);
    const char* text = source.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    GLint done = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &done);
    if (done) return shader;
    logError("%s shader does not compile: %s", kind == GL_VERTEX_SHADER ? "vertex" : "fragment",
             complaint(shader, glGetShaderInfoLog).c_str());
    glDeleteShader(shader);
    return 0;
}

}  // namespace

ShaderProgram::ShaderProgram() {
    living().push_back(this);
}

ShaderProgram::~ShaderProgram() {
    dispose();
    std::erase(living(), this);
}

// The renderer draws what it still holds back while the program exists, and forgets the name
// because GL may give the same number to a later program.
void ShaderProgram::dispose() {
    if (!m_name) return;
    Renderer::shared().flush();
    Renderer::shared().forgetProgram(m_name);
    glDeleteProgram(m_name);
    m_name = 0;
}

bool ShaderProgram::initWithSource(std::string_view vertex, std::string_view fragment) {
    dispose();
    m_vertexSource = vertex;
    m_fragmentSource = fragment;
    // Compares the characters, not the pointers, so a copy of the usual source counts as the usual
    // one.
    m_mayMoveVertices = m_vertexSource != ShaderCache::vertexSource();
    // Bindings belong to one build and must be made again after each call, while the values in
    // `m_values` outlast it.
    m_attributes.clear();
    unsigned vertexShader = compile(GL_VERTEX_SHADER, m_vertexSource);
    unsigned fragmentShader = compile(GL_FRAGMENT_SHADER, m_fragmentSource);
    // If only one shader compiles, `m_name` stays 0 from `dispose`, and the good one is freed
    // below. GL ignores the deletion of shader 0.
    if (vertexShader && fragmentShader) {
        m_name = glCreateProgram();
        glAttachShader(m_name, vertexShader);
        glAttachShader(m_name, fragmentShader);
    }
    // Attached ones live on with the program.
    glDeleteShader(vertexShader);
    glDeleteShader(fragmentShader);
    return m_name != 0;
}

bool ShaderProgram::initWithFiles(std::string_view vertexFile, std::string_view fragmentFile) {
    const Files& files = Files::shared();
    return initWithSource(files.readText(vertexFile), files.readText(fragmentFile));
}

void ShaderProgram::bindAttribute(std::string_view name, unsigned index) {
    m_attributes.emplace_back(name, index);
}

void ShaderProgram::bindDefaultAttributes() {
    bindAttribute("a_position", kPosition);
    bindAttribute("a_color", kColor);
    bindAttribute("a_texCoord", kTexCoord);
}

// A failed link gives the program up, so `m_name` is 0 afterwards and another try has to begin
// with the sources.
bool ShaderProgram::link() {
    if (!m_name) return false;
    for (const auto& [name, index] : m_attributes) glBindAttribLocation(m_name, index, name.c_str());
    glLinkProgram(m_name);
    GLint done = 0;
    glGetProgramiv(m_name, GL_LINK_STATUS, &done);
    if (done) return true;
    logError("shader program does not link: %s", complaint(m_name, glGetProgramInfoLog).c_str());
    dispose();
    return false;
}

void ShaderProgram::updateUniforms() {
    m_matrixLocation = uniformLocation("u_matrix");
    // Linking sets uniforms back to 0, so the matrix sent before no longer counts.
    m_matrixKnown = false;
    applyValues();
}

int ShaderProgram::uniformLocation(const char* name) const {
    return m_name ? glGetUniformLocation(m_name, name) : -1;
}

// May be called before linking: the value is only stored then, and `updateUniforms` sends it. An
// equal value returns early and spares the renderer a flush.
void ShaderProgram::setUniform(std::string_view name, float value) {
    auto known =
        std::find_if(m_values.begin(), m_values.end(), [&](auto& entry) { return entry.first == name; });
    if (known == m_values.end())
        m_values.emplace_back(name, value);
    else if (known->second == value)
        return;
    else
        known->second = value;
    applyValues();
}

void ShaderProgram::applyValues() {
    if (!m_name || m_values.empty()) return;
    // What was queued before must still be drawn with the old values. `glUniform1f` writes to the
    // program in use, so this one is switched in behind the renderer's back, and the renderer has
    // to forget which one it had set.
    Renderer::shared().flush();
    glUseProgram(m_name);
    Renderer::shared().forgetUsedProgram();
    for (const auto& [name, value] : m_values) glUniform1f(uniformLocation(name.c_str()), value);
}

void ShaderProgram::setMatrix(const Matrix& matrix) {
    // Compares bytes, so 0 and -0 count as different, which costs no more than another upload.
    if (m_matrixKnown && std::memcmp(&m_matrix, &matrix, sizeof matrix) == 0) return;
    m_matrix = matrix;
    m_matrixKnown = true;
    glUniformMatrix4fv(m_matrixLocation, 1, GL_FALSE, matrix.data());
}

void ShaderProgram::restoreAll() {
    for (ShaderProgram* program : living()) {
        if (program->m_vertexSource.empty()) continue;
        // The old name belongs to the lost context and may be another object's by now.
        program->m_name = 0;
        // Copies, because `initWithSource` writes to the members that its arguments would
        // otherwise point into, and clears the attributes.
        std::string vertex = program->m_vertexSource, fragment = program->m_fragmentSource;
        auto attributes = program->m_attributes;
        if (!program->initWithSource(vertex, fragment)) continue;
        program->m_attributes = std::move(attributes);
        if (program->link()) program->updateUniforms();
    }
}

}  // namespace eng
