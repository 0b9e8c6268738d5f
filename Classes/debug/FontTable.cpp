/*
 * Lists a font's characters as decimal code, tab and UTF-8 character, such as 65 and A, and does
 * nothing without a font or an existing font file.
 */
#include "debug/FontTable.h"

#include "core/Format.h"
#include "core/Text.h"
#include "files/Files.h"
#include "graphics/BitmapFont.h"

void saveFntStringMappingTable(const eng::BitmapFont* font, const std::string& fontFile) {
    eng::Files& files = eng::Files::shared();
    if (!font || fontFile.empty() || !files.exists(fontFile)) return;
    std::string table;
    for (char32_t character : font->characters())
        table +=
            eng::format("%d\t%s\r\n", uint32_t(character), eng::toUtf8(std::u32string_view(&character, 1)));
    // The ending is added, not exchanged: a.fnt gives a.fnt.txt.
    files.writeFile(files.fullPath(fontFile) + ".txt", table);
}
