#pragma once

#include <string>

#include "model/Model.h"
#include "model/ValueObjcet.h"
#include "utils/Json.h"
#include "utils/OwnedTimer.h"

namespace rank {

enum RankType : int { RankTypeNone = 0, RankTypeFight = 1, RankTypeLevel = 2, RankTypeGlobal = 3 };

/// One row of a leaderboard.
class UserRankInfo : public ValueObjcet {
public:
    void load(JsonView entry);

    uint32_t getID() const { return m_id; }
    /// The player's server.
    uint32_t getGlobalID() const { return m_serverId; }
    uint32_t getUserID() const { return m_userId; }
    uint32_t getRank() const { return m_rank; }
    void setRank(uint32_t rank) { m_rank = rank; }
    /// What is ranked: combat power or level.
    uint32_t getNum() const { return m_num; }
    uint32_t getVip() const { return m_vip; }
    const std::string& getName() const { return m_name; }
    RankType getType() const { return m_type; }
    void setType(RankType type) { m_type = type; }

private:
    uint32_t m_id = 0, m_serverId = 0, m_userId = 0, m_rank = 0, m_num = 0, m_vip = 0;
    std::string m_name;
    RankType m_type = RankTypeNone;
};

}  // namespace rank

/// The leaderboards, fetched anew every half hour from their first use on. `isSynced` tells that they have come
/// today. Posts "rank list update".
class RankModel : public Model {
public:
    bool init() override;

    // The player's own rows, which are updated in place.
    rank::UserRankInfo* getMyFightInfo() const { return m_myFight; }
    rank::UserRankInfo* getMyLevelInfo() const { return m_myLevel; }
    // As rank::UserRankInfo.
    eng::Array* getFightInfoList() const { return m_fightList; }
    eng::Array* getLevelInfoList() const { return m_levelList; }
    eng::Array* getGlobalInfoList() const { return m_globalList; }
    /// Null for an unknown type.
    eng::Array* getRankListByType(rank::RankType type) const;

    /// Asks for all boards.
    void getRankInfo(float = 0);

private:
    void parseRankInfo(const Json::Value& request, const Json::Value& answer);
    void parseList(JsonView entries, rank::RankType type);

    eng::Ref<rank::UserRankInfo> m_myFight = eng::create<rank::UserRankInfo>();
    eng::Ref<rank::UserRankInfo> m_myLevel = eng::create<rank::UserRankInfo>();
    eng::Ref<eng::Array> m_fightList = eng::Array::create(), m_levelList = eng::Array::create();
    eng::Ref<eng::Array> m_globalList = eng::Array::create();
    OwnedTimer m_refreshTimer;
};
