#pragma once

#include "scenes/game/burn/TabbedPicker.h"
#include "scenes/game/equip/EquipMultiSelectView.h"

/// The player picks the piece that passes its growth on or, given that one, the piece that takes it over.
class EquipInheritSelectView : public TabbedPicker, public EquipInheritSelectDelegate {
public:
    static EquipInheritSelectView* create(equip::EquipCurInfo* source) {
        return eng::create<EquipInheritSelectView>(&EquipInheritSelectView::initWithSource, source);
    }
    bool initWithSource(equip::EquipCurInfo* source);

    void setDelegate(EquipInheritDelegate* delegate) { m_delegate = delegate; }
    void onSelectInheritConfirm(equip::EquipCurInfo* piece) override;

private:
    void confirm() override;
    void cancel() override {}

    WeakRef<EquipInheritDelegate> m_delegate;
    Ref<equip::EquipCurInfo> m_picked;
    std::vector<Ref<EquipMultiSelectView>> m_lists;

    Member<Node> m_pTitleEquip{this, "m_pTitleEquip"};
    Member<Node> m_pTitleHero{this, "m_pTitleHero"};
};
