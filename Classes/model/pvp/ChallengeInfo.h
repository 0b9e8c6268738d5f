// Who stands in the arena: the player, other players and robots.
#pragma once

#include <deque>
#include <string>

#include "model/ValueObjcet.h"
#include "model/warrior/AvatarId.h"
#include "utils/Json.h"

namespace otherFormation {
class RobotFormationInfo;
}

namespace pvp {

/// The last of the best ranks, whose holders may all challenge each other. Lists have a gap below it.
constexpr uint32_t kTopTen = 10;

/// A place in the arena; 1 is the best.
class ChallengeRank {
public:
    /// The arena points that this rank earns at each payout.
    uint32_t getPointGrow() const;

    uint32_t getRank() const { return m_rank; }
    void setRank(uint32_t rank) { m_rank = rank; }
    uint32_t getWin() const { return m_win; }
    void setWin(uint32_t count) { m_win = count; }
    uint32_t getLose() const { return m_lose; }
    void setLose(uint32_t count) { m_lose = count; }

protected:
    void loadData(JsonView data);

    uint32_t m_rank = 0, m_win = 0, m_lose = 0;
};

/// The player's own state.
class ChallengeInfo : public ValueObjcet, public ChallengeRank {
public:
    void loadData(JsonView challenge);

    uint32_t getBestRank() const { return m_bestRank; }
    void setBestRank(uint32_t rank) { m_bestRank = rank; }
    uint32_t getPoint() const { return m_point; }
    void setPoint(uint32_t points) { m_point = points; }
    uint32_t getRemainChallengeTimes() const { return m_challengesLeft; }
    void setRemainChallengeTimes(uint32_t times) { m_challengesLeft = times; }
    uint32_t getRemainBossTimes() const { return m_bossChallengesLeft; }
    void setRemainBossTimes(uint32_t times) { m_bossChallengesLeft = times; }
    bool hasTakenAward(int32_t awardId) const { return m_awardsTaken.get(awardId) != nullptr; }
    void addTakenAward(int32_t awardId);

    bool bossVisible() const;
    bool bossChallengable() const;

    /// The player's rank, with the better ones that the server offers before it and the others behind.
    void getTargetRanks(std::deque<uint32_t>& ranks, JsonView offered) const;
    /// The same with ranks in steps that widen away from the top.
    void getTargetRanks(std::deque<uint32_t>& ranks) const;

private:
    void insertUpperRanks(std::deque<uint32_t>& ranks) const;
    void insertLowerRanks(std::deque<uint32_t>& ranks) const;

    uint32_t m_bestRank = 0, m_point = 0, m_challengesLeft = 0, m_bossChallengesLeft = 0;
    eng::Dictionary m_awardsTaken;
};

/// The holder of a rank.
class ChTargetInfo : public ValueObjcet, public ChallengeRank {
public:
    ChTargetInfo();
    ~ChTargetInfo() override;
    static ChTargetInfo* createSelf(const ChallengeInfo* own);
    /// For a rank that no player holds. The rank decides everything about it.
    static ChTargetInfo* createRobot(uint32_t rank);
    void loadData(JsonView target);

    /// 0 for a robot.
    uint32_t getUserId() const { return m_userId; }
    const std::string& getName() const { return m_name; }
    uint32_t getLevel() const { return m_level; }
    uint32_t getVipLevel() const { return m_vipLevel; }
    uint32_t getLeaderId() const { return m_leaderId; }
    /// The leader's dress, or 0.
    uint32_t getLdId() const { return m_dressId; }
    /// The number of the leader's pictures, dressed as it is.
    uint32_t getAvatarId() const { return warrior::dressedAvatarId(m_leaderId, m_dressId); }
    uint32_t getLeaderLevel() const { return m_leaderLevel; }
    /// Null for a player, and for a robot that the table lacks.
    otherFormation::RobotFormationInfo* getRobotFormation() const;

private:
    void setRobotFormation();
    void setRobotLevel();

    uint32_t m_userId = 0, m_level = 1, m_vipLevel = 0;
    uint32_t m_leaderId = 0, m_dressId = 0, m_leaderLevel = 1;
    std::string m_name;
    eng::Ref<otherFormation::RobotFormationInfo> m_robotFormation;
};

}  // namespace pvp
