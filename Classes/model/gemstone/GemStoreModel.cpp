/*
 * Loads the gem tables at init and keeps one inlay record per position as the server reports it. A
 * position's master level comes from both: the inlay gives the gem ids, the gem table gives their
 * levels. That level can then be used to pick the bonuses that apply.
 */
#include "model/gemstone/GemStoreModel.h"

#include <algorithm>
#include <limits>

#include "managers/DataManager.h"

using namespace GemStore;

GemStoreModel* gems() {
    return models()->getGemStoreModel();
}

bool GemStoreModel::init() {
    loadGemStoreData();
    return Model::init();
}

void GemStoreModel::loadGemStoreData() {
    loadRecords<GemStoreBaseInfo>("data/Gem_set/Gem_set", m_gems);
    loadRecords<GemMasterInfo>("data/Gem_set/gem_master", *m_masters);
}

void GemStoreModel::parseGems(JsonView records) {
    for (JsonView record : records) parseOneGem(record);
    isSynced = true;
    postNotification("update gemFillInfo");
}

void GemStoreModel::parseOneGem(JsonView record) {
    uint32_t positionId = record["posId"];
    // A position that is already known is updated in place, so a screen that holds its record sees
    // the new gems.
    if (auto inlay = getGemStoreFormationInfoByFormationId(positionId)) return inlay->load(record);
    m_inlays.set(int32_t(positionId), createRecord<GemStoreFormationInfo>(record));
}

GemStoreBaseInfo* GemStoreModel::getGemBaseInfoByGemId(uint32_t gemId) const {
    return m_gems.get<GemStoreBaseInfo>(int32_t(gemId));
}

GemStoreFormationInfo* GemStoreModel::getGemStoreFormationInfoByFormationId(uint32_t positionId) const {
    return m_inlays.get<GemStoreFormationInfo>(int32_t(positionId));
}

uint32_t GemStoreModel::getGemMasterLevel(uint32_t positionId) const {
    auto inlay = getGemStoreFormationInfoByFormationId(positionId);
    if (!inlay) return 0;
    uint32_t lowest = std::numeric_limits<uint32_t>::max();
    for (uint32_t gemId : inlay->getGemIds()) {
        auto gem = gemId ? getGemBaseInfoByGemId(gemId) : nullptr;
        // An empty slot or a gem that the table lacks counts as level 0. Levels 5, 3 and 4 give 3,
        // while 5, empty and 4 give 0.
        lowest = std::min(lowest, gem ? gem->getLevel() : 0);
    }
    return lowest;
}

eng::Array* GemStoreModel::getGemMasterDicByLvl(uint32_t level) const {
    auto bonuses = eng::Array::create();
    for (auto bonus : m_masters->each<GemMasterInfo>())
        if (bonus->getLevel() <= level) bonuses->add(bonus);
    return bonuses;
}
