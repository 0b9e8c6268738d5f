#pragma once

#include "model/Model.h"
#include "model/matchserver/CrossInfo.h"
#include "utils/OwnedTimer.h"

/// The daily cup of all servers: six turns, from 64 players to the final. The clock and the watched replays
/// decide what its two lists of matches show.
///
/// Posts "d_event_match_server_data_update", "d_event_match_server_cheerInfo_update",
/// "d_event_match_parsecrosscupcheer_ok", "d_event_matchserver_update_betlist", "d_event_match_get_award" and
/// "cup goes on".
class MatchServerModel : public Model {
public:
    bool init() override;
    void reset() override;

    /// A time on the day of the cup.
    uint32_t getLastMatchDate() const { return m_lastMatchDate; }
    uint32_t getLastInitTime() const { return m_initTime.get(); }
    void setLastInitTime(uint32_t time) { time ? m_initTime.note(time) : m_initTime.forget(); }
    /// The cheers of the request under way.
    uint32_t getTimes() const { return m_times; }
    void setTimes(uint32_t times) { m_times = times; }
    // Both are null before the first answer.
    marchServer::CrossUser* getmCrossUser() const { return m_crossUser; }
    marchServer::CrossChampion* getCrossChampion() const { return m_champion; }
    bool isChampionKnown() const { return m_champion && m_champion->isKnown(); }
    /// The player has worshipped the champion today.
    bool isWorshipOk() const;

    // --- matches, as match::VSInfo ---

    /// Those of this server's players. Each round has a heading too: match 0 of the round's code less 1.
    eng::Array* getServerMatches() const { return m_serverMatches; }
    /// The bracket of the last eight.
    eng::Array* getCrossMatchTable() const { return m_crossTable; }
    /// The server's matches that show a player, the latest round first, each round under its heading.
    void getMatchInfoVec(eng::Array* matches) const;
    // Null for a match without such a record, here and below.
    match::VSInfo* getMatchInfo(uint32_t finalNum, uint32_t mid) const;
    match::VSInfo* getMatchTableInfo(uint32_t finalNum, uint32_t mid) const {
        return getMatchInfo(finalNum, mid);
    }
    match::VSInfo* getCrossMatchTableInfo(uint32_t finalNum, uint32_t mid) const;
    marchServer::Bet* getBetInfo(uint32_t finalNum, uint32_t mid) const;
    /// The points that a bet costs; 0 in a round without bets.
    uint16_t getBetCost(uint32_t finalNum) const;
    eng::Array* getCheerInfos() const { return m_cheerInfos; }
    marchServer::CheerInfo* getChaeerInfoByFandMid(uint32_t finalNum, uint32_t mid) const;
    void addCheerInfos(marchServer::CheerInfo* info) { m_cheerInfos->add(info); }

    void watchReplay(uint32_t finalNum, uint32_t mid);
    /// For the match that `WatchBattle` has asked for.
    void watchReplay() { watchReplay(m_watchFinalNum, m_watchMid); }

    // --- the clock ---

    /// The round being fought at that time; 0 before the first, and in the very second at which one starts.
    uint32_t getTurnByTime(uint32_t time) const;
    marchServer::TurnState getMatchTurn(uint32_t finalNum) const;
    bool canCheerByF(uint32_t finalNum) const;
    /// The first time from then on at which the cup goes on, as the pairings are known, a turn begins or its
    /// fights are over; 0 after the last one of that day.
    uint32_t getNextChange(uint32_t time) const;
    /// Today is the day of the cup.
    bool isFirghtDay() const;
    eng::Array* getMatchServerTimes() const { return m_roundTimes; }
    marchServer::MatchServerTime* findTimeByF(uint32_t finalNum) const;

    // --- rewards ---

    eng::Array* getMatchServerConfigs() const { return m_configs; }
    /// The most that cheers add in a round, as a fraction.
    float getLimitByF(uint32_t finalNum) const;
    /// The marchServer::MatchServerConfig of one level of cheering; level 0 is the reward for winning.
    eng::Array* getCheerRewardInfoByFandLv(uint32_t finalNum, uint32_t lv) const;
    /// One such list for each level of cheering.
    eng::Array* getCheerRewardInfoByFand(uint32_t finalNum) const;
    /// Appends a marchServer::RewardInfo for all that can be claimed: for wins, then cheers, then bets.
    eng::Array* getRewards(eng::Array* rewards) const;
    /// The reward whose claim is under way.
    marchServer::RewardInfo* getRewardInfo() const { return m_rewardInfo; }
    void setRewardInfo(marchServer::RewardInfo* reward) { m_rewardInfo = reward; }
    // What has been claimed, for cheers and for won matches:
    eng::Array* getCRewards() const { return m_cRewards; }
    eng::Array* getMReward() const { return m_mRewards; }
    marchServer::CReward* findCRewardByFandMid(uint32_t finalNum, uint32_t mid, uint32_t lv) const;
    marchServer::MReward* findMRewardByFandMid(uint32_t finalNum, uint32_t mid) const;
    void addCReward(marchServer::CReward* reward) { m_cRewards->add(reward); }
    void addMReward(marchServer::MReward* reward) { m_mRewards->add(reward); }

    // --- requests ---

    /// Asks for the cup, unless what is known is of this day and the cup has not gone on since. "cup goes on"
    /// tells when to do so again; a new day makes itself heard.
    void initHttpData();
    void getHttpServerMatches();
    /// Has "d_event_match_server_cheerInfo_update" posted, at once when the counts are fresh.
    void getHttpCheerInfo(uint32_t finalNum, uint32_t mid);
    void getHttpCrossCupCheer(uint32_t finalNum, uint32_t mid, uint32_t times);
    void getHttpCrossCupBet(uint32_t finalNum, uint32_t mid, uint32_t winner);
    void WatchBattle(uint32_t finalNum, uint32_t mid);
    void HttpCrossCupWorship();

    // --- answers ---

    void parseInitData(JsonView data);
    void parseCheerInfo(JsonView data);
    void parseCrossCupCheer();
    void addBetInfo(JsonView bets);
    void getRewardSuccess();

private:
    void readSavedData();
    void onChange(float);
    void parseServerMatches(JsonView matches);
    void parseCrossMatchTable(JsonView matches);
    /// A new match that shows what the clock and its own mark allow.
    match::VSInfo* parseMatch(JsonView data, uint32_t watchedBits) const;
    /// How many of the three levels of cheering the player has reached.
    uint32_t cheerLevel() const;
    void markClaimed(const marchServer::RewardInfo& reward);

    eng::Ref<eng::Array> m_configs = eng::Array::create(), m_roundTimes = eng::Array::create();
    eng::Ref<eng::Array> m_serverMatches = eng::Array::create(), m_crossTable = eng::Array::create();
    eng::Ref<eng::Array> m_cRewards = eng::Array::create(), m_mRewards = eng::Array::create();
    eng::Ref<eng::Array> m_cheerInfos = eng::Array::create();
    eng::Ref<marchServer::CrossUser> m_crossUser;
    eng::Ref<marchServer::CrossChampion> m_champion;
    eng::Ref<marchServer::RewardInfo> m_rewardInfo;
    uint32_t m_lastMatchDate = 0, m_times = 0;
    AnswerTime m_initTime;
    OwnedTimer m_changeTimer;
    // The matches whose replay and cheers were last asked for.
    uint32_t m_watchFinalNum = 0, m_watchMid = 0;
    uint32_t m_cheerInfoFinalNum = 0, m_cheerInfoMid = 0;
    uint32_t m_crossWatchedBits = 0, m_serverWatchedBits = 0;
};

MatchServerModel* crossCup();
