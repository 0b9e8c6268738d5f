// What all that is shown in a battle is made with. Everything here passes over null.
#pragma once

#include <string_view>

#include "scenes/game/common/Armatures.h"

class DSprite;
namespace skill {
class SkillColorConfig;
}

constexpr Point kFieldCenter{kDesignSize.width / 2, kDesignSize.height / 2};
constexpr const char* kDamageFont = "fonts/battle_dmg.fnt";

/// How far something moves up on this screen, given how far it does on the shortest one.
float liftOnShortScreens(float points);
/// The speed of all that moves in the game.
void setTimeScale(float scale);

/// False for what belongs to a battle that is decided: the rest of a skipped one is seen, but not heard.
bool isHeard(const Node* part);

/// One character of a bitmap font in the two colours of a skill's grade; null when the font lacks it.
DSprite* makeLetter(std::string_view font, char32_t character, const skill::SkillColorConfig* colors);

/// Darkens the whole screen, also a tall one.
Node* makeDimming(uint8_t opacity);
