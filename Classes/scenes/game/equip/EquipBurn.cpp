/*
 * Fills in the equipment steps of the smelting flow in PieceBurn. The pieces to smelt are kept in
 * the refinery's list, not in this class: selectAutomatically has the refinery fill that list, and
 * refine passes it to sellEquip.
 */
#include "scenes/game/equip/EquipBurn.h"

#include "model/equip/EquipModel.h"
#include "model/item/ItemModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/burn/EquipBurnSelectView.h"

bool EquipBurn::init() {
    if (!PieceBurn::init()) return false;
    whenTapped(m_pInheritBtn, this, &EquipBurn::onOpenInherit);
    whenTapped(m_pMenuShop, this, &EquipBurn::onOpenShop);
    return true;
}

void EquipBurn::selectAutomatically() {
    refinery()->makeEquipAutoList();
}

void EquipBurn::refine() {
    equips()->sellEquip(refinery()->getEquipList());
}

Node* EquipBurn::createPicker() {
    auto picker = EquipBurnSelectView::create(EquipBurnSelectView::kPageEquip);
    // A picker that could not be made is handed back as null, so the delegate is set only on a
    // real one.
    if (picker) picker->setBurnDelegate(this);
    return picker;
}

// --- ways out ---

void EquipBurn::leave() {
    game()->NavigateTo(navigation::kNavEquip);
}

void EquipBurn::onOpenInherit() {
    game()->NavigateTo(navigation::kNavEquipInherit);
}

void EquipBurn::onOpenShop() {
    constexpr int kSmeltersShop = 45;
    game()->NavigateTo(navigation::kNavActivity, true, eng::Integer::create(kSmeltersShop));
}
