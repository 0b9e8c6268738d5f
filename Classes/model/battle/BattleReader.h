#pragma once

#include <string_view>

#include "model/battle/BattleInfo.h"
#include "utils/Json.h"

// The two forms in which a battle arrives. What is read is not yet checked against the tables.
namespace battle {

/// The server's form. Null when the bytes end too early; those after the last action are ignored.
eng::Ref<BattleInfo> readBinaryRecord(std::string_view bytes);
/// The form of the battles that come with the game.
eng::Ref<BattleInfo> readJsonRecord(JsonView record);

}  // namespace battle
