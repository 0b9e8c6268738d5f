#pragma once

#include "model/Model.h"
#include "model/pvp/ArenaInfo.h"
#include "model/pvp/ChallengeInfo.h"

/// The arena. `isSynced` tells that the data of this visit has arrived.
///
/// Posts "update init", "update pvpInfo", "update targetlist", "update toplist", "update awardlist" and
/// "update exmall".
class PvpModel : public Model {
public:
    bool init() override;

    /// The same record for the model's life.
    pvp::ChallengeInfo* getChallengeInfo() const { return m_own; }
    /// Copies the pvp::ChTargetInfo around the player's rank, the player among them.
    void getTarges(eng::Array* targets) const;
    /// Whether the holder of that rank may be challenged.
    bool isTarget(uint32_t rank) const;
    /// How many of the best ranks are listed for everybody.
    static uint32_t countTopRanks();
    /// Copies those of the best ranks, each under its rank.
    void getTopRanks(eng::Dictionary* ranks) const;
    /// The player's place in the top ten, or else among the targets below them; from 0.
    uint32_t getUserIndex() const { return m_userIndex; }
    /// As pvp::ArenaInfo.
    eng::Array* getArrArena() const { return m_bands; }
    /// The seconds from the start of a day to its payout.
    uint32_t getPrizeTime() const { return m_prizeTime; }
    /// As pvp::AwardInfo.
    eng::Array* getAwards() const { return m_awards; }
    /// Null for an unknown award.
    pvp::AwardInfo* getAward(uint32_t id) const;

    // --- the shop ---

    /// As pvp::ChMallItem.
    eng::Array* getArrChMall() const { return m_offers; }
    uint32_t getRefreshTs() const { return m_refreshTs; }
    uint32_t getMallLv() const { return m_mallLevel; }
    /// The points that count towards the shop's next level.
    uint32_t getExchangePoint() const { return m_exchangePoint; }
    /// As pvp::MallLvInfo.
    eng::Array* getMallUpData() const { return m_mallLevels; }
    /// The points that a level needs; 0 for an unknown one.
    int32_t getMallLvInfo(uint32_t level) const;

    // --- what the latest fight has left ---

    /// 0 when it was lost.
    uint16_t getGrade() const { return m_grade; }
    void setGrade(uint16_t grade) { m_grade = grade; }
    /// The player whose line-up the arena opens when it is shown next, or 0.
    uint32_t getTargetID() const { return m_targetId; }
    void setTargetID(uint32_t userId) { m_targetId = userId; }
    /// A new best rank waits to be shown.
    bool getBestEver() const { return m_isBestEver; }
    void setBestEver(bool isWaiting) { m_isBestEver = isWaiting; }
    uint32_t getOldBest() const { return m_oldBest; }
    void setOldBest(uint32_t rank) { m_oldBest = rank; }
    uint32_t getNewBest() const { return m_newBest; }
    void setNewBest(uint32_t rank) { m_newBest = rank; }
    uint32_t getBestRewardPoint() const { return m_bestRewardPoint; }
    void setBestRewardPoint(uint32_t points) { m_bestRewardPoint = points; }

    // --- requests and answers ---

    void getInitInfo();
    /// The callback of a challenge: asks for the arena anew when the ranks have changed meanwhile.
    void handleError(const Json::Value& request, const Json::Value& answer);

    void onInitComplete(JsonView data);
    void onInfoComplete(JsonView challenge) { parseChallengeInfo(challenge); }
    void onTargetsComplete(JsonView data);
    // The grade of a fight is set first.
    void onChallengeTargetComplete(int32_t uuid, JsonView challenge, JsonView data);
    void onChallengeNpcComplete(int32_t uuid);
    void onChallengeBossComplete(int32_t uuid);
    void drawAward(int32_t uuid, const pvp::AwardInfo* award);
    void parseChMall(JsonView mall);
    void exchanged(JsonView request, JsonView data);

private:
    void parseChallengeInfo(JsonView challenge);
    /// With `isRanks` the answer has all players of the top ranks, and robots take the rest.
    void setRanksAndTargets(JsonView data, bool isRanks);
    void spendChallenge();
    void spendPoints(uint32_t points);

    eng::Ref<pvp::ChallengeInfo> m_own = eng::create<pvp::ChallengeInfo>();
    eng::Array m_targets;
    eng::Dictionary m_topRanks;
    eng::Ref<eng::Array> m_bands = eng::Array::create(), m_awards = eng::Array::create();
    eng::Ref<eng::Array> m_offers = eng::Array::create(), m_mallLevels = eng::Array::create();
    uint32_t m_userIndex = 0, m_prizeTime = 0;
    uint32_t m_refreshTs = 0, m_mallLevel = 0, m_exchangePoint = 0;
    uint16_t m_grade = 0;
    bool m_isBestEver = false;
    uint32_t m_targetId = 0, m_oldBest = 0, m_newBest = 0, m_bestRewardPoint = 0;
};

PvpModel* arena();
