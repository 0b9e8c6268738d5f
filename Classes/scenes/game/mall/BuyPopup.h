#pragma once

#include <json/forwards.h>

#include "model/mall/Product.h"
#include "scenes/game/common/Screen.h"

/// Sells the item that the player has just been found to lack, which the shop's model names as it is made.
class BuyPopup : public DPopup, public LayoutOwner {
public:
    using DPopup::init;
    bool init() override;
    void onEnter() override;
    void onBackKey() override { closePopup(); }
    int getPriority() const override { return 100; }
    /// Opens once it is known what the shop sells.
    void offer();

private:
    void onProducts(const Json::Value& request, const Json::Value& answer);
    void fetchPrices();
    void updateInfo();
    void addNum(int change);
    uint64_t getTotalPrice() const { return uint64_t(m_count) * m_product->getPrice(); }

    void changeCallBackReduce() { addNum(-1); }
    void changeCallBackAdd() { addNum(1); }
    void changeCallBackAdd10() { addNum(10); }
    void doBuy();
    void buyCallback(const Json::Value& request, const Json::Value& answer);

    uint32_t m_itemId = 0;
    /// Null when the shop does not sell the item.
    Ref<mall::ProductInfo> m_product;
    int m_count = 1;

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<Label> m_pItemName{this, "m_pItemName"};
    Member<Label> m_pItemInfo{this, "m_pItemInfo"};
    Member<BitmapLabel> m_pCount{this, "m_pCount"};
    Member<BitmapLabel> m_pTotalPrice{this, "m_pTotalPrice"};
    Member<DButton> m_pJianhao{this, "m_pJianhao"};
    Member<DButton> m_pJiahao{this, "m_pJiahao"};
    Member<DButton> m_pJiajiahao{this, "m_pJiajiahao"};
    Member<DButton> m_pConfirmButton{this, "m_pConfirmButton"};
    Member<DButton> m_pCancelButton{this, "m_pCancelButton"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
};
