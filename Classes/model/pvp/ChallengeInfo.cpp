/*
 * Works out which ranks the player may challenge, who holds them and what a rank earns.
 * ChallengeInfo takes the player's state from the server and builds a list of target ranks around
 * his own. A ChTargetInfo describes a holder: the player himself from the local models, another
 * from JSON, or a robot whose line-up and level follow from its rank and the configuration.
 */
#include "model/pvp/ChallengeInfo.h"

#include <algorithm>
#include <cmath>

#include "core/Values.h"
#include "managers/DataManager.h"
#include "model/ConfigModel.h"
#include "model/formation/FormationModel.h"
#include "model/otherformation/OtherFormationModel.h"
#include "model/pvp/PvpModel.h"
#include "model/user/UserModel.h"
#include "model/warrior/WarriorModel.h"

namespace pvp {

namespace {

/// The whole part; 0 for what is negative, too large or no number.
uint32_t wholeOrZero(double value) {
    // Tested before the cast, which is undefined for a double out of range; NaN fails the first
    // comparison.
    return value >= 0 && value <= UINT32_MAX ? uint32_t(value) : 0;
}

float rankRatio() {
    return configFloat("PVP_TARGET_LEVEL_RATIO");
}

uint32_t worstRank() {
    return configUnsigned("PVP_TARGET_RANK_MAX");
}

/// Each of six bands of ranks has ten line-ups, which take turns.
uint32_t robotFormationId(uint32_t rank) {
    constexpr uint32_t kBandStarts[] = {10, 33, 169, 794, 5632};
    // Counts the starts that are not above the rank: 9 falls in band 0, 10 in band 1 and 47 in
    // band 2, which with the last digit of 47 gives line-up 2 * 10 + 7 = 27 past the configured
    // index.
    const auto band = uint32_t(std::ranges::upper_bound(kBandStarts, rank) - kBandStarts);
    if (band == std::size(kBandStarts)) rank = std::min(rank, worstRank());
    return configUnsigned("PVP_ROBOT_FORMATION_INDEX") + band * 10 + rank % 10;
}

uint32_t robotLevel(uint32_t rank) {
    constexpr uint32_t kLastEliteRank = 200, kLevelPastWorstRank = 6;
    if (rank > kLastEliteRank && rank > worstRank()) return kLevelPastWorstRank;
    // How many steps of the ratio lead from the worst rank to this one.
    const double steps = std::log(double(float(rank) / float(worstRank()))) / std::log(double(rankRatio()));
    // At the worst rank, if that is beyond 200, steps is 0 and the level 1; 24 steps make level 3.
    // Up to rank 200, 30 steps make level 10. Rank 0 has an infinite logarithm and ends up as
    // level 0.
    return wholeOrZero(rank <= kLastEliteRank ? steps / 10 + 7 : steps / 12 + 1);
}

}  // namespace

void ChallengeRank::loadData(JsonView data) {
    data["rank"].to(m_rank);
    data["win"].to(m_win);
    data["lose"].to(m_lose);
}

uint32_t ChallengeRank::getPointGrow() const {
    auto* band = arena()->getArrArena()->find<ArenaInfo>(
        [this](ArenaInfo* row) { return row->getRankFirst() <= m_rank && m_rank <= row->getRankLast(); });
    // In a band of ranks 11 to 20 with a low score of 100 and a step of 5, rank 18 earns 100 + 2 *
    // 5 = 110.
    return band ? band->getScoreLow() + (band->getRankLast() - m_rank) * band->getScoreStep() : 0;
}

// --- the player's own state ---

void ChallengeInfo::loadData(JsonView challenge) {
    ChallengeRank::loadData(challenge);
    challenge["bRank"].to(m_bestRank);
    challenge["point"].to(m_point);
    challenge["rct"].to(m_challengesLeft);
    challenge["rbt"].to(m_bossChallengesLeft);
    m_awardsTaken.clear();
    for (JsonView awardId : challenge["rewards"]) addTakenAward(awardId);
    isSynced = true;
}

void ChallengeInfo::addTakenAward(int32_t awardId) {
    m_awardsTaken.set(awardId, eng::Integer::create(awardId));
}

bool ChallengeInfo::bossVisible() const {
    return m_rank <= configUnsigned("PVP_RANK_SHOW_BOSS");
}

bool ChallengeInfo::bossChallengable() const {
    return m_rank <= configUnsigned("PVP_RANK_CHANLLENGE_BOSS");
}

void ChallengeInfo::getTargetRanks(std::deque<uint32_t>& ranks, JsonView offered) const {
    ranks = {m_rank};
    // Better ranks must be offered nearest first: for rank 100, the offer 90, 80, 120, 130 gives
    // 80, 90, 100, 120, 130.
    for (uint32_t rank : offered) rank < m_rank ? ranks.push_front(rank) : ranks.push_back(rank);
}

void ChallengeInfo::getTargetRanks(std::deque<uint32_t>& ranks) const {
    ranks = {m_rank};
    insertUpperRanks(ranks);
    insertLowerRanks(ranks);
}

void ChallengeInfo::insertUpperRanks(std::deque<uint32_t>& ranks) const {
    const uint32_t count = configUnsigned("PVP_UPPER_RANK_NUM");
    uint32_t rank = m_rank;
    for (uint32_t i = 0; i < count && rank > 1; ++i) {
        // The first step is one longer: from rank 30 the steps lead to 24, 21 and 18.
        const uint32_t extra = i == 0 ? 1 : 0;
        if (rank > 100)
            rank = wholeOrZero(float(rank) * rankRatio() - float(1 + extra));
        else if (rank > 25)
            rank -= 5 + extra;
        else if (rank > 10)
            rank = std::max(rank - 3 - extra, 10u);
        else
            --rank;
        ranks.push_front(rank);
    }
}

void ChallengeInfo::insertLowerRanks(std::deque<uint32_t>& ranks) const {
    const uint32_t count = configUnsigned("PVP_LOWER_RANK_NUM");
    uint32_t rank = m_rank;
    for (uint32_t i = 0; i < count; ++i) {
        if (rank > 100) {
            // Undoes an upper step without its extra: at a ratio of 0.5, 1000 leads up to 499 and
            // 499 back down to 1000.
            rank = wholeOrZero(float(rank + 1) / rankRatio());
            if (rank > worstRank()) return;
        } else {
            rank += rank > 25 ? 5 : rank > 10 ? 3 : 1;
        }
        ranks.push_back(rank);
    }
}

// --- the holders of ranks ---

ChTargetInfo::ChTargetInfo() = default;
ChTargetInfo::~ChTargetInfo() = default;

ChTargetInfo* ChTargetInfo::createSelf(const ChallengeInfo* own) {
    auto* self = eng::create<ChTargetInfo>();
    // Copies only the part that both classes share.
    static_cast<ChallengeRank&>(*self) = *own;
    self->m_userId = player()->getUserId();
    self->m_name = player()->getUserName();
    self->m_level = player()->getUserLv();
    self->m_vipLevel = player()->getVipLevel();
    self->m_leaderId = lineUp()->getFormationLeader();
    if (auto* leader = warriors()->getWarriorCurInfoByWID(self->m_leaderId)) {
        self->m_dressId = leader->getDressId();
        self->m_leaderLevel = leader->getWarriorLv();
    }
    return self;
}

ChTargetInfo* ChTargetInfo::createRobot(uint32_t rank) {
    auto* robot = eng::create<ChTargetInfo>();
    // The two calls below work from the rank, so it must be set first.
    robot->setRank(rank);
    robot->setRobotFormation();
    robot->setRobotLevel();
    return robot;
}

void ChTargetInfo::loadData(JsonView target) {
    ChallengeRank::loadData(target);
    target["uid"].to(m_userId);
    target["name"].to(m_name);
    target["lv"].to(m_level);
    target["vip"].to(m_vipLevel);
    target["lid"].to(m_leaderId);
    target["ldid"].to(m_dressId);
    target["llv"].to(m_leaderLevel);
}

otherFormation::RobotFormationInfo* ChTargetInfo::getRobotFormation() const {
    return m_robotFormation;
}

void ChTargetInfo::setRobotFormation() {
    m_robotFormation = models()->getOtherFormationModel()->getRobotFormationByFid(robotFormationId(m_rank));
    // Without a line-up the robot keeps its default name and leader, but still gets a level.
    if (!m_robotFormation) return;
    m_name = m_robotFormation->getName();
    if (auto* first = m_robotFormation->getWarriorIds().at<eng::Integer>(0))
        m_leaderId = first->getUnsigned();
}

void ChTargetInfo::setRobotLevel() {
    m_level = robotLevel(m_rank);
    m_leaderLevel = 3 * m_level;
}

}  // namespace pvp
