#include "Canvas.h"

#include <png.h>

#include <algorithm>
#include <climits>
#include <cmath>
#include <cstdio>
#include <cstdlib>

// It uses the types of <cstdio> without including it.
#include <jpeglib.h>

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

/// 0 to 1, the same for the same corner.
float cornerNoise(int x, int y, unsigned seed) {
    unsigned bits = (unsigned(x) * 0x9E3779B1u) ^ (unsigned(y) * 0x85EBCA77u) ^ (seed * 0xC2B2AE3Du);
    bits = (bits ^ (bits >> 15)) * 0x2C1B3C6Du;
    bits = (bits ^ (bits >> 12)) * 0x297A2D39u;
    return float((bits ^ (bits >> 15)) & 0xffff) / 65535;
}

/// Waves of random height, about as long as the unit.
class Noise {
public:
    float at(float x, float y, unsigned seed) {
        int column = below(x), line = below(y);
        // Neighbours mostly lie between the same corners.
        if (column != m_column || line != m_line) {
            m_column = column;
            m_line = line;
            for (int i = 0; i < 4; ++i) m_corners[i] = cornerNoise(column + i % 2, line + i / 2, seed);
        }
        float right = eased(x - float(column)), down = eased(y - float(line));
        float upper = m_corners[0] + right * (m_corners[1] - m_corners[0]);
        float lower = m_corners[2] + right * (m_corners[3] - m_corners[2]);
        return upper + down * (lower - upper);
    }

private:
    static int below(float number) { return int(number) - (number < float(int(number))); }
    static float eased(float part) { return part * part * (3 - 2 * part); }

    int m_column = INT_MIN, m_line = INT_MIN;
    float m_corners[4] = {};
};

/// Tells how much of each pixel the patches cover.
class PatchCover {
public:
    PatchCover(const Patches& patches, int width, int height)
        : m_patches(patches),
          m_middle(float(width) / 2),
          m_room(std::max(1.f, float(height) - patches.horizon)) {}

    float at(float x, float y) {
        if (m_patches.span <= 0) return 1;
        float clear = 1;
        if (m_patches.horizon >= 0) {
            float away = m_room / std::max(1.f, y - m_patches.horizon);
            x = (x - m_middle) * away;
            y = m_room * away;
            // What is finer than a pixel would flicker.
            clear = std::min(1.f, m_patches.span / (2 * away * away));
        }
        x /= m_patches.span;
        y *= m_patches.flat / m_patches.span;
        float sum = 0, share = 0.5f, size = 1;
        for (unsigned i = 0; i < std::size(m_waves); ++i, share /= 2, size *= 2)
            sum += share * m_waves[i].at(x * size, y * size, m_patches.seed + (1u << i));
        float limit = 0.47f + (0.5f - m_patches.share) * 0.6f, soft = std::max(0.01f, m_patches.soft);
        float cover = std::clamp((sum - limit) / soft + 0.5f, 0.f, 1.f);
        return m_patches.share + clear * (cover * cover * (3 - 2 * cover) - m_patches.share);
    }

private:
    const Patches& m_patches;
    float m_middle, m_room;
    Noise m_waves[4];
};

uint8_t toByte(float part) {
    return uint8_t(std::clamp(part, 0.f, 1.f) * 255 + 0.5f);
}

}  // namespace

bool isInside(const std::vector<Point>& outline, Point place) {
    return !outline.empty() && distance(outline, place.x, place.y) < 0;
}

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
    PatchCover patches(shape.patches, m_width, m_height);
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
            for (; cover > 0 && x < end; ++x) {
                Pixel color = paint.at((float(x) + 0.5f - left) / width, (float(y) + 0.5f - top) / height);
                float part = patches.at(float(x), float(y));
                if (part > 0) blend(x, y, color * (cover * part));
            }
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

void Canvas::veil(Pixel color) {
    for (Pixel& p : m_pixels) p = p * (1 - color.a) + color * p.a;
}

void Canvas::roughen() {
    constexpr float kSteps = 15;
    auto fraction = [](float number) { return number - std::floor(number); };
    for (int y = 0; y < m_height; ++y)
        for (int x = 0; x < m_width; ++x) {
            Pixel& p = at(x, y);
            // Evenly mixed, so that no spots form.
            float grain = fraction(52.9829f * fraction(0.06711f * float(x) + 0.00584f * float(y))) - 0.5f;
            if (p.a > 0) p = p * (std::clamp(p.a + grain / kSteps, 0.f, 1.f) / p.a);
        }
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

std::vector<uint8_t> Canvas::toBytes() const {
    constexpr size_t kLarge = 300'000;
    bool isPhoto =
        m_pixels.size() > kLarge && std::ranges::all_of(m_pixels, [](Pixel p) { return p.a > 0.999f; });
    return isPhoto ? toJpeg() : toPng();
}

std::vector<uint8_t> Canvas::toJpeg() const {
    constexpr int kQuality = 90;
    jpeg_compress_struct info{};
    jpeg_error_mgr errors{};
    info.err = jpeg_std_error(&errors);
    jpeg_create_compress(&info);
    unsigned char* bytes = nullptr;
    unsigned long size = 0;
    jpeg_mem_dest(&info, &bytes, &size);
    info.image_width = JDIMENSION(m_width);
    info.image_height = JDIMENSION(m_height);
    info.input_components = 3;
    info.in_color_space = JCS_RGB;
    jpeg_set_defaults(&info);
    jpeg_set_quality(&info, kQuality, TRUE);
    jpeg_start_compress(&info, TRUE);
    std::vector<uint8_t> row(size_t(m_width) * 3);
    for (int y = 0; y < m_height; ++y) {
        uint8_t* next = row.data();
        for (int x = 0; x < m_width; ++x) {
            Pixel p = get(x, y);
            for (float part : {p.r, p.g, p.b}) *next++ = toByte(part);
        }
        JSAMPROW line = row.data();
        jpeg_write_scanlines(&info, &line, 1);
    }
    jpeg_finish_compress(&info);
    std::vector<uint8_t> result(bytes, bytes + size);
    jpeg_destroy_compress(&info);
    std::free(bytes);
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
