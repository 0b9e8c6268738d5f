// What models, answers and screens ask of the game scene.
#pragma once

#include "utils/Json.h"

/// Decides what follows a battle.
enum class BattleKind { Normal = 0, Tower = 2, Arena = 3, CupReplay = 5, FriendDungeon = 6 };
/// The battle that came with the answer is ready to be played.
void startBattle(BattleKind kind);
void startBattle();

/// The rewards that came with this request's answer are ready to be shown.
void showDrops(JsonView request);
void showDrops(int32_t uuid);
/// They are not to be shown.
void removeDrops(JsonView request);
