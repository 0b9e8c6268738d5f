#pragma once

#include "scenes/game/common/PickerScreen.h"
#include "scenes/game/equip/EquipSelectDelegates.h"
#include "scenes/game/equip/EquipSelectViewCell.h"

/// The player picks treasures to be fed to another one. Together with those in the slots they are four at
/// most.
class TreasureSelectView : public PickerScreen, public EquipListTableDelegate {
public:
    bool init() override;
    void onEnter() override;
    void onExit() override;

    void setDelegate(TreasureSelectDelegate* delegate) { m_delegate = delegate; }
    /// The treasure that is fed.
    uint32_t getCurrentID() const { return m_currentId; }
    void setCurrentID(uint32_t id) { m_currentId = id; }
    void setSelectedCell(EquipSelectViewCell* cell) override;

private:
    void makeList();
    void confirm() override;
    void cancel() override;

    WeakRef<TreasureSelectDelegate> m_delegate;
    uint32_t m_currentId = 0;
    Ref<eng::Array> m_treasures = eng::Array::create(), m_picked = eng::Array::create();
    Ref<DList> m_list;

    Member<Node> m_pTitleHero{this, "m_pTitleHero"};
    Member<Node> m_pTitleTreasure{this, "m_pTitleTreasure"};
};
