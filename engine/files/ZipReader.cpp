#include "files/ZipReader.h"

#include <algorithm>
#include <utility>

namespace eng {

namespace {

constexpr uint32_t kEndMark = 0x06054b50, kListMark = 0x02014b50, kEntryMark = 0x04034b50;
constexpr size_t kEndSize = 22, kListEntrySize = 46, kEntryHeaderSize = 30;
constexpr uint16_t kStored = 0, kDeflated = 8, kEncrypted = 1;

uint16_t read16(const uint8_t* bytes) {
    return uint16_t(bytes[0] | bytes[1] << 8);
}
uint32_t read32(const uint8_t* bytes) {
    return read16(bytes) | uint32_t(read16(bytes + 2)) << 16;
}

}  // namespace

bool ZipReader::readAt(uint64_t offset, std::span<uint8_t> bytes) {
    return fseeko(m_file.get(), off_t(offset), SEEK_SET) == 0 &&
           std::fread(bytes.data(), 1, bytes.size(), m_file.get()) == bytes.size();
}

bool ZipReader::open(const std::string& path) {
    m_file.reset(std::fopen(path.c_str(), "rbe"));
    if (!m_file || fseeko(m_file.get(), 0, SEEK_END) != 0) return false;
    uint64_t size = uint64_t(std::max<off_t>(ftello(m_file.get()), 0));

    // The end record is followed by nothing but a comment of up to 65,535 bytes.
    std::vector<uint8_t> tail(std::min<uint64_t>(size, kEndSize + 0xffff));
    if (tail.size() < kEndSize || !readAt(size - tail.size(), tail)) return false;
    for (size_t at = tail.size() - kEndSize + 1; at-- > 0;) {
        const uint8_t* end = &tail[at];
        if (read32(end) != kEndMark || read16(end + 20) != tail.size() - kEndSize - at) continue;
        m_count = read16(end + 10);
        m_listOffset = read32(end + 16);
        uint64_t listEnd = m_listOffset + read32(end + 12);
        if (listEnd > size - tail.size() + at || !readList(listEnd)) m_count = -1;
        return true;
    }
    return false;
}

bool ZipReader::readList(uint64_t end) {
    m_list.resize(end - m_listOffset);
    m_listAt = 0;
    m_packedTotal = 0;
    return readAt(m_listOffset, m_list) && (m_count == 0 || readEntry());
}

bool ZipReader::readEntry() {
    m_entry = {};
    size_t left = m_list.size() - m_listAt;
    if (left < kListEntrySize) return false;
    const uint8_t* record = &m_list[m_listAt];
    size_t nameSize = read16(record + 28);
    size_t recordSize = kListEntrySize + nameSize + read16(record + 30) + read16(record + 32);
    if (read32(record) != kListMark || recordSize > left) return false;
    m_listAt += recordSize;

    Entry entry;
    entry.flags = read16(record + 8);
    entry.method = read16(record + 10);
    entry.checksum = read32(record + 16);
    entry.packedSize = read32(record + 20);
    entry.size = read32(record + 24);
    entry.offset = read32(record + 42);
    // Entries that share their data could grow to any size when unpacked.
    m_packedTotal += kEntryHeaderSize + nameSize + entry.packedSize;
    if (m_packedTotal > m_listOffset) return false;

    entry.name.assign(reinterpret_cast<const char*>(record) + kListEntrySize, nameSize);
    bool isNameSound = nameSize <= kLongestName && entry.name.find('\0') == std::string::npos;
    if (isNameSound) m_entry = std::move(entry);
    return true;
}

bool ZipReader::next() {
    closeEntry();
    return readEntry();
}

bool ZipReader::openEntry() {
    closeEntry();
    uint8_t header[kEntryHeaderSize];
    if (m_entry.name.empty() || !readAt(m_entry.offset, header) || read32(header) != kEntryMark) return false;
    m_packedAt = uint64_t(m_entry.offset) + kEntryHeaderSize + read16(header + 26) + read16(header + 28);
    m_packedLeft = m_entry.packedSize;
    if (m_packedAt + m_packedLeft > m_listOffset || m_entry.flags & kEncrypted) return false;
    if (m_entry.method != kStored && m_entry.method != kDeflated) return false;

    m_left = m_entry.size;
    m_checksum = 0;
    m_stream = {};
    m_open = inflateInit2(&m_stream, -MAX_WBITS) == Z_OK;
    return m_open;
}

void ZipReader::closeEntry() {
    if (std::exchange(m_open, false)) inflateEnd(&m_stream);
}

int ZipReader::read(std::span<uint8_t> buffer) {
    if (!m_open) return kDamaged;
    int count = unpack(buffer);
    if (count < 0 || uint32_t(count) > m_left) return kDamaged;
    m_left -= uint32_t(count);
    m_checksum = uint32_t(crc32(m_checksum, buffer.data(), uInt(count)));
    bool isWhole = m_left == 0 && m_checksum == m_entry.checksum;
    return count > 0 || isWhole ? count : kDamaged;
}

int ZipReader::unpack(std::span<uint8_t> buffer) {
    m_stream.next_out = buffer.data();
    m_stream.avail_out = uInt(std::min<size_t>(buffer.size(), 1 << 30));
    const uInt room = m_stream.avail_out;
    while (m_stream.avail_out > 0) {
        if (m_stream.avail_in == 0) refill();
        if (m_entry.method == kStored) {
            uInt count = std::min(m_stream.avail_in, m_stream.avail_out);
            if (count == 0) break;
            std::copy_n(m_stream.next_in, count, m_stream.next_out);
            m_stream.next_in += count, m_stream.avail_in -= count;
            m_stream.next_out += count, m_stream.avail_out -= count;
            continue;
        }
        int result = inflate(&m_stream, Z_NO_FLUSH);
        if (result == Z_STREAM_END) break;
        if (result != Z_OK) return kDamaged;
    }
    return int(room - m_stream.avail_out);
}

void ZipReader::refill() {
    uInt count = uInt(std::min<size_t>(m_packedLeft, m_packed.size()));
    if (count == 0 || !readAt(m_packedAt, {m_packed.data(), count})) return;
    m_packedAt += count;
    m_packedLeft -= count;
    m_stream.next_in = m_packed.data();
    m_stream.avail_in = count;
}

}  // namespace eng
