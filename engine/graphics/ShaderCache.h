#pragma once

#include <map>
#include <string>
#include <string_view>

#include "graphics/ShaderProgram.h"

namespace eng {

/// Shader programs by key, the built-in ones among them.
class ShaderCache : public Object {
public:
    // Keys of the built-in programs.
    static constexpr const char* kPositionTextureColor = "ShaderPositionTextureColor";
    /// Leaves out pixels whose alpha is not above the uniform `u_alphaThreshold`.
    static constexpr const char* kPositionTextureColorAlphaTest = "ShaderPositionTextureColorAlphaTest";
    static constexpr const char* kPositionTextureColorGray = "ShaderPositionTextureColorGray";
    /// The same as the alpha test, with a threshold of its own.
    static constexpr const char* kClipShape = "ShaderClipShape";

    static ShaderCache* sharedShaderCache();
    /// Programs in use live on with their nodes.
    static void purgeSharedShaderCache();

    ShaderCache() { loadDefaultShaders(); }
    void loadDefaultShaders();
    /// Rebuilds the built-in programs in place.
    void reloadDefaultShaders() { loadDefaultShaders(); }

    ShaderProgram* programForKey(std::string_view key) const;
    void addProgram(ShaderProgram* program, std::string_view key);
    /// The program of every plain picture.
    static ShaderProgram* defaultProgram() { return sharedShaderCache()->m_default; }

    /// Sources of the built-in programs. The vertex shader hands on `v_color` and `v_texCoord`.
    static const char* vertexSource();
    static const char* fragmentSource();
    static const char* alphaTestSource();
    static const char* graySource();

private:
    std::map<std::string, Ref<ShaderProgram>, std::less<>> m_programs;
    Ref<ShaderProgram> m_default;
};

}  // namespace eng
