/*
 * Lets the player put pets into the refining slots. As on the warrior screen, picked and
 * automatically selected pets all pass through place(), which fills the slot and enters the pet in
 * the model.
 */
#include "scenes/game/burn/BurnPet.h"

#include "model/warrior/PetCurInfo.h"
#include "scenes/game/burn/BurnPetSelectView.h"

using warrior::PetCurInfo;

bool BurnPet::init() {
    if (!UnitBurn::init()) return false;
    hideAll({m_pRebirthTxt, m_pRebirthBtn, m_pInheritBtn, m_pPetBtnBox});
    return true;
}

void BurnPet::place(size_t slot, Object* unit) {
    auto* pet = eng::as<PetCurInfo>(unit);
    if (!pet) return;
    // Pets go by their nid here, in the slot as in the model, and the hero type stays at its
    // default of 0.
    fillSlot(slot, drop::Drop::create(pet), pet->getNid());
    refinery()->addToList(pet->getNid(), kind());
}

void BurnPet::setSelectedWarrior(PetCurInfo* pet) {
    if (pet) place(currentSlot(), pet);
}

void BurnPet::setSelectedWarriorMore(eng::Array* pets) {
    placeInFreeSlots(pets);
}

bool BurnPet::isSelectionEmpty() const {
    return refinery()->getPetDict()->empty();
}

void BurnPet::selectAutomatically() {
    refinery()->getAutoPetList(BurnModel::kSlots);
}

void BurnPet::onAutoList() {
    emptySlots();
    // Has no bound of its own: the dictionary must hold no more than kSlots pets, the limit given
    // to getAutoPetList.
    for (size_t slot = 0; auto& pet : *refinery()->getPetDict()) place(slot++, pet.value);
}

Node* BurnPet::createPicker() {
    auto picker = eng::create<BurnPetSelectView>();
    if (!picker) return nullptr;
    picker->setDelegate(this);
    picker->setSelectLimit(BurnModel::kSlots);
    return picker;
}
