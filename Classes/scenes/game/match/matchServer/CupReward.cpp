/*
 * Makes a drop of one configured piece. For coins the configured count is just a base, scaled by
 * the user's level at the time of the call.
 */
#include "scenes/game/match/matchServer/CupReward.h"

#include "model/drop/LevelCoins.h"
#include "model/user/UserModel.h"

drop::Drop* createCupReward(const marchServer::MatchServerConfig* piece) {
    if (!piece) return nullptr;
    const bool isCoins = piece->type == drop::kDropTypeCoin;
    return drop::Drop::create(
        piece->type, piece->id,
        isCoins ? drop::coinsAtLevel(piece->count, player()->getUserLv()) : piece->count);
}
