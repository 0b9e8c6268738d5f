/*
 * Records which view is shown and for which piece; closing clears the record, whatever type is
 * passed in.
 */
#include "scenes/game/equip/EquipDelegate.h"

using namespace eng;

void EquipDelegate::showInfoView(EquipViewType type, equip::EquipCurInfo* equip, Object* object) {
    m_equipViewType = type;
    m_shownEquip = equip;
    m_equipObject = object;
}

void EquipDelegate::closeInfoView(EquipViewType) {
    m_equipViewType = kEquipNone;
    m_shownEquip = nullptr;
    m_equipObject = nullptr;
}
