/*
 * Remembers which view is shown, for whom and with which object, so that a screen can find its way
 * back.
 */
#include "scenes/game/warrior/WarriorDelegate.h"

using namespace eng;

void WarriorDelegate::keep(WarriorViewType type, Object* object) {
    // One step back is all that is kept: a third view overwrites the first.
    m_previousViewType = m_viewType;
    m_viewType = type;
    m_shownObject = object;
}

void WarriorDelegate::showInfoView(WarriorViewType type, warrior::WarriorCurInfo* warrior, Object* object) {
    keep(type, object);
    m_shownWarrior = warrior;
}

void WarriorDelegate::showPetInfoView(WarriorViewType type, warrior::PetCurInfo* pet, Object* object) {
    keep(type, object);
    m_shownPet = pet;
}

void WarriorDelegate::closeInfoView(WarriorViewType type) {
    m_viewType = m_previousViewType = kWarriorNone;
    if (type == kPetUpgradeView)
        m_shownPet = nullptr;
    else
        m_shownWarrior = nullptr;
    m_shownObject = nullptr;
}
