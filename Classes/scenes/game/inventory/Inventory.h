#pragma once

#include "scenes/game/BackKeyInterface.h"
#include "scenes/game/common/DetailHolder.h"
#include "scenes/game/common/InventoryDelegate.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/equip/EquipDelegate.h"

class Matrix;

/// The bag: the player's items on a tab for each sheet of their table, and his battle arrays. It decides what
/// using an item means.
class Inventory : public DLayer,
                  public LayoutOwner,
                  public InventoryDelegate,
                  public EquipDelegate,
                  public BackKeyInterface,
                  public DTabViewDelegate {
public:
    bool init() override;
    void onEnter() override;
    void onBackKey() override;
    void SelectTabAtIndex(DTabView* tabs, unsigned index) override;
    /// Begins with the battle arrays.
    void selectArrays();

    void showInfoView(InventoryType type, item::ItemInfo* stack, Object* object) override;
    void closeInfoView(InventoryType) override { m_details->close(); }
    void useItem(item::ItemInfo* stack) override;
    /// A battle array.
    void showInfoView(EquipViewType type, equip::EquipCurInfo* piece, Object* object) override;
    void closeInfoView(EquipViewType) override { m_details->close(); }

private:
    void addPages();
    void updateAvailable();
    void burnCallBack();
    /// What a fragment becomes.
    void showProduct(const item::ItemBase& fragment);
    Matrix* arrayScreen();
    void openRedPacket(uint32_t itemId);
    bool openBox(item::ItemInfo* box);
    void onBoxEffectEnd(Object* effect);

    Ref<DTabView> m_tabs;
    Ref<DetailHolder> m_details;

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<ImageMenuItem> m_pSellButton{this, "m_pSellButton"};
    Member<Node> m_pTableNode{this, "m_pTableNode"};
    Member<Node> m_pAvailableBg{this, "m_pAvailableBg"};
    Member<BitmapLabel> m_pAvailableLabel{this, "m_pAvailableLabel"};
};
