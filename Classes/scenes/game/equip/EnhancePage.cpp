/*
 * Holds what the two enhancing pages share: the choice between them, the loading of a layout and
 * the labels common to both. A subclass names its layout through initWithLayout.
 */
#include "scenes/game/equip/EnhancePage.h"

#include "managers/DataManager.h"
#include "model/activity/ActivityModel.h"
#include "model/equip/EquipModel.h"
#include "scenes/game/equip/EquipEnhance.h"
#include "scenes/game/equip/TreasureEnhance.h"

EnhancePage* EnhancePage::createFor(const equip::EquipCurInfo* piece) {
    // A missing piece is no error here: it falls through to the page for ordinary equipment.
    if (piece && piece->isTreasure()) return eng::create<TreasureEnhance>();
    return eng::create<EquipEnhance>();
}

bool EnhancePage::initWithLayout(const char* layout) {
    if (!EquipPage::init() || !addLayout(this, layout, {equipTypeMarkLoader()})) return false;
    whenTapped(m_pCloseButton, this, &EnhancePage::closeCallBack);
    return true;
}

void EnhancePage::updateEquipInfo() {
    constexpr uint32_t kCheapEnhancingDay = 7;
    const equip::EquipPropType property = equips()->getEquipPropType(m_equip);
    // Both marks get the same property, since the page shows one property at two levels.
    for (auto& mark : m_pTypes) mark->setEquipType(property);
    setLabel(m_pProperty, propertyText());
    showIf(m_pDiscountNode, models()->getActivityModel()->getDailyactivityType() == kCheapEnhancingDay);
}
