#include "Canvas.h"

#include <png.h>

#include <algorithm>
#include <cmath>

using eng::Point;

namespace {

/// How far a place lies outside the outline; negative inside.
float distance(const std::vector<Point>& outline, float x, float y) {
    float nearest = INFINITY;
    bool inside = false;
    const Point* a = &outline.back();
    for (const Point& b : outline) {
        float edgeX = b.x - a->x, edgeY = b.y - a->y, wayX = x - a->x, wayY = y - a->y;
        float length = edgeX * edgeX + edgeY * edgeY;
        float along = length > 0 ? std::clamp((wayX * edgeX + wayY * edgeY) / length, 0.f, 1.f) : 0;
        float offX = wayX - edgeX * along, offY = wayY - edgeY * along;
        nearest = std::min(nearest, offX * offX + offY * offY);
        if ((a->y > y) != (b.y > y) && wayX < edgeX * wayY / edgeY) inside = !inside;
        a = &b;
    }
    return inside ? -std::sqrt(nearest) : std::sqrt(nearest);
}

/// The weight of a pixel at a distance: a cubic curve that keeps edges crisp.
float weight(float distance) {
    float d = std::abs(distance);
    return d < 1 ? (1.5f * d - 2.5f) * d * d + 1 : d < 2 ? ((2.5f - 0.5f * d) * d - 4) * d + 2 : 0;
}

/// Scales the rows and makes columns of them; done twice, it scales the picture.
Canvas scaledAndTurned(const Canvas& source, float scale) {
    Canvas result(source.height(), std::max(1, int(std::lround(float(source.width()) * scale))));
    float reach = std::max(1.f, 1 / scale);
    for (int to = 0; to < result.height(); ++to) {
        float middle = (float(to) + 0.5f) / scale - 0.5f;
        for (int from = int(std::ceil(middle - 2 * reach)); float(from) <= middle + 2 * reach; ++from) {
            float part = weight((float(from) - middle) / reach) / reach;
            for (int row = 0; row < source.height(); ++row)
                result.at(row, to) = result.at(row, to) + source.get(from, row) * part;
        }
    }
    return result;
}

uint8_t toByte(float part) {
    return uint8_t(std::clamp(part, 0.f, 1.f) * 255 + 0.5f);
}

}  // namespace

Pixel Paint::at(float x, float y) const {
    if (colors.size() == 1) return colors[0];
    float along = way == Way::Down ? y : way == Way::Right ? x : 2 * std::hypot(x - 0.5f, y - 0.5f);
    float place = std::clamp(along, 0.f, 1.f) * float(colors.size() - 1);
    size_t first = std::min(size_t(place), colors.size() - 2);
    float part = place - float(first);
    return colors[first] * (1 - part) + colors[first + 1] * part;
}

void Canvas::draw(const Shape& shape, const Paint& paint) {
    if (shape.points.empty()) return;
    auto [west, east] = std::ranges::minmax(shape.points, {}, &Point::x);
    auto [north, south] = std::ranges::minmax(shape.points, {}, &Point::y);
    float left = west.x - shape.radius, width = std::max(1.f, east.x + shape.radius - left);
    float top = north.y - shape.radius, height = std::max(1.f, south.y + shape.radius - top);
    float fade = std::max(1.f, shape.blur), margin = shape.stroke / 2 + fade;

    int endX = std::min(m_width, int(left + width + margin) + 1);
    int endY = std::min(m_height, int(top + height + margin) + 1);
    for (int y = std::max(0, int(top - margin)); y < endY; ++y) {
        for (int x = std::max(0, int(left - margin)); x < endX;) {
            float outside = distance(shape.points, float(x) + 0.5f, float(y) + 0.5f) - shape.radius;
            if (shape.stroke > 0) outside = std::abs(outside) - shape.stroke / 2;
            float cover = std::clamp(0.5f - outside / fade, 0.f, 1.f);
            if (shape.blur > 0) cover *= cover * (3 - 2 * cover);
            // Nothing changes until the edge is reached.
            int end = std::min(endX, x + std::max(1, int(std::abs(outside) - fade / 2)));
            for (; cover > 0 && x < end; ++x)
                blend(x, y,
                      paint.at((float(x) + 0.5f - left) / width, (float(y) + 0.5f - top) / height) * cover);
            x = end;
        }
    }
}

void Canvas::draw(const Canvas& other, int left, int top) {
    for (int y = std::max(0, top); y < std::min(m_height, top + other.m_height); ++y)
        for (int x = std::max(0, left); x < std::min(m_width, left + other.m_width); ++x)
            blend(x, y, other.get(x - left, y - top));
}

void Canvas::drawBelow(const std::vector<float>& heights, float bottom, const Paint& paint) {
    float top = std::ranges::min(heights);
    for (int y = std::max(0, int(top)); y < m_height; ++y) {
        Pixel color = paint.at(0.5f, (float(y) - top) / std::max(1.f, bottom - top));
        for (int x = 0; x < m_width; ++x)
            blend(x, y, color * std::clamp((float(y) + 1 - heights[size_t(x)]) / 1.5f, 0.f, 1.f));
    }
}

void Canvas::repaint(const Paint& paint) {
    for (int y = 0; y < m_height; ++y)
        for (int x = 0; x < m_width; ++x)
            at(x, y) = paint.at(float(x) / float(m_width), float(y) / float(m_height)) * at(x, y).a;
}

void Canvas::multiply(Pixel color) {
    for (Pixel& p : m_pixels) p = {p.r * color.r, p.g * color.g, p.b * color.b, p.a * color.a};
}

void Canvas::makeGrey() {
    for (Pixel& p : m_pixels) p.r = p.g = p.b = 0.3f * p.r + 0.59f * p.g + 0.11f * p.b;
}

void Canvas::mirror() {
    for (int y = 0; y < m_height; ++y) std::reverse(&at(0, y), &at(0, y) + m_width);
}

Canvas Canvas::scaled(float scale) const {
    Canvas result = scaledAndTurned(scaledAndTurned(*this, scale), scale);
    // The curve overshoots at edges.
    for (Pixel& p : result.m_pixels) {
        float a = std::clamp(p.a, 0.f, 1.f);
        p = {std::clamp(p.r, 0.f, a), std::clamp(p.g, 0.f, a), std::clamp(p.b, 0.f, a), a};
    }
    return result;
}

Canvas Canvas::grown(float distance) const {
    Canvas result(m_width, m_height);
    int reach = int(std::ceil(distance));
    for (int dy = -reach; dy <= reach; ++dy) {
        for (int dx = -reach; dx <= reach; ++dx) {
            float part = std::min(1.f, distance + 1 - std::hypot(float(dx), float(dy)));
            for (int y = 0; y < m_height && part > 0; ++y)
                for (int x = 0; x < m_width; ++x)
                    result.at(x, y).a = std::max(result.at(x, y).a, get(x + dx, y + dy).a * part);
        }
    }
    return result;
}

std::vector<uint8_t> Canvas::toPng() const {
    std::pmr::vector<uint8_t> plain(m_pixels.size() * 4);
    uint8_t* next = plain.data();
    for (Pixel p : m_pixels) {
        float undo = p.a > 0 ? 1 / p.a : 0;
        for (float part : {p.r * undo, p.g * undo, p.b * undo, p.a}) *next++ = toByte(part);
    }
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    png.width = png_uint_32(m_width);
    png.height = png_uint_32(m_height);
    png.format = PNG_FORMAT_RGBA;
    png.flags = PNG_IMAGE_FLAG_FAST;
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(png);
    std::pmr::vector<uint8_t> bytes(size);
    if (!png_image_write_to_memory(&png, bytes.data(), &size, 0, plain.data(), 0, nullptr)) size = 0;
    return {bytes.data(), bytes.data() + size};
}
