/*
 * Loads the equipment and jiwu tables and answers lookups in them. `init` reads the tables once
 * through `loadEquipsData`; the getters then only search what was loaded. `reset` empties the
 * lists of owned pieces and the maps of worn ones but keeps the tables, so they need no second
 * load. Most lookups go by key, while the refine tables are arrays that are searched row by row.
 */
#include "model/equip/EquipModel.h"

#include "managers/DataManager.h"
#include "model/avatar/AvatarPropertyInfo.h"

using namespace equip;

EquipModel* equips() {
    return models()->getEquipModel();
}

bool EquipModel::init() {
    loadEquipsData();
    return Model::init();
}

void EquipModel::reset() {
    m_equipList.clear();
    m_jiwuList.clear();
    m_heroEquipedMap.clear();
    m_petEquipedMap.clear();
    m_jiwuEquipedMap.clear();
    Model::reset();
}

void EquipModel::loadEquipsData() {
    eng::ReleasePool pool;
    loadRecords<EquipColorConfig>("data/equip/equip_color", m_colorMap);
    loadRecords<EquipBaseInfo>("data/equip/equips", *m_bases);
    // The first column becomes the key that `getEnhanceRow` looks up as a level.
    for (auto& row : CSVDecoder::create("data/equip/equip_enhance_cost")->getData())
        m_enhanceCostMap.set(row[0].value<uint16_t>(), createRecord<EquipEhanceInfo>(row));
    loadRecords<EquipRefineItemInfo>("data/equip_refine/refine_level", *m_refineItems);
    // `getRefineMaxLevel` is the number of these rows, so the table must hold exactly one row for
    // each level.
    loadRecords<EquipRefineExpInfo>("data/equip_refine/refine_exp", *m_refineLevels);
    loadRecords<EquipBurnItemInfo>("data/equip_decompose/decompose", m_burnItemList);
    loadSuits();
    loadWashTables();
    loadStarTables();
    loadJiwuTables();
}

// Keeps the rows whose third column is 1 and turns each into an array of bonuses, stored under the
// set level that `getEquipSuitProperty` asks for.
void EquipModel::loadSuits() {
    constexpr int kEquipmentSet = 1;
    for (auto& row : CSVDecoder::create("data/equip_master/equip_master")->getData()) {
        if (row[2].value<int>() != kEquipmentSet) continue;
        auto bonuses = eng::Array::create();
        // Type and value stand side by side, in columns 3 and 4, 5 and 6, 7 and 8, 9 and 10. A
        // pair with a zero in it is left out; a row with no full pair still gets an array, though
        // an empty one.
        for (size_t column : {3, 5, 7, 9}) {
            uint32_t type = row[column], value = row[column + 1];
            if (type && value) bonuses->add(avatar::AvatarPropertyInfo::create(type, value));
        }
        m_suitPropertyMap.set(row[1].key(), bonuses);
    }
}

void EquipModel::loadWashTables() {
    loadRecords<EquipWashInfo>("data/equip_wash/wash_config", m_washConfigMap, 1);
    // Keys start at 0 while the column starts at 1: a cell of 1 is stored under 0, and a cell of 0
    // would end up under -1.
    for (auto& row : CSVDecoder::create("data/equip_wash/wash_cost")->getData())
        m_washCosts->set(int32_t(row[1].value<uint32_t>() - 1), createRecord<EquipWashCost>(row));
    auto& extraCosts = CSVDecoder::create("data/equip_wash/wash_type")->getData();
    // Bounded on both sides: rows beyond the four wash slots are ignored, and slots without a row
    // keep a cost of 0. Row 0 is the price for one washed line.
    for (size_t i = 0; i < std::min(extraCosts.size(), m_washTypeCost.size()); ++i)
        m_washTypeCost[i] = extraCosts[i][1];
}

// Rows of one type are gathered in file order, and `getUpStarRow` picks them by position, so
// moving rows within the file changes which one a star gets.
void EquipModel::loadStarTables() {
    for (auto& row : CSVDecoder::create("data/starup/starup_s")->getData()) {
        int32_t type = row[0].key();
        if (!m_upStarMap.get(type)) m_upStarMap.set(type, eng::Array::create());
        m_upStarMap.get<eng::Array>(type)->add(createRecord<EquipUpStarInfo>(row));
    }
    loadRecords<EquipUpStarNeedExp>("data/starup/starup_needexp", m_upStarNeedExpMap);
    loadRecords<EquipUpStarExp>("data/starup/starup_exp", m_upStarExpMap);
}

void EquipModel::loadJiwuTables() {
    // The two keys are the id and the level, in the order in which `getJiwuBaseInfoByID` passes
    // them.
    for (auto& row : CSVDecoder::create("data/jiwuxitong/jiwu_nature")->getData())
        m_jiwuBases.set(row[1], row[4], createRecord<JiwuBaseInfo>(row));
    // Keyed by type and level, not by the id of a piece.
    for (auto& row : CSVDecoder::create("data/jiwuxitong/jiwu_up")->getData())
        m_jiwuUpMap.set(row[0], row[1], createRecord<JiwuUpInfo>(row));
}

EquipBaseInfo* EquipModel::getEquipBaseInfoByID(uint32_t equipId) const {
    return m_bases->get<EquipBaseInfo>(int32_t(equipId));
}

eng::Color3 EquipModel::getEquipColorByGrade(uint32_t grade) const {
    auto row = m_colorMap.get<EquipColorConfig>(int32_t(grade));
    // A grade without a row is shown in black.
    return row ? row->getColor() : eng::Color3{0, 0, 0};
}

eng::Array* EquipModel::getEquipSuitProperty(uint32_t suitLevel) const {
    return m_suitPropertyMap.get<eng::Array>(int32_t(suitLevel));
}

EquipEhanceInfo* EquipModel::getEnhanceRow(uint32_t level) const {
    return m_enhanceCostMap.get<EquipEhanceInfo>(int32_t(level));
}

EquipRefineExpInfo* EquipModel::getRefineExpInfo(uint32_t level) const {
    // Compares the level stored in the row, so the result does not depend on the order of the
    // rows.
    return m_refineLevels->find<EquipRefineExpInfo>([&](auto row) { return row->getLevel() == level; });
}

EquipRefineItemInfo* EquipModel::getRefineItemInfo(uint32_t itemId) const {
    return m_refineItems->find<EquipRefineItemInfo>([&](auto row) { return row->getItemId() == itemId; });
}

// Chooses the item by the refine level the piece has now: a row fits when its range covers that
// level. Null when no row does.
EquipRefineItemInfo* EquipModel::getRefineItemOf(const EquipCurInfo& piece) const {
    return m_refineItems->find<EquipRefineItemInfo>(
        [&](auto row) { return row->covers(piece.getRefineLevel()); });
}

// 0 also tells that the item is no refine item at all.
uint32_t EquipModel::getRefineValueById(uint32_t itemId) const {
    auto row = getRefineItemInfo(itemId);
    return row ? row->getExp() : 0;
}

EquipUpStarInfo* EquipModel::getUpStarRow(EquipType type, size_t index) const {
    auto rows = m_upStarMap.get<eng::Array>(int32_t(type));
    return rows ? rows->at<EquipUpStarInfo>(index) : nullptr;
}

// The star picks the row and the quality picks the value within it, whereas `getEquipUpStarExp`
// has a row for each quality.
uint32_t EquipModel::getEquipUpStarNeedExp(uint32_t star, uint32_t quality) const {
    auto row = m_upStarNeedExpMap.get<EquipUpStarNeedExp>(int32_t(star));
    return row ? eng::toUnsigned(row->getValue(quality)) : 0;
}

uint32_t EquipModel::getEquipUpStarExp(uint32_t quality) const {
    auto row = m_upStarExpMap.get<EquipUpStarExp>(int32_t(quality));
    return row ? row->getExp() : 0;
}

JiwuBaseInfo* EquipModel::getJiwuBaseInfoByID(uint32_t jiwuId, uint32_t level) const {
    return m_jiwuBases.get(jiwuId, level);
}

// The level is needed as well, because each level has its own row and may have its own icon.
uint32_t EquipModel::getResIDByJwIdLvl(uint32_t jiwuId, uint32_t level) const {
    auto piece = getJiwuBaseInfoByID(jiwuId, level);
    return piece ? piece->getResId() : 0;
}

JiwuUpInfo* EquipModel::getJiwuUpInfo(EquipType type, uint32_t level) const {
    return m_jiwuUpMap.get(type, level);
}
