/*
 * Shows one mail attachment as a smaller item box, with its icon and a count such as x3, or no
 * count when it is 0.
 */
#include "scenes/game/mail/AttachmentCell.h"

#include "model/drop/DropModel.h"

bool AttachmentCell::init() {
    if (!TableCell::init() || !addLayout(this, "SN_ui/ccb/sn_common/ItemBox99p")) return false;
    showIf(m_pCountNode, true);
    setScale(0.8f);
    return true;
}

void AttachmentCell::setReward(drop::Drop* reward) {
    const uint32_t count = DropModel::getDropCount(reward);
    setLabel(m_pCountLabel, count ? eng::format("x%d", count) : "");
    fill(m_pIconContainer, DropModel::getDropIconSprite(reward));
}
