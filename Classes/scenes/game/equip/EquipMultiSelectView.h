#pragma once

#include "scenes/game/equip/EquipSelectDelegates.h"
#include "scenes/game/equip/EquipSelectViewCell.h"

class EquipMultiSelect;

/// A list of equipment to be ticked. The sale page keeps what is ticked there; for any other screen the list
/// shows the player's pieces of one type, and the refining model keeps up to five of them.
class EquipMultiSelectView : public DLayer, public EquipListTableDelegate {
public:
    static EquipMultiSelectView* create(EquipMultiSelect* sale, Size size);
    static EquipMultiSelectView* create(equip::EquipType type, Size size,
                                        equip::EquipGrade grade = equip::kEquipGradeAny);

    // What the pieces are listed for, unless it is smelting. Said before the list is shown.
    void setMatrixBurn() { m_purpose = kMatrixBurn; }
    /// Each battle array has a button that puts it into use.
    void setMatrixSelect() { m_purpose = kMatrixSelect; }
    /// One piece is picked, to pass its levels on; or, when that one is given, to take them over.
    void setInheritSelect(EquipInheritSelectDelegate* delegate, equip::EquipCurInfo* source = nullptr);
    /// Ticks that piece alone, if it is listed here.
    void setPicked(equip::EquipCurInfo* piece);

    void onEnter() override;
    void updateEquipView(bool flyIn);
    void setSelectedCell(EquipSelectViewCell* cell) override;

private:
    enum Purpose : uint8_t { kSale, kBurn, kMatrixBurn, kMatrixSelect, kInherit };

    bool initWith(Purpose purpose, Size size);
    void updateListView() { updateEquipView(false); }
    void updateEquipList();
    void showRow(EquipSelectViewCell* row, equip::EquipCurInfo* piece);
    bool isSelected(const equip::EquipCurInfo* piece) const;
    void toggle(const equip::EquipCurInfo* piece);

    Purpose m_purpose = kBurn;
    equip::EquipType m_type = equip::kEquipTypeALL;
    equip::EquipGrade m_grade = equip::kEquipGradeAny;
    WeakRef<EquipMultiSelect> m_sale;
    WeakRef<EquipInheritSelectDelegate> m_pInheritDelegate;
    Ref<equip::EquipCurInfo> m_source, m_picked;
    Ref<eng::Array> m_pieces = eng::Array::create();
    DList* m_list = nullptr;
};
