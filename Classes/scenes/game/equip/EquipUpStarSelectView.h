#pragma once

#include "scenes/game/equip/MaterialPicker.h"

/// The player picks pieces to be used up for another one's stars, or for a breach one more of its kind.
class EquipUpStarSelectView : public MaterialPicker {
public:
    EquipUpStarSelectView();
    bool init() override;

    void setDelegate(EquipUpStarSelectDelegate* delegate) { m_delegate = delegate; }
    /// The piece that is to rise.
    void setEquip(equip::EquipCurInfo* piece, bool isBreach) {
        m_equip = piece;
        m_isBreach = isBreach;
    }

private:
    void findPieces(eng::Array* pieces) const override;
    size_t getBoxCount() const override;
    void handOver(eng::Array* pieces) override;

    WeakRef<EquipUpStarSelectDelegate> m_delegate;
    Ref<equip::EquipCurInfo> m_equip;
    bool m_isBreach = false;

    Member<Node> m_pTitleTreasure{this, "m_pTitleTreasure"};
};
