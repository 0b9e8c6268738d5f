#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>

namespace eng {

/// Writes a file piece by piece beside its place and moves it there when it is whole: whenever the process
/// ends, the old or the new content is there. Without `commit` nothing of it stays. Keeps silent; `errno`
/// tells why a step has failed.
class FileReplacement {
public:
    /// The draft is the path with `suffix`. Who may replace a file at the same time as another takes their
    /// own.
    explicit FileReplacement(std::string path, std::string_view suffix = ".new");
    ~FileReplacement();
    FileReplacement(const FileReplacement&) = delete;
    FileReplacement& operator=(const FileReplacement&) = delete;

    /// Begins the draft. False when it cannot be made; that may be tried again.
    bool open();
    /// After one failure, `commit` fails too.
    bool append(std::span<const uint8_t> bytes);
    bool hasFailed() const { return m_failed; }
    /// True when the new content is in its place and would last through a power cut.
    bool commit();

private:
    bool close();

    std::string m_path, m_draft;
    int m_file = -1;
    bool m_hasDraft = false;
    bool m_failed = false;
};

}  // namespace eng
