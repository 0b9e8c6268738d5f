#pragma once

#include "scenes/game/equip/EquipDelegate.h"

/// A screen that shows the details of jiwu pieces.
class JiwuEquipDelegate {
public:
    virtual ~JiwuEquipDelegate() = default;
    virtual void showInfoView(EquipViewType type, equip::JiwuCurInfo* piece, eng::Object* object) = 0;
};
