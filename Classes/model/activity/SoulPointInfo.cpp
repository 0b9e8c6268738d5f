/*
 * Tracks the soul exchange's points, end time and recommended warriors from server data, with the
 * points per draw read from a table.
 */
#include "model/activity/SoulPointInfo.h"

#include "managers/Shortcuts.h"

namespace activity {

bool SoulPointInfo::init() {
    loadSoulPointFromCard();
    return ValueObjcet::init();
}

void SoulPointInfo::loadSoulPointFromCard() {
    m_pointsByCard.clear();
    for (auto& row : CSVDecoder::create("data/soul_exchange/soul_point")->getData())
        m_pointsByCard.push_back(row[1]);
}

void SoulPointInfo::update(JsonView state) {
    uint32_t former = m_points;
    state["point"].to(m_points);
    // The unsigned difference wraps when the points have dropped, and the cast brings back the
    // sign: 100 to 70 gives -30.
    m_added = int(m_points - former);
    state["endTs"].to(m_endTime);
    // Without "recommend" the former list stays; an empty one clears it.
    if (!state.has("recommend")) return;
    m_warriorIds.clear();
    for (JsonView id : state["recommend"]) m_warriorIds.push_back(id);
}

bool SoulPointInfo::isOpen() const {
    return m_endTime > serverTime();
}

}  // namespace activity
