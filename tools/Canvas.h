#pragma once

#include <cstdint>
#include <memory_resource>
#include <vector>

#include "core/Geometry.h"

/// From 0 to 1, with the colours multiplied by the alpha.
struct Pixel {
    float r = 0, g = 0, b = 0, a = 0;

    Pixel operator*(float part) const { return {r * part, g * part, b * part, a * part}; }
    Pixel operator+(Pixel other) const { return {r + other.r, g + other.g, b + other.b, a + other.a}; }
};

/// One colour, or a gradient through several over the whole of what is painted.
struct Paint {
    enum class Way { Down, Right, Outwards };
    std::vector<Pixel> colors{{1, 1, 1, 1}};
    Way way = Way::Down;

    /// The place is given in parts of the width and the height.
    Pixel at(float x, float y) const;
};

/// Breaks a shape up into soft patches: clouds, ripples, worn grass.
struct Patches {
    /// About how wide they are; none at 0.
    float span = 0;
    /// How much wider than high.
    float flat = 1;
    /// The part that they cover, and how softly they end.
    float share = 0.5f, soft = 0.2f;
    /// With a horizon they lie on the ground and grow smaller towards it.
    float horizon = -1;
    unsigned seed = 1;
};

/// Everything within `radius` of the points' outline, and its inside: one point makes a disc, two a thick
/// line, more a polygon with round corners.
struct Shape {
    std::vector<eng::Point> points;
    float radius = 0;
    /// Only the edge, that wide.
    float stroke = 0;
    /// The width over which the edge fades.
    float blur = 0;
    Patches patches = {};
};

bool isInside(const std::vector<eng::Point>& outline, eng::Point place);

/// A picture to draw on. Rows go from the top.
class Canvas {
public:
    Canvas(int width, int height) : m_width(width), m_height(height), m_pixels(size_t(width * height)) {}

    int width() const { return m_width; }
    int height() const { return m_height; }
    Pixel& at(int x, int y) { return m_pixels[size_t(y * m_width + x)]; }
    /// Transparent outside.
    Pixel get(int x, int y) const {
        return x < 0 || y < 0 || x >= m_width || y >= m_height ? Pixel() : m_pixels[size_t(y * m_width + x)];
    }

    void draw(const Shape& shape, const Paint& paint);
    void draw(const Canvas& other, int left, int top);
    /// Fills each column from its height down; the paint runs from the highest of them to `bottom`.
    void drawBelow(const std::vector<float>& heights, float bottom, const Paint& paint);

    /// Gives all that is drawn this paint, and keeps its form.
    void repaint(const Paint& paint);
    void multiply(Pixel color);
    void makeGrey();
    /// Mixes in a colour, as the air does with what is far away.
    void veil(Pixel color);
    void mirror();
    /// Lets soft light fade without stripes where the game keeps sixteen steps of it.
    void roughen();
    Canvas scaled(float scale) const;
    /// The form, grown by so much on every side.
    Canvas grown(float distance) const;

    /// As a PNG, or a large one without a transparent place as a JPEG, a fifth of the size. The game tells
    /// them apart by what they hold.
    std::vector<uint8_t> toBytes() const;
    std::vector<uint8_t> toPng() const;

private:
    std::vector<uint8_t> toJpeg() const;
    void blend(int x, int y, Pixel pixel) { at(x, y) = pixel + at(x, y) * (1 - pixel.a); }

    int m_width, m_height;
    std::pmr::vector<Pixel> m_pixels;
};
