#pragma once

#include "model/warrior/PetCurInfo.h"
#include "scenes/game/burn/BurnPetSelectDelegate.h"
#include "scenes/game/common/PickerScreen.h"

class BurnPetSelectView;

/// A pet with its tick.
class BurnPetSelectCell : public TableCell, public LayoutOwner {
public:
    bool init() override;
    void setDelegate(BurnPetSelectView* picker) { m_picker = picker; }
    void setWarrior(warrior::PetCurInfo* pet);
    warrior::PetCurInfo* getWarrior() const { return m_pet; }
    void setSelected(bool selected) { selectIf(m_pSelect, selected); }

private:
    void updateCellView();
    void onSelectClick();

    Ref<warrior::PetCurInfo> m_pet;
    WeakRef<BurnPetSelectView> m_picker;

    Member<Label> m_pName{this, "m_pName"};
    Member<BitmapLabel> m_pLevel{this, "m_pLevel"};
    Member<BitmapLabel> m_pFight{this, "m_pFight"};
    Member<Node> m_pAvatorContainer{this, "m_pAvatorContainer"};
    /// In layouts that place pets otherwise than warriors.
    Member<Node> m_pPetContainer{this, "m_pPetContainer?"};
    Members<Node, 5> m_grades{this, {"gradeGreen", "gradeBlue", "gradePurple", "gradeOrange", "gradeRed"}};
    // What only warriors have.
    Member<Node> m_pWarriorTypeMark{this, "m_pWarriorTypeMark"};
    Member<Node> m_pAptitude{this, "m_pAptitude?"};
    Member<ImageMenuItem> m_pSelect{this, "m_pSelect"};
    Callbacks m_callbacks{this, {{"onSelectClick", &BurnPetSelectCell::onSelectClick}}};
};

/// The player ticks pets to be refined, or fed to another. Those that fight are not offered.
class BurnPetSelectView : public PickerScreen {
public:
    bool init() override;
    void onEnter() override;
    void onExit() override;

    void setDelegate(BurnPetSelectDelegate* delegate) { m_delegate = delegate; }
    /// How many there may be, with those that are selected already.
    void setSelectLimit(uint8_t limit) { m_nSelectLimit = limit; }
    /// The one to which they are fed is not offered.
    void setFedPet(uint32_t id) { m_fedPet = id; }
    /// The page beneath has no bottom bar.
    void leaveBarHidden() { m_leavesBarHidden = true; }
    void setSelectedCell(BurnPetSelectCell* cell);

private:
    void updateWarriorList();
    void showRow(BurnPetSelectCell* row, warrior::PetCurInfo* pet);
    void confirm() override { m_delegate->setSelectedWarriorMore(m_ticked); }
    void cancel() override { m_delegate->setSelectedWarrior(nullptr); }
    bool bringsBarBack() const override { return !m_leavesBarHidden; }

    WeakRef<BurnPetSelectDelegate> m_delegate;
    uint8_t m_nSelectLimit = 0;
    uint32_t m_fedPet = 0;
    bool m_leavesBarHidden = false;
    Ref<eng::Array> m_pets = eng::Array::create(), m_ticked = eng::Array::create();
    Ref<DList> m_list;
};
