/*
 * Lays out text and draws it into an image with FreeType. layOut finds the font, breaks the text
 * into lines and fixes the picture's size; measureText stops there, while drawText goes on to
 * stamp the letters into coverage masks and to paint shadow, outline and letters over each other.
 * Fonts keeps opened faces, glyph measures and letter masks for later calls, until purgeFonts. A
 * Face has one pixel size at a time, so setSize has to come before its measures are read or its
 * glyphs drawn.
 */
#include "graphics/Font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_STROKER_H
#include FT_TRUETYPE_TABLES_H

#include <algorithm>
#include <cmath>
#include <map>
#include <memory>
#include <numeric>
#include <tuple>
#include <vector>

#include "core/Log.h"
#include "core/Text.h"
#include "files/Files.h"
#include "graphics/Image.h"
#include "graphics/LineBreak.h"
#include "graphics/Renderer.h"
#include "graphics/SystemFonts.h"

namespace eng {

namespace {

constexpr float kMaxFontSize = 512;
// Several screens full of text: what lies below is cut off.
constexpr int kMaxTextPixels = 16 << 20;
constexpr size_t kMaxTextCharacters = 8000;
constexpr size_t kMaxCachedBytes = 4 << 20;
// Letters of the largest size take less. The outlines of a damaged font reach anywhere.
constexpr FT_Pos kMaxGlyphPixels = 4 << 20;

/// One channel of a picture: how much of each pixel is covered.
struct Mask {
    // left counts from the pen to the first column, top from the base line up to the first row.
    // Pixels lie row by row without gaps, so (x, y) is at y * width + x.
    int left = 0, top = 0, width = 0, height = 0;
    std::vector<uint8_t> pixels;
};

struct Face;

// The face may be another than the wanted one, and index has a meaning only in that face.
struct Glyph {
    Face* face;
    unsigned index;
    float advance;
    /// How far its ink reaches, which may be beyond the next letter's start.
    float reach;
};

struct Face {
    FT_Face face = nullptr;
    // FreeType reads a font in memory without copying it, so these bytes must live as long as the
    // face.
    std::vector<uint8_t> bytes;
    int size = 0;
    ~Face() {
        if (face) FT_Done_Face(face);
    }

    void setSize(int pixels) {
        if (pixels == size) return;
        size = pixels;
        FT_Set_Pixel_Sizes(face, 0, FT_UInt(pixels));
    }
    /// Above the base line. Some fonts count no accents in their ascender, but all have room for them here.
    float ascent() const {
        auto limits = static_cast<const TT_OS2*>(FT_Get_Sfnt_Table(face, FT_SFNT_OS2));
        const FT_Size_Metrics& metrics = face->size->metrics;
        // The OS/2 value is in font units; y_scale turns it into 64ths of a pixel. The factor of
        // 96 limits it to one and a half times the size: at size 20 to 30 pixels. A font without
        // that table has only its ascender.
        FT_Pos highest = limits ? FT_MulFix(limits->usWinAscent, metrics.y_scale) : 0;
        highest = std::min(highest, FT_Pos(metrics.y_ppem) * 96);
        return std::ceil(float(std::max(metrics.ascender, highest)) / 64);
    }
    unsigned indexOf(char32_t character) const { return FT_Get_Char_Index(face, character); }
    Glyph glyph(char32_t character) {
        unsigned index = indexOf(character);
        if (FT_Load_Glyph(face, index, FT_LOAD_TARGET_LIGHT)) return {this, index, 0, 0};
        const FT_Glyph_Metrics& metrics = face->glyph->metrics;
        return {this, index, float(face->glyph->advance.x) / 64,
                float(metrics.horiBearingX + metrics.width) / 64};
    }
    Mask draw(unsigned index, int stroke) const;
};

/// The glyph's picture; with a stroke (in 64ths of a pixel) that of the letter and its outline.
Mask Face::draw(unsigned index, int stroke) const {
    Mask mask;
    FT_Glyph glyph = nullptr;
    // On failure the mask stays empty, and stamp draws nothing of it.
    if (FT_Load_Glyph(face, index, FT_LOAD_TARGET_LIGHT) || FT_Get_Glyph(face->glyph, &glyph)) return mask;
    FT_Stroker stroker = nullptr;
    if (stroke > 0 && !FT_Stroker_New(face->glyph->library, &stroker)) {
        FT_Stroker_Set(stroker, stroke, FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
        // The outer border replaces the glyph, so that the filled shape covers the letter as well
        // as its outline.
        FT_Glyph_StrokeBorder(&glyph, stroker, 0, 1);
        FT_Stroker_Done(stroker);
    }
    FT_BBox box;
    FT_Glyph_Get_CBox(glyph, FT_GLYPH_BBOX_PIXELS, &box);
    // The box is checked before rendering, which would allocate a picture of that size.
    const bool isSound = (box.xMax - box.xMin) * (box.yMax - box.yMin) <= kMaxGlyphPixels;
    if (isSound && !FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, 1)) {
        const auto* picture = reinterpret_cast<FT_BitmapGlyph>(glyph);
        const FT_Bitmap& bitmap = picture->bitmap;
        if (bitmap.pixel_mode == FT_PIXEL_MODE_GRAY) {
            mask = {picture->left, picture->top, int(bitmap.width), int(bitmap.rows), {}};
            for (unsigned row = 0; row < bitmap.rows; ++row) {
                // A row in memory may be longer than the picture's width, so rows are copied one
                // at a time.
                const uint8_t* start = bitmap.buffer + ptrdiff_t(row) * bitmap.pitch;
                mask.pixels.insert(mask.pixels.end(), start, start + bitmap.width);
            }
        }
    }
    FT_Done_Glyph(glyph);
    return mask;
}

/// The opened fonts and what was drawn with them.
class Fonts {
public:
    static Fonts& shared() {
        static Fonts fonts;
        return fonts;
    }
    ~Fonts() {
        // The faces must go before the library, which would free them itself and leave Face's
        // destructor to do it again.
        clear();
        if (m_library) FT_Done_FreeType(m_library);
    }

    Face* face(const std::string& name) {
        auto known = m_byName.find(name);
        if (known != m_byName.end()) return known->second;
        Face* face = nullptr;
        if (!name.empty() && Files::shared().exists(name)) face = openFile(name);
        if (!face) face = openSystem(findSystemFont(name));
        if (!face && !name.empty()) face = this->face("");
        if (!face) logError("there is no font for \"%s\"", name.c_str());
        // Null is stored too, so a missing font is searched for and logged once until clear.
        return m_byName[name] = face;
    }

    /// The glyph in the wanted face, or in the first other font that has it.
    Glyph glyph(Face& face, int size, char32_t character) {
        const GlyphKey key{&face, size, character};
        auto known = m_glyphs.find(key);
        if (known != m_glyphs.end()) return known->second;
        Face* holder = &face;
        // Index 0 means that the face lacks the character. If no other font has it either, the
        // wanted face gives its picture for missing characters.
        if (!face.indexOf(character))
            if (Face* other = faceWith(character)) holder = other;
        holder->setSize(size);
        return m_glyphs[key] = holder->glyph(character);
    }

    const Mask& mask(const Glyph& glyph, int size, int stroke) {
        const MaskKey key{glyph.face, size, glyph.index, stroke};
        auto known = m_masks.find(key);
        if (known != m_masks.end()) return known->second;
        // Emptied before the new mask goes in, so the returned reference is valid, but only until
        // a later call empties the cache again.
        if (m_maskBytes > kMaxCachedBytes) {
            m_masks.clear();
            m_maskBytes = 0;
        }
        glyph.face->setSize(size);
        const Mask& mask = m_masks[key] = glyph.face->draw(glyph.index, stroke);
        m_maskBytes += mask.pixels.size() + sizeof mask;
        return mask;
    }

    // The other containers hold pointers to the faces in m_faces, so all are emptied together. A
    // Glyph or Layout from before must not be used afterwards.
    void clear() {
        m_masks.clear();
        m_maskBytes = 0;
        m_glyphs.clear();
        m_holders.clear();
        m_byName.clear();
        m_system.clear();
        m_faces.clear();
    }

private:
    using GlyphKey = std::tuple<Face*, int, char32_t>;
    using MaskKey = std::tuple<Face*, int, unsigned, int>;

    FT_Library library() {
        if (!m_library) FT_Init_FreeType(&m_library);
        return m_library;
    }

    Face* openFile(const std::string& name) {
        auto face = std::make_unique<Face>();
        face->bytes = Files::shared().read(name);
        if (FT_New_Memory_Face(library(), face->bytes.data(), FT_Long(face->bytes.size()), 0, &face->face)) {
            logError("%s is no font that can be read", name.c_str());
            return nullptr;
        }
        return keep(std::move(face));
    }

    Face* openSystem(const SystemFont& font) {
        if (font.path.empty()) return nullptr;
        // One file can hold several fonts, told apart by index. Different names that lead to the
        // same one share its Face.
        auto key = std::make_pair(font.path, font.index);
        auto known = m_system.find(key);
        if (known != m_system.end()) return known->second;
        auto face = std::make_unique<Face>();
        if (FT_New_Face(library(), font.path.c_str(), font.index, &face->face)) return nullptr;
        return m_system[key] = keep(std::move(face));
    }

    Face* keep(std::unique_ptr<Face> face) {
        // The vector may move its pointers when it grows, but not the faces, whose addresses serve
        // as keys.
        m_faces.push_back(std::move(face));
        return m_faces.back().get();
    }

    Face* faceWith(char32_t character) {
        for (Face* face : m_holders)
            if (face->indexOf(character)) return face;
        Face* face = openSystem(findSystemFontWith(character));
        if (!face || !face->indexOf(character)) return nullptr;
        // A font is added only when no earlier holder had the character, so none is listed twice.
        m_holders.push_back(face);
        return face;
    }

    FT_Library m_library = nullptr;
    std::vector<std::unique_ptr<Face>> m_faces;
    std::map<std::string, Face*> m_byName;
    std::map<std::pair<std::string, int>, Face*> m_system;
    /// Fonts that stood in for others before.
    std::vector<Face*> m_holders;
    std::map<GlyphKey, Glyph> m_glyphs;
    std::map<MaskKey, Mask> m_masks;
    size_t m_maskBytes = 0;
};

// --- lines ---

struct Line {
    std::vector<std::pair<Glyph, float>> glyphs;
    float width = 0;
};

struct Layout {
    std::vector<Line> lines;
    int fontSize = 0, stroke = 0;
    float lineHeight = 0, ascent = 0;
    /// Room beside and above the letters, on both sides, for their outline and shadow.
    int marginX = 0, marginY = 0;
    int width = 0, height = 0;
};

Glyph glyphOf(Face& face, int size, char32_t character) {
    if (character != '\t') return Fonts::shared().glyph(face, size, character);
    Glyph blanks = Fonts::shared().glyph(face, size, ' ');
    // A tab is as wide as four blanks; this is a copy, so the cached glyph keeps its width.
    blanks.advance *= 4;
    return blanks;
}

// Without text there are no lines, and only a given size counts. Lines take their height and
// ascent from the wanted font, even where letters come from others.
Layout layOut(std::string_view text, const FontDefinition& font) {
    Layout layout;
    // Also for a size that is no number.
    layout.fontSize = int(std::fmin(std::fmax(font.fontSize, 1.0f), kMaxFontSize));
    if (font.strokeEnabled) layout.stroke = int(std::clamp(font.strokeSize, 0.0f, 64.0f) * 64);
    // Rounded up to whole pixels: a stroke of 1.5 is 96 64ths, and (96 + 63) / 64 gives 2.
    layout.marginX = layout.marginY = (layout.stroke + 63) / 64;
    if (font.shadowEnabled) {
        auto room = [&](float offset) {
            return int(std::min(1024.0f, std::ceil(std::abs(offset) + std::max(0.0f, font.shadowBlur))));
        };
        layout.marginX += room(font.shadowOffset.width);
        layout.marginY += room(font.shadowOffset.height);
    }
    Face* face = text.empty() ? nullptr : Fonts::shared().face(font.fontName);
    if (face) {
        face->setSize(layout.fontSize);
        const FT_Size_Metrics& metrics = face->face->size->metrics;
        layout.ascent = face->ascent();
        // The fonts' own height is rounded, and may lack the lowest row.
        layout.lineHeight = std::max(std::ceil(float(metrics.height) / 64),
                                     layout.ascent + std::ceil(float(-metrics.descender) / 64));
        auto glyph = [&](char32_t character) { return glyphOf(*face, layout.fontSize, character); };
        auto addLine = [&](std::u32string_view characters) {
            Line& line = layout.lines.emplace_back();
            float place = 0;
            for (char32_t character : characters) {
                if (character < ' ' && character != '\t') continue;
                const Glyph& letter = line.glyphs.emplace_back(glyph(character), place).first;
                // Blanks at the end neither widen the text nor shift it.
                if (!isSpace(character)) line.width = place + std::max(letter.advance, letter.reach);
                place += letter.advance;
            }
        };
        breakText(
            toUtf32(cutCharacters(text, kMaxTextCharacters)),
            font.dimensions.width - float(2 * layout.marginX),
            [&](char32_t character) { return glyph(character).advance; }, addLine);
    }

    float width = 0;
    for (const Line& line : layout.lines) width = std::max(width, line.width);
    float height = float(layout.lines.size()) * layout.lineHeight;
    auto side = [&](float given, float needed, int margin) {
        // A given length already includes the margins. Otherwise 57.3 with a margin of 2 becomes
        // 58 + 4 = 62.
        float length = given > 0 ? given : needed > 0 ? std::ceil(needed) + float(2 * margin) : 0;
        return int(std::min(length, float(Renderer::shared().getMaxTextureSize())));
    };
    layout.width = side(font.dimensions.width, width, layout.marginX);
    layout.height = side(font.dimensions.height, height, layout.marginY);
    // A width of 4,096 leaves at most 4,096 rows; the 1 prevents a division by zero.
    layout.height = std::min(layout.height, kMaxTextPixels / std::max(layout.width, 1));
    return layout;
}

// --- pixels ---

/// Adds a glyph's mask to the text's; overlapping letters do not darken each other.
void stamp(Mask& target, const Mask& glyph, int x, int y) {
    // Cuts the glyph to the target: at x = -3 it starts with column 3, and at x = 95 in a width of
    // 100 only five columns are used.
    int firstColumn = std::max(0, -x), lastColumn = std::min(glyph.width, target.width - x);
    int firstRow = std::max(0, -y), lastRow = std::min(glyph.height, target.height - y);
    for (int row = firstRow; row < lastRow; ++row) {
        const uint8_t* in = &glyph.pixels[size_t(row * glyph.width)];
        uint8_t* out = &target.pixels[size_t((y + row) * target.width)];
        for (int column = firstColumn; column < lastColumn; ++column)
            out[x + column] = std::max(out[x + column], in[column]);
    }
}

Mask drawMask(const Layout& layout, const FontDefinition& font, int stroke) {
    Mask mask{0, 0, layout.width, layout.height, std::vector<uint8_t>(size_t(layout.width * layout.height))};
    float free = float(layout.height) - float(layout.lines.size()) * layout.lineHeight;
    // Lines of 40 in a height of 100 leave 60 free, so top is 30 when centred. free is negative
    // when the lines do not fit, and stamp cuts off what lies outside.
    float top = font.verticalAlignment == VerticalTextAlignment::Top      ? float(layout.marginY)
                : font.verticalAlignment == VerticalTextAlignment::Center ? free / 2
                                                                          : free - float(layout.marginY);
    for (const Line& line : layout.lines) {
        float rest = float(layout.width) - line.width;
        float left = font.alignment == TextAlignment::Left     ? float(layout.marginX)
                     : font.alignment == TextAlignment::Center ? rest / 2
                                                               : rest - float(layout.marginX);
        int baseline = int(std::floor(top + layout.ascent));
        for (const auto& [glyph, place] : line.glyphs) {
            const Mask& letter = Fonts::shared().mask(glyph, layout.fontSize, stroke);
            // letter.top counts upwards from the base line and rows count downwards: a base line
            // at 40 and a top of 15 give row 25.
            stamp(mask, letter, int(std::lround(left + place)) + letter.left, baseline - letter.top);
        }
        top += layout.lineHeight;
    }
    return mask;
}

/// Averages each row, or column, over a window; three passes come close to a soft lens.
void blur(Mask& mask, float radius) {
    int reach = int(std::lround(std::clamp(radius, 0.0f, 32.0f) / 2));
    if (reach == 0) return;
    // The added 1 keeps full cover full: for a window of 5, share is 13,108, and 1,275 * 13,108 >>
    // 16 is 255, where 13,107 would give 254.
    const int window = 2 * reach + 1, share = (1 << 16) / window + 1;
    std::vector<uint8_t> line;
    auto pass = [&](uint8_t* start, int count, int step) {
        // Nothing is covered beyond both ends.
        line.assign(size_t(count + window), 0);
        for (int i = 0; i < count; ++i) line[size_t(reach + i)] = start[i * step];
        // The window slides over a copy, as start is overwritten. Adding the value that enters and
        // taking off the one that leaves keeps the work per pixel the same for every radius.
        int sum = std::accumulate(line.begin(), line.begin() + window, 0);
        for (int i = 0; i < count; ++i) {
            start[i * step] = uint8_t(sum * share >> 16);
            sum += line[size_t(i + window)] - line[size_t(i)];
        }
    };
    for (int times = 0; times < 3; ++times) {
        for (int row = 0; row < mask.height; ++row)
            pass(&mask.pixels[size_t(row * mask.width)], mask.width, 1);
        for (int column = 0; column < mask.width; ++column)
            pass(&mask.pixels[size_t(column)], mask.height, mask.width);
    }
}

/// Lays a colour over premultiplied pixels where the mask covers them, moved to the right and down.
void paint(std::vector<uint8_t>& pixels, const Mask& mask, Color3 color, float opacity, int right, int down) {
    const int parts[] = {color.r, color.g, color.b, 255};
    const int strength = int(std::clamp(opacity, 0.0f, 1.0f) * 255);
    // The limits keep y - down inside the mask: for a height of 10 and down = 3, rows 3 to 9 take
    // their cover from rows 0 to 6.
    for (int y = std::max(0, down); y < std::min(mask.height, mask.height + down); ++y) {
        for (int x = std::max(0, right); x < std::min(mask.width, mask.width + right); ++x) {
            int cover = mask.pixels[size_t((y - down) * mask.width + x - right)] * strength / 255;
            if (cover == 0) continue;
            // Alpha goes through the same formula with 255 as its colour, and 127 rounds to the
            // nearest: a cover of 128 over an empty pixel gives alpha 128 and turns a red of 200
            // into 100.
            uint8_t* pixel = &pixels[size_t(y * mask.width + x) * 4];
            for (int i = 0; i < 4; ++i)
                pixel[i] = uint8_t((parts[i] * cover + pixel[i] * (255 - cover) + 127) / 255);
        }
    }
}

}  // namespace

// Uses the same layOut as drawText, so the size is that of the picture, without drawing it.
Size measureText(std::string_view text, const FontDefinition& font) {
    Layout layout = layOut(text, font);
    return {float(layout.width), float(layout.height)};
}

Ref<Image> drawText(std::string_view text, const FontDefinition& font) {
    Layout layout = layOut(text, font);
    if (layout.width <= 0 || layout.height <= 0) return nullptr;
    std::vector<uint8_t> pixels(size_t(layout.width) * size_t(layout.height) * 4);
    Mask letters = drawMask(layout, font, 0);
    Mask outline = layout.stroke > 0 ? drawMask(layout, font, layout.stroke) : Mask{};
    if (font.shadowEnabled) {
        // A copy, so that blurring leaves the sharp mask for the outline or letters.
        Mask shadow = layout.stroke > 0 ? outline : letters;
        blur(shadow, font.shadowBlur);
        // A positive offset height moves the shadow up, as rows count downwards.
        paint(pixels, shadow, font.shadowColor, font.shadowOpacity, int(std::lround(font.shadowOffset.width)),
              -int(std::lround(font.shadowOffset.height)));
    }
    if (layout.stroke > 0) paint(pixels, outline, font.strokeColor, 1, 0, 0);
    // Painted last, because the outline's mask covers the letters too.
    paint(pixels, letters, font.fillColor, 1, 0, 0);

    auto image = Ref<Image>::adopt(new Image);
    return image->initWithPixels(layout.width, layout.height, std::move(pixels), true) ? image : nullptr;
}

// The FreeType library stays open; the next text opens its fonts again.
void purgeFonts() {
    Fonts::shared().clear();
}

}  // namespace eng
