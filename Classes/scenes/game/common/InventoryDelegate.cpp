/*
 * Remembers what is shown while a view is open, and lets go of item and sender on closing.
 */
#include "scenes/game/common/InventoryDelegate.h"

using namespace eng;

void InventoryDelegate::showInfoView(InventoryType type, item::ItemInfo* item, Object* sender) {
    m_inventoryType = type;
    m_item = item;
    m_sender = sender;
}

void InventoryDelegate::closeInfoView(InventoryType) {
    m_inventoryType = kItemNone;
    m_item = nullptr;
    m_sender = nullptr;
}
