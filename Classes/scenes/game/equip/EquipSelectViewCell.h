#pragma once

#include "scenes/game/equip/EquipRow.h"

class EquipSelectViewCell;

/// A list whose rows can be ticked.
class EquipListTableDelegate {
public:
    virtual ~EquipListTableDelegate() = default;
    /// The tick of that row was tapped; the list decides what becomes of it.
    virtual void setSelectedCell(EquipSelectViewCell* cell) = 0;
};

/// A row to be ticked, for pieces that are sold, smelted or used up, or for battle arrays.
class EquipSelectViewCell : public EquipRow {
public:
    bool init() override;

    void setListDelegate(EquipListTableDelegate* delegate) { m_pListDelegate = delegate; }
    void setSelected(bool selected) { selectIf(m_pSelectButton, selected); }

    /// A material, without a price; `setEquipInfo` shows what the piece sells for.
    void setTreasureInfo(equip::EquipCurInfo* piece) { show(piece, kMaterial); }
    /// A battle array: to be refined, or else with a button that puts it into use.
    void setMatrixInfo(equip::EquipCurInfo* piece, bool burn) { show(piece, burn ? kMaterial : kForUse); }

private:
    enum Purpose : uint8_t { kForSale, kMaterial, kForUse };

    void show(equip::EquipCurInfo* piece, Purpose purpose) {
        m_purpose = purpose;
        setEquipInfo(piece);
    }
    void showEquipment() override;
    void showArray(const matrix::MatrixInfo& array) override;
    void onSelectClick();
    void setCallBack();

    Purpose m_purpose = kForSale;
    WeakRef<EquipListTableDelegate> m_pListDelegate;

    Member<MenuItem> m_pSelectButton{this, "m_pSelectButton"};
    Member<Node> m_pBottom{this, "m_pBottom"};
    Member<Node> m_pAmount{this, "m_pAmount"};
    Member<Node> m_pCoinSprite{this, "m_pCoinSprite"};
    Callbacks m_callbacks{this, {{"onSelectClick", &EquipSelectViewCell::onSelectClick}}};
};
