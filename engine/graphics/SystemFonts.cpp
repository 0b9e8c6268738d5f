#include "graphics/SystemFonts.h"

#ifdef __ANDROID__
#include <algorithm>
#include <cctype>
#include <filesystem>
#include <vector>
#else
#include <fontconfig/fontconfig.h>

#include <memory>
#endif

namespace eng {

#ifdef __ANDROID__

namespace {

/// The letters and digits of a name, small: "Noto Sans" and "NotoSans-Regular.ttf" begin alike.
std::string plain(const std::string& name) {
    std::string result;
    for (char c : name)
        if (std::isalnum(static_cast<unsigned char>(c))) result += char(std::tolower(c));
    return result;
}

const std::vector<std::string>& fontFiles() {
    static const auto files = [] {
        std::vector<std::string> found;
        std::error_code error;
        for (const auto& entry : std::filesystem::directory_iterator("/system/fonts", error))
            found.push_back(entry.path().string());
        std::sort(found.begin(), found.end());
        return found;
    }();
    return files;
}

/// The first file whose name begins so, the upright regular cut before others.
SystemFont fileNamed(const std::string& start) {
    const std::string* best = nullptr;
    for (const std::string& file : fontFiles()) {
        std::string name = plain(std::filesystem::path(file).stem().string());
        if (name.rfind(start, 0) != 0) continue;
        if (name == start || name == start + "regular") return {file};
        if (!best) best = &file;
    }
    return best ? SystemFont{*best} : SystemFont{};
}

}  // namespace

SystemFont findSystemFont(const std::string& family) {
    if (std::string name = plain(family); !name.empty())
        if (SystemFont font = fileNamed(name); !font.path.empty()) return font;
    for (const char* name : {"roboto", "droidsans", "notosans"})
        if (SystemFont font = fileNamed(name); !font.path.empty()) return font;
    return fontFiles().empty() ? SystemFont{} : SystemFont{fontFiles().front()};
}

SystemFont findSystemFontWith(char32_t) {
    for (const char* name : {"notosanssc", "notosanshans", "notosanscjk", "droidsansfallback"}) {
        SystemFont font = fileNamed(name);
        if (font.path.empty()) continue;
        // The collection's faces are Japanese, Korean and then simplified Chinese.
        if (font.path.ends_with(".ttc")) font.index = 2;
        return font;
    }
    return {};
}

#else

namespace {

/// Of all texts that name no font of their own, so that they look alike on every machine.
constexpr const char* kDefaultFamily = "Lato";

/// Fontconfig's memory is given back when the process ends.
struct Session {
    ~Session() { FcFini(); }
};

SystemFont match(const std::string& family, const FcCharSet* characters) {
    static Session session;
    std::unique_ptr<FcPattern, void (*)(FcPattern*)> pattern(FcPatternCreate(), FcPatternDestroy);
    for (const char* name : {family.c_str(), kDefaultFamily})
        if (*name) FcPatternAddString(pattern.get(), FC_FAMILY, reinterpret_cast<const FcChar8*>(name));
    if (characters) FcPatternAddCharSet(pattern.get(), FC_CHARSET, characters);
    FcPatternAddBool(pattern.get(), FC_SCALABLE, FcTrue);
    FcConfigSubstitute(nullptr, pattern.get(), FcMatchPattern);
    FcDefaultSubstitute(pattern.get());
    FcResult result;
    std::unique_ptr<FcPattern, void (*)(FcPattern*)> found(FcFontMatch(nullptr, pattern.get(), &result),
                                                           FcPatternDestroy);
    FcChar8* file = nullptr;
    SystemFont font;
    if (!found || FcPatternGetString(found.get(), FC_FILE, 0, &file) != FcResultMatch) return font;
    font.path = reinterpret_cast<const char*>(file);
    FcPatternGetInteger(found.get(), FC_INDEX, 0, &font.index);
    return font;
}

}  // namespace

SystemFont findSystemFont(const std::string& family) {
    // Both stand for any plain font, and each machine has another one in their place.
    return match(family == "Helvetica" || family == "Arial" ? "" : family, nullptr);
}

SystemFont findSystemFontWith(char32_t character) {
    std::unique_ptr<FcCharSet, void (*)(FcCharSet*)> characters(FcCharSetCreate(), FcCharSetDestroy);
    FcCharSetAddChar(characters.get(), character);
    return match("sans-serif", characters.get());
}

#endif

}  // namespace eng
