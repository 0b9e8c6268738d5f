#pragma once

#include <cstdint>
#include <string>
#include <vector>

/// Where a text is typed: the upper left corner, counted upwards, and sizes in pixels.
struct TextField {
    int x = 0, top = 0, width = 0, height = 0, fontSize = 0;
    /// Red, green and blue.
    uint32_t color = 0;
    /// Dots stand for its characters.
    bool isSecret = false;
};

/// Draws the text that is being typed, and the cursor behind it, over what the game has drawn. It only clears
/// small rectangles, so the game's own state of OpenGL stays as it was.
class TypedText {
public:
    /// A text that is chosen stands in the colour of its ground, on its own.
    void draw(const std::string& text, const TextField& field, bool isChosen);

private:
    void rasterize(const std::string& text, const TextField& field);

    /// How much ink each pixel has, in rows from the top; as wide as the text with its cursor.
    std::vector<uint8_t> m_ink;
    int m_width = 0, m_height = 0;
    std::string m_text;
};
