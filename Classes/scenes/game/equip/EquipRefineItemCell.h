#pragma once

#include "components/HoldCounter.h"
#include "model/equip/EquipTables.h"
#include "scenes/game/common/Screen.h"

/// How far the experience has come that a piece was fed.
enum RefineState : int {
    kRefineGoesOn,
    kRefineLevelReached,
    /// The piece's own level allows no higher refine level.
    kRefineAtLimit,
};

/// The page whose items are used.
class EquipRefineDelegate {
public:
    virtual ~EquipRefineDelegate() = default;
    /// A tap: one item.
    virtual void itemUseCallBack(uint32_t itemId) = 0;
    /// The hold is over, with that many items.
    virtual void itemKeepUseEndCallBack(uint32_t /*itemId*/, uint32_t /*count*/) {}
    /// Tells the player when nothing more can be used; `flash` celebrates the level that is reached.
    virtual RefineState checkLevel(bool flash) = 0;
    /// Comes before the server has heard of the items.
    virtual void addExp(uint32_t exp) = 0;
};

/// An item that refines equipment. A tap uses one; held, it uses them ever faster.
class EquipRefineItemCell : public TableCell, public LayoutOwner {
public:
    bool init() override;
    void setDelegate(EquipRefineDelegate* delegate) { m_delegate = delegate; }
    void setInfo(equip::EquipRefineItemInfo* item, uint32_t refineLevel);

private:
    void updateView();
    void upgradeButtonCallBack(Object*, unsigned);
    bool countMore(uint32_t& count);
    void endHold(uint32_t count);
    /// The item gives twice as much at some refine levels.
    bool givesDouble() const { return m_item->covers(m_refineLevel); }
    uint32_t expOfOne() const { return givesDouble() ? m_item->getExpDouble() : m_item->getExp(); }

    WeakRef<EquipRefineDelegate> m_delegate;
    Ref<equip::EquipRefineItemInfo> m_item;
    uint32_t m_refineLevel = 0;
    Ref<HoldCounter> m_hold;
    unsigned m_sound = 0;

    Member<Node> m_pIconContainer{this, "m_pIconContainer"};
    Member<Label> m_pCountLabel{this, "m_pCountLabel"};
    Member<ControlButton> m_pTouchMenu{this, "m_pTouchMenu"};
    Member<Node> m_pMark{this, "m_pMark"};
};
