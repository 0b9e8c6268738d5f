/*
 * Places the player's recharged points between the table rows of the present and the next VIP
 * level.
 */
#include "model/user/VipProgress.h"

#include <algorithm>

#include "managers/DataManager.h"
#include "model/user/UserModel.h"

namespace user_zelk {

std::optional<VipProgress> VipProgress::ofPlayer() {
    const UserModel* user = models()->getUserModel();
    const uint32_t level = player()->getVipLevel();
    const VipInfo *present = user->getVipInfoByVipLevel(level), *next = user->getVipInfoByVipLevel(level + 1);
    if (level >= user->getMaxVipLevel() || !present || !next) return {};
    // With rows at 100 and 300 points and 180 recharged, gained is 80, span 200 and missing 120.
    // Fewer points than the present level needs count as 0 gained.
    return VipProgress{.level = level,
                       .gained = std::max(0, int32_t(player()->getAmount() - present->getPoint())),
                       .span = int32_t(next->getPoint() - present->getPoint()),
                       .missing = int32_t(user->getToVipLevelCost(level + 1))};
}

}  // namespace user_zelk
