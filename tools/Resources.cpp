#include "Resources.h"

#include <tinyxml2.h>

#include <filesystem>
#include <fstream>
#include <iterator>
#include <set>
#include <span>
#include <string_view>

#include "ArmatureWriter.h"
#include "LayoutCompiler.h"
#include "Shapes.h"
#include "Tables.h"
#include "core/Log.h"
#include "utils/Cipher.h"

namespace fs = std::filesystem;

namespace {

std::string readFile(const fs::path& path) {
    std::ifstream file(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

bool writeFile(const fs::path& path, std::string_view bytes) {
    std::ofstream file(path, std::ios::binary);
    file << bytes;
    return bool(file.flush());
}

bool writeFile(const fs::path& path, std::span<const uint8_t> bytes) {
    return !bytes.empty() && writeFile(path, {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
}

bool encipher(std::string plain, fs::path target, std::string_view key) {
    return writeFile(target += kEnciphered, EncodeAES(key, plain));
}

/// The lines of a table end at carriage returns.
std::string withCarriageReturns(std::string text) {
    if (text.find('\r') != text.npos) return text;
    for (size_t at = 0; (at = text.find('\n', at)) != text.npos; at += 2) text.insert(at, 1, '\r');
    return text;
}

bool makePictures(const tinyxml2::XMLElement* pictures, const fs::path& folder) {
    auto picture = pictures->FirstChildElement("picture");
    for (; picture; picture = picture->NextSiblingElement("picture")) {
        const char* name = picture->Attribute("name");
        if (!name || !writeFile(folder / (std::string(name) + ".png"), Canvas::of(picture).toPng()))
            return false;
    }
    return true;
}

bool makeOfXml(const std::string& text, const fs::path& source, const fs::path& target) {
    tinyxml2::XMLDocument document;
    document.Parse(text.data(), text.size());
    const tinyxml2::XMLElement* root = document.RootElement();
    std::string_view kind = root ? root->Name() : "";
    if (kind == "pictures") return makePictures(root, target.parent_path());
    if (kind == "skeleton") return writeFile(fs::path(target).replace_extension("png"), writeArmature(text));
    auto layout = compileLayout(text, source.string());
    return layout && encipher(std::move(*layout), fs::path(target).replace_extension("ccbi"), layoutKey());
}

bool makeJoined(const fs::path& folder, fs::path target) {
    std::set<fs::path> files(fs::directory_iterator(folder), {});
    files.erase(folder / "header.txt");
    files.insert(folder.string() + ".txt");
    std::vector<TablePiece> pieces;
    for (auto& file : files) pieces.push_back({file, readFile(file)});
    auto table = joinTable(readFile(folder / "header.txt"), pieces);
    return table && encipher(withCarriageReturns(*table), target += ".txt", tableKey());
}

bool make(const fs::path& source, const fs::path& target) {
    if (source.filename() == "header.txt") return makeJoined(source.parent_path(), target.parent_path());
    for (auto& table : {source.parent_path(), fs::path(source).replace_extension()})
        if (fs::exists(table / "header.txt")) return true;
    fs::path kind = source.extension();
    std::string content = readFile(source);
    if (kind == ".txt") return encipher(withCarriageReturns(std::move(content)), target, tableKey());
    if (kind == ".lua") return encipher(std::move(content), target, scriptKey());
    if (kind == ".xml") return makeOfXml(content, source, target);
    return writeFile(target, content);
}

}  // namespace

bool makeResources(const std::string& source, const std::string& target) {
    std::error_code error;
    fs::recursive_directory_iterator files(source, error);
    if (error) return false;
    for (const auto& entry : files) {
        if (!entry.is_regular_file()) continue;
        fs::path place = target / entry.path().lexically_relative(source);
        fs::create_directories(place.parent_path(), error);
        if (make(entry.path(), place)) continue;
        eng::logError("cannot be made a resource: %s", entry.path().c_str());
        return false;
    }
    return true;
}
