#pragma once

#include "scenes/game/common/InventoryDelegate.h"

namespace otherFormation {
class FormationInfo;
}
namespace pvp {
class ChMallItem;
class ChTargetInfo;
}  // namespace pvp

/// What the views of the arena ask of its root, which sends all their requests and opens what they show.
class PvpDelegate : public InventoryDelegate {
public:
    /// All of another player's line-up.
    virtual void showOtherFormation(otherFormation::FormationInfo* formation) = 0;
    /// Challenges the target, the arena's boss or its robot, or tells why that cannot be now. The last two
    /// need no target.
    virtual void willChallenge(pvp::ChTargetInfo* target, bool isBoss, bool isNpc) = 0;
    virtual void showTargetInfo(pvp::ChTargetInfo* target) = 0;
    /// Moves the scenery with the list of ranks.
    virtual void slideBackGround(float) {}
    /// What an offer of the shop sells.
    virtual void showAwardInfo(pvp::ChMallItem* offer) = 0;
    /// Offers what restores endurance; false when that cannot be shown.
    virtual bool showEnduranceNotEnough() = 0;
};
