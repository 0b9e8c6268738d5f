/*
 * Fills gem records from table columns and server fields, and builds a stack of gems only around a
 * kind that exists.
 */
#include "model/gemstone/GemStoreInfo.h"

namespace GemStore {

void GemStoreBaseInfo::load(const TableRow& row) {
    m_id = row[0];
    m_type = row[1];
    m_level = row[2];
    // The column counts from 1 and the getter from 0: a cell of 1 becomes 0, attack, and 4 becomes
    // 3, speed.
    m_propType = row[3].value<uint32_t>() - 1;
    m_baseValue = row[4];
    m_addValue = row[6];
    m_successRate = row[7];
    m_protectNum = row[8];
    m_needCoin = row[9];
}

void GemMasterInfo::load(const TableRow& row) {
    m_level = row[0];
    m_type = row[1];
    m_addValue = row[2];
}

void GemStoreFormationInfo::load(JsonView record) {
    record["posId"].to(m_formationId);
    record["gemId1"].to(m_gemIds[0]);
    record["gemId2"].to(m_gemIds[1]);
    record["gemId3"].to(m_gemIds[2]);
}

GemStoreCurInfo* GemStoreCurInfo::create(GemStoreBaseInfo* base, uint32_t count) {
    if (!base) return nullptr;
    auto gems = create();
    gems->m_base = base;
    gems->m_num = count;
    return gems;
}

}  // namespace GemStore
