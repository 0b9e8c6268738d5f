/*
 * Prepares two kinds of step for the line-up: one opens that screen before it starts, the other
 * picks a layout by the role of the player's first warrior.
 */
#include "scenes/game/tutorials/StepFormation.h"

#include "files/Files.h"
#include "managers/DataManager.h"
#include "model/tutorial/TutorialModel.h"
#include "model/warrior/WarriorModel.h"
#include "scenes/game/Game.h"
#include "utils/Cipher.h"

namespace {

/// 1 or 2, by the role of the warrior that the player began with.
int variantOfFirstWarrior() {
    // The first offered warrior that the player owns decides; with none owned the answer is 2.
    for (auto choice : models()->getTutorialModel()->getWarriors()->each<tutorial::WarriorInfo>())
        if (auto owned = warriors()->getWarriorCurInfoByWID(uint32_t(choice->getID())))
            return owned->getBaseInfo()->getLocation() == warrior::kLocationTypeDPS ? 1 : 2;
    return 2;
}

}  // namespace

void StepEquip::trigger() {
    using namespace navigation;
    if (game()->getCurrentFeature() != kNavFormation) game()->NavigateTo(kNavChangeFormation);
    StepEnForce::trigger();
}

void StepFormation::loadUI() {
    const std::string folder = "ui/ccb/tutorial/tutorial";
    setContentId(int(m_subStep));
    if (eng::Files::shared().exists((folder + m_contentId + ".ccbi").append(kEnciphered)))
        return StepEnForce::loadUI();
    // Content id "72" becomes "721" for a DPS warrior and "722" otherwise. The longer id also
    // selects the dialog, which is looked up after loading.
    m_contentId += std::to_string(variantOfFirstWarrior());
    addLayout(this, folder + m_contentId);
    if (Node* arrow = resources()->getUIAnimate("tutorialaw")) m_pAwContainer->addChild(arrow);
}
