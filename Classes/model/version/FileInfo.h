#pragma once

#include <cstdint>
#include <string>

#include "model/ValueObjcet.h"

namespace version {

/// As the database keeps it.
enum DownloadStatus : uint8_t { kDownloadDone, kDownloadWanted, kDownloadRunning };

/// One resource file that is to be downloaded.
class FileInfo : public ValueObjcet {
public:
    FileInfo(std::string file, std::string md5, int32_t size, uint8_t status)
        : m_file(std::move(file)), m_md5(std::move(md5)), m_size(size), m_status(status) {}

    /// The relative path, as listed.
    const std::string& getFile() const { return m_file; }
    const std::string& getMD5() const { return m_md5; }
    int32_t getSize() const { return m_size; }
    uint8_t getDownloadStatus() const { return m_status; }
    void setDownloadStatus(uint8_t status) { m_status = status; }

    const std::string& getRemoteURL() const { return m_remoteURL; }
    /// The full path at which it is stored.
    const std::string& getLocalURL() const { return m_localURL; }
    void setURLs(std::string remote, std::string local) {
        m_remoteURL = std::move(remote);
        m_localURL = std::move(local);
    }

private:
    std::string m_file, m_md5;
    int32_t m_size;
    uint8_t m_status;
    std::string m_remoteURL, m_localURL;
};

}  // namespace version
