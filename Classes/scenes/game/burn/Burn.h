/*
 * Declares the refining screen for warriors and souls, which is both the slot screen and the
 * receiver of its own picker's choice.
 */
#pragma once

#include "scenes/game/burn/UnitBurn.h"
#include "scenes/game/warrior/WarriorSelectDelegate.h"

/// The player refines warriors and souls that he does not need.
class Burn : public UnitBurn, public WarriorSelectDelegate {
public:
    // The kind given here is what kind() returns when warriors are entered in the model.
    Burn() : UnitBurn(BurnModel::kBurnTypeHero) {}
    bool init() override;
    void onEnter() override;

    void setSelectedWarrior(warrior::WarriorCurInfo* warrior) override;
    void setSelectedWarriorMore(eng::Array* units, uint8_t kind) override;

private:
    // Accepts a warrior or a soul and tells them apart by type, so callers need not say which it
    // is.
    void place(size_t slot, Object* unit) override;
    bool isSelectionEmpty() const override;
    void selectAutomatically() override;
    void onAutoList() override;
    Node* createPicker() override;
    void takeOutSpentSouls();

    void onOpenRebirth();
    void onOpenInherit();
    void onOpenPetBurn();

    Member<ImageMenuItem> m_pPetBtn{this, "m_pPetBtn"};
};
