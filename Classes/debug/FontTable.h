#pragma once

#include <string>

namespace eng {
class BitmapFont;
}

/// Writes the codes and characters of a bitmap font to a text file beside the font's own, a line for each.
void saveFntStringMappingTable(const eng::BitmapFont* font, const std::string& fontFile);
