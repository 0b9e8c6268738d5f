#pragma once

#include "core/Array.h"
#include "model/warrior/WarriorTypes.h"
#include "scenes/game/common/gui/WarriorExpeditionHead.h"

class ExpeditionReliveDelegate {
public:
    virtual ~ExpeditionReliveDelegate() = default;
    /// Asks whether the fallen warrior is to be revived.
    virtual void showExpeditionReliveView(expedition::ExMyWarriorInfo* warrior) = 0;
};

/// Three warriors side by side, those of the present choice in a frame. A tap chooses one.
class ExpeditionListViewCell : public TableCell, public LayoutOwner {
public:
    static constexpr size_t kHeads = 3;

    bool init() override;
    /// Shows those from that place of the list on.
    void setWarriorsInfo(const eng::Array& warriors, size_t first);
    void setDelegate(ExpeditionReliveDelegate* delegate) { m_delegate = delegate; }

private:
    /// The warrior with that id was taken back.
    void updateCell(Object* id);
    void touchEventCallBack(Object* sender);

    WeakRef<ExpeditionReliveDelegate> m_delegate;
    Members<WarriorExpeditionHead, kHeads> m_pWarriorNodes{this, "m_pWarriorNode", 1};
};

/// The player's warriors of one role who may go on the expedition.
class ExpeditionListView : public DLayer {
public:
    static ExpeditionListView* create(warrior::WarriorLocationType role, Size size,
                                      ExpeditionReliveDelegate* delegate) {
        return eng::create<ExpeditionListView>(&ExpeditionListView::initWithRole, role, size, delegate);
    }

    /// The line-up has as many slots as the player's own has open.
    static bool isSlotOpen(uint8_t slot);

private:
    bool initWithRole(warrior::WarriorLocationType role, Size size, ExpeditionReliveDelegate* delegate);

    Ref<eng::Array> m_warriors = eng::Array::create();
};
