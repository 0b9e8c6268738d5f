/*
 * Shows one reward and sends the claim for it. The kind of the reward picks the badge, the
 * sentence, the source of the contents and the request. A bet shows the stake from the player's
 * bet record, while the other kinds look up their pieces by round and level.
 */
#include "scenes/game/match/matchServer/MatchRewardShowCell.h"

#include "model/ConfigModel.h"
#include "model/matchserver/MatchServerModel.h"
#include "network/HttpClient.h"
#include "scenes/game/match/matchServer/CupReward.h"

using marchServer::RewardInfo;

namespace {

// A level outside 1 to 3 has no name and gives an empty text.
std::string nameOfLevel(uint32_t level) {
    switch (level) {
        case 1:
            return tr("matchReward1");
        case 2:
            return tr("matchReward2");
        case 3:
            return tr("matchReward3");
        default:
            return {};
    }
}

}  // namespace

bool MatchRewardShowCell::init() {
    if (!TableCell::init() || !addLayout(this, "SN_ui/ccb/sn_beisai/SN_kfbeisai_jiangli1_cell")) return false;
    whenTapped(m_pBtnAttach, this, &MatchRewardShowCell::callBackReward);
    return true;
}

void MatchRewardShowCell::updateCellView(RewardInfo* reward) {
    m_reward = reward;
    showIf(m_pMatch, reward->type == RewardInfo::kMatch);
    showIf(m_pBet, reward->type == RewardInfo::kBet);
    showIf(m_pCheer, reward->type == RewardInfo::kCheer);
    setLabel(m_pTTFContent, describe());
    // The two ways to fill the boxes exclude each other, and each sets all four, so nothing stays
    // from the reward that the row showed before.
    reward->type == RewardInfo::kBet ? showStake() : showItemReward();
}

std::string MatchRewardShowCell::describe() const {
    const marchServer::Turn* turn = marchServer::findTurn(m_reward->finalNum);
    // A code that findTurn does not know is written as round 0.
    const int number = turn ? turn->number : 0;
    switch (m_reward->type) {
        case RewardInfo::kMatch:
            return tr("match%dReward1", number);
        case RewardInfo::kCheer:
            return tr("match%sName%dReward%s2", m_reward->name, number, nameOfLevel(m_reward->lv));
        case RewardInfo::kBet:
            return tr("match%sReward3", m_reward->name);
        default:
            return {};
    }
}

// Rewards for a match take this way too, with the level in their own record. Each box gets the
// piece at its own index, and a null piece becomes a null drop.
void MatchRewardShowCell::showItemReward() {
    Ref<eng::Array> pieces = crossCup()->getCheerRewardInfoByFandLv(m_reward->finalNum, m_reward->lv);
    for (size_t i = 0; auto& box : m_pItems)
        box->updateDropItem(createCupReward(pieces->at<marchServer::MatchServerConfig>(i++)));
}

void MatchRewardShowCell::showStake() {
    // The stake fills the first box at most, so all are emptied beforehand. Without a bet record
    // they stay empty.
    for (auto& box : m_pItems) box->updateDropItem(nullptr);
    if (const marchServer::Bet* bet = crossCup()->getBetInfo(m_reward->finalNum, m_reward->mid))
        m_pItems[0]->updateDropItem(
            drop::Drop::create(drop::kDropTypePoint, configUnsigned("ITEM_POINT"), bet->amount));
}

void MatchRewardShowCell::callBackReward() {
    // The requests take 16-bit numbers, and the casts keep just the low 16 bits.
    const auto finalNum = uint16_t(m_reward->finalNum), mid = uint16_t(m_reward->mid);
    // The cup model gets the record before a request leaves, so it is in place whenever the answer
    // arrives.
    crossCup()->setRewardInfo(m_reward);
    switch (m_reward->type) {
        case RewardInfo::kMatch:
            return gameServer()->crossCupMatchReward(finalNum, mid);
        case RewardInfo::kBet:
            return gameServer()->crossCupBetReward(finalNum, mid);
        case RewardInfo::kCheer:
            return gameServer()->crossCupCheerReward(finalNum, mid, uint16_t(m_reward->lv));
    }
}
