#include "model/loginreward/LoginRewardData.h"

#include <cmath>

#include "core/Geometry.h"
#include "model/drop/Drop.h"

namespace loginreward {

void LoginRewardData::load(const TableRow& row) {
    m_kind = row[0];
    m_amount = row[1];
    m_picture = row[2];
    m_day = row[3];
}

uint32_t LoginRewardData::getValue(uint16_t level) const {
    if (m_kind != drop::kDropTypeCoin) return m_amount;
    // The factor is cut to a whole number first, as on the server, whose amount must be found again.
    return eng::toUnsigned(std::pow(1.12f, float(3 * level - 1) / 3.0f)) * m_amount;
}

}  // namespace loginreward
