/*
 * A list of stacks and the row it is made of. The list holds the delegate and hands it to a row
 * whenever that row is shown, and the row reports taps on its stack to it. Stacks are shared with
 * the item model's records, so a row redraws itself when its stack changes.
 */
#pragma once

#include "core/Array.h"
#include "model/item/ItemModel.h"
#include "scenes/game/common/InventoryDelegate.h"
#include "scenes/game/common/Screen.h"

/// An item in the bag: what it is, how many there are, and the button that uses it.
class SelectItemViewCell : public TableCell, public LayoutOwner {
public:
    bool init() override;

    void setDelegate(InventoryDelegate* delegate) { m_delegate = delegate; }
    // A null stack, or one without base info, is ignored and the row keeps what it had.
    void setItemInfo(item::ItemInfo* stack);
    /// The last row is higher, which keeps it clear of what lies over the list's end.
    void adjust(bool isLast) { m_pInfoContainer->setPositionY(isLast ? 50 : 0); }

private:
    void updateCellView();
    void showBox(const item::ItemBase& box);
    void showFragment(const item::ItemBase& fragment);
    void viewCallBack();
    void useCallBack();

    WeakRef<InventoryDelegate> m_delegate;
    // Null until the first setItemInfo; updateCellView relies on it being set.
    Ref<item::ItemInfo> m_stack;

    Member<Node> m_pInfoContainer{this, "m_pInfoContainer"};
    Member<Node> m_pAvatorContainer{this, "m_pAvatorContainer"};
    Member<Label> m_pItemName{this, "m_pItemName"};
    Member<Label> m_pItemInfo{this, "m_pItemInfo"};
    Member<BitmapLabel> m_pAmount{this, "m_pAmount"};
    Members<Node, 4> m_grades{this, {"m_pGradeGreen", "m_pGradeBlue", "m_pGradePurple", "m_pGradeOrange"}};
    // For a usable item that is no fragment; the node after it is for a usable fragment. An item
    // that cannot be used shows neither.
    Member<Node> m_pDaojuNode{this, "m_pDaojuNode"};
    Member<Node> m_pSuipianNode{this, "m_pSuipianNode"};
    Member<DButton> m_pButton{this, "m_pButton"};
    // The button's captions.
    Member<Node> m_pSpriteUse{this, "m_pSpriteUse"};
    Member<Node> m_pOpen{this, "m_pOpen"};
    Member<Node> m_pSpriteTen{this, "m_pSpriteTen"};
    Member<Node> m_pSpriteBuild{this, "m_pSpriteBuild"};
    Member<Node> m_pSpriteNotEnough{this, "m_pSpriteNotEnough"};
    Callbacks m_callbacks{this,
                          {{"viewCallBack", &SelectItemViewCell::viewCallBack},
                           {"useCallBack", &SelectItemViewCell::useCallBack}}};
};

/// The player's items of one sheet.
class SelectItemView : public DLayer {
public:
    static SelectItemView* create(uint32_t sheet, Size size) {
        return eng::create<SelectItemView>(&SelectItemView::initWithSheet, sheet, size);
    }
    bool initWithSheet(uint32_t sheet, Size size);
    void onEnter() override;
    // Set it before the list fills, as a row takes the delegate over when it is shown.
    void setDelegate(InventoryDelegate* delegate) { m_delegate = delegate; }

private:
    void updateItemList();
    void showRow(SelectItemViewCell* cell, unsigned index);

    uint32_t m_sheet = 0;
    WeakRef<InventoryDelegate> m_delegate;
    // Created with the view and refilled in place, so the list's callbacks can read its count
    // without a null check.
    Ref<eng::Array> m_stacks = eng::Array::create();
    Ref<DList> m_list;
};
