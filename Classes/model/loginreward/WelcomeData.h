#pragma once

#include <array>
#include <string>

#include "model/ValueObjcet.h"

namespace loginreward {

/// A greeting, for a date or for a time of every day.
class WelcomeData : public ValueObjcet {
public:
    void load(const TableRow& row);

    uint16_t getId() const { return m_id; }
    uint16_t getPicture() const { return m_picture; }
    const std::string& getSound() const { return m_sound; }
    /// Localised.
    const std::string& getText() const { return m_text; }

    bool isDated() const { return m_isDated; }
    /// The start of its date. It is worked out when asked: the table may be read before the server has told
    /// its time zone.
    uint32_t getDate() const;
    /// Both ends of its time count.
    bool includes(uint32_t secondOfDay) const { return m_start <= secondOfDay && secondOfDay <= m_end; }

private:
    uint16_t m_id = 0, m_picture = 0;
    bool m_isDated = false;
    std::array<uint16_t, 3> m_date{};
    uint32_t m_start = 0, m_end = 0;
    std::string m_sound, m_text;
};

}  // namespace loginreward
