/*
 * Draws the text of an input field over the game's picture with nothing but scissored clears, so
 * the game's shaders, textures and buffers stay untouched. `rasterize` turns the text and a cursor
 * into a picture of ink amounts, which is kept between frames; `draw` remakes it when needed and
 * paints it shade by shade in runs of equal pixels. The scissor and clear colour it changes are
 * put back at the end.
 */
#include "TypedText.h"

#include <GLES2/gl2.h>
#include <fontconfig/fontconfig.h>
#include <ft2build.h>
#include FT_FREETYPE_H

#include <algorithm>
#include <array>

namespace {

constexpr int kShades = 4;
constexpr uint32_t kDot = 0x2022;

FT_Face openFace() {
    static FT_Library library;
    if (!library && FT_Init_FreeType(&library)) return nullptr;
    // Fontconfig answers with the nearest font it has when this one is not installed.
    FcPattern* wanted = FcNameParse(reinterpret_cast<const FcChar8*>("Lato"));
    FcConfigSubstitute(nullptr, wanted, FcMatchPattern);
    FcDefaultSubstitute(wanted);
    FcResult result;
    FcPattern* found = FcFontMatch(nullptr, wanted, &result);
    FcChar8* file = nullptr;
    FT_Face face = nullptr;
    if (found && FcPatternGetString(found, FC_FILE, 0, &file) == FcResultMatch)
        FT_New_Face(library, reinterpret_cast<const char*>(file), 0, &face);
    // The file name belongs to the found pattern, so the pattern may go only after the face has
    // been opened.
    if (found) FcPatternDestroy(found);
    FcPatternDestroy(wanted);
    return face;
}

/// The code points of a text in UTF-8.
std::vector<uint32_t> codePoints(const std::string& text) {
    std::vector<uint32_t> points;
    for (const unsigned char byte : text) {
        // A continuation byte adds its six bits to the point begun before it: C3 A9 gives 3, then
        // 3 << 6 | 0x29, which is 0xE9. One at the very start has nothing to join and becomes a
        // point of its own.
        if ((byte & 0xc0) == 0x80 && !points.empty())
            points.back() = points.back() << 6 | (byte & 0x3f);
        else
            points.push_back(byte < 0x80   ? byte
                             : byte < 0xe0 ? byte & 0x1f
                             : byte < 0xf0 ? byte & 0x0f
                                           : byte & 7);
    }
    return points;
}

/// What the game has set and is to find again.
struct KeptState {
    KeptState() {
        glGetIntegerv(GL_SCISSOR_BOX, box.data());
        glGetFloatv(GL_COLOR_CLEAR_VALUE, color.data());
        glEnable(GL_SCISSOR_TEST);
    }
    ~KeptState() {
        if (!wasOn) glDisable(GL_SCISSOR_TEST);
        glScissor(box[0], box[1], box[2], box[3]);
        glClearColor(color[0], color[1], color[2], color[3]);
    }

    // Set before the constructor's body runs, so it holds the state from before the test was
    // switched on.
    const GLboolean wasOn = glIsEnabled(GL_SCISSOR_TEST);
    std::array<GLint, 4> box{};
    std::array<GLfloat, 4> color{};
};

}  // namespace

void TypedText::rasterize(const std::string& text, const TextField& field) {
    static FT_Face face = openFace();
    m_text = text;
    m_height = std::max(field.fontSize * 3 / 2, 1);
    // Without a usable face the width stays 0: `draw` then paints nothing and tries again the next
    // time.
    m_width = 0;
    if (!face || FT_Set_Pixel_Sizes(face, 0, FT_UInt(std::max(field.fontSize, 1)))) return;

    std::vector<uint32_t> points = codePoints(text);
    if (field.isSecret) std::ranges::fill(points, kDot);
    auto load = [](uint32_t point) { return !FT_Load_Char(face, point, FT_LOAD_RENDER); };
    constexpr int kCursorRoom = 5, kCursorWidth = 2;
    // Advances come in 64ths of a pixel. Characters that fail to load are skipped here and in the
    // drawing pass alike, so the width fits what is drawn.
    for (uint32_t point : points)
        if (load(point)) m_width += int(face->glyph->advance.x >> 6);
    m_width += kCursorRoom;
    m_ink.assign(size_t(m_width * m_height), 0);
    // Glyphs may reach beyond the picture or into their neighbours: what lies outside is dropped,
    // and where two overlap the stronger ink stays.
    auto ink = [&](int x, int y, uint8_t amount) {
        if (x < 0 || x >= m_width || y < 0 || y >= m_height) return;
        uint8_t& pixel = m_ink[size_t(y * m_width + x)];
        pixel = std::max(pixel, amount);
    };

    int pen = 0;
    // Rows count downwards here. A font size of 20 gives a picture 30 high with the baseline at 22
    // and the cursor in rows 4 to 25.
    const int baseline = field.fontSize * 11 / 10;
    for (uint32_t point : points) {
        if (!load(point)) continue;
        const FT_GlyphSlot glyph = face->glyph;
        const FT_Bitmap& picture = glyph->bitmap;
        for (int y = 0; y < int(picture.rows); y++)
            for (int x = 0; x < int(picture.width); x++)
                ink(pen + glyph->bitmap_left + x, baseline - glyph->bitmap_top + y,
                    picture.buffer[y * picture.pitch + x]);
        pen += int(glyph->advance.x >> 6);
    }
    for (int y = field.fontSize / 5; y < field.fontSize * 13 / 10; y++)
        for (int x = 0; x < kCursorWidth; x++) ink(pen + 2 + x, y, 255);
}

void TypedText::draw(const std::string& text, const TextField& field, bool isChosen) {
    if (text != m_text || !m_width) rasterize(text, field);
    const KeptState kept;
    // The field is of one colour beneath the text.
    std::array<uint8_t, 4> ground{};
    // The ground is sampled near the field's right edge, at half its height. `top` counts upwards
    // from the bottom as OpenGL does, so going down means subtracting.
    glReadPixels(field.x + field.width - 2, field.top - field.height / 2, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE,
                 ground.data());
    // Of a long text the end is seen.
    const int hidden = std::max(m_width - field.width, 0), top = field.top - (field.height - m_height) / 2;
    // A chosen field is inverted: shade 0 is filled with the letter colour and full ink takes the
    // ground's. Otherwise shade 0 would be bare ground and is left out.
    for (int shade = isChosen ? 0 : 1; shade < kShades; shade++) {
        const float ink = float(shade) / (kShades - 1), share = isChosen ? 1 - ink : ink;
        auto mixed = [&](int channel) {
            const float letters = float(field.color >> (16 - 8 * channel) & 255);
            return (letters * share + float(ground[size_t(channel)]) * (1 - share)) / 255;
        };
        glClearColor(mixed(0), mixed(1), mixed(2), 1);
        for (int y = 0; y < m_height; y++) {
            // Ink of 0 to 63 is shade 0, 64 to 127 shade 1, and so on up to 3 from 192.
            auto isShade = [&](int x) { return m_ink[size_t(y * m_width + x)] * kShades / 256 == shade; };
            for (int x = hidden; x < m_width; x++) {
                // One clear covers a whole run of this shade. The pixel that ends a run has
                // another shade, so the loop's own step may pass over it.
                const int start = x;
                while (x < m_width && isShade(x)) x++;
                if (x == start) continue;
                glScissor(field.x + start - hidden, top - y - 1, x - start, 1);
                glClear(GL_COLOR_BUFFER_BIT);
            }
        }
    }
}
