/*
 * Shows one pet's details and offers the way to its level-up page. `init` loads the layout and
 * wires both buttons; `updateWarriorInfo` then copies the figures of `m_warrior` into the widgets,
 * so a pet has to be set by then. The buttons report to `m_delegate`, if there is one.
 */
#include "scenes/game/warrior/PetInfoView.h"

#include "scenes/game/Game.h"

using namespace warrior;

PetInfoView* PetInfoView::create(PetInfoType type) {
    // `init` is overloaded, so the cast names the version that takes a type.
    return eng::create<PetInfoView>(static_cast<bool (PetInfoView::*)(PetInfoType)>(&PetInfoView::init),
                                    type);
}

bool PetInfoView::init(PetInfoType type) {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_chongwu/SN_chongwu_new")) return false;
    m_type = type;
    whenTapped(m_pCloseButton, this, &PetInfoView::closeCallBack);
    whenTapped(m_pStrengthen, this, &PetInfoView::menuCallBack);
    return true;
}

void PetInfoView::updateWarriorInfo() {
    const int grade = m_warrior->getColorGrade();
    showIf(m_pOperate, m_type == kTypeOperate);
    fitScrollView(m_pScrollView);
    fill(m_pWarriorSprite, resources()->getPetIcon(int(m_warrior->getWid()), 0.8f, false));
    m_pWarriorGradeBg->setWarriorGrade(grade);
    setLabel(m_pName, m_warrior->getBaseInfo()->getWarriorName());
    setLabel(m_pLevel, m_warrior->getWarriorLv());
    setLabel(m_pUpLevel, 0);
    showLevelProgress(m_bars, m_warrior);
    setLabel(m_pFight, m_warrior->computeWarriorForce());
    setLabel(m_pAttack, m_warrior->computeWarriorFinalProps(kPropTypeAttak));
    setLabel(m_pDefence, m_warrior->computeWarriorFinalProps(kPropTypeDefence));
    setLabel(m_pHp, m_warrior->computeWarriorFinalProps(kPropTypeHp));
    // A pet at its level limit can't be taken to the level-up page from here.
    enableIf(m_pStrengthen, !m_warrior->checkLevelLimit());
}

void PetInfoView::menuCallBack() {
    if (m_delegate) m_delegate->showPetInfoView(kUpgradeView, m_warrior, nullptr);
}

void PetInfoView::closeCallBack(Object*) {
    game()->setNavigatorVisable(true);
    if (m_delegate) m_delegate->closeInfoView(kPetUpgradeView);
    // Stands last, since leaving the parent may release the page.
    removeFromParent();
}
