/*
 * Puts a zip archive together in memory from entries that stored() or deflated() prepare and a
 * test may alter. add() writes an entry's data and its line in the list at the end of the archive;
 * bytes() joins both and appends the closing record. Nothing is checked, so wrong sizes, checksums
 * or places go into the archive as given.
 */
#pragma once

#include <zlib.h>

#include <cstdint>
#include <string>

/// Builds zip archives, broken ones included: each entry may be changed before it is added.
class ZipBuilder {
public:
    struct Entry {
        std::string name;
        std::string packed;
        // Both describe the content before packing; the packed size is taken from the packed bytes
        // themselves.
        uint32_t size = 0, checksum = 0;
        uint16_t method = 0, flags = 0;
        /// Where the list says the entry lies; -1 for its true place.
        int64_t offset = -1;
    };

    static Entry stored(const std::string& name, const std::string& content) {
        auto bytes = reinterpret_cast<const Bytef*>(content.data());
        return {name, content, uint32_t(content.size()), uint32_t(crc32_z(0, bytes, content.size()))};
    }
    static Entry deflated(const std::string& name, const std::string& content) {
        Entry entry = stored(name, content);
        entry.method = 8;
        entry.packed.resize(compressBound(content.size()));
        // Goes in as the room there is and comes out as the length used.
        uLongf length = entry.packed.size();
        compress(reinterpret_cast<Bytef*>(entry.packed.data()), &length,
                 reinterpret_cast<const Bytef*>(content.data()), content.size());
        // zlib puts 2 bytes before the deflated data and a checksum of 4 behind it, hence 6 less
        // than the length.
        entry.packed = entry.packed.substr(2, length - 6);  // without the frame that zip does not use
        return entry;
    }

    ZipBuilder& add(const Entry& entry) {
        // Taken before the entry is appended, when the size so far is exactly where it will begin.
        size_t offset = entry.offset < 0 ? m_entries.size() : size_t(entry.offset);
        // These fields stand in the same order in the entry's own header and in the list, so a
        // changed value shows up in both.
        std::string common = number(entry.flags, 2) + number(entry.method, 2) + number(0, 4) +
                             number(entry.checksum, 4) + number(entry.packed.size(), 4) +
                             number(entry.size, 4) + number(entry.name.size(), 2) + number(0, 2);
        m_entries += "PK\3\4" + number(20, 2) + common + entry.name + entry.packed;
        m_list += "PK\1\2" + number(20, 2) + number(20, 2) + common + number(0, 10) + number(offset, 4) +
                  entry.name;
        ++m_count;
        return *this;
    }

    // Changes nothing, so more entries can be added afterwards and the archive built again.
    std::string bytes() const {
        return m_entries + m_list + "PK\5\6" + number(0, 4) + number(m_count, 2) + number(m_count, 2) +
               number(m_list.size(), 4) + number(m_entries.size(), 4) + number(0, 2);
    }

private:
    // Lowest byte first, as zip wants it: 0x1234 in 2 bytes becomes 34 12. Higher bytes that do
    // not fit are dropped.
    static std::string number(uint64_t value, int bytes) {
        std::string text;
        for (; bytes > 0; --bytes, value >>= 8) text += char(value & 0xff);
        return text;
    }

    std::string m_entries, m_list;
    unsigned m_count = 0;
};
