#pragma once

#include <array>

#include "model/ValueObjcet.h"

namespace loginreward {

/// One of the rewards that the reel of a login day can stop at.
class LoginRewardData : public ValueObjcet {
public:
    void load(const TableRow& row);

    /// A drop::DropType.
    uint16_t getKind() const { return m_kind; }
    uint16_t getPicture() const { return m_picture; }
    uint16_t getDay() const { return m_day; }
    /// The amount for a player of that level: coins grow with it.
    uint32_t getValue(uint16_t level) const;

private:
    uint16_t m_kind = 0, m_picture = 0, m_day = 0;
    uint32_t m_amount = 0;
};

/// The faces of a reel. What is not filled is 0.
struct LoginRewardResult {
    static constexpr size_t kOtherCount = 5;

    uint16_t picture = 0;
    uint32_t amount = 0;
    std::array<uint16_t, kOtherCount> otherPictures{};
    std::array<uint32_t, kOtherCount> otherAmounts{};
};

}  // namespace loginreward
