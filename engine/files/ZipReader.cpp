/*
 * Finds the list of entries at the end of a zip file, walks through it one record at a time and
 * unpacks an entry's data piece by piece. open must come first: it fills m_list and makes the
 * first entry current. next moves on, openEntry prepares the current entry, and read delivers its
 * bytes through unpack and refill until it gives 0. Sizes and the checksum come from the list, not
 * from the entry's own header.
 */
#include "files/ZipReader.h"

#include <algorithm>
#include <utility>

namespace eng {

namespace {

constexpr uint32_t kEndMark = 0x06054b50, kListMark = 0x02014b50, kEntryMark = 0x04034b50;
constexpr size_t kEndSize = 22, kEntryHeaderSize = 30;
constexpr uint16_t kStored = 0, kDeflated = 8, kEncrypted = 1;

}  // namespace

std::string ZipReader::readAt(uint64_t offset, size_t size) {
    std::string bytes(size, 0);
    bool isRead = fseeko(m_file.get(), off_t(offset), SEEK_SET) == 0 &&
                  std::fread(bytes.data(), 1, size, m_file.get()) == size;
    return isRead ? bytes : std::string();
}

bool ZipReader::open(const std::string& path) {
    m_file.reset(std::fopen(path.c_str(), "rbe"));
    if (!m_file || fseeko(m_file.get(), 0, SEEK_END) != 0) return false;
    uint64_t size = uint64_t(std::max<off_t>(ftello(m_file.get()), 0));

    // The end record is followed by nothing but a comment of up to 65,535 bytes.
    size_t tailSize = std::min<uint64_t>(size, kEndSize + 0xffff);
    std::string tail = readAt(size - tailSize, tailSize);
    // The search runs backwards, and a mark counts only if the comment length after it matches the
    // bytes that remain, since a comment may contain the mark too. In a file of 100,000 bytes
    // without a comment, the tail starts at 34,443 and the record is found at index 65,535 of it.
    for (size_t at = tail.size(); at-- > 0;) {
        ByteReader end(std::string_view(tail).substr(at));
        if (end.number<uint32_t>() != kEndMark) continue;
        end.bytes(6);
        m_count = end.number<uint16_t>();
        uint32_t listSize = end.number<uint32_t>();
        m_listOffset = end.number<uint32_t>();
        const size_t commentSize = end.number<uint16_t>();
        if (commentSize != end.left() || end.failed()) continue;
        // The list has to end at or before the end record. An archive with an unusable list still
        // opens, with a count of -1.
        if (m_listOffset + listSize > size - tailSize + at || !readList(listSize)) m_count = -1;
        return true;
    }
    return false;
}

bool ZipReader::readList(size_t size) {
    m_list = readAt(m_listOffset, size);
    m_unpackedSize = 0;
    auto rewind = [this] {
        m_records = ByteReader(m_list);
        m_packedTotal = 0;
    };
    rewind();
    // This pass adds up the sizes. The second rewind also clears m_packedTotal, which would
    // otherwise go on from the sum of all entries.
    for (int i = 0; i < m_count && readEntry(); ++i) m_unpackedSize += m_entry.size;
    rewind();
    return m_count == 0 || readEntry();
}

bool ZipReader::readEntry() {
    m_entry = {};
    if (m_records.number<uint32_t>() != kListMark) return false;
    Entry entry;
    m_records.bytes(4);
    entry.flags = m_records.number<uint16_t>();
    entry.method = m_records.number<uint16_t>();
    m_records.bytes(4);
    entry.checksum = m_records.number<uint32_t>();
    entry.packedSize = m_records.number<uint32_t>();
    entry.size = m_records.number<uint32_t>();
    size_t nameSize = m_records.number<uint16_t>();
    size_t extraSize = m_records.number<uint16_t>();
    extraSize += m_records.number<uint16_t>();
    m_records.bytes(8);
    entry.offset = m_records.number<uint32_t>();
    entry.name = m_records.bytes(nameSize);
    m_records.bytes(extraSize);

    // Entries that share their data could grow to any size when unpacked.
    m_packedTotal += kEntryHeaderSize + nameSize + entry.packedSize;
    // Two entries of 600 packed bytes with names of 5 add 635 each; with the list at 1,000 the
    // second one makes 1,270 and is refused.
    if (m_records.failed() || m_packedTotal > m_listOffset) return false;
    // A bad name leaves m_entry empty but returns true, so the walk goes on to later entries.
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
    if (m_entry.name.empty()) return false;
    std::string bytes = readAt(m_entry.offset, kEntryHeaderSize);
    ByteReader header(bytes);
    if (header.number<uint32_t>() != kEntryMark) return false;
    header.bytes(22);
    size_t nameSize = header.number<uint16_t>(), extraSize = header.number<uint16_t>();
    m_packedAt = m_entry.offset + kEntryHeaderSize + nameSize + extraSize;
    m_packedLeft = m_entry.packedSize;
    if (m_packedAt + m_packedLeft > m_listOffset || m_entry.flags & kEncrypted) return false;
    if (m_entry.method != kStored && m_entry.method != kDeflated) return false;

    m_left = m_entry.size;
    m_checksum = 0;
    // Clearing the stream sets avail_in to 0, so the first unpack calls refill. Negative window
    // bits select raw deflate data without a zlib header. Stored entries use only the stream's
    // pointers and counters.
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
    // A wrong checksum shows only in the call after the last byte, so callers must read until 0.
    // Ten bytes stated as 12 give 10, then kDamaged, as m_left is still 2.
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
        // Without further input inflate makes no progress and returns Z_BUF_ERROR, so data that
        // end early count as damaged.
        if (result != Z_OK) return kDamaged;
    }
    return int(room - m_stream.avail_out);
}

void ZipReader::refill() {
    // next_in points into m_packed, which must therefore outlive this call. 10,000 packed bytes
    // come as 8,192, 1,808 and then none.
    m_packed = readAt(m_packedAt, std::min<size_t>(m_packedLeft, 8192));
    m_packedAt += m_packed.size();
    m_packedLeft -= uint32_t(m_packed.size());
    m_stream.next_in = reinterpret_cast<Bytef*>(m_packed.data());
    m_stream.avail_in = uInt(m_packed.size());
}

}  // namespace eng
