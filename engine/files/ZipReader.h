#pragma once

#include <zlib.h>

#include <cstdint>
#include <cstdio>
#include <memory>
#include <span>
#include <string>

#include "core/ByteReader.h"

namespace eng {

/// Reads the entries of a zip archive one after another, in pieces, without trusting anything it says about
/// itself. Works on every thread; keeps silent, so that the caller can tell what it was about to do.
class ZipReader {
public:
    static constexpr size_t kLongestName = 511;
    /// What `read` gives for an entry whose data are damaged, longer or shorter than stated, or fail their
    /// checksum.
    static constexpr int kDamaged = -1;

    ZipReader() = default;
    ~ZipReader() { closeEntry(); }
    ZipReader(const ZipReader&) = delete;
    ZipReader& operator=(const ZipReader&) = delete;

    /// False when there is no such file or it is no archive.
    bool open(const std::string& path);
    /// -1 when the list of entries cannot be read. After opening, the first entry is the current one.
    int entryCount() const { return m_count; }
    /// What all entries up to the first damaged one state as their sizes.
    uint64_t unpackedSize() const { return m_unpackedSize; }

    /// The current entry's name; empty when the entry is damaged or its name longer than allowed.
    const std::string& entryName() const { return m_entry.name; }
    bool openEntry();
    /// Fills the buffer with the next bytes and gives their count, 0 at the end or a negative error.
    int read(std::span<uint8_t> buffer);
    void closeEntry();
    /// False when there is no further entry, or a damaged one.
    bool next();

private:
    struct Entry {
        std::string name;
        uint16_t flags = 0, method = 0;
        uint32_t checksum = 0, packedSize = 0, size = 0, offset = 0;
    };

    /// Empty when the file ends before.
    std::string readAt(uint64_t offset, size_t size);
    bool readList(size_t size);
    bool readEntry();
    int unpack(std::span<uint8_t> buffer);
    void refill();

    std::unique_ptr<FILE, int (*)(FILE*)> m_file{nullptr, std::fclose};
    int m_count = 0;
    uint64_t m_listOffset = 0;
    std::string m_list;
    ByteReader m_records;
    uint64_t m_packedTotal = 0, m_unpackedSize = 0;
    Entry m_entry;

    bool m_open = false;
    z_stream m_stream{};
    std::string m_packed;
    uint64_t m_packedAt = 0;
    uint32_t m_packedLeft = 0;
    uint32_t m_left = 0;
    uint32_t m_checksum = 0;
};

}  // namespace eng
