#pragma once

#include "scenes/game/burn/PieceBurn.h"

/// The player refines battle arrays that he does not use. It is reached from the bag.
class MatrixBurn : public PieceBurn {
public:
    MatrixBurn() : PieceBurn(BurnModel::kBurnTypeMatrix) {}
    bool init() override;

private:
    void selectAutomatically() override;
    void refine() override;
    void leave() override;
    Node* createPicker() override;

    Member<Node> m_pMenuShop{this, "m_pMenuShop?"};
    Member<Node> m_pShopNode{this, "m_pShopNode?"};
    Member<Node> m_pInheritNode{this, "m_pInheritNode?"};
};
