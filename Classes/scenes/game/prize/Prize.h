/*
 * Declares a screen that is also the delegate of its own cells, so a tap in a row comes back here
 * as one of the showInfoView calls. The overloads are told apart by their view type argument, and
 * whatever they open is held in m_details.
 */
#pragma once

#include "core/Array.h"
#include "scenes/game/BackKeyInterface.h"
#include "scenes/game/common/DetailHolder.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/prize/PrizeCell.h"

/// The prizes that the player has not drawn yet; those that are earned stand first.
class Prize : public DLayer, public LayoutOwner, public PrizeDelegate, public BackKeyInterface {
public:
    /// Null when every prize is drawn.
    bool init() override;
    void onEnter() override;
    void onBackKey() override;

    void showInfoView(InventoryType type, item::ItemInfo* item, Object* sender) override;
    void closeInfoView(InventoryType) override { m_details->close(); }
    void showInfoView(EquipViewType type, equip::EquipCurInfo* piece, Object* object) override;
    void closeInfoView(EquipViewType) override { m_details->close(); }
    void showInfoView(WarriorViewType type, warrior::WarriorCurInfo* warrior, Object* object) override;
    // Not a plain close like the other two, since details of a skill may return to the warrior.
    void closeInfoView(WarriorViewType type) override;

private:
    void updateView();
    void showRow(PrizeCell* cell, unsigned index);
    void closeCallBack();

    // Starts as an empty array, not null, so the list can ask for its row count before the first
    // update.
    Ref<eng::Array> m_prizes = eng::Array::create();
    Ref<DList> m_list;
    Ref<DetailHolder> m_details = addDetails(this);

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
};
