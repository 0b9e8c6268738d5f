/*
 * Wraps the system's calls for files and folders and unpacks archives. uncompress first weighs the
 * size that the archive states, then takes its entries in order. unpackEntry checks the name of
 * each and makes folders, while copyEntry writes files by way of a FileReplacement. The first
 * failure ends the unpacking, and the archive is removed only after the last entry.
 */
#include "utils/FileUtil.h"

#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <vector>

#include "core/Log.h"
#include "files/FileReplacement.h"
#include "files/Files.h"
#include "files/ZipReader.h"
#include "utils/Cipher.h"

bool FileUtil::access(const std::string& path, int mode) {
    return ::access(path.c_str(), mode) == 0;
}

bool FileUtil::mkdir(const std::string& path) {
    constexpr mode_t kMode = 0755;
    // Other threads share the process's mask, so the mode is set afterwards.
    if (::mkdir(path.c_str(), kMode) == 0) return ::chmod(path.c_str(), kMode) == 0;
    // The call above also fails when the path exists. A folder that is already there counts as
    // success, a file of that name does not.
    struct stat status;
    return ::stat(path.c_str(), &status) == 0 && S_ISDIR(status.st_mode);
}

bool FileUtil::builddir(std::string path) {
    std::replace(path.begin(), path.end(), '\\', '/');
    // The search starts at 1 to pass over the slash of the root. "/a/b/c.txt" makes "/a" and
    // "/a/b"; what follows the last slash is not made.
    for (size_t slash = path.find('/', 1); slash != path.npos; slash = path.find('/', slash + 1)) {
        std::string folder = path.substr(0, slash);
        // A doubled slash, as in "a//b", yields "a/" as well, which is skipped because "a" has
        // been dealt with.
        if (!folder.ends_with('/') && !access(folder) && !mkdir(folder)) return false;
    }
    return true;
}

bool FileUtil::rename(const std::string& from, const std::string& to) {
    return std::rename(from.c_str(), to.c_str()) == 0;
}

bool FileUtil::remove(const std::string& path) {
    return std::remove(path.c_str()) == 0;
}

bool FileUtil::removeDirectory(const std::string& path) {
    struct stat status;
    // A link is removed itself, never what it points to.
    if (::lstat(path.c_str(), &status) != 0) return false;
    if (!S_ISDIR(status.st_mode)) return remove(path);

    std::error_code error;
    std::vector<std::string> names;
    // The names are collected before anything is deleted, as it is unspecified whether a listing
    // under way notices deletions. Sorting gives a fixed order.
    for (std::filesystem::directory_iterator at(path, error), end; !error && at != end; at.increment(error))
        names.push_back(at->path().filename());
    std::sort(names.begin(), names.end());
    for (auto& name : names)
        if (!removeDirectory(path + "/" + name)) return false;
    return remove(path);
}

std::string FileUtil::filehash_md5str(FILE* file, char* buffer, size_t size, double* read, double* total) {
    std::fseek(file, 0, SEEK_END);
    if (total) *total = double(std::ftell(file));
    std::rewind(file);
    if (read) *read = 0;
    Md5 digest;
    // The buffer's size must be above 0, or the loop ends at once and the digest is that of no
    // data.
    while (size_t count = std::fread(buffer, 1, size, file)) {
        digest.add({buffer, count});
        if (read) *read += double(count);
    }
    return digest.finish();
}

bool FileUtil::staysInFolder(std::string path) {
    std::replace(path.begin(), path.end(), '\\', '/');
    // With slashes around it, one search finds ".." at the start, in the middle and at the end:
    // "a/.." becomes "/a/../". A name like "a..b" passes. An empty path becomes "//" and is
    // refused.
    const std::string parts = "/" + path + "/";
    return !path.starts_with('/') && path.find('\0') == path.npos && parts.find("/../") == parts.npos &&
           !parts.ends_with("//") && !parts.ends_with("/./");
}

namespace {

bool copyEntry(eng::ZipReader& zip, const std::string& target) {
    // The target changes only with the commit, so leaving early keeps an older file as it was.
    eng::FileReplacement file(target);
    if (!file.open()) {
        eng::log("can not open destination file %s", target.c_str());
        return false;
    }
    eng::log("zipfile writepath %s", target.c_str());
    uint8_t buffer[8192];
    int count = 0;
    while (!file.hasFailed() && (count = zip.read(buffer)) > 0) file.append({buffer, size_t(count)});
    if (count < 0) {
        eng::log("can not read zip file %s, error code is %d", zip.entryName().c_str(), count);
        return false;
    }
    if (file.commit()) return true;
    eng::log("can not write destination file %s", target.c_str());
    return false;
}

bool unpackEntry(eng::ZipReader& zip, const std::string& folder) {
    const std::string& name = zip.entryName();
    if (name.empty()) {
        eng::log("can not read file info");
        return false;
    }
    const bool isFolder = name.ends_with('/');
    // A folder's closing slash is taken off first, since staysInFolder refuses an empty last part:
    // "img/" is checked as "img". An entry named just "/" becomes empty and is refused.
    if (!FileUtil::staysInFolder(name.substr(0, name.size() - isFolder))) {
        eng::log("file %s would leave its folder", name.c_str());
        return false;
    }
    std::string target = folder + name;
    // The target still has its closing slash, which makes builddir create the last folder too.
    if (isFolder) {
        if (FileUtil::builddir(target)) return true;
        eng::log("can not create directory %s", target.c_str());
        return false;
    }
    if (!zip.openEntry()) {
        eng::log("can not open file %s", name.c_str());
        return false;
    }
    bool copied = copyEntry(zip, target);
    zip.closeEntry();
    return copied;
}

/// By what the archive says of itself; an entry that turns out larger is damaged.
bool isInProportion(const eng::ZipReader& zip, const std::string& path) {
    // An archive may grow to 100 times its size, or to 64 MiB if that is more: 10 KiB may become
    // 64 MiB, 1 MiB may become 100 MiB. The free space limits both.
    constexpr uint64_t kAlwaysFine = 64 << 20, kMostGrowth = 100;
    std::error_code error;
    const uint64_t packed = std::filesystem::file_size(path, error);
    const uint64_t room = std::filesystem::space(path, error).available;
    return !error && zip.unpackedSize() <= std::min(room, std::max(kAlwaysFine, kMostGrowth * packed));
}

}  // namespace

bool FileUtil::uncompress(const std::string& folder, const std::string& archive,
                          const std::atomic<bool>* cancelled) {
    std::string path = folder + archive;
    {
        // The reader lives only in this block, so it is gone before the archive is removed.
        eng::ZipReader zip;
        if (!zip.open(path)) {
            eng::log("can not open downloaded zip file %s", path.c_str());
            return false;
        }
        int count = zip.entryCount();
        if (count < 0) {
            eng::log("can not read file global info of %s", path.c_str());
            return false;
        }
        if (!isInProportion(zip, path)) {
            eng::log("%s would grow to %llu bytes", path.c_str(), (unsigned long long)zip.unpackedSize());
            return false;
        }
        eng::log("start uncompressing");
        for (int i = 0; i < count; ++i) {
            // The flag is looked at between entries, so a file that was begun is still finished.
            if ((cancelled && *cancelled) || !unpackEntry(zip, folder)) return false;
            // Moves on only between entries: three of them take two calls.
            if (i + 1 < count && !zip.next()) {
                eng::log("can not read next file");
                return false;
            }
        }
    }
    eng::log("end uncompressing and remove zip file: %s", path.c_str());
    // An archive that can't be removed does not turn the unpacking into a failure.
    remove(path);
    return true;
}

void FileUtil::checkLogFileSize() {
    constexpr uintmax_t kLargest = 9'999'999;
    std::string path = eng::Files::shared().writablePath() + "__kesu";
    std::error_code error;
    uintmax_t size = std::filesystem::file_size(path, error);
    // For a missing log the size is the largest number of its type, so the error has to be checked
    // as well.
    if (!error && size > kLargest) remove(path);
}
