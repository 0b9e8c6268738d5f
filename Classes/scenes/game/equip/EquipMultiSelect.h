#pragma once

#include <set>

#include "scenes/game/common/DetailHolder.h"
#include "scenes/game/equip/EquipDelegate.h"
#include "scenes/game/equip/EquipMultiSelectView.h"

/// Sells what the player has ticked.
class EquipMultiSelecteDelegate {
public:
    virtual ~EquipMultiSelecteDelegate() = default;
    /// Null when the player leaves the page.
    virtual void selectedEquips(eng::Array* pieces) = 0;
    /// With `kEquipDelete`, for the choice of whole grades.
    virtual void showInfoView(EquipViewType type, equip::EquipCurInfo* equip, Object* object) = 0;
};

/// The player ticks the weapons, armour and ornaments that he wants to sell, one by one or by their grades.
class EquipMultiSelect : public DLayer, public LayoutOwner {
public:
    bool init() override;
    void onEnter() override;
    void onExit() override;

    void setEquipMultiSelecteDelegate(EquipMultiSelecteDelegate* delegate) { m_delegate = delegate; }

    /// The popup goes with the page.
    void showOver(Node* popup) { m_popups->show(popup); }

    /// All that may be sold.
    eng::Array* getEquipList() const { return m_pieces; }
    std::set<equip::EquipGrade> getGrades() const;
    bool isEquipSelected(const equip::EquipCurInfo* piece) const { return m_selected->contains(piece); }
    void toggleEquip(equip::EquipCurInfo* piece);
    /// Ticks all pieces of these grades and no others. Nothing happens without a grade.
    void onGradeSelect(const std::vector<equip::EquipGrade>& grades);

private:
    void equipListUpdate();
    void showTotal();
    void confirmCallback();
    void closeCallback();
    void showPopup();

    WeakRef<EquipMultiSelecteDelegate> m_delegate;
    Ref<eng::Array> m_pieces = eng::Array::create(), m_selected = eng::Array::create();
    Ref<EquipMultiSelectView> m_list;
    Ref<DetailHolder> m_popups;

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Member<ImageMenuItem> m_pSellButton{this, "m_pSellButton"};
    Member<ImageMenuItem> m_pGradeSellButton{this, "m_pGradeSellButton"};
    Member<BitmapLabel> m_pSelectCount{this, "m_pSelectCount"};
    Member<BitmapLabel> m_pTotalAmount{this, "m_pTotalAmount"};
};
