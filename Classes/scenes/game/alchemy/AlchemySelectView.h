#pragma once

#include "core/Array.h"
#include "scenes/game/alchemy/AlchemySelecteDelegate.h"
#include "scenes/game/alchemy/PillRow.h"

class AlchemySelectViewCell;

/// A list of pills that can be ticked.
class AlchemyListTableDelegate {
public:
    virtual ~AlchemyListTableDelegate() = default;
    /// The tick of that row was tapped; the list decides what becomes of it.
    virtual void setSelectedCell(AlchemySelectViewCell* cell) = 0;
};

class AlchemySelectViewCell : public PillRow {
public:
    bool init() override { return initWithLayout("SN_ui/ccb/sn_neidan/sn_neidan_danfang_cell_fj"); }

    void setListDelegate(AlchemyListTableDelegate* delegate) { m_delegate = delegate; }
    void setSelected(bool selected) { selectIf(m_pSelectButton, selected); }

private:
    const char* errorText() const override { return "EquipInfoError"; }
    bool isMarkedAsWorn(bool) const override { return m_pill->isEquiped(); }
    void onSelectClick() {
        if (m_delegate) m_delegate->setSelectedCell(this);
    }

    WeakRef<AlchemyListTableDelegate> m_delegate;

    Member<DButton> m_pSelectButton{this, "m_pSelectButton"};
    Callbacks m_callbacks{this, {{"onSelectClick", &AlchemySelectViewCell::onSelectClick}}};
};

/// The player picks one of his pills for a slot of the line-up. The view may be kept; whoever asked takes it
/// off when he hears the choice.
class AlchemySelectView : public DLayer, public LayoutOwner, public AlchemyListTableDelegate {
public:
    bool init() override;
    void onEnter() override;

    void setAlchemySelecteDelegate(AlchemySelecteDelegate* delegate) { m_delegate = delegate; }
    /// A second tap on the same row takes the choice back.
    void setSelectedCell(AlchemySelectViewCell* cell) override;

private:
    void updateAlchemyView();
    void handOver(alchemy::AlchemyCurInfo* pill);
    void menuCallback() { handOver(m_selected); }
    void closeBtnCallBack() { handOver(nullptr); }

    DListOf<DTableView>* m_table = nullptr;
    WeakRef<AlchemySelecteDelegate> m_delegate;
    Ref<eng::Array> m_pills;
    Ref<alchemy::AlchemyCurInfo> m_selected;

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<DButton> m_pConfirmButton{this, "m_pConfirmButton"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
};
