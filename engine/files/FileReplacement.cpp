/*
 * Carries a draft through open, append and commit, in this order. A failure stays in m_failed, so
 * a caller may append many pieces and check once at commit. m_hasDraft tells the destructor
 * whether a draft is left to unlink.
 */
#include "files/FileReplacement.h"

#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <utility>

namespace eng {

namespace {

/// Makes a finished rename last through a power cut.
void syncFolderOf(const std::string& path) {
    const size_t slash = path.rfind('/');
    const std::string name = slash == path.npos ? "." : path.substr(0, slash + 1);
    const int folder = open(name.c_str(), O_RDONLY | O_CLOEXEC);
    if (folder < 0) return;
    fsync(folder);
    close(folder);
}

}  // namespace

FileReplacement::FileReplacement(std::string path, std::string_view suffix)
    : m_path(std::move(path)), m_draft(m_path + std::string(suffix)) {}

FileReplacement::~FileReplacement() {
    close();
    if (m_hasDraft) unlink(m_draft.c_str());
}

bool FileReplacement::open() {
    close();
    m_file = ::open(m_draft.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    m_failed = m_file < 0;
    m_hasDraft |= !m_failed;
    return !m_failed;
}

bool FileReplacement::append(std::span<const uint8_t> bytes) {
    while (!m_failed && !bytes.empty()) {
        const ssize_t written = write(m_file, bytes.data(), bytes.size());
        if (written > 0)
            bytes = bytes.subspan(size_t(written));
        else
            m_failed = written == 0 || errno != EINTR;
    }
    return !m_failed;
}

bool FileReplacement::commit() {
    // The order matters: the draft must be on disk before the rename gives it the final name. The
    // first failing step skips the rest, so the old file stays.
    m_failed =
        m_failed || fsync(m_file) != 0 || !close() || std::rename(m_draft.c_str(), m_path.c_str()) != 0;
    if (m_failed) return false;
    m_hasDraft = false;
    syncFolderOf(m_path);
    return true;
}

bool FileReplacement::close() {
    const int file = std::exchange(m_file, -1);
    return file < 0 || ::close(file) == 0;
}

}  // namespace eng
