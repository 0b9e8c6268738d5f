#pragma once

#include <atomic>
#include <cstdint>
#include <map>
#include <mutex>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace eng {

/// Finds, reads and writes files. Everything here may be called on every thread.
class Files {
public:
    static Files& shared();

    /// The folder of the shipped resources, to which relative search paths belong.
    void setResourceRoot(std::string_view folder);
    std::string getResourceRoot() const;

    /// The folders that are searched for a name, in this order. At first there is one empty path: the
    /// resource root itself.
    std::vector<std::string> getSearchPaths() const;
    void setSearchPaths(std::vector<std::string> paths);
    void addSearchPath(std::string path);
    /// Found places are remembered; forget them after files were added that go before others.
    void purgePathCache();
    /// Another number once found places were forgotten: who keeps contents of files drops them then.
    unsigned getGeneration() const { return m_generation; }

    /// The first match in the search paths, or the name unchanged when there is none. Absolute paths stay.
    std::string fullPath(std::string_view name) const;
    bool exists(std::string_view name) const;

    /// The whole file; empty when it is missing.
    std::vector<uint8_t> read(std::string_view name) const;
    std::string readText(std::string_view name) const;
    /// Whether reading a missing file writes a line to the log (at first it does).
    void setMissingNotice(bool on);

    /// The folder for the files of this device, ending in "/". Setting it creates the folder.
    std::string writablePath() const;
    void setWritablePath(std::string_view folder);
    /// Replaces the file as a whole: whenever the process ends, the old or the new content is there.
    bool writeFile(const std::string& path, std::span<const uint8_t> bytes);
    bool writeFile(const std::string& path, std::string_view text);

private:
    Files();
    void forgetPlaces();
    /// The place of the file, empty when there is none.
    std::string find(std::string_view name) const;
    template <class Bytes>
    Bytes readWhole(std::string_view name) const;

    mutable std::mutex m_mutex;
    std::string m_root;
    std::string m_writable;
    std::vector<std::string> m_searchPaths{""};
    mutable std::map<std::string, std::string, std::less<>> m_found;
    std::atomic<unsigned> m_generation = 0;
    bool m_missingNotice = true;
    std::mutex m_writeMutex;
};

}  // namespace eng
