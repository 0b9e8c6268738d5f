/*
 * Computes with points, rectangles and affine transforms in floats, and converts points, sizes,
 * rectangles and colours to or from text. The readers of braced lists share readNumbers, which
 * yields a fixed number of floats, and the writers all build on the one for points.
 */
#include "core/Geometry.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdio>

#include "core/Text.h"

namespace eng {

float Point::length() const {
    return std::sqrt(x * x + y * y);
}

bool Rect::contains(Point point) const {
    return point.x >= minX() && point.x <= maxX() && point.y >= minY() && point.y <= maxY();
}

bool Rect::intersects(const Rect& other) const {
    return !(maxX() < other.minX() || other.maxX() < minX() || maxY() < other.minY() ||
             other.maxY() < minY());
}

// An empty rectangle still counts with its origin: {0, 0, 0, 0} united with {10, 10, 5, 5} gives
// {0, 0, 15, 15}.
Rect Rect::united(const Rect& other) const {
    float x = std::min(minX(), other.minX()), y = std::min(minY(), other.minY());
    return {x, y, std::max(maxX(), other.maxX()) - x, std::max(maxY(), other.maxY()) - y};
}

Rect AffineTransform::apply(const Rect& rect) const {
    // All four corners are needed, since turning or mirroring can make another one the outermost:
    // with a = -1, {1, 0, 2, 1} becomes {-3, 0, 2, 1}.
    Point corners[] = {apply(rect.origin), apply(Point{rect.maxX(), rect.minY()}),
                       apply(Point{rect.minX(), rect.maxY()}), apply(Point{rect.maxX(), rect.maxY()})};
    Point low = corners[0], high = corners[0];
    for (Point corner : corners) {
        low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
        high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

// The shift happens before this transform, in its own units: at scale 2, moving by 5 adds 10 to
// tx.
AffineTransform AffineTransform::translated(float x, float y) const {
    return {a, b, c, d, tx + a * x + c * y, ty + b * x + d * y};
}

AffineTransform AffineTransform::inverted() const {
    float determinant = a * d - b * c;
    if (determinant == 0) return {};
    float k = 1 / determinant;
    return {k * d, -k * b, -k * c, k * a, k * (c * ty - d * tx), k * (b * tx - a * ty)};
}

std::string toText(Point point) {
    char text[128];
    std::snprintf(text, sizeof text, "{%f, %f}", point.x, point.y);
    return text;
}

std::string toText(Size size) {
    return toText(Point{size.width, size.height});
}
std::string toText(const Rect& rect) {
    return "{" + toText(rect.origin) + ", " + toText(rect.size) + "}";
}

namespace {

/// The numbers between braces and commas; all zeros unless there are exactly N.
template <size_t N>
std::array<float, N> readNumbers(std::string_view text) {
    std::array<float, N> numbers{};
    std::string plain(text);
    // Braces become blanks and only commas divide, so nesting is not checked: "1,2,3,4" passes for
    // a rectangle.
    std::replace_if(
        plain.begin(), plain.end(), [](char c) { return c == '{' || c == '}'; }, ' ');
    auto parts = split(plain, ",");
    if (parts.size() != N) return numbers;
    for (size_t i = 0; i < N; ++i) numbers[i] = toFloat(parts[i]);
    return numbers;
}

}  // namespace

Point toPoint(std::string_view text) {
    auto [x, y] = readNumbers<2>(text);
    return {x, y};
}

Size toSize(std::string_view text) {
    auto [width, height] = readNumbers<2>(text);
    return {width, height};
}

Rect toRect(std::string_view text) {
    auto [x, y, width, height] = readNumbers<4>(text);
    return {x, y, width, height};
}

Color3 toColor(std::string_view text) {
    // 16744448 is 0xFF8000 and gives 255, 128, 0; bits above the lowest 24 are dropped.
    auto value = uint32_t(toInteger(text, 0));
    return {uint8_t(value >> 16), uint8_t(value >> 8), uint8_t(value)};
}

uint32_t toUnsigned(double value) {
    // The negated test also catches not-a-number, for which > is false.
    if (!(value > 0)) return 0;
    // The cap comes first because converting a double beyond the range is undefined.
    return value >= 4294967295.0 ? 4294967295u : uint32_t(value);
}

}  // namespace eng
