/*
 * Loads the buff table into a dictionary keyed by buff id.
 */
#include "model/buff/BuffModel.h"

bool BuffModel::init() {
    loadData();
    return Model::init();
}

void BuffModel::loadData() {
    eng::ReleasePool pool;
    parseInfo(CSVDecoder::create("data/skill/buff")->getData());
}

void BuffModel::parseInfo(const std::vector<TableRow>& rows) {
    // A blank buff for the id 0 that `BattleInfo::checkBuff` writes over unknown ones.
    m_buffs.set(0, buff::Buff::create());
    for (auto& row : rows) m_buffs.set(row[0].key(), createRecord<buff::Buff>(row));
}
