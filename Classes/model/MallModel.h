#pragma once

#include "model/Model.h"
#include "model/ValueObjcet.h"

namespace mall {

/// A product of the shop as the tables describe it.
class ProductBase : public ValueObjcet {
public:
    void load(const TableRow& row);

    virtual int getPId() const { return m_pId; }
    /// 1 and 2 are items, 3 equipment, 4 and 5 warriors, others goods with a picture of their own.
    virtual int getType() const { return m_type; }
    virtual int getItemId() const { return m_itemId; }
    virtual int getResId() const { return m_resId; }

private:
    int m_pId = 0, m_type = 0, m_itemId = 0, m_resId = 0;
};

}  // namespace mall

/// The shop.
class MallModel : public Model {
public:
    bool init() override;
    /// Null for an unknown product.
    mall::ProductBase* getProductBaseByID(int productId) const;

private:
    eng::Dictionary m_products;
};
