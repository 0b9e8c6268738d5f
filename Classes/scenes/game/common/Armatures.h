// Armatures. Everything here passes over null.
#pragma once

#include <string_view>

#include "scenes/game/common/Screen.h"

/// Loads the file first, unless that was done.
sp::Armature* loadArmature(const std::string& path, const std::string& skeleton, std::string_view name);

/// Null when there is no such movement.
sp::MovementData* movementOf(const sp::Armature* armature, int index);
sp::MovementData* movementOf(const sp::Armature* armature, std::string_view name);
/// In seconds; 0 without a movement.
float lengthOf(const sp::Armature* armature, const sp::MovementData* movement);
/// From its start. False when it is missing.
bool playMovement(sp::Armature* armature, int index);

// What a bone shows instead of its own picture. The armature has no batch node, and has not played yet.

/// For a picture: it stands by the pivot of the one that it replaces.
void showInBone(sp::Armature* armature, std::string_view bone, eng::Sprite* picture);
/// For labels and all else: the node keeps its own anchor and place, and moves and fades with the bone.
void putInBone(sp::Armature* armature, std::string_view bone, Node* node);

/// Tells the analytics about a resource that the game has to do without.
void reportMissing(const std::string& message);
template <class First, class... Rest>
void reportMissing(std::string_view format, const First& first, const Rest&... rest) {
    reportMissing(eng::format(format, first, rest...));
}
