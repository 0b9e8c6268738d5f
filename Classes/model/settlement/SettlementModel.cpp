/*
 * Turns battle results into the records that the getters hand out. The PVE and PVP records are
 * read from JSON, while a match record is put together from the winner, who is either described by
 * the match data or is the player. The PVP path also changes the arena and the player's endurance,
 * so it must run once per battle.
 */
#include "model/settlement/SettlementModel.h"

#include "model/formation/FormationModel.h"
#include "model/match/MatchInfo.h"
#include "model/pvp/PvpModel.h"
#include "model/user/UserModel.h"
#include "model/warrior/WarriorModel.h"

using namespace settlement;

namespace {

void parseWonder(eng::Array& wonders, JsonView wonder) {
    if (wonder.exists()) wonders.add(createRecord<WonderInfo>(wonder));
}

// Compares for difference, not for better or worse. The former rank is read first, so that the
// arena gets both ends of the change.
void noteBestRank(uint32_t rank, uint32_t reward) {
    uint32_t formerRank = arena()->getChallengeInfo()->getBestRank();
    if (rank == formerRank) return;
    arena()->setBestEver(true);
    arena()->setBestRewardPoint(reward);
    arena()->setNewBest(rank);
    arena()->setOldBest(formerRank);
}

SettlementInfoMatch* wonBy(const match::OppDesp& winner) {
    auto* result = eng::create<SettlementInfoMatch>();
    result->setUserName(winner.name);
    result->setUserLevel(winner.lv);
    result->setWarriorID(winner.lid);
    result->setAvatarID(winner.getAvatarId());
    return result;
}

// The player is shown by the warrior in the first position of the line-up; an empty position gives
// the id 0.
SettlementInfoMatch* wonByPlayer() {
    auto* first = lineUp()->getPositionInfoByIndex(0);
    uint32_t warriorId = first ? first->getWarriorId() : 0;
    auto* warrior = warriors()->getWarriorCurInfoByWID(warriorId);

    auto* result = eng::create<SettlementInfoMatch>();
    result->setUserName(player()->getUserName());
    result->setUserLevel(player()->getUserLv());
    result->setWarriorID(warriorId);
    // Without a warrior, or with an avatar id of 0, the warrior's own id stands in.
    result->setAvatarID(warrior && warrior->getAvatarId() ? warrior->getAvatarId() : warriorId);
    return result;
}

}  // namespace

void SettlementModel::setSettlementInfoPve(JsonView result, int32_t uuid, JsonView wonders, uint32_t mapId) {
    m_pve = createRecord<SettlementInfoPve>(result);
    m_pve->uuid = uuid;
    m_pve->mid = mapId;
    // A value that is no array is one encounter or nothing, and parseWonder drops the latter.
    if (!wonders.json().isArray()) return parseWonder(*m_pve->wonders, wonders);
    for (JsonView wonder : wonders) parseWonder(*m_pve->wonders, wonder);
}

void SettlementModel::setSettlementInfoPvp(JsonView result, uint32_t targetId) {
    m_pvp = createRecord<SettlementInfoPvp>(result);
    m_pvp->tid = targetId;
    // Without reward points the rank is not even compared.
    if (m_pvp->rewardyb) noteBestRank(result["bRank"], m_pvp->rewardyb);
    player()->changeEnduranceBy(m_pvp->endurance);
}

void SettlementModel::setSettlementInfoMatch(const match::MatchInfo* own) {
    if (!own) return;
    // After a defeat the opponent is the winner, so oppDesp must be set then.
    m_match = own->win ? wonByPlayer() : wonBy(*own->oppDesp);
    // A finalNum of 8 gives rank 4.
    m_match->setRank(own->finalNum / 2);
}

void SettlementModel::setSettlementInfoMatch(const match::VSInfo* pairing) {
    if (!pairing) return;
    const match::VSPlayer* winner = pairing->getWinner();
    // A pairing without a winner clears the former record, whereas a null pairing leaves it in
    // place.
    m_match = winner ? wonBy(*winner->desp) : nullptr;
    if (winner) m_match->setRank(pairing->finalNum / 2);
}
