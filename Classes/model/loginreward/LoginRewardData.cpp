/*
 * Fills one reward of the reel from its table row and works out its amount, where only coins
 * depend on the player's level.
 */
#include "model/loginreward/LoginRewardData.h"

#include "model/drop/Drop.h"
#include "model/drop/LevelCoins.h"

namespace loginreward {

void LoginRewardData::load(const TableRow& row) {
    m_kind = row[0];
    m_amount = row[1];
    m_picture = row[2];
    m_day = row[3];
}

uint32_t LoginRewardData::getValue(uint16_t level) const {
    return m_kind == drop::kDropTypeCoin ? drop::coinsAtLevel(m_amount, level) : m_amount;
}

}  // namespace loginreward
