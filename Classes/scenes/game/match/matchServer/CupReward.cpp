#include "scenes/game/match/matchServer/CupReward.h"

#include <cmath>

#include "core/Geometry.h"
#include "managers/DataManager.h"
#include "model/user/UserModel.h"

drop::Drop* createCupReward(const marchServer::MatchServerConfig& piece) {
    uint32_t count = piece.count;
    if (piece.type == drop::kDropTypeCoin) {
        const float levels = (3 * float(player()->getUserLv()) - 1) / 3;
        count = eng::toUnsigned(float(count) * std::trunc(std::pow(1.12f, levels)));
    }
    return drop::Drop::create(piece.type, piece.id, count);
}
