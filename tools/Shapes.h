#pragma once

#include <cstdint>
#include <vector>

#include "core/Geometry.h"

namespace tinyxml2 {
class XMLElement;
}

/// A picture of simple shapes, in place of drawn art. Rows go from the top, pixels are red, green, blue,
/// alpha.
class Canvas {
public:
    Canvas(int width, int height) : m_width(width), m_height(height), m_pixels(size_t(width * height) * 4) {}

    /// Draws the shapes of an element:
    ///
    ///     <picture width="16" height="16"><shape points="8,8" radius="7" color="0x40c0ff"
    ///     alpha="200"/></picture>
    static Canvas of(const tinyxml2::XMLElement* picture);

    /// Draws everything that lies within `radius` of the points' outline, and its inside: one point makes a
    /// disc, two a thick line, more a polygon with round corners. With a `stroke` only the edge is drawn,
    /// that wide.
    void draw(const std::vector<eng::Point>& points, float radius, float stroke, eng::Color4 color);
    void draw(const Canvas& other, int left, int top);

    int width() const { return m_width; }
    int height() const { return m_height; }
    std::vector<uint8_t> toPng() const;

private:
    int m_width, m_height;
    std::vector<uint8_t> m_pixels;
};
