/*
 * Builds an online gift from its table rows, logging each row that yields no reward.
 */
#include "model/activity/OnlineAwardInfo.h"

#include "core/Log.h"
#include "model/drop/Drop.h"

namespace activity {

void OnlineAwardInfo::load(const TableRow& row) {
    m_id = row[0];
    // Minutes in the table: 5 becomes 300.
    m_seconds = row[1].value<uint32_t>() * 60;
}

void OnlineAwardInfo::addReward(const TableRow& row) {
    if (auto* reward = drop::Drop::create(row[2], row[3], row[4]))
        m_drops->add(reward);
    else
        eng::log("OnlineAwardInfo::loadData error!");
}

}  // namespace activity
