/*
 * Declares the refining screen for pets, which also receives the choice of the pet picker.
 */
#pragma once

#include "scenes/game/burn/BurnPetSelectDelegate.h"
#include "scenes/game/burn/UnitBurn.h"

/// The player refines pets that he does not need.
class BurnPet : public UnitBurn, public BurnPetSelectDelegate {
public:
    // This kind keeps pet ids apart from warrior ids whenever the model is asked or changed.
    BurnPet() : UnitBurn(BurnModel::kBurnTypePet) {}
    bool init() override;

    void setSelectedWarrior(warrior::PetCurInfo* pet) override;
    void setSelectedWarriorMore(eng::Array* pets) override;

private:
    void place(size_t slot, Object* unit) override;
    bool isSelectionEmpty() const override;
    void selectAutomatically() override;
    void onAutoList() override;
    Node* createPicker() override;
};
