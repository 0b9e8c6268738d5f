/*
 * Builds a horizontal list of warrior heads from ids, looking each warrior up when its cell is
 * filled.
 */
#include "scenes/game/common/FateHeads.h"

#include "model/warrior/WarriorModel.h"

bool FateHead::init() {
    // The root itself is the widget, so no owner is needed; a root of another class fails init.
    m_head = eng::as<WarriorHeadSmall>(readLayout(nullptr, "SN_ui/ccb/sn_common/WarriorHeadSmallName"));
    if (!TableCell::init() || !m_head) return false;
    addChild(m_head);
    return true;
}

void FateHead::setWarriorId(uint32_t warriorId) {
    m_head->setWarriorInfo(warriors()->getWarriorBaseByWID(warriorId));
}

DList* addFateHeads(const ListHost& host, const std::vector<uint32_t>& warriorIds) {
    // Both lambdas refer to the caller's vector without copying it, so it must outlive the list.
    auto list = addList<FateHead>(
        host, FateHead::kSize, [&warriorIds] { return warriorIds.size(); },
        [&warriorIds](FateHead* head, unsigned i) { head->setWarriorId(warriorIds[i]); });
    list->setDirection(eng::ScrollDirection::Horizontal);
    return list;
}
