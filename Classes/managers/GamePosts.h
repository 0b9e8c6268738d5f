// What models, answers and screens ask of the game scene.
#pragma once

#include "model/battle/SkipBattleType.h"
#include "utils/Json.h"

/// The battle that came with the answer is ready to be played.
void startBattle(battle::SkipBattleType skipping = battle::kSkipAlways);

/// The rewards that came with this request's answer are ready to be shown.
void showDrops(JsonView request);
void showDrops(int32_t uuid);
/// They are not to be shown.
void removeDrops(JsonView request);
