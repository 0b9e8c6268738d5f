/*
 * Turns battle results into records, one slot for the campaign and one for the arena, each
 * replaced by the next result.
 */
#include "model/SettlementModel.h"

#include "model/UserModel.h"

using namespace settlement;

namespace {

void parseWonder(eng::Array& wonders, JsonView wonder) {
    if (wonder.exists()) wonders.add(createRecord<WonderInfo>(wonder));
}

}  // namespace

void SettlementModel::setSettlementInfoPve(JsonView result, int32_t uuid, JsonView wonders, uint32_t mapId) {
    m_pve = createRecord<SettlementInfoPve>(result);
    m_pve->uuid = uuid;
    m_pve->mid = mapId;
    // A lone wonder may come without an array around it.
    if (!wonders.json().isArray()) return parseWonder(*m_pve->wonders, wonders);
    for (JsonView wonder : wonders) parseWonder(*m_pve->wonders, wonder);
}

void SettlementModel::setSettlementInfoPvp(JsonView result, uint32_t targetId) {
    m_pvp = createRecord<SettlementInfoPvp>(result);
    m_pvp->tid = targetId;
    // The result holds a change, not a total, so each answer may be applied just once.
    player()->changeEnduranceBy(m_pvp->endurance);
}
