#pragma once

#include "components/HoldCounter.h"
#include "model/warrior/GrowthInfo.h"
#include "scenes/game/common/Screen.h"

/// The page whose items are used.
class UpgradeDelegate {
public:
    virtual ~UpgradeDelegate() = default;
    /// A tap: one item.
    virtual void itemUseCallBack(uint32_t itemId) = 0;
    /// A held button counts on.
    virtual void itemKeepUseCallBack(uint32_t itemId, uint32_t count) = 0;
    /// The hold is over, with that many items.
    virtual void itemKeepUseEndCallBack(uint32_t itemId, uint32_t count) = 0;
    /// Nothing more can be used now.
    virtual bool isLvlLimit(uint32_t itemId) = 0;
};

/// An item that gives experience. A tap uses one; held, it uses them ever faster.
class UpgradeItemCell : public TableCell, public LayoutOwner {
public:
    bool init() override;
    void setDelegate(UpgradeDelegate* delegate) { m_delegate = delegate; }
    void setItemId(uint32_t itemId);

protected:
    /// What one item costs and gives, or null.
    virtual const warrior::UpgradeItemInfo* getItem(uint32_t itemId) const = 0;
    /// What the page sees of a step that took so many items.
    virtual uint32_t shownStep(uint32_t, uint32_t taken) const { return taken; }

private:
    void updateView();
    void upgradeButtonCallBack(Object*, unsigned);
    bool countMore(uint32_t& count);
    void endHold(uint32_t count);

    WeakRef<UpgradeDelegate> m_delegate;
    uint32_t m_itemId = 0;
    Ref<HoldCounter> m_hold;
    unsigned m_sound = 0;

    Member<Node> m_pIconContainer{this, "m_pIconContainer"};
    Member<Node> m_pCountNode{this, "m_pCountNode"};
    Member<Label> m_pCountLabel{this, "m_pCountLabel"};
    Member<ControlButton> m_pTouchMenu{this, "m_pTouchMenu"};
};

class WarriorUpgradeItemCell : public UpgradeItemCell {
protected:
    const warrior::UpgradeItemInfo* getItem(uint32_t itemId) const override;
    /// The last step may show more than there is; the server's answer sets that right.
    uint32_t shownStep(uint32_t step, uint32_t) const override { return step; }
};

class PetUpgradeItemCell : public UpgradeItemCell {
protected:
    const warrior::UpgradeItemInfo* getItem(uint32_t itemId) const override;
};
