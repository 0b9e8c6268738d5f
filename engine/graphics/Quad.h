#pragma once

#include <utility>

#include "core/Geometry.h"

namespace eng {

/// A corner as the graphics processor reads it.
struct Vertex {
    Vector3 position;
    Color4 color;
    float u = 0, v = 0;
};
static_assert(sizeof(Vertex) == 24);

/// Four corners in the order of a triangle strip.
struct Quad {
    Vertex topLeft, bottomLeft, topRight, bottomRight;

    Vertex* vertices() { return &topLeft; }
    const Vertex* vertices() const { return &topLeft; }
    void setRect(const Rect& rect) {
        topLeft.position = {rect.minX(), rect.maxY(), 0};
        bottomLeft.position = {rect.minX(), rect.minY(), 0};
        topRight.position = {rect.maxX(), rect.maxY(), 0};
        bottomRight.position = {rect.maxX(), rect.minY(), 0};
    }
    void move(float x, float y) {
        for (Vertex* vertex = vertices(); vertex != vertices() + 4; ++vertex) {
            vertex->position.x += x;
            vertex->position.y += y;
        }
    }
    /// The part of the texture that is shown, from 0 to 1 along its sides, y counting down. A rotated part
    /// lies in the texture turned clockwise by a quarter.
    void setTexture(Rect part, bool rotated = false, bool flipX = false, bool flipY = false) {
        float left = part.minX(), right = part.maxX(), top = part.minY(), bottom = part.maxY();
        if (rotated ? flipY : flipX) std::swap(left, right);
        if (rotated ? flipX : flipY) std::swap(top, bottom);
        auto set = [](Vertex& corner, float u, float v) {
            corner.u = u;
            corner.v = v;
        };
        set(topLeft, rotated ? right : left, top);
        set(bottomLeft, left, rotated ? top : bottom);
        set(topRight, right, rotated ? bottom : top);
        set(bottomRight, rotated ? left : right, bottom);
    }
    void setColor(Color4 color) {
        topLeft.color = bottomLeft.color = topRight.color = bottomRight.color = color;
    }
};
static_assert(sizeof(Quad) == 4 * sizeof(Vertex));

/// The factors with which a drawn colour and the present one are added up, as OpenGL's constants.
struct BlendFunction {
    unsigned source = 1;
    unsigned destination = 0x0303;
    bool operator==(const BlendFunction&) const = default;

    /// For colours that are multiplied with their alpha already.
    static constexpr BlendFunction premultiplied() { return {1, 0x0303}; }
    static constexpr BlendFunction alpha() { return {0x0302, 0x0303}; }
    static constexpr BlendFunction additive() { return {0x0302, 1}; }
};

}  // namespace eng
