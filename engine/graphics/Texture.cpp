/*
 * Keeps pictures as OpenGL textures and can make them anew after the context is lost. The init
 * methods meet in upload, which checks the size, packs RGBA bytes into the texture's format and
 * hands them to GL. Every Texture object stands in one shared list from constructor to destructor,
 * and restoreAll walks that list, asking each source for its picture again. Binding and the size
 * limit come from the shared Renderer, so uploading needs it ready.
 */
#include "graphics/Texture.h"

#include <GLES2/gl2.h>

#include "core/Log.h"
#include "graphics/Font.h"
#include "graphics/Image.h"
#include "graphics/Renderer.h"

namespace eng {

namespace {

// Read by initWithImage at the moment of the call; textures made before keep their own format.
PixelFormat defaultFormat = PixelFormat::RGBA8888;

std::vector<Texture*>& living() {
    // Never freed, so a texture destroyed while the process exits still finds the list.
    static auto& textures = *new std::vector<Texture*>;
    return textures;
}

/// The pixels in a smaller format, one `Pixel` each.
template <class Pixel, class Convert>
std::vector<uint8_t> converted(std::span<const uint8_t> rgba, Convert convert) {
    std::vector<uint8_t> result(rgba.size() / 4 * sizeof(Pixel));
    auto* out = reinterpret_cast<Pixel*>(result.data());
    for (size_t i = 0; i + 3 < rgba.size(); i += 4) *out++ = Pixel(convert(&rgba[i]));
    return result;
}

struct GlFormat {
    GLenum format, type;
    GLint alignment;
};

// The alignment is the pixel size because rows are packed without gaps. An A8 row of 5 pixels is 5
// bytes; with an alignment of 4, GL would step 8 bytes to the next row.
GlFormat glFormat(PixelFormat format) {
    switch (format) {
        case PixelFormat::RGBA4444:
            return {GL_RGBA, GL_UNSIGNED_SHORT_4_4_4_4, 2};
        case PixelFormat::RGB565:
            return {GL_RGB, GL_UNSIGNED_SHORT_5_6_5, 2};
        case PixelFormat::A8:
            return {GL_ALPHA, GL_UNSIGNED_BYTE, 1};
        default:
            return {GL_RGBA, GL_UNSIGNED_BYTE, 4};
    }
}

// Keeps the top bits of each channel. Red 255, green 128, blue 0, alpha 255 becomes 0xF80F in
// RGBA4444 and 0xFC00 in RGB565, which drops alpha; A8 keeps alpha alone. RGBA8888 gives an empty
// result, as upload passes those bytes on directly.
std::vector<uint8_t> packed(std::span<const uint8_t> rgba, PixelFormat format) {
    switch (format) {
        case PixelFormat::RGBA4444:
            return converted<uint16_t>(rgba, [](const uint8_t* p) {
                return (p[0] >> 4) << 12 | (p[1] >> 4) << 8 | (p[2] >> 4) << 4 | p[3] >> 4;
            });
        case PixelFormat::RGB565:
            return converted<uint16_t>(
                rgba, [](const uint8_t* p) { return (p[0] >> 3) << 11 | (p[1] >> 2) << 5 | p[2] >> 3; });
        case PixelFormat::A8:
            return converted<uint8_t>(rgba, [](const uint8_t* p) { return p[3]; });
        default:
            return {};
    }
}

}  // namespace

PixelFormat Texture::getDefaultFormat() {
    return defaultFormat;
}

void Texture::setDefaultFormat(PixelFormat format) {
    defaultFormat = format;
}

Texture::Texture() {
    living().push_back(this);
}

Texture::~Texture() {
    dispose();
    std::erase(living(), this);
}

// Flushing and forgetting come before the deletion, because GL may give a deleted name to the next
// texture.
void Texture::dispose() {
    if (!m_name) return;
    Renderer::shared().flush();
    Renderer::shared().forgetTexture(m_name);
    glDeleteTextures(1, &m_name);
    m_name = 0;
}

bool Texture::initWithImage(Image* image) {
    if (!image || !initWithPixels(image->getPixels(), image->getWidth(), image->getHeight(), defaultFormat))
        return false;
    // Must follow initWithPixels, which sets the flag to true for any pixels.
    m_premultiplied = image->isPremultiplied();
    m_source = [kept = Ref<Image>(image)] { return kept; };
    return true;
}

bool Texture::initWithText(std::string_view text, const FontDefinition& font) {
    // Owns a copy of the text, since the view may end before the context is lost.
    auto draw = [text = std::string(text), font] { return drawText(text, font); };
    if (!initWithImage(draw())) return false;
    // Replaces the source set by initWithImage, so the drawn picture is not kept, only text and
    // font.
    setSource(draw);
    return true;
}

bool Texture::initWithPixels(std::span<const uint8_t> rgba, int width, int height, PixelFormat format) {
    m_format = format;
    m_premultiplied = true;
    return upload(rgba, width, height);
}

bool Texture::upload(std::span<const uint8_t> rgba, int width, int height) {
    const int limit = Renderer::shared().getMaxTextureSize();
    // Empty pixels pass, as they ask for a blank texture. A refusal leaves the size and the name
    // as they were.
    if (width <= 0 || height <= 0 || width > limit || height > limit ||
        (!rgba.empty() && rgba.size() < size_t(width) * size_t(height) * 4)) {
        logError("no texture of %d x %d pixels can be made", width, height);
        return false;
    }
    m_width = width;
    m_height = height;
    Renderer& renderer = Renderer::shared();
    if (!m_name) glGenTextures(1, &m_name);
    renderer.bindTexture(m_name);
    // setParameters skips values that are already set, so zeros go in first to force them out to a
    // new name. GL's default minifying filter wants mipmaps, and none are made here.
    TextureParameters parameters = m_parameters;
    m_parameters = {0, 0, 0, 0};
    setParameters(parameters);

    // Declared out here because data points into it until glTexImage2D has copied the pixels.
    std::vector<uint8_t> small;
    const void* data = rgba.empty() ? nullptr : rgba.data();
    if (data && m_format != PixelFormat::RGBA8888) {
        small = packed(rgba, m_format);
        data = small.data();
    }
    auto [kind, type, alignment] = glFormat(m_format);
    glPixelStorei(GL_UNPACK_ALIGNMENT, alignment);
    glTexImage2D(GL_TEXTURE_2D, 0, GLint(kind), width, height, 0, kind, type, data);
    return true;
}

// At a scale factor of 2, 512 pixels are 256 points.
Size Texture::getContentSize() const {
    return getContentSizeInPixels() * (1 / Renderer::shared().getContentScaleFactor());
}

// In a texture of 200 x 100 points, a rotated part at (50, 25) of 20 x 40 covers 40 x 20, which
// gives (0.25, 0.25) and 0.2 x 0.2.
Rect Texture::toUnits(const Rect& points, bool rotated) const {
    Size whole = getContentSize();
    if (whole.width <= 0 || whole.height <= 0) return {};
    Size size = rotated ? Size{points.size.height, points.size.width} : points.size;
    return {points.minX() / whole.width, points.minY() / whole.height, size.width / whole.width,
            size.height / whole.height};
}

size_t Texture::getByteCount() const {
    size_t pixelBytes = m_format == PixelFormat::RGBA8888 ? 4 : m_format == PixelFormat::A8 ? 1 : 2;
    return size_t(m_width) * size_t(m_height) * pixelBytes;
}

void Texture::setFilter(unsigned filter) {
    setParameters({filter, filter, m_parameters.wrapS, m_parameters.wrapT});
}

void Texture::setParameters(const TextureParameters& parameters) {
    if (parameters == m_parameters) return;
    m_parameters = parameters;
    // Without a name the values are only remembered; upload sends them later.
    if (!m_name) return;
    Renderer::shared().bindTexture(m_name);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GLint(parameters.minFilter));
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GLint(parameters.magFilter));
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GLint(parameters.wrapS));
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GLint(parameters.wrapT));
}

void Texture::restoreAll() {
    for (Texture* texture : living()) {
        // A width of 0 means that no upload has succeeded yet.
        if (!texture->m_width) continue;
        // The old name belongs to the lost context and may be another texture's by now. One that was made
        // while there was no context has none.
        texture->m_name = 0;
        // Each picture goes before the next one comes: all of them together are a lot of memory.
        ReleasePool pool;
        // Without a picture the texture still gets storage of its old size, but blank.
        Ref<Image> image = texture->m_source ? texture->m_source() : nullptr;
        if (image)
            texture->upload(image->getPixels(), image->getWidth(), image->getHeight());
        else
            texture->upload({}, texture->m_width, texture->m_height);
    }
}

}  // namespace eng
