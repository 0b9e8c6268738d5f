#pragma once

#include "scenes/game/burn/BurnScreen.h"
#include "scenes/game/equip/EquipSelectDelegates.h"

/// What smelting equipment and refining battle arrays have in common.
class PieceBurn : public BurnScreen, public EquipBurnDelegate {
public:
    /// The player has picked pieces, or has left the picker.
    void onSelectConfirm() override;

protected:
    explicit PieceBurn(BurnModel::BurnType kind);
    bool init() override;
    void onEnter() override;

    bool isSelectionEmpty() const override;
    void onAutoList() override;
    void updateView() override;
    void closePicker() override;

private:
    void showStock();

    Ref<eng::Array> m_gains = eng::Array::create();
    Ref<DList> m_gainList;

    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Member<Node> m_pTitleEquip{this, "m_pTitleEquip"};
    Member<Node> m_pTitleMatrix{this, "m_pTitleMatrix"};
    Member<Node> m_pEquipRule{this, "m_pEquipRule"};
    Member<Node> m_pMatrixRule{this, "m_pMatrixRule"};
    Member<Node> m_pTableContainer{this, "m_pTableContainer"};
    /// How much the player has of what smelting equipment brings, and treasures.
    Members<BitmapLabel, 2> m_pAmounts{this, {"m_pAmount", "m_pAmount1"}};
};
