/*
 * Fills one level of the sword from columns 0 to 8 of its table row, and a player's sword from
 * JSON.
 */
#include "model/sword/SwordInfo.h"

namespace sword {

void LocalInfo::load(const TableRow& row) {
    m_level = row[0];
    m_powerMax = row[1];
    m_powerCost = row[2];
    m_moneyType = row[3];
    m_moneyCost = row[4];
    m_hp = row[5];
    m_attack = row[6];
    m_defense = row[7];
    m_isActiveLevel = row[8].value<int>() != 0;
}

void UserInfo::load(JsonView sword) {
    m_level = sword["level"];
    m_power = sword["point"];
    m_buyNum = sword["buyNum"];
}

}  // namespace sword
