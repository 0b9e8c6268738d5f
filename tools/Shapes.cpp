/*
 * Paints shapes by distance: how far the centre of a pixel lies from an outline decides how much
 * of the pixel is covered, which gives smooth edges. Canvas::of draws the shapes of an element in
 * their order, so later ones lie on top, and toPng encodes the result. The colours in `m_pixels`
 * are not multiplied by alpha.
 */
#include "Shapes.h"

#include <tinyxml2.h>

#include <algorithm>
#include <cmath>

#include "core/Text.h"
#include "graphics/Image.h"

using eng::Point;

namespace {

float dot(Point a, Point b) {
    return a.x * b.x + a.y * b.y;
}

/// How far a point lies outside the outline; negative inside.
float distance(const std::vector<Point>& outline, Point point) {
    // Without points this stays infinite, and nothing gets drawn.
    float nearest = INFINITY;
    bool inside = false;
    for (size_t i = 0; i < outline.size(); ++i) {
        Point a = outline[i], b = outline[(i + 1) % outline.size()];
        Point edge = b - a, way = point - a;
        float length = dot(edge, edge);
        // Where on the edge the nearest spot lies, from 0 at `a` to 1 at `b`. A single point is
        // its own neighbour, an edge of length 0 that must not be divided by.
        float along = length > 0 ? std::clamp(dot(way, edge) / length, 0.f, 1.f) : 0;
        nearest = std::min(nearest, (way - edge * along).length());
        // Each edge crossed on the way to the right flips the side. The first test rules out level
        // edges, so `edge.y` is not 0 in the division. Two points form the same edge twice, which
        // cancels out.
        if ((a.y > point.y) != (b.y > point.y) && point.x < a.x + edge.x * (point.y - a.y) / edge.y)
            inside = !inside;
    }
    return inside ? -nearest : nearest;
}

// "8,8 20,8" gives two points. Anything that does not split into two numbers is passed over.
std::vector<Point> readPoints(const char* text) {
    std::vector<Point> points;
    for (auto& pair : eng::split(text ? text : "", " ")) {
        auto numbers = eng::split(pair, ",");
        if (numbers.size() == 2) points.push_back({eng::toFloat(numbers[0]), eng::toFloat(numbers[1])});
    }
    return points;
}

}  // namespace

Canvas Canvas::of(const tinyxml2::XMLElement* picture) {
    Canvas canvas(picture->IntAttribute("width", 1), picture->IntAttribute("height", 1));
    auto shape = picture->FirstChildElement("shape");
    for (; shape; shape = shape->NextSiblingElement("shape")) {
        const char* color = shape->Attribute("color");
        eng::Color3 rgb = eng::toColor(color ? color : "0xffffff");
        canvas.draw(readPoints(shape->Attribute("points")), shape->FloatAttribute("radius"),
                    shape->FloatAttribute("stroke"),
                    {rgb.r, rgb.g, rgb.b, uint8_t(shape->IntAttribute("alpha", 255))});
    }
    return canvas;
}

void Canvas::draw(const std::vector<Point>& points, float radius, float stroke, eng::Color4 color) {
    for (int y = 0; y < m_height; ++y) {
        for (int x = 0; x < m_width; ++x) {
            float outside = distance(points, {float(x) + 0.5f, float(y) + 0.5f}) - radius;
            // With radius 7 and stroke 2, a disc becomes a ring from 6 to 8 around its point.
            if (stroke > 0) outside = std::abs(outside) - stroke / 2;
            // The edge fades over one pixel: full cover at -0.5, half at 0, none at 0.5.
            float cover = std::clamp(0.5f - outside, 0.f, 1.f) * float(color.a) / 255;
            if (cover <= 0) continue;

            uint8_t* pixel = &m_pixels[size_t(y * m_width + x) * 4];
            // What was there shows through the uncovered rest. On an empty pixel `below` is 0 and
            // the new colour stays undiluted; `cover` above 0 keeps the later division by `alpha`
            // valid.
            float below = float(pixel[3]) / 255 * (1 - cover), alpha = cover + below;
            const uint8_t drawn[] = {color.r, color.g, color.b};
            for (int i = 0; i < 3; ++i)
                pixel[i] = uint8_t(std::lround((float(drawn[i]) * cover + float(pixel[i]) * below) / alpha));
            pixel[3] = uint8_t(std::lround(alpha * 255));
        }
    }
}

void Canvas::draw(const Canvas& other, int left, int top) {
    // Cuts off what sticks out on the right and at the bottom; `left` and `top` have to be 0 or
    // more. Pixels are replaced, not blended.
    int width = std::min(other.m_width, m_width - left), height = std::min(other.m_height, m_height - top);
    for (int y = 0; y < height; ++y)
        std::copy_n(&other.m_pixels[size_t(y * other.m_width) * 4], width * 4,
                    &m_pixels[size_t((top + y) * m_width + left) * 4]);
}

std::vector<uint8_t> Canvas::toPng() const {
    eng::Image image;
    return image.initWithPixels(m_width, m_height, m_pixels, false) ? image.encodePng()
                                                                    : std::vector<uint8_t>();
}
