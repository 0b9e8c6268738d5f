/*
 * Offers the player a few warriors in a tutorial step and sends the pick to the server. The number
 * of choices is fixed in init, then decides the layout, the default and which indices updateInfo
 * accepts. Taps change m_selected, and reportFinished turns it into a warrior's ID.
 */
#include "scenes/game/tutorials/StepSelectWarrior.h"

#include "managers/DataManager.h"
#include "model/tutorial/TutorialModel.h"
#include "network/HttpClient.h"

namespace {

tutorial::WarriorInfo* choiceAt(int index) {
    return models()->getTutorialModel()->getWarriorInfoByIndex(uint32_t(index));
}

}  // namespace

bool StepSelectWarrior::init(tutorial::StepInfo* info) {
    // Comes before the base init so that the count already stands when loadUI picks a layout by
    // it.
    m_choiceCount = models()->getTutorialModel()->getSelectMode() ? kFewChoices : kManyChoices;
    return StepEnForce::init(info);
}

void StepSelectWarrior::loadUI() {
    const char* layout = m_choiceCount == kFewChoices ? "SN_ui/ccb/sn_xinshou/sn_xinshou_xuanren"
                                                      : "SN_ui/ccb/sn_xinshou/sn_xinshou_xuanren_new";
    addLayout(this, layout, {{"TutorialWarrior", eng::make<TutorialWarriorLoader>()}});
    whenTapped(m_pConfirmButton, this, &StepSelectWarrior::selectCallBack);
    updateInfo(defaultChoice());
    setContentId(int(m_subStep));
}

int StepSelectWarrior::defaultChoice() const {
    for (int index = 0; index < m_choiceCount; ++index)
        if (auto choice = choiceAt(index); choice && choice->getSelectedDefault()) return index;
    return 0;
}

void StepSelectWarrior::updateInfo(int index) {
    // An index outside the choices leaves the former selection and its mark as they are.
    if (index < 0 || index >= m_choiceCount) return;
    m_selected = index;
    showOnly(m_pWarriors, index);
}

void StepSelectWarrior::chooseMenuCallBack(Object* item) {
    const int index = tagOf(item);
    updateInfo(index);
    // The indices match only if updateInfo has accepted the tap. Index 2 shows background 0, index
    // 3 shows background 1.
    if (index == m_selected) showOnly(m_pBackgrounds, index < kFewChoices ? 0 : 1);
}

void StepSelectWarrior::reportFinished() {
    // Falls back on the first choice if the model has none at the selected index.
    const tutorial::WarriorInfo* choice = choiceAt(m_selected) ? choiceAt(m_selected) : choiceAt(0);
    if (!choice) return tipText("error data.");
    gameServer()->finishRookie(m_info->getID(), unsigned(choice->getID()));
}

void TutorialWarrior::setWarriorImage(Sprite* image) {
    m_warriorImage = image;
    fill(m_pContainer, image);
}
