/*
 * Fills the grade colours and the missing-item messages from fixed table columns.
 */
#include "model/item/ItemTables.h"

namespace item {

void ItemColorConfig::load(const TableRow& row) {
    m_color = eng::toColor(row[1]);
}

void ItemUnenoughInfo::load(const TableRow& row) {
    m_itemId = row[0];
    m_alertType = row[1];
    m_content = row[2].text();
}

}  // namespace item
