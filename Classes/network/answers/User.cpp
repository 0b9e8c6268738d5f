/*
 * Brings the player's data, coins, points and privileges up to date and reports changes in coins
 * and points.
 */
#include "managers/AnalyticsManager.h"
#include "model/formation/FormationModel.h"
#include "model/navigation/NavigationModel.h"
#include "model/user/UserModel.h"
#include "network/answers/Answers.h"
#include "utils/Saturate.h"

using namespace answers;

namespace {

void user(JsonView user) {
    models()->getUserModel()->parseUserInfo(user);
    models()->getNavigationModel()->updateNavigationUnlockStatus();
    // Comes after the parsing above, because it reads the player's level.
    lineUp()->updateLockStatus(player()->getUserLv());
}

void coinChanged(JsonView gain) {
    uint32_t coins = gain;
    player()->changeCoins(coins);
    analytics()->dropItem("coin", saturate<int>(coins));
}

void getPoint(JsonView points) {
    uint32_t former = player()->getPoints();
    player()->updatePoints(points.value(former));
    // The subtraction is done in 64 bits, so a loss stays negative: from 500 to 420 points gives
    // -80 instead of wrapping round.
    analytics()->changeItem("point", saturate<int>(int64_t(player()->getPoints()) - former));
}

const Rows rows{
    onData("user", user),
    onData("coin_change", coinChanged),
    onData("point", getPoint),
    onData("privileges", &UserModel::parsePrivileges),
};

}  // namespace
