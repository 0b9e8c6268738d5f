/*
 * Fills one slot of the line-up after a campaign battle, or hides it when the index has no
 * position.
 */
#include "scenes/game/settlement/LineUpGains.h"

#include "model/formation/FormationModel.h"
#include "model/settlement/SettlementInfo.h"
#include "model/warrior/WarriorModel.h"
#include "scenes/game/common/gui/WarriorHeadMid.h"

void showLineUpGain(WarriorHeadMid* slot, uint8_t index, const settlement::SettlementInfoPve& result) {
    auto* position = lineUp()->getPositionInfoByIndex(index);
    showIf(slot, position);
    if (!slot || !position) return;
    const uint32_t wid = position->getWarriorId();
    if (auto* warrior = warriors()->getWarriorCurInfoByWID(wid)) {
        // A warrior without an entry here has not gained a level.
        auto* levelUp = result.levelUps->get<eng::Bool>(int32_t(wid));
        slot->updateView(warrior, result.wExp, levelUp && levelUp->get());
    } else {
        // The position exists but holds none of the player's warriors, so the slot gets the
        // position's id instead.
        slot->updateView(nullptr, 0, false, position->getPosId());
    }
}
