// What all that is shown in a battle is made with. Everything here passes over null.
#pragma once

#include <string_view>

#include "scenes/game/common/Screen.h"

class DSprite;
class SoundModel;
namespace skill {
class SkillColorConfig;
}

constexpr Point kFieldCenter{kDesignSize.width / 2, kDesignSize.height / 2};
constexpr const char* kDamageFont = "fonts/battle_dmg.fnt";

/// How far something moves up on this screen, given how far it does on the shortest one.
float liftOnShortScreens(float points);
/// The speed of all that moves in the game.
void setTimeScale(float scale);
SoundModel* sounds();

/// Tells the analytics about a resource that a battle has to do without.
void reportMissing(const std::string& message);
template <class First, class... Rest>
void reportMissing(std::string_view format, const First& first, const Rest&... rest) {
    reportMissing(eng::format(format, first, rest...));
}

// --- armatures ---

/// Loads the file first, unless that was done.
sp::Armature* loadArmature(const std::string& path, const std::string& skeleton, std::string_view name);

/// Null when there is no such movement.
sp::MovementData* movementOf(const sp::Armature* armature, int index);
sp::MovementData* movementOf(const sp::Armature* armature, std::string_view name);
/// In seconds; 0 without a movement.
float lengthOf(const sp::Armature* armature, const sp::MovementData* movement);
/// From its start. False when it is missing.
bool playMovement(sp::Armature* armature, int index);

/// The node moves and fades with the bone. The armature has no batch node, and has not played yet.
void putInBone(sp::Armature* armature, std::string_view bone, Node* node);

/// One character of a bitmap font in the two colours of a skill's grade; null when the font lacks it.
DSprite* makeLetter(std::string_view font, char32_t character, const skill::SkillColorConfig* colors);

/// Darkens the whole screen, also a tall one.
Node* makeDimming(uint8_t opacity);
