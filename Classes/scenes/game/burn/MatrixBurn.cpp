/*
 * Fits the shared piece screen to battle arrays: it hides the shop and inherit nodes and sends the
 * automatic choice and the refining to the refinery's matrix calls.
 */
#include "scenes/game/burn/MatrixBurn.h"

#include "scenes/game/Game.h"
#include "scenes/game/burn/EquipBurnSelectView.h"

bool MatrixBurn::init() {
    if (!PieceBurn::init()) return false;
    hideAll({m_pMenuShop, m_pShopNode, m_pInheritNode});
    return true;
}

void MatrixBurn::selectAutomatically() {
    refinery()->makeMatrixAutoList();
}

void MatrixBurn::refine() {
    refinery()->doMatrixBurn();
}

Node* MatrixBurn::createPicker() {
    auto picker = EquipBurnSelectView::create(EquipBurnSelectView::kPageMatrixBurn);
    // Through this delegate the picker's confirmation comes back to onSelectConfirm().
    if (picker) picker->setBurnDelegate(this);
    return picker;
}

/// To the arrays in the bag.
void MatrixBurn::leave() {
    game()->NavigateTo(navigation::kNavInventory, false, eng::Bool::create(true), true);
}
