#pragma once

#include <json/value.h>

#include "model/equip/EquipCurInfo.h"

namespace equip {

/// The ids of the pieces in an array or a dictionary, as a request lists them.
template <class Pieces>
Json::Value idsOf(const Pieces& pieces) {
    Json::Value ids(Json::arrayValue);
    for (auto* piece : pieces.template each<EquipCurInfo>())
        if (piece) ids.append(piece->getId());
    return ids;
}

}  // namespace equip
