/*
 * Parses bitmap fonts from text files and keeps each loaded one in a map under its path. load asks
 * the map first; otherwise initWithFile cuts the text into lines, and readLine puts their values
 * into the glyphs, kernings, line height or texture. glyph and kerning then only look things up.
 * The map holds its references until purge.
 */
#include "graphics/BitmapFont.h"

#include <map>
#include <string>

#include "core/Log.h"
#include "core/Text.h"
#include "files/Files.h"
#include "graphics/TextureCache.h"

namespace eng {

namespace {

std::map<std::string, Ref<BitmapFont>, std::less<>>& fonts() {
    // Live as long as the process.
    static auto& fonts = *new std::map<std::string, Ref<BitmapFont>, std::less<>>;
    return fonts;
}

/// The value after " name=", without its quotes.
std::string_view field(std::string_view line, std::string_view name) {
    // The name must follow a blank and be followed by '='. In "char id=65 xoffset=3 x=2" the
    // search for "x" passes over "xoffset", as 'o' comes next, and gives "2".
    for (size_t at = line.find(name); at != line.npos; at = line.find(name, at + 1)) {
        size_t start = at + name.size();
        if (at == 0 || !isBlank(line[at - 1]) || start >= line.size() || line[start] != '=') continue;
        bool quoted = ++start < line.size() && line[start] == '"';
        if (quoted) ++start;
        // Without a closing character the count is huge, and substr stops at the line's end.
        return line.substr(start, line.find_first_of(quoted ? "\"" : " \t\r", start) - start);
    }
    return {};
}

// The order of the pair matters: 65 and 86 give another key than 86 and 65.
uint64_t pairKey(char32_t first, char32_t second) {
    return uint64_t(first) << 32 | second;
}

}  // namespace

BitmapFont* BitmapFont::load(std::string_view file) {
    auto known = fonts().find(file);
    if (known != fonts().end()) return known->second;
    auto font = Ref<BitmapFont>::adopt(new BitmapFont);
    // A font that fails is not stored, so the next load reads the file again.
    if (!font->initWithFile(file)) return nullptr;
    return fonts()[std::string(file)] = font;
}

void BitmapFont::purge() {
    fonts().clear();
}

bool BitmapFont::initWithFile(std::string_view file) {
    std::string text = Files::shared().readText(file);
    if (text.empty()) return false;
    // Without a slash rfind gives npos, and npos + 1 is 0, so the folder is empty.
    std::string_view folder = file.substr(0, file.rfind('/') + 1);
    for (std::string_view rest = text; !rest.empty();) {
        size_t end = std::min(rest.find('\n'), rest.size());
        readLine(rest.substr(0, end), folder);
        rest.remove_prefix(std::min(end + 1, rest.size()));
    }
    if (m_texture && !m_glyphs.empty()) return true;
    logError("%.*s is no bitmap font", int(file.size()), file.data());
    return false;
}

void BitmapFont::readLine(std::string_view line, std::string_view folder) {
    auto number = [&](std::string_view name) { return float(toInteger(field(line, name))); };
    auto character = [&](std::string_view name) { return char32_t(toInteger(field(line, name))); };
    // The blank in the prefix keeps a "chars " line from being read as a character.
    if (line.starts_with("char ")) {
        char32_t id = character("id");
        Glyph glyph{{number("x"), number("y"), number("width"), number("height")},
                    {number("xoffset"), number("yoffset")},
                    number("xadvance")};
        // A repeated id replaces the glyph but is listed once.
        if (m_glyphs.insert_or_assign(id, glyph).second) m_characters.push_back(id);
    } else if (line.starts_with("common ")) {
        m_lineHeight = number("lineHeight");
    } else if (line.starts_with("page ") && !m_texture) {
        m_texture = TextureCache::shared().load(std::string(folder).append(field(line, "file")));
    } else if (line.starts_with("kerning ")) {
        m_kernings[pairKey(character("first"), character("second"))] = number("amount");
    }
}

const BitmapFont::Glyph* BitmapFont::glyph(char32_t character) const {
    auto found = m_glyphs.find(character);
    return found == m_glyphs.end() ? nullptr : &found->second;
}

float BitmapFont::kerning(char32_t first, char32_t second) const {
    if (m_kernings.empty()) return 0;
    auto found = m_kernings.find(pairKey(first, second));
    return found == m_kernings.end() ? 0 : found->second;
}

}  // namespace eng
