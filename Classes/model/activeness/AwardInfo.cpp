/*
 * Collects the rewards of a tier from its table rows and turns rewards described by scripts into
 * drops, scaling coins by the player's level.
 */
#include "model/activeness/AwardInfo.h"

#include <cmath>

#include "core/Geometry.h"
#include "model/drop/Drop.h"
#include "model/user/UserModel.h"

using drop::Drop;

namespace activeness {

namespace {

/// Cut to a whole number before it multiplies.
uint32_t levelFactor(double growth) {
    // This is the level less a third: level 10 gives about 9.67, and a growth of 1.1 then about
    // 2.51, which is cut to 2, so 100 coins become 200.
    float exponent = (3.0f * player()->getUserLv() - 1) / 3;
    return eng::toUnsigned(std::pow(growth, double(exponent)));
}

}  // namespace

void AwardInfo::loadLine(const TableRow& row) {
    m_requirePoint = row[1];
    // A row that yields no drop still sets the points but adds no reward.
    if (Drop* reward = Drop::create(row[2], row[3], row[4])) m_items->add(reward);
}

Drop* AwardItemInfo::toDrop(const AwardInfo* tier) const {
    switch (m_type) {
        case kAwardTypeCoin:
            return tier ? Drop::createCoin(m_count * levelFactor(tier->getCoinFactor())) : nullptr;
        case kAwardTypePoint:
            return Drop::createPoint(m_count);
        case kAwardTypeItem:
            return Drop::create(drop::kDropTypeItem, m_id, m_count);
        case kAwardTypeEquip:
            return Drop::create(drop::kDropTypeEquip, m_id, 1);
        default:
            return nullptr;
    }
}

}  // namespace activeness
