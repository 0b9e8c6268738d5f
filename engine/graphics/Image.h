#pragma once

#include <span>
#include <string>
#include <vector>

#include "core/Ref.h"

namespace eng {

/// A picture in memory: RGBA, 8 bits each, rows from the top. Pictures may be read on every thread.
class Image : public Object {
public:
    /// Reads PNG, JPEG or TIFF, whichever the bytes are. A damaged picture, or one larger than any texture,
    /// is refused with a log line that names it.
    bool initWithData(std::span<const uint8_t> bytes, std::string_view name = "picture");
    bool initWithFile(std::string_view file);
    bool initWithPixels(int width, int height, std::vector<uint8_t> pixels, bool premultiplied);
    static Image* create(std::string_view file) { return eng::create<Image>(&Image::initWithFile, file); }

    int getWidth() const { return m_width; }
    int getHeight() const { return m_height; }
    const std::vector<uint8_t>& getPixels() const { return m_pixels; }
    bool hasAlpha() const { return m_hasAlpha; }
    /// Colours are multiplied with their alpha already; so they are after reading.
    bool isPremultiplied() const { return m_premultiplied; }

    std::vector<uint8_t> encodePng() const;
    /// Writes a PNG.
    bool saveToFile(const std::string& path) const;

protected:
    int m_width = 0, m_height = 0;
    std::vector<uint8_t> m_pixels;
    bool m_hasAlpha = false;
    bool m_premultiplied = false;
};

}  // namespace eng
