#pragma once

#include <functional>
#include <span>
#include <string_view>

#include "core/Geometry.h"
#include "core/Ref.h"

namespace eng {

class Image;
struct FontDefinition;

/// How the pixels of a texture are kept: the smaller formats halve or quarter its memory.
enum class PixelFormat { RGBA8888, RGBA4444, RGB565, A8 };

/// OpenGL's constants for how a texture is read between and beyond its pixels.
struct TextureParameters {
    unsigned minFilter = 0x2601, magFilter = 0x2601, wrapS = 0x812F, wrapT = 0x812F;
    bool operator==(const TextureParameters&) const = default;
};

/// A picture in the graphics memory.
class Texture : public Object {
public:
    /// The format that new textures get.
    static PixelFormat getDefaultFormat();
    static void setDefaultFormat(PixelFormat format);

    Texture();
    ~Texture() override;

    bool initWithImage(Image* image);
    /// False for a text without any extent.
    bool initWithText(std::string_view text, const FontDefinition& font);
    /// Pixels are RGBA, rows from the top; none leave the texture blank, to be drawn into.
    bool initWithPixels(std::span<const uint8_t> rgba, int width, int height, PixelFormat format);

    unsigned getName() const { return m_name; }
    int getPixelsWide() const { return m_width; }
    int getPixelsHigh() const { return m_height; }
    /// In design points.
    Size getContentSize() const;
    Size getContentSizeInPixels() const { return {float(m_width), float(m_height)}; }
    /// A part given in design points as a part of the sides, which are 1 long. Rotated parts lie on their
    /// side.
    Rect toUnits(const Rect& points, bool rotated = false) const;
    /// Texture coordinates of the picture's far corner.
    float getMaxS() const { return 1; }
    float getMaxT() const { return 1; }
    PixelFormat getPixelFormat() const { return m_format; }
    size_t getByteCount() const;
    bool hasPremultipliedAlpha() const { return m_premultiplied; }

    const TextureParameters& getParameters() const { return m_parameters; }
    void setParameters(const TextureParameters& parameters);
    /// Blends neighbouring pixels, as at first.
    void setAntialiased() { setFilter(0x2601); }
    /// Takes the nearest pixel.
    void setAliased() { setFilter(0x2600); }

    /// Gives the picture again after the context was lost. At first that is the picture the texture was made
    /// of, which is kept in memory until there is another source.
    using Source = std::function<Ref<Image>()>;
    void setSource(Source source) { m_source = std::move(source); }
    static void restoreAll();

private:
    void setFilter(unsigned filter);
    void dispose();
    bool upload(std::span<const uint8_t> rgba, int width, int height);

    unsigned m_name = 0;
    int m_width = 0, m_height = 0;
    PixelFormat m_format = PixelFormat::RGBA8888;
    bool m_premultiplied = false;
    TextureParameters m_parameters;
    Source m_source;
};

/// Sets the default format and puts the former one back at the end of the scope:
/// `PixelFormatScope format(PixelFormat::A8);`.
class PixelFormatScope {
public:
    explicit PixelFormatScope(PixelFormat format) : m_former(Texture::getDefaultFormat()) {
        Texture::setDefaultFormat(format);
    }
    ~PixelFormatScope() { Texture::setDefaultFormat(m_former); }
    PixelFormatScope(const PixelFormatScope&) = delete;
    PixelFormatScope& operator=(const PixelFormatScope&) = delete;

private:
    PixelFormat m_former;
};

}  // namespace eng
