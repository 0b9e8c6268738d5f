#pragma once

#include <map>
#include <string>
#include <string_view>

#include "graphics/Texture.h"

namespace eng {

class Image;

/// Textures by the path of their file or any other text. A file is found under every path that leads to it.
class TextureCache {
public:
    static TextureCache& shared();

    /// Null when there is none; loads nothing.
    Texture* get(std::string_view key) const;
    /// Loads the file unless its texture is there already. Null when there is no readable picture.
    Texture* load(std::string_view file);
    /// Makes a texture of the picture unless there is one under the key. Null when it cannot be made.
    Texture* add(Image* image, std::string_view key);
    void remove(std::string_view key);
    void remove(const Texture* texture);
    /// Those that nobody else holds.
    void removeUnused();
    void clear() { m_textures.clear(); }

    /// One line: how many textures take how much memory.
    void logSummary() const;
    /// The same after a line for each texture.
    void logContents() const;

private:
    using Textures = std::map<std::string, Ref<Texture>, std::less<>>;
    Textures::const_iterator find(std::string_view key) const;
    std::string pathOf(std::string_view file) const;
    Textures m_textures;
    mutable std::map<std::string, std::string, std::less<>> m_paths;
    mutable unsigned m_generation = 0;
};

}  // namespace eng
