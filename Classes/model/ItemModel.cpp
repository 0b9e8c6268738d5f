/*
 * Loads the item table and finds an item's record or icon number by its id.
 */
#include "model/ItemModel.h"

#include "core/Log.h"

void item::ItemBase::load(const TableRow& row) {
    m_itemId = row[0];
    m_resId = row[8];
}

bool ItemModel::init() {
    loadRecords<item::ItemBase>("data/item/items", m_itemBaseDic);
    return Model::init();
}

item::ItemBase* ItemModel::getItemBaseByID(uint32_t itemId) const {
    return m_itemBaseDic.get<item::ItemBase>(int32_t(itemId));
}

uint32_t ItemModel::getResIDByID(uint32_t itemId) const {
    if (auto base = getItemBaseByID(itemId)) return base->getResID();
    // Only this lookup logs a miss; getItemBaseByID returns null without a word.
    eng::logError("error item id: %d.", int(itemId));
    return 0;
}
