#pragma once

#include <cstdint>
#include <string_view>

namespace eng {

/// The name of a property in a layout. Comparing it with a literal, `name == "sound"`, compares two numbers.
class PropertyName {
public:
    template <size_t size>
    consteval PropertyName(const char (&literal)[size]) : PropertyName(std::string_view(literal, size - 1)) {}
    explicit constexpr PropertyName(std::string_view text) : m_text(text), m_hash(hash(text)) {}

    constexpr std::string_view text() const { return m_text; }
    constexpr bool operator==(const PropertyName& other) const { return m_hash == other.m_hash; }

private:
    static constexpr uint64_t hash(std::string_view text) {
        uint64_t hash = 0xcbf29ce484222325;
        for (char c : text) hash = (hash ^ uint8_t(c)) * 0x100000001b3;
        return hash;
    }

    std::string_view m_text;
    uint64_t m_hash;
};

}  // namespace eng
