/*
 * Reads and replaces whole files and turns names into paths within a folder; failures come back as
 * none or false.
 */
#include "server/Storage.h"

#include <fstream>
#include <sstream>

namespace fs = std::filesystem;

std::optional<std::string> storage::read(const fs::path& file) {
    std::error_code error;
    std::ifstream stream(file, std::ios::binary);
    if (!stream || !fs::is_regular_file(file, error)) return {};
    std::ostringstream content;
    content << stream.rdbuf();
    return content.str();
}

bool storage::replace(const fs::path& file, std::string_view content) {
    std::error_code error;
    fs::create_directories(file.parent_path(), error);
    const fs::path draft = file.string() + ".new";
    std::ofstream stream(draft, std::ios::binary);
    stream << content;
    stream.close();
    // Buffered bytes may fail as late as in close, so the draft takes the file's place only after
    // it.
    if (stream) fs::rename(draft, file, error);
    return stream && !error;
}

std::optional<fs::path> storage::inside(const fs::path& folder, std::string_view name) {
    const fs::path path = fs::path(name).lexically_normal();
    // "a/../b" has become "b" and passes; "a/../../b" has become "../b" and is refused.
    if (path.empty() || path.is_absolute() || *path.begin() == ".." || name.find('\0') != name.npos)
        return {};
    return folder / path;
}
