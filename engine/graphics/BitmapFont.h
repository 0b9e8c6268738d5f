#pragma once

#include <string_view>
#include <unordered_map>
#include <vector>

#include "graphics/Texture.h"

namespace eng {

/// A font whose characters are parts of a picture, read from a text file of "char", "common", "page" and
/// "kerning" lines. All lengths are in design points.
class BitmapFont : public Object {
public:
    struct Glyph {
        /// Its place in the texture.
        Rect rect;
        /// From the pen, at the line's upper edge, to the glyph's upper-left corner; y counts down.
        Point offset;
        float advance = 0;
    };

    /// Each file is read once. Null when it is missing or damaged.
    static BitmapFont* load(std::string_view file);
    static void purge();

    Texture* getTexture() const { return m_texture; }
    float getLineHeight() const { return m_lineHeight; }
    /// Null for a character that the font lacks.
    const Glyph* glyph(char32_t character) const;
    /// How much nearer or farther the second character stands after the first.
    float kerning(char32_t first, char32_t second) const;
    /// The characters in the order of the file.
    const std::vector<char32_t>& characters() const { return m_characters; }

private:
    bool initWithFile(std::string_view file);
    void readLine(std::string_view line, std::string_view folder);

    Ref<Texture> m_texture;
    float m_lineHeight = 0;
    std::unordered_map<char32_t, Glyph> m_glyphs;
    std::vector<char32_t> m_characters;
    std::unordered_map<uint64_t, float> m_kernings;
};

}  // namespace eng
