#pragma once

#include <string>

namespace eng {

/// A font of the platform: a file and the place of the face in it. An empty path stands for none.
struct SystemFont {
    std::string path;
    int index = 0;
};

/// The nearest font to a family's name; an empty name gives the default font.
SystemFont findSystemFont(const std::string& family);
/// A font that holds the character.
SystemFont findSystemFontWith(char32_t character);

}  // namespace eng
