/*
 * Reads the table of battle scenes and keeps the current battle, in a new record for each one that
 * arrives.
 */
#include "model/BattleModel.h"

void battle::SceneInfo::load(const TableRow& row) {
    id = row[0];
    effectId = row[1];
    backgroundId = row[2];
}

bool BattleModel::init() {
    loadRecords<battle::SceneInfo>("data/scene/scene_info", m_scenes);
    return Model::init();
}

void BattleModel::parseInfo(const std::vector<uint8_t>& record) {
    constexpr size_t kHeader = 8;
    // At 8 bytes there is no content and the current battle stays; 9 bytes replace it.
    if (record.size() <= kHeader) return;
    m_battleInfo = eng::create<battle::BattleInfo>();
    m_battleInfo->bytes = record;
}

void BattleModel::parseInfo(const Json::Value& record) {
    if (record.empty()) return;
    m_battleInfo = eng::create<battle::BattleInfo>();
    m_battleInfo->json = record;
}
