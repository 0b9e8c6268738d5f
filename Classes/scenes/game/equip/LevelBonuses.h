#pragma once

#include "model/equip/EquipBaseInfo.h"
#include "scenes/game/common/Screen.h"

/// What a piece gets at three of its levels. Those `reached` are lit, with their marks.
void showLevelBonuses(const equip::PieceBase& kind, size_t reached, const Members<Label, 3>& texts,
                      const Members<Node, 3>& marks);
