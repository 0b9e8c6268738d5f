#pragma once

#include "model/item/ItemModel.h"

enum InventoryType : int { kItemNone, kItemInfo };

/// A screen that can show the details of an item above itself. The default keeps what is shown; screens open
/// and close their views around it.
class InventoryDelegate {
public:
    virtual ~InventoryDelegate() = default;
    virtual void closeInfoView(InventoryType type);
    /// `sender` asked for the view.
    virtual void showInfoView(InventoryType type, item::ItemInfo* item, eng::Object* sender);
    virtual void useItem(item::ItemInfo*) {}

protected:
    eng::Ref<item::ItemInfo> m_item;
    eng::Ref<eng::Object> m_sender;
    InventoryType m_inventoryType = kItemNone;
};
