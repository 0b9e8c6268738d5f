/*
 * Copies the rows of the arena's tables, by column number, and the shop's offers, by key, into
 * plain fields.
 */
#include "model/pvp/ArenaInfo.h"

namespace pvp {

void ArenaInfo::load(const TableRow& row) {
    m_rankFirst = row[0];
    m_rankLast = row[1];
    // Column 2 is passed over, so the fields do not match the columns one to one.
    m_scoreLow = row[3];
    m_scoreStep = row[4];
}

void MallLvInfo::load(const TableRow& row) {
    m_level = row[0];
    m_needPoint = row[1];
}

void AwardInfo::load(const TableRow& row) {
    m_id = row[0];
    m_type = row[1];
    m_threshold = row[2];
    m_desc = row[3].text();
    m_itemId = row[4];
    m_itemNum = row[5];
}

void ChMallItem::load(JsonView offer) {
    m_id = offer["cId"];
    m_itemId = offer["id"];
    m_itemType = offer["type"];
    m_itemNum = offer["num"];
    m_cost = offer["cost"];
    m_buyType = offer["buyType"];
    m_status = offer["status"];
}

}  // namespace pvp
