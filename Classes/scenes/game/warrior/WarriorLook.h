// What every page about one warrior shows alike.
#pragma once

#include <string>

#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/SkillBox.h"

namespace formation {
class PositionInfo;
}
namespace warrior {
class PetCurInfo;
class WarriorCurInfo;
}  // namespace warrior

/// After the rebirth the promotions count anew.
int shownUpLevel(const warrior::WarriorCurInfo* warrior);
/// What his next step, which may be the rebirth, will make of it.
int nextShownUpLevel(const warrior::WarriorCurInfo* warrior);
/// The number stands in the label of its kind, of which one is shown with the picture around it.
void showUpLevel(BitmapLabel* normal, BitmapLabel* reborn, const warrior::WarriorCurInfo* warrior);
void showUpLevel(BitmapLabel* normal, BitmapLabel* reborn, int level, bool isReborn);

/// The word for its aptitude, which a dress of the player's may raise.
std::string aptitude(const warrior::WarriorCurInfo* warrior);

/// The bars of the five grades, as `GradeBars m_bars = gradeBars(this);`. Only one of them is shown.
using GradeBars = Members<DProgressBar, 5>;
inline GradeBars gradeBars(LayoutOwner* owner) {
    return {owner, "m_pProgressBar", 1, {2, "m_pProgressBar"}};
}
/// Shows the bar of its grade, and how far it has come in its level.
void showLevelProgress(const GradeBars& bars, const warrior::WarriorCurInfo* warrior);
void showLevelProgress(const GradeBars& bars, const warrior::PetCurInfo* pet);
void showLevelProgress(const GradeBars& bars, int grade, int gained, int needed);
/// The same while it grows: the bar flashes, and runs full first when levels were gained.
void showLevelGrowth(const GradeBars& bars, const warrior::WarriorCurInfo* warrior, int levels);
void showLevelGrowth(const GradeBars& bars, const warrior::PetCurInfo* pet, int levels);

/// Its own skill and the one that it has with its partners. A tap on a box carries the skill's id as its tag.
void showSkills(const Members<SkillBox, 2>& boxes, warrior::WarriorCurInfo* warrior);

struct ValueLabels {
    Node *attack, *defence, *hp, *speed = nullptr;
};
/// The final values; without a position, those where it stands.
void showFinalValues(const ValueLabels& labels, const warrior::WarriorCurInfo* warrior,
                     formation::PositionInfo* position = nullptr);

/// Gives the player's bar to a page that stands on the screen's lower edge, in its simple form.
void showSimpleBar(Node* page);
