#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace eng {

struct Point {
    float x = 0, y = 0;
    friend Point operator+(Point a, Point b) { return {a.x + b.x, a.y + b.y}; }
    friend Point operator-(Point a, Point b) { return {a.x - b.x, a.y - b.y}; }
    friend Point operator*(Point a, float k) { return {a.x * k, a.y * k}; }
    Point operator-() const { return {-x, -y}; }
    bool operator==(const Point&) const = default;
    float length() const;
};

struct Size {
    float width = 0, height = 0;
    bool operator==(const Size&) const = default;
    friend Size operator*(Size a, float k) { return {a.width * k, a.height * k}; }
};

struct Rect {
    Point origin;
    Size size;
    Rect() = default;
    Rect(Point origin, Size size) : origin(origin), size(size) {}
    Rect(float x, float y, float width, float height) : origin{x, y}, size{width, height} {}
    float minX() const { return origin.x; }
    float minY() const { return origin.y; }
    float maxX() const { return origin.x + size.width; }
    float maxY() const { return origin.y + size.height; }
    Point center() const { return {origin.x + size.width / 2, origin.y + size.height / 2}; }
    /// The edges belong to the rectangle.
    bool contains(Point point) const;
    bool intersects(const Rect& other) const;
    Rect united(const Rect& other) const;
    bool operator==(const Rect&) const = default;
};

struct Color3 {
    uint8_t r = 255, g = 255, b = 255;
    bool operator==(const Color3&) const = default;
};

struct Color4 {
    uint8_t r = 255, g = 255, b = 255, a = 255;
    bool operator==(const Color4&) const = default;
};

struct Vector3 {
    float x = 0, y = 0, z = 0;
    friend Vector3 operator+(Vector3 a, Vector3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
    friend Vector3 operator-(Vector3 a, Vector3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
    friend Vector3 operator*(Vector3 a, float k) { return {a.x * k, a.y * k, a.z * k}; }
    bool operator==(const Vector3&) const = default;
};

/// Maps (x, y) to (a·x + c·y + tx, b·x + d·y + ty).
struct AffineTransform {
    float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

    Point apply(Point point) const {
        return {a * point.x + c * point.y + tx, b * point.x + d * point.y + ty};
    }
    /// The smallest upright rectangle around the mapped one.
    Rect apply(const Rect& rect) const;
    /// This transform first, then the other.
    AffineTransform then(const AffineTransform& o) const {
        return {a * o.a + b * o.c, a * o.b + b * o.d,          c * o.a + d * o.c,
                c * o.b + d * o.d, tx * o.a + ty * o.c + o.tx, tx * o.b + ty * o.d + o.ty};
    }
    AffineTransform translated(float x, float y) const;
    /// The identity when the transform cannot be undone.
    AffineTransform inverted() const;
    bool operator==(const AffineTransform&) const = default;
};

// "{w, h}" and "{{x, y}, {w, h}}", printed with six decimals. Anything else reads as zeros.
std::string toText(Point point);
std::string toText(Size size);
std::string toText(const Rect& rect);
Point toPoint(std::string_view text);
Size toSize(std::string_view text);
Rect toRect(std::string_view text);
/// 0xRRGGBB from decimal, 0x or octal text.
Color3 toColor(std::string_view text);

/// Drops the fraction; negative and not-a-number give 0.
uint32_t toUnsigned(double value);

}  // namespace eng
