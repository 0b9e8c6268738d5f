#pragma once

#include "scenes/game/common/PickerScreen.h"
#include "scenes/game/equip/EquipSelectDelegates.h"
#include "scenes/game/equip/EquipSelectViewCell.h"

/// The player picks pieces to be used up for another one's stars, or for a breach one more of its kind.
class EquipUpStarSelectView : public PickerScreen, public EquipListTableDelegate {
public:
    bool init() override;
    void onEnter() override;
    void onExit() override;

    void setDelegate(EquipUpStarSelectDelegate* delegate) { m_delegate = delegate; }
    /// The piece that is to rise.
    void setEquip(equip::EquipCurInfo* piece, bool isBreach) {
        m_equip = piece;
        m_isBreach = isBreach;
    }
    void setSelectedCell(EquipSelectViewCell* cell) override;

private:
    void confirm() override;
    void cancel() override;
    void makeList();

    WeakRef<EquipUpStarSelectDelegate> m_delegate;
    Ref<equip::EquipCurInfo> m_equip;
    bool m_isBreach = false;
    Ref<eng::Array> m_candidates = eng::Array::create(), m_selected = eng::Array::create();
    Ref<DList> m_list;

    Member<Node> m_pTitleHero{this, "m_pTitleHero"};
    Member<Node> m_pTitleEquip{this, "m_pTitleEquip"};
};
