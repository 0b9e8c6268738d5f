#pragma once

#include <bit>
#include <cmath>
#include <cstdint>
#include <cstring>
#include <string_view>
#include <type_traits>

namespace eng {

/// Reads numbers and texts from bytes that nobody has checked. Past their end it gives zeros and empty texts,
/// and `failed` tells from then on.
class ByteReader {
public:
    ByteReader() = default;
    explicit ByteReader(std::string_view bytes) : m_at(bytes.data()), m_end(bytes.data() + bytes.size()) {}

    size_t left() const { return size_t(m_end - m_at); }
    bool failed() const { return m_failed; }
    /// For damage that the caller finds: nothing more is read.
    void fail() {
        m_at = m_end;
        m_failed = true;
    }

    /// A number of fixed size, lowest byte first. 0 in place of one that is infinite, no number at all, or
    /// too wide to be cast to an integer.
    template <class T>
    requires std::is_arithmetic_v<T> T number() {
        static_assert(std::endian::native == std::endian::little);
        T value{};
        if (left() < sizeof value)
            fail();
        else
            std::memcpy(&value, take(sizeof value), sizeof value);
        if constexpr (std::is_floating_point_v<T>)
            if (!(std::abs(value) <= T(1e9))) value = 0;
        return value;
    }
    uint8_t byte() { return number<uint8_t>(); }

    /// An unsigned number in as few bytes as it needs: 7 bits each, the lowest first.
    uint32_t varint() {
        uint64_t value = 0;
        for (int shift = 0; shift < 35; shift += 7) {
            uint8_t next = byte();
            value |= uint64_t(next & 0x7f) << shift;
            if (next < 0x80) return value <= UINT32_MAX ? uint32_t(value) : damaged();
        }
        return damaged();
    }
    /// The same for numbers of either sign: 0, -1, 1, -2 ... are written as 0, 1, 2, 3 ...
    int32_t signedVarint() {
        uint32_t value = varint();
        return int32_t(value >> 1 ^ (~(value & 1) + 1));
    }

    std::string_view bytes(size_t count) {
        if (left() < count) return fail(), std::string_view();
        return {take(count), count};
    }
    /// The reader of the next bytes, which are passed over here.
    ByteReader part(size_t count) {
        ByteReader part(bytes(count));
        part.m_failed = m_failed;
        return part;
    }

private:
    const char* take(size_t count) {
        const char* start = m_at;
        m_at += count;
        return start;
    }
    uint32_t damaged() { return fail(), 0; }

    const char* m_at = nullptr;
    const char* m_end = nullptr;
    bool m_failed = false;
};

}  // namespace eng
