/*
 * Resolves names against the search paths, and reads or replaces whole files. The other methods
 * look names up through find, which remembers its hits in m_found; setting the root or the search
 * paths clears them through forgetPlaces. m_mutex guards the paths, the hits and the notice flag,
 * but is not held while contents are read. Writers take m_writeMutex instead, so a slow write does
 * not hold up a search.
 */
#include "files/Files.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <cstring>
#include <filesystem>
#include <utility>

#include "core/Log.h"
#include "files/FileReplacement.h"

namespace eng {

namespace {

// Nothing the game reads whole comes near this.
constexpr off_t kLargestFile = 512 << 20;

// Closes the file on each way out of readWhole. A copy would close the same descriptor twice.
class ReadOnlyFile {
public:
    explicit ReadOnlyFile(const std::string& path) : m_id(open(path.c_str(), O_RDONLY | O_CLOEXEC)) {}
    ~ReadOnlyFile() {
        if (isOpen()) close(m_id);
    }
    ReadOnlyFile(const ReadOnlyFile&) = delete;
    ReadOnlyFile& operator=(const ReadOnlyFile&) = delete;
    bool isOpen() const { return m_id >= 0; }
    int id() const { return m_id; }

private:
    int m_id;
};

bool isFile(const std::string& path) {
    struct stat status;
    return stat(path.c_str(), &status) == 0 && !S_ISDIR(status.st_mode);
}

// The result ends in "/", so that names can be appended directly. An empty folder stands for the
// current one.
std::string absoluteFolder(std::string_view folder) {
    std::error_code error;
    std::string path = std::filesystem::absolute(folder.empty() ? "." : folder, error).lexically_normal();
    if (!path.ends_with('/')) path += '/';
    return path;
}

}  // namespace

Files& Files::shared() {
    // Never destroyed: worker threads may still read while the process ends.
    static Files* files = new Files;
    return *files;
}

// m_root is declared before m_writable, so it already has its value when it is copied here.
Files::Files() : m_root(absoluteFolder("")), m_writable(m_root) {}

void Files::setResourceRoot(std::string_view folder) {
    std::lock_guard lock(m_mutex);
    m_root = absoluteFolder(folder);
    forgetPlaces();
}

std::string Files::getResourceRoot() const {
    std::lock_guard lock(m_mutex);
    return m_root;
}

std::vector<std::string> Files::getSearchPaths() const {
    std::lock_guard lock(m_mutex);
    return m_searchPaths;
}

void Files::setSearchPaths(std::vector<std::string> paths) {
    std::lock_guard lock(m_mutex);
    m_searchPaths = std::move(paths);
    forgetPlaces();
}

void Files::addSearchPath(std::string path) {
    std::lock_guard lock(m_mutex);
    // The new folder is searched last and cannot go before a remembered place, so nothing has to
    // be forgotten.
    m_searchPaths.push_back(std::move(path));
}

void Files::purgePathCache() {
    std::lock_guard lock(m_mutex);
    forgetPlaces();
}

// The caller holds m_mutex. The generation is atomic because getGeneration reads it without the
// lock.
void Files::forgetPlaces() {
    m_found.clear();
    ++m_generation;
}

std::string Files::find(std::string_view name) const {
    if (name.empty()) return {};
    if (name.front() == '/') return isFile(std::string(name)) ? std::string(name) : std::string();

    std::lock_guard lock(m_mutex);
    if (auto found = m_found.find(name); found != m_found.end()) {
        // The file may have been deleted since it was found; then the folders are searched again.
        if (isFile(found->second)) return found->second;
        m_found.erase(found);
    }
    // With root "/app/", folder "hd" and name "a.png" this tries "/app/hd/a.png"; the empty folder
    // gives "/app/a.png". Misses are not remembered, so a file that appears later is found.
    for (auto& folder : m_searchPaths) {
        std::string path = folder.starts_with('/') ? folder : m_root + folder;
        if (!path.ends_with('/')) path += '/';
        path += name;
        if (isFile(path)) return m_found.emplace(name, path).first->second;
    }
    return {};
}

std::string Files::fullPath(std::string_view name) const {
    if (name.starts_with('/')) return std::string(name);
    std::string path = find(name);
    return path.empty() ? std::string(name) : path;
}

bool Files::exists(std::string_view name) const {
    return !find(name).empty();
}

template <class Bytes>
Bytes Files::readWhole(std::string_view name) const {
    std::string path = find(name);
    ReadOnlyFile file(path);
    if (!file.isOpen()) {
        std::lock_guard lock(m_mutex);
        if (m_missingNotice) log("file not found: %.*s", int(name.size()), name.data());
        return {};
    }
    struct stat status;
    // Asks the open descriptor and not the path, so that the answer belongs to the very file that
    // is read, even if another takes its place meanwhile.
    if (fstat(file.id(), &status) != 0 || !S_ISREG(status.st_mode) || status.st_size > kLargestFile) {
        logError("file cannot be read whole: %s", path.c_str());
        return {};
    }
    Bytes bytes(size_t(status.st_size), 0);
    size_t filled = 0;
    while (filled < bytes.size()) {
        ssize_t count = ::read(file.id(), bytes.data() + filled, bytes.size() - filled);
        if (count < 0 && errno == EINTR) continue;
        // A count of 0 means that the file has become shorter since fstat. The partial content is
        // then dropped below.
        if (count <= 0) break;
        filled += size_t(count);
    }
    if (filled < bytes.size()) {
        logError("file cannot be read to its end: %s", path.c_str());
        return {};
    }
    return bytes;
}

std::vector<uint8_t> Files::read(std::string_view name) const {
    return readWhole<std::vector<uint8_t>>(name);
}

std::string Files::readText(std::string_view name) const {
    return readWhole<std::string>(name);
}

void Files::setMissingNotice(bool on) {
    std::lock_guard lock(m_mutex);
    m_missingNotice = on;
}

std::string Files::writablePath() const {
    std::lock_guard lock(m_mutex);
    return m_writable;
}

void Files::setWritablePath(std::string_view folder) {
    std::string path = absoluteFolder(folder);
    std::error_code error;
    std::filesystem::create_directories(path, error);
    if (error) logError("cannot make folder %s: %s", path.c_str(), error.message().c_str());
    std::lock_guard lock(m_mutex);
    m_writable = std::move(path);
}

bool Files::writeFile(const std::string& path, std::span<const uint8_t> bytes) {
    // Two writers of the same path would share one draft, since both use the standard suffix.
    std::lock_guard lock(m_writeMutex);
    FileReplacement file(path);
    if (file.open() && file.append(bytes) && file.commit()) return true;
    // Runs while `file` still exists, so its destructor cannot change errno first.
    logError("cannot write %s: %s", path.c_str(), std::strerror(errno));
    return false;
}

bool Files::writeFile(const std::string& path, std::string_view text) {
    return writeFile(path, {reinterpret_cast<const uint8_t*>(text.data()), text.size()});
}

}  // namespace eng
