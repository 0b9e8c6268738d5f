/*
 * Builds a prize from its table row and picks the checker that compares the player's login days or
 * level with the threshold, which itself counts as reached.
 */
#include "model/prize/PrizeItem.h"

#include "core/Log.h"
#include "managers/DataManager.h"
#include "model/prize/PrizeModel.h"
#include "model/user/UserModel.h"

namespace prize {

bool PrizeItemCheckerLoginDays::isQualified(uint32_t threshold) const {
    return models()->getPrizeModel()->getTotalLoginDays() >= threshold;
}

bool PrizeItemCheckerLevel::isQualified(uint32_t threshold) const {
    return player()->getUserLv() >= threshold;
}

void PrizeItem::loadLine(const TableRow& row) {
    m_id = row[0];
    m_checkerType = CheckerType(row[1].value<int>());
    m_threshold = row[2];
    m_dropType = row[3];
    m_dropId = row[4];
    m_dropNum = row[5];
    m_desc = row[6].text();

    // An unknown type leaves the checker null. Such a prize never qualifies, and PrizeModel treats
    // it as drawn, so it is not offered.
    if (m_checkerType == kCheckerLoginDays)
        m_checker = eng::create<PrizeItemCheckerLoginDays>();
    else if (m_checkerType == kCheckerLevel)
        m_checker = eng::create<PrizeItemCheckerLevel>();
    else
        eng::logError("prize %u has the unknown checker type %d", m_id, m_checkerType);
}

}  // namespace prize
