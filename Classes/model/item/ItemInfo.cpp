/*
 * Fills an item's description from fixed table columns, and builds stacks that look up their
 * description once, on creation, so the item tables must be loaded by then.
 */
#include "model/item/ItemInfo.h"

#include "core/Text.h"
#include "managers/DataManager.h"
#include "model/ConfigModel.h"
#include "model/item/ItemModel.h"

namespace item {

void ItemBase::load(const TableRow& row) {
    m_itemId = row[0];
    m_type = ItemType(row[1].value<int32_t>());
    m_name = row[2].text();
    // The table holds a line break as a backslash and an n, which become one real newline here.
    m_desc = eng::replaceAll(row[3], "\\n", "\n");
    m_canBeUsed = row[4] == "1";
    m_useItemId = row[5];
    m_useItemNum = row[6];
    m_orderPriority = row[7];
    m_resId = row[8];
    m_sheet = row[9];
    m_grade = ItemGrade(row[10].value<int32_t>());
    m_show = row[11].value<int>() != 0;
    m_levelUnLock = row[12];
}

ItemInfo* ItemInfo::create(uint32_t itemId, uint32_t count) {
    ItemInfo* stack = create();
    stack->m_itemId = itemId;
    stack->m_num = count;
    stack->m_base = models()->getItemModel()->getItemBaseByID(itemId);
    return stack;
}

bool ItemInfo::isItemForRename() const {
    return m_itemId == configUnsigned("ITEM_CHANGE_NAME");
}

}  // namespace item
