/*
 * Declares the smelting page for equipment; its overrides of the smelting steps are private, so
 * outside callers reach them through the PieceBurn interface.
 */
#pragma once

#include "scenes/game/burn/PieceBurn.h"

/// The player smelts equipment that he does not need.
class EquipBurn : public PieceBurn {
public:
    EquipBurn() : PieceBurn(BurnModel::kBurnTypeEquip) {}
    bool init() override;

private:
    void selectAutomatically() override;
    void refine() override;
    void leave() override;
    Node* createPicker() override;

    void onOpenInherit();
    void onOpenShop();

    Member<ImageMenuItem> m_pMenuShop{this, "m_pMenuShop"};
    Member<ImageMenuItem> m_pInheritBtn{this, "m_pInheritBtn"};
};
