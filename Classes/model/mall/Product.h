#pragma once

#include "model/ValueObjcet.h"
#include "utils/Json.h"

namespace mall {

enum ProductType : uint32_t {
    kProductTypeALL = 0,
    kProductTypeItem = 1,
    kProductTypeVipPk = 2,
    kProductTypeEquip = 3,
    kProductTypeSoul = 4,
    kProductTypeWarrior = 5,
    kProductTypeCount = 7,
    kProductTypeDress = 15,
};

enum ProductPayType { kProductPayTypePoint = 1, kProductPayTypeCoin = 2 };

/// A product of the shop as the tables describe it.
class ProductBase : public ValueObjcet {
public:
    static ProductBase* create() { return eng::create<ProductBase>(); }
    void load(const TableRow& row);

    int getPId() const { return m_pId; }
    /// A ProductType.
    int getType() const { return m_type; }
    /// What a purchase requires: "vip", a VIP level of `getReqNum`, or "num_less", owning fewer than that.
    const std::string& getReqDesc() const { return m_reqDesc; }
    int getReqNum() const { return m_reqNum; }
    bool requiresVip() const { return m_reqDesc == "vip"; }
    /// Shown struck through; 0 for none.
    int getOldPrice() const { return m_oldPrice; }
    /// The shop lists it.
    bool getIfLook() const { return m_ifLook; }
    /// It is marked as a passing offer.
    bool getIfTime() const { return m_ifTime; }
    int getNum() const { return m_num; }
    const std::string& getProductName() const { return m_name; }
    /// The item, equipment, warrior or dress that is sold.
    int getItemId() const { return m_itemId; }
    /// The picture of goods that have none of their own.
    int getResId() const { return m_resId; }

private:
    std::string m_reqDesc, m_name;
    int m_pId = 0, m_type = 0, m_reqNum = 0, m_oldPrice = 0, m_num = 0, m_itemId = 0, m_resId = 0;
    bool m_ifLook = false, m_ifTime = false;
};

/// A product that the server sells now.
class ProductInfo : public ValueObjcet {
public:
    static ProductInfo* create() { return eng::create<ProductInfo>(); }
    void load(JsonView product, ProductBase* base);

    /// Never null for a product of the shop's list.
    ProductBase* getBaseInfo() const { return m_base; }
    int getPId() const { return m_base ? m_base->getPId() : 0; }
    uint32_t getPrice() const { return m_price; }
    /// A ProductPayType.
    int getPayType() const { return m_payType; }
    const std::string& getDesc() const { return m_desc; }
    /// How many the player holds; only items and dresses are counted.
    uint32_t getNum() const;
    /// Its requirement is met; the price is not looked at.
    bool isCanBuy() const;

private:
    eng::Ref<ProductBase> m_base;
    std::string m_desc;
    uint32_t m_price = 0;
    int m_payType = kProductPayTypePoint;
};

}  // namespace mall
