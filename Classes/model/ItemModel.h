#pragma once

#include "model/Model.h"
#include "model/ValueObjcet.h"

namespace item {

/// An item as the tables describe it.
class ItemBase : public ValueObjcet {
public:
    void load(const TableRow& row);

    virtual uint32_t getItemId() const { return m_itemId; }
    /// The number of the icon.
    virtual uint32_t getResID() const { return m_resId; }

private:
    uint32_t m_itemId = 0;
    uint32_t m_resId = 0;
};

/// A stack of one item.
class ItemInfo : public ValueObjcet {
public:
    static ItemInfo* create() { return eng::create<ItemInfo>(); }
};

}  // namespace item

/// The items: what the tables say and what the player has.
class ItemModel : public Model {
public:
    bool init() override;
    /// Null for an unknown item.
    item::ItemBase* getItemBaseByID(uint32_t itemId) const;
    /// The number of the item's icon, 0 for an unknown item.
    uint32_t getResIDByID(uint32_t itemId) const;

private:
    eng::Dictionary m_itemBaseDic;
};
