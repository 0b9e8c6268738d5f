/*
 * Walks a folder tree and writes an enciphered copy of the files whose extension has a key,
 * passing over the rest. A file is read whole, a table gets its line ends, and the result goes to
 * the same relative place under the target, with a suffix after the extension. The first failure
 * ends the walk; what was written before stays.
 */
#include "Encipher.h"

#include <filesystem>
#include <fstream>
#include <iterator>
#include <string_view>

#include "utils/Cipher.h"

namespace fs = std::filesystem;

namespace {

std::string_view keyFor(const fs::path& file) {
    fs::path kind = file.extension();
    if (kind == ".txt") return tableKey();
    if (kind == ".lua") return scriptKey();
    if (kind == ".ccbi") return layoutKey();
    return {};
}

std::string readFile(const fs::path& path) {
    std::ifstream file(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

/// The lines of a table end at carriage returns.
std::string withCarriageReturns(std::string text) {
    if (text.find('\r') != text.npos) return text;
    // Steps over the new '\r' and its '\n'; a step of one would find the same line feed again
    // without end.
    for (size_t at = 0; (at = text.find('\n', at)) != text.npos; at += 2) text.insert(at, 1, '\r');
    return text;
}

bool encipher(const fs::path& source, fs::path target, std::string_view key) {
    std::string plain = readFile(source);
    if (source.extension() == ".txt") plain = withCarriageReturns(std::move(plain));
    std::error_code error;
    // The error is not looked at: without the folder the file does not open, and the flush below
    // reports that.
    fs::create_directories(target.parent_path(), error);
    std::ofstream file(target += kEnciphered, std::ios::binary);
    file << EncodeAES(key, std::move(plain));
    return bool(file.flush());
}

}  // namespace

bool encipherFolder(const std::string& source, const std::string& target) {
    std::error_code error;
    fs::recursive_directory_iterator files(source, error);
    if (error) return false;
    for (const auto& entry : files) {
        std::string_view key = entry.is_regular_file() ? keyFor(entry.path()) : "";
        fs::path place = target / entry.path().lexically_relative(source);
        if (!key.empty() && !encipher(entry.path(), place, key)) return false;
    }
    return true;
}
