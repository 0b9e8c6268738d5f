/*
 * Loads the base data of the warriors and the picture placements of warriors and pets, and answers
 * lookups by id. Placements lie two levels deep, first by id and then by type.
 */
#include "model/WarriorModel.h"

#include "core/Log.h"
#include "core/Text.h"

namespace warrior {

void WarriorBaseInfo::load(const TableRow& row) {
    m_warriorId = row[0];
    resId = row[16];
    // Only the value 1 switches the own figure on; with anything else getResId() gives 0, whatever
    // resId holds.
    hasResId = row[19].value<int>() == 1;
    m_flipRes = row[21];
}

void IconsInfo::load(const Cell& cell) {
    // "12,8,0.5" gives the origin (12, 8) and the scale 0.5.
    auto parts = eng::split(cell, ",");
    // A malformed cell is only logged. The record still exists and keeps its scale of 1, so
    // lookups do not turn null because of it.
    if (parts.size() < 3) {
        eng::logError("error config in warriorIconsInfo.");
        return;
    }
    m_origin = {float(eng::toInteger(parts[0])), float(eng::toInteger(parts[1]))};
    m_scale = eng::toFloat(parts[2]);
}

}  // namespace warrior

namespace {

constexpr int kIconTypes = 3;

/// Makes a dictionary of placements by type for each row.
void loadIcons(std::string_view table, eng::Dictionary& icons) {
    eng::ReleasePool pool;
    for (auto& row : CSVDecoder::create(table)->getData()) {
        auto types = eng::Dictionary::create();
        // The type is also the column number, as column 0 holds the id.
        for (int type = 1; type <= kIconTypes; ++type)
            types->set(type, warrior::IconsInfo::create(row[size_t(type)]));
        icons.set(row[0].key(), types);
    }
}

warrior::IconsInfo* findIcon(const eng::Dictionary& icons, uint32_t id, int type) {
    auto types = icons.get<eng::Dictionary>(int32_t(id));
    // An unknown id and an unknown type both end as null.
    return types ? types->get<warrior::IconsInfo>(type) : nullptr;
}

}  // namespace

bool WarriorModel::init() {
    loadRecords<warrior::WarriorBaseInfo>("data/warrior/warrior_base_info", m_warriorBaseDic);
    loadIcons("data/warrior/warrior_icons_info", m_warriorIconDic);
    loadIcons("data/pet/pet_icons_info", m_petIconDic);
    return Model::init();
}

warrior::WarriorBaseInfo* WarriorModel::getWarriorBaseByWID(uint32_t warriorId) const {
    return m_warriorBaseDic.get<warrior::WarriorBaseInfo>(int32_t(warriorId));
}

warrior::IconsInfo* WarriorModel::getWarriorIconInfoByType(uint32_t warriorId, int type) const {
    return findIcon(m_warriorIconDic, warriorId, type);
}

warrior::IconsInfo* WarriorModel::getPetIconInfoByType(uint32_t petId, int type) const {
    return findIcon(m_petIconDic, petId, type);
}
