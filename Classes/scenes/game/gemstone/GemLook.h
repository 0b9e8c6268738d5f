// What every view of a gem shows alike.
#pragma once

#include "model/gemstone/GemStoreInfo.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/EquipTypeMark.h"

/// What it raises, and by how much.
inline void showGemValue(EquipTypeMark* mark, Node* value, const GemStore::GemStoreBaseInfo* gem) {
    showIf({mark, value}, gem);
    if (!gem) return;
    if (mark) mark->setEquipType(equip::EquipPropType(gem->getGemStorePropType()));
    setLabel(value, "+%d", gem->getBaseValue());
}
/// The same with its extra amount, which not every gem has.
inline void showGemValue(EquipTypeMark* mark, Node* value, Node* addValue,
                         const GemStore::GemStoreBaseInfo* gem) {
    showGemValue(mark, value, gem);
    const uint32_t extra = gem ? gem->getAddValue() : 0;
    showIf(addValue, extra != 0);
    setLabel(addValue, "+%d", extra);
}
