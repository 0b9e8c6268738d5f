/*
 * Declares a view that keeps one position and draws itself from the models, while a delegate
 * answers its taps. The current and the next bonus have the same set of nodes, so one method fills
 * both through a Bonus.
 */
#pragma once

#include "core/Array.h"
#include "model/formation/PositionInfo.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/EquipBox.h"
#include "scenes/game/common/gui/EquipTypeMark.h"
#include "scenes/game/formation/FormationViewDelegate.h"

/// What the warrior of a position wears, and the bonus that the four pieces give together: now, and at the
/// next level of the weakest.
class FormationEquipView : public DLayer, public LayoutOwner {
public:
    bool init() override;
    void onEnter() override;

    FormationEquipDelegate* getDelegate() const { return m_delegate; }
    void setDelegate(FormationEquipDelegate* delegate) { m_delegate = delegate; }
    // Redraws even for the position it already has. The owner keeps one view and relies on this
    // each time it opens it again.
    void setPositionInfo(formation::PositionInfo* position);

private:
    static constexpr size_t kSlots = 4;
    /// The lines of a bonus.
    struct Bonus {
        // References to the view's own members: a Bonus is made for one call of showBonus and must
        // not outlive the view.
        Members<Node, kSlots>& lines;
        Members<BitmapLabel, kSlots>& values;
        Members<EquipTypeMark, kSlots>& kinds;
    };

    void updateView();
    void showBonus(const Bonus& bonus, uint32_t level);
    void closeCallBack();
    void clickCallBack(Object* sender);

    // May be empty, so each callback tests it before the call.
    WeakRef<FormationEquipDelegate> m_delegate;
    // Null until setPositionInfo; an update before that only asks the delegate to close.
    Ref<formation::PositionInfo> m_position;

    Member<Node> m_pAvatarContainer{this, "m_pAvatarContainer"};
    Member<Label> m_pAvatarName{this, "m_pAvatarName"};
    Member<BitmapLabel> m_pLevel1{this, "m_pLevel1"};
    Member<BitmapLabel> m_pLevel2{this, "m_pLevel2"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    // Indexed by slot from 0, in the order of the equip types from the weapon on.
    Members<EquipBox, kSlots> m_pBoxes{this, "m_pBox", 1};
    Members<Node, kSlots> m_pNodes{this, "m_pNode", 1};
    Members<BitmapLabel, kSlots> m_pValues{this, "m_pValue", 1};
    Members<EquipTypeMark, kSlots> m_pTypes{this, "m_pType", 1};
    Members<Node, kSlots> m_pNodesNext{this, "m_pNodeNext", 1};
    Members<BitmapLabel, kSlots> m_pValuesNext{this, "m_pValueNext", 1};
    Members<EquipTypeMark, kSlots> m_pTypesNext{this, "m_pTypeNext", 1};
};
