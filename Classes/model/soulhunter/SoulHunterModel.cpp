/*
 * Keeps the state of the soul hunt: power, rivals, the last attack and its outcome. An attack is
 * first noted by setLastBattle and then sent by doLastBattleRequest, which can repeat it with the
 * same values. Answers are stored by the parse methods before they post their events, so that
 * listeners read the new state.
 */
#include "model/soulhunter/SoulHunterModel.h"

#include "managers/DataManager.h"
#include "model/drop/DropModel.h"
#include "network/HttpClient.h"

using namespace soulhunter;

SoulHunterModel* soulHunt() {
    return models()->getSoulHunterModel();
}

void SoulHunterModel::reset() {
    Model::reset();
    m_noMoreSnatch.clear();
}

void SoulHunterModel::setLastBattle(uint32_t rivalId, uint32_t warriorId, uint8_t isNpc) {
    m_lastBattle->lastTid = rivalId;
    m_lastBattle->lastWid = warriorId;
    m_lastBattle->lastIsNpc = isNpc;
}

void SoulHunterModel::doLastBattleRequest() {
    gameServer()->huntAttack(m_lastBattle->getLastTid(), m_lastBattle->getLastWid(),
                             m_lastBattle->getLastIsNpc());
}

bool SoulHunterModel::cannotSnatchWarroir(const warrior::WarriorCurInfo* warrior) const {
    // Null is treated like a warrior without an entry.
    auto refusals = warrior ? m_noMoreSnatch.find(warrior->getWid()) : m_noMoreSnatch.end();
    // An entry alone is not enough, its count must also be above 0.
    return refusals != m_noMoreSnatch.end() && refusals->second > 0;
}

void SoulHunterModel::insertWarroirNoMoreSnatch(const warrior::WarriorCurInfo* warrior) {
    if (warrior) m_noMoreSnatch[warrior->getWid()] = 1;
}

void SoulHunterModel::parseSoulHunterInfo(JsonView hunt) {
    m_info->load(hunt);
    isSynced = true;
    postNotification("hunter updated");
}

void SoulHunterModel::parseSoulHunterRivalsInfo(JsonView rivals) {
    m_rivals->clear();
    for (JsonView rival : rivals) {
        auto* record = eng::create<SoulHunterRivalInfo>();
        record->loadData(rival);
        m_rivals->add(record);
    }
    postNotification("rivals update");
}

void SoulHunterModel::parseSoulHunterAwardInfo(JsonView request, JsonView data) {
    // The former result serves as the default when the answer has no huntRes.
    m_result = SoulHunterType(data["huntRes"].value<uint8_t>(m_result));
    // Posts "hunter updated" while the former drops are still in place; the new ones can be read
    // from "snatch finish" on.
    deductPower();
    setHunterDrops(models()->getDropModel()->getDropArray(request["uuid"]));
    postNotification("snatch finish");
}

// Lowers the local power by one without waiting for a new hunter record; it stops at 0.
void SoulHunterModel::deductPower() {
    m_info->spendPower();
    postNotification("hunter updated");
}
