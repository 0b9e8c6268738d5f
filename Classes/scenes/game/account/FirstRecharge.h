/*
 * Declares the popup for the first recharge, which is its own delegate for item and equipment
 * details. The two sets of overloads differ in their view type but lead to the same holder.
 */
#pragma once

#include "scenes/game/account/AccountDelegate.h"
#include "scenes/game/common/DetailHolder.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/ItemBox.h"
#include "scenes/game/equip/EquipDelegate.h"

/// Shows a player who has never paid what his first recharge brings. A tap on a gift tells more of it.
class FirstRecharge : public DPopup, public LayoutOwner, public InventoryDelegate, public EquipDelegate {
public:
    using DPopup::init;
    bool init() override;

    AccountDelegate* getDelegate() const { return m_delegate; }
    void setDelegate(AccountDelegate* delegate) { m_delegate = delegate; }

    void showInfoView(InventoryType type, item::ItemInfo* item, Object* sender) override;
    // With one holder for both kinds, this and the equipment overload below close whatever details
    // are open.
    void closeInfoView(InventoryType) override { m_details->close(); }
    void showInfoView(EquipViewType type, equip::EquipCurInfo* piece, Object* object) override;
    void closeInfoView(EquipViewType) override { m_details->close(); }

private:
    void showGifts();
    void rechargeCallBack();
    void closeCallBack() { closePopup(); }
    void onItemTouch(Object* sender);

    WeakRef<AccountDelegate> m_delegate;
    Ref<DetailHolder> m_details;

    Member<Node> m_pHeroContainer{this, "m_pHeroContainer"};
    Member<BitmapLabel> m_pTime{this, "m_pTime"};
    // The names count from 1 while the index here counts from 0, so box 0 shows the first gift.
    Members<ItemBox, 4> m_pItemBoxes{this, "m_pItemBox", 1};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    // The handlers are registered under these strings, so a string must stay as the layout has it
    // even if its method is renamed.
    Callbacks m_callbacks{this,
                          {{"rechargeCallBack", &FirstRecharge::rechargeCallBack},
                           {"closeCallBack", &FirstRecharge::closeCallBack},
                           {"onItemTouch", &FirstRecharge::onItemTouch}}};
};
