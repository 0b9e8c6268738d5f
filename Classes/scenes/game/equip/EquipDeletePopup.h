#pragma once

#include <set>

#include "scenes/game/common/Screen.h"
#include "scenes/game/equip/EquipDelegate.h"

/// The player chooses which grades of equipment to sell.
class EquipDeletePopup : public DLayer, public LayoutOwner {
public:
    /// There is a row for each of the grades, and one for all.
    static EquipDeletePopup* create(EquipDelegate* delegate, const std::set<equip::EquipGrade>& grades);

private:
    bool initWithGrades(const std::set<equip::EquipGrade>& grades);
    void toggle(equip::EquipGrade grade);
    void closeCallBack() { removeFromParent(); }
    void confirmCallBack();

    WeakRef<EquipDelegate> m_pEquipDelegate;
    std::vector<equip::EquipGrade> m_vecGrades;
    std::set<equip::EquipGrade> m_marked;
    DList* m_list = nullptr;

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Member<DButton> m_pConfirmButton{this, "m_pConfirmButton"};
};
