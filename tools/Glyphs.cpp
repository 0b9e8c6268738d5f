/*
 * Draws emoji and lines of text with FreeType, in fonts that fontconfig finds by name. Both
 * drawing functions lock the one shared Fonts, open a face, set its size and copy its glyph
 * bitmaps into canvases. A face has one current size and one glyph slot that each load overwrites,
 * so the lock must last until the slot has been read.
 */
#include "Glyphs.h"

#include <fontconfig/fontconfig.h>
#include <freetype/freetype.h>

#include <map>
#include <memory>
#include <mutex>

#include "core/Text.h"

namespace {

constexpr char32_t kShowAsEmoji = 0xFE0F;

/// The fonts that were opened. Whoever uses one holds the mutex.
class Fonts {
public:
    static Fonts& shared() {
        static Fonts fonts;
        return fonts;
    }
    ~Fonts() {
        FT_Done_FreeType(m_library);
        FcConfigDestroy(m_installed);
    }

    FT_Face open(const std::string& name) {
        // The entry is made with a null face before the search, so a font that could not be opened
        // stays null and is not looked for again.
        auto [known, isNew] = m_faces.try_emplace(name);
        if (!isNew) return known->second;
        Pattern wanted(FcNameParse(reinterpret_cast<const FcChar8*>(name.c_str())), FcPatternDestroy);
        if (!wanted) return nullptr;
        FcConfigSubstitute(m_installed, wanted.get(), FcMatchPattern);
        FcDefaultSubstitute(wanted.get());
        FcResult result;
        // When the named font is not installed, fontconfig gives the nearest one instead of
        // failing.
        Pattern found(FcFontMatch(m_installed, wanted.get(), &result), FcPatternDestroy);
        // The string belongs to `found`, which must live until the face is opened.
        FcChar8* file = nullptr;
        if (found && FcPatternGetString(found.get(), FC_FILE, 0, &file) == FcResultMatch)
            FT_New_Face(m_library, reinterpret_cast<const char*>(file), 0, &known->second);
        return known->second;
    }

    std::mutex mutex;

private:
    using Pattern = std::unique_ptr<FcPattern, void (*)(FcPattern*)>;
    Fonts() { FT_Init_FreeType(&m_library); }

    FcConfig* m_installed = FcInitLoadConfigAndFonts();
    FT_Library m_library = nullptr;
    std::map<std::string, FT_Face> m_faces;
};

bool load(FT_Face face, char32_t character, FT_Int32 flags) {
    // Index 0 means that the font lacks the character; FT_Load_Glyph returns 0 on success.
    FT_UInt glyph = FT_Get_Char_Index(face, character);
    return glyph && !FT_Load_Glyph(face, glyph, flags);
}

Canvas toCanvas(const FT_Bitmap& bitmap) {
    Canvas canvas(int(bitmap.width), int(bitmap.rows));
    for (int y = 0; y < canvas.height(); ++y) {
        const uint8_t* row = bitmap.buffer + y * bitmap.pitch;
        for (int x = 0; x < canvas.width(); ++x) {
            auto part = [&](int index) { return float(row[index]) / 255; };
            // FreeType's BGRA colours are already multiplied by the alpha, as Pixel wants them.
            // Otherwise a byte is coverage: 51 gives 0.2 in all four channels.
            canvas.at(x, y) = bitmap.pixel_mode == FT_PIXEL_MODE_BGRA
                                  ? Pixel{part(4 * x + 2), part(4 * x + 1), part(4 * x), part(4 * x + 3)}
                                  : Pixel{1, 1, 1, 1} * part(x);
        }
    }
    return canvas;
}

}  // namespace

std::optional<Canvas> drawColorGlyph(std::string_view emoji, float size) {
    std::u32string characters = eng::toUtf32(emoji);
    std::erase(characters, kShowAsEmoji);
    std::unique_lock lock(Fonts::shared().mutex);
    FT_Face face = Fonts::shared().open("Noto Color Emoji");
    // Index 0 picks the first of the font's fixed bitmap sizes; the scaling below brings the glyph
    // to `size`.
    if (characters.size() != 1 || !face || FT_Select_Size(face, 0) ||
        !load(face, characters[0], FT_LOAD_COLOR))
        return std::nullopt;
    Canvas glyph = toCanvas(face->glyph->bitmap);
    // The pixels are copied by now, so the scaling needs no lock.
    lock.unlock();
    if (glyph.height() == 0 || size < 1) return std::nullopt;
    return glyph.scaled(size / float(glyph.height()));
}

std::optional<Canvas> drawLetters(std::u32string_view text, const std::string& font, float size, int margin) {
    std::lock_guard lock(Fonts::shared().mutex);
    FT_Face face = Fonts::shared().open(font);
    if (!face || FT_Set_Pixel_Sizes(face, 0, FT_UInt(size))) return std::nullopt;
    auto pixels = [](FT_Pos length) { return int(length / 64); };

    int width = 0;
    // The first pass only measures, and finds a missing letter before the canvas is made. Both
    // passes use the same hinting and rounding, so the advances add up to the same width.
    for (char32_t character : text) {
        if (!load(face, character, FT_LOAD_TARGET_LIGHT)) return std::nullopt;
        width += pixels(face->glyph->advance.x);
    }
    const FT_Size_Metrics& line = face->size->metrics;
    // FreeType counts in 64ths of a pixel, and the descender is negative: 1216 and -320 make a
    // line (1216 + 320) / 64 = 24 pixels high.
    Canvas canvas(width + 2 * margin, pixels(line.ascender - line.descender) + 2 * margin);
    int x = margin;
    for (char32_t character : text) {
        load(face, character, FT_LOAD_TARGET_LIGHT | FT_LOAD_RENDER);
        FT_GlyphSlot glyph = face->glyph;
        // `bitmap_top` counts upwards from the baseline: with a margin of 2, an ascender of 19
        // pixels and a top of 14, the bitmap starts at row 7.
        canvas.draw(toCanvas(glyph->bitmap), x + glyph->bitmap_left,
                    margin + pixels(line.ascender) - glyph->bitmap_top);
        x += pixels(glyph->advance.x);
    }
    return canvas;
}
