#pragma once

#include "model/ValueObjcet.h"

namespace avatar {

/// The lines that only dresses have, beside the bonus codes.
enum : uint32_t { kPropertyQualityRaise = 19, kPropertyDressSkill = 20 };

/// One line of a list of bonuses: a bonus code and its amount.
class AvatarPropertyInfo : public ValueObjcet {
public:
    static AvatarPropertyInfo* create(uint32_t type = 0, uint32_t value = 0) {
        auto* line = eng::create<AvatarPropertyInfo>();
        line->m_type = type;
        line->m_value = value;
        return line;
    }

    uint32_t getPropertyType() const { return m_type; }
    void setPropertyType(uint32_t type) { m_type = type; }
    uint32_t getPropertyValue() const { return m_value; }
    void setPropertyValue(uint32_t value) { m_value = value; }
    float getFloatValue() const { return m_floatValue; }
    void setFloatValue(float value) { m_floatValue = value; }

private:
    uint32_t m_type = 0, m_value = 0;
    float m_floatValue = 0;
};

}  // namespace avatar
