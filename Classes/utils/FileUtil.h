#pragma once

#include <atomic>
#include <cstdio>
#include <string>

/// Works on plain paths. Nothing here searches, retries or undoes a part of the work that was done.
class FileUtil {
public:
    /// `mode` holds the bits of the system's access test; 0 asks whether the path exists.
    static bool access(const std::string& path, int mode = 0);
    /// True when the folder is there afterwards.
    static bool mkdir(const std::string& path);
    /// Makes the folders up to the last slash.
    static bool builddir(std::string path);
    static bool rename(const std::string& from, const std::string& to);
    static bool remove(const std::string& path);
    /// Removes a file, or a folder with everything below it.
    static bool removeDirectory(const std::string& path);
    /// Whether a path from outside names a file that may be joined to a folder: it is not absolute, has no
    /// zero byte and no part "..", and does not end with an empty part or ".". Backslashes separate too.
    static bool staysInFolder(std::string path);

    /// The MD5 of an open file from its start, as 32 hexadecimal digits. `read` and `total` follow the
    /// progress in bytes, for a bar on another thread or a later look; both may be null.
    static std::string filehash_md5str(FILE* file, char* buffer, size_t size, double* read = nullptr,
                                       double* total = nullptr);
    /// Unpacks the archive that lies in the folder into it and removes the archive. After a failure the
    /// archive stays, and so do the entries that were unpacked whole; no file is ever half replaced. One that
    /// would grow out of all proportion or past the free space is not begun. `cancelled` gives up the rest
    /// when it turns true.
    static bool uncompress(const std::string& folder, const std::string& archive,
                           const std::atomic<bool>* cancelled = nullptr);
    /// Removes the log file once it has grown too large.
    static void checkLogFileSize();
};
