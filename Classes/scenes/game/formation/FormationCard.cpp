/*
 * Shows the figure of a warrior or a pet at a position and passes taps on to the page. One
 * template serves both, with figureOf() overloaded for the picture. The page must be set before
 * the unit, because setWarriorInfo() uses it to decide on the hint for an empty place.
 */
#include "scenes/game/formation/FormationCard.h"

#include "scenes/game/formation/FormationView.h"

using namespace warrior;

namespace {

Sprite* figureOf(const WarriorCurInfo* warrior) {
    return resources()->getWarriorIcon(int(warrior->getAvatarId()), 0, false);
}

Sprite* figureOf(const PetCurInfo* pet) {
    return resources()->getPetIcon(int(pet->getWid()), 0.8f, false);
}

}  // namespace

template <class Unit>
bool FormationCard<Unit>::init() {
    if (!Node::init() || !addLayout(this, "SN_ui/ccb/sn_zhenrong/SN_zhenrong_xx_yx_cell")) return false;
    // The page that it is put into later hands it the touches.
    BaseLayer::setChildrenTouchDisable(this);
    updateView();
    return true;
}

template <class Unit>
void FormationCard<Unit>::setWarriorInfo(Unit* unit) {
    showRecord(m_unit, unit, this, &FormationCard::updateView, "update warriorInfo");
    showIf(m_pTouchToChange, !m_unit && m_delegate);
}

template <class Unit>
void FormationCard<Unit>::updateView() {
    showIf(m_pWarrior, m_unit);
    if (m_unit) fill(m_pContainer, figureOf(m_unit));
}

template <class Unit>
void FormationCard<Unit>::touchWarrior() {
    if (!m_delegate) return;
    // An occupied place opens its unit; an empty one asks for a pet or a warrior, by the
    // template's type.
    if (m_unit) return m_delegate->touchWarriorIcon(m_unit.get());
    constexpr bool isPet = std::is_same_v<Unit, PetCurInfo>;
    isPet ? m_delegate->choosePet(m_position) : m_delegate->chooseWarrior(kLastPageFormation, m_position);
}

// The template's methods are defined here and not in the header, so each type in use must be
// instantiated here or linking fails.
template class FormationCard<WarriorCurInfo>;
template class FormationCard<PetCurInfo>;
