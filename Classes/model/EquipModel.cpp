/*
 * Files the jiwu pieces in two steps, by id and then by level, and looks up records and icons the
 * same way.
 */
#include "model/EquipModel.h"

void equip::JiwuBaseInfo::load(const TableRow& row) {
    m_equipId = row[1];
    m_level = row[4];
    m_resId = row[14];
}

bool EquipModel::init() {
    eng::Array pieces;
    // An id has a row for each of its levels, so the rows come into a flat list first.
    loadRecords<equip::JiwuBaseInfo>("data/jiwuxitong/jiwu_nature", pieces);
    for (auto piece : pieces.each<equip::JiwuBaseInfo>()) {
        int32_t id = int32_t(piece->getEquipId());
        // The first row of an id makes its dictionary of levels; later rows join it.
        if (!m_jiwuBaseInfoMap.get(id)) m_jiwuBaseInfoMap.set(id, eng::Dictionary::create());
        m_jiwuBaseInfoMap.get<eng::Dictionary>(id)->set(int32_t(piece->getLevel()), piece);
    }
    return Model::init();
}

equip::JiwuBaseInfo* EquipModel::getJiwuBaseInfoByID(uint32_t jiwuId, uint32_t level) const {
    auto levels = m_jiwuBaseInfoMap.get<eng::Dictionary>(int32_t(jiwuId));
    return levels ? levels->get<equip::JiwuBaseInfo>(int32_t(level)) : nullptr;
}

uint32_t EquipModel::getResIDByJwIdLvl(uint32_t jiwuId, uint32_t level) const {
    auto piece = getJiwuBaseInfoByID(jiwuId, level);
    return piece ? piece->getResId() : 0;
}
