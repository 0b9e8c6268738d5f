/*
 * Declares a product list, its rows and the delegate that opens details for them. The list passes
 * its delegate to each row it shows; a row reports taps on the product there, while taps on its
 * buy button go to the list.
 */
#pragma once

#include <json/forwards.h>

#include "components/gui/UIAnimate.h"
#include "core/Array.h"
#include "model/mall/MallModel.h"
#include "scenes/game/common/InventoryDelegate.h"
#include "scenes/game/common/Screen.h"

/// Shows the details of what is sold.
class MallDelegate : public InventoryDelegate {
public:
    // Empty by default, so a delegate that has no dresses to show need not override it.
    virtual void showAvatar(mall::ProductInfo*) {}
};

/// A product with its price and the button that buys it.
class MallViewCell : public TableCell, public LayoutOwner {
public:
    bool init() override;
    void setDelegate(MallDelegate* delegate) { m_delegate = delegate; }
    // Called again when a cell is reused, so it must set every part that depends on the product.
    void setProductInfo(mall::ProductInfo* product);
    // Lets MallView attach its own handler, which keeps the purchase out of the row.
    DButton* getBuyButton() const { return m_pBuy; }

private:
    void viewCallBack();

    WeakRef<MallDelegate> m_delegate;
    Ref<mall::ProductInfo> m_product;

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<Node> m_pItemName{this, "m_pItemName"};
    Member<BitmapLabel> m_pCount{this, "m_pCount"};
    Member<Node> m_pItemInfo{this, "m_pItemInfo"};
    Member<BitmapLabel> m_pPriceBefore{this, "m_pPriceBefore"};
    Member<BitmapLabel> m_pPriceNow{this, "m_pPriceNow"};
    Member<Node> m_pPriceBeforeNode{this, "m_pPriceBeforeNode"};
    Member<DButton> m_pBuy{this, "m_pBuy"};
    // The order matters: the index is the item's grade counted from blue.
    Members<Node, 3> m_grades{this, {"m_pGradeBlue", "m_pGradePurple", "m_pGradeOrange"}};
    Member<UIAnimate> m_pLimiteBuy{this, "m_pLimiteBuy"};
    Callbacks m_callbacks{this, {{"viewCallBack", &MallViewCell::viewCallBack}}};
};

/// The products of one type.
class MallView : public DLayer {
public:
    /// Null when there is nothing to sell.
    static MallView* create(mall::ProductType type, Size size) {
        return eng::create<MallView>(&MallView::initWithType, type, size);
    }
    bool initWithType(mall::ProductType type, Size size);
    void onEnter() override;
    // May follow create, as rows take the delegate when they are shown.
    void setDelegate(MallDelegate* delegate) { m_delegate = delegate; }

private:
    void updateMallView();
    void showLackingItem();
    void showRow(MallViewCell* cell, unsigned index);

    void buyMenuCallback(Object* sender);
    // Looks the price up at each call, and gives 0 once the product is gone.
    uint32_t price() const;
    void ask();
    void onConfirm();
    void buyCallback(const Json::Value& request, const Json::Value& answer);

    mall::ProductType m_type{};
    WeakRef<MallDelegate> m_delegate;
    // One array for the page's lifetime, refilled in place by the shop and read by the list's
    // callbacks.
    Ref<eng::Array> m_products = eng::Array::create();
    Ref<DList> m_list;
    /// The product that is being bought.
    uint32_t m_chosenId = 0;
};
