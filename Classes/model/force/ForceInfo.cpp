/*
 * Fills the contest's records from outside data: a type of talent from a table row by column, a
 * warrior from JSON by field name.
 */
#include "model/force/ForceInfo.h"

namespace Force {

void ForceBaseInfo::load(const TableRow& row) {
    m_id = row[0];
    m_des = row[1].text();
    m_type = row[2];
    m_rate = row[3];
    m_base = row[4];
    m_addBase = row[5];
    m_maxRate = row[6];
}

void FormationInfo::load(JsonView warrior) {
    lv = warrior["lv"];
    pid = warrior["pid"];
    wid = warrior["wid"];
    pstatus = warrior["pstatus"];
}

}  // namespace Force
