/*
 * Holds the sources of the built-in shaders, builds programs from them and finds programs by key.
 * The shared cache is made at its first use, and its constructor compiles all the built-in
 * programs at once. The built-in ones share one vertex shader and differ in the fragment shader
 * alone.
 */
#include "graphics/ShaderCache.h"

namespace eng {

namespace {

StaticRef<ShaderCache> shared;

void build(ShaderProgram& program, const char* fragment) {
    // Without a context it fails, and all of it is done again with the next one.
    program.initWithSource(ShaderCache::vertexSource(), fragment);
    // GL heeds attribute bindings only at the next link, and uniforms can be looked up only after
    // it, so the order of these steps matters.
    program.bindDefaultAttributes();
    if (program.link()) program.updateUniforms();
}

}  // namespace

const char* ShaderCache::vertexSource() {
    return R"(
uniform mat4 u_matrix;
attribute vec4 a_position;
attribute vec4 a_color;
attribute vec2 a_texCoord;
varying vec4 v_color;
varying vec2 v_texCoord;
void main() {
    gl_Position = u_matrix * a_position;
    v_color = a_color;
    v_texCoord = a_texCoord;
}
)";
}

const char* ShaderCache::fragmentSource() {
    return R"(
precision mediump float;
uniform sampler2D u_texture;
varying vec4 v_color;
varying vec2 v_texCoord;
void main() {
    gl_FragColor = v_color * texture2D(u_texture, v_texCoord);
}
)";
}

// The uniform is 0 after linking until a value is set, and then only pixels with an alpha of 0 are
// dropped.
const char* ShaderCache::alphaTestSource() {
    return R"(
precision mediump float;
uniform sampler2D u_texture;
uniform float u_alphaThreshold;
varying vec4 v_color;
varying vec2 v_texCoord;
void main() {
    vec4 color = v_color * texture2D(u_texture, v_texCoord);
    if (color.a <= u_alphaThreshold) discard;
    gl_FragColor = color;
}
)";
}

// The weights add up to 1, so white stays white. The sum is linear, so colours already multiplied
// by alpha give a grey multiplied by it too.
const char* ShaderCache::graySource() {
    return R"(
precision mediump float;
uniform sampler2D u_texture;
varying vec4 v_color;
varying vec2 v_texCoord;
void main() {
    vec4 color = v_color * texture2D(u_texture, v_texCoord);
    gl_FragColor = vec4(vec3(dot(color.rgb, vec3(0.299, 0.587, 0.114))), color.a);
}
)";
}

ShaderCache* ShaderCache::sharedShaderCache() {
    if (!shared) shared = Ref<ShaderCache>::adopt(new ShaderCache);
    return shared;
}

void ShaderCache::purgeSharedShaderCache() {
    shared = nullptr;
}

void ShaderCache::loadDefaultShaders() {
    const std::pair<const char*, const char*> builtIn[] = {
        {kPositionTextureColor, fragmentSource()},
        {kPositionTextureColorAlphaTest, alphaTestSource()},
        {kPositionTextureColorGray, graySource()},
        {kClipShape, alphaTestSource()},
    };
    for (auto [key, fragment] : builtIn) {
        // A program that exists is kept and rebuilt in place, so nodes that hold it need not be
        // told. The two keys with the alpha test source get separate objects, because a uniform's
        // value belongs to its program.
        Ref<ShaderProgram>& program = m_programs[key];
        if (!program) program = Ref<ShaderProgram>::adopt(new ShaderProgram);
        build(*program, fragment);
    }
    m_default = m_programs[kPositionTextureColor];
}

ShaderProgram* ShaderCache::programForKey(std::string_view key) const {
    auto found = m_programs.find(key);
    return found == m_programs.end() ? nullptr : found->second.get();
}

void ShaderCache::addProgram(ShaderProgram* program, std::string_view key) {
    if (program) m_programs[std::string(key)] = program;
}

}  // namespace eng
