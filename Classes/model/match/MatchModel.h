#pragma once

#include "model/AnswerTime.h"
#include "model/Model.h"
#include "model/match/MatchConfig.h"
#include "model/match/MatchInfo.h"
#include "utils/OwnedTimer.h"

/// The daily cup of one server. A result stays hidden until its replay has been watched or its round is over.
///
/// Posts "update matchInfo", "update matchList", "update VSList", "update betList" and "update
/// matchRankList", and "cup goes on" when it is time to ask again.
class MatchModel : public Model {
public:
    bool init() override;
    void reset() override;

    bool getIsSigned() const { return m_isSigned; }
    uint32_t getScore() const { return m_score; }
    uint32_t getMaxBet() const { return m_maxBet; }
    /// How many more bets the player may place today.
    uint32_t getBetsLeft() const;
    match::MatchConfig* getConfig() const { return m_config; }
    /// As match::MatchRankInfo.
    eng::Array* getRankInfoVec() const { return m_ranks; }
    /// The player's own matches, as match::MatchInfo.
    eng::Array* getMatchList() const { return m_matches; }
    /// The bracket, as match::VSInfo.
    eng::Array* getVSList() const { return m_bracket; }
    /// As match::BetInfo.
    eng::Array* getBetList() const { return m_bets; }
    size_t getMatchInfoCount() const { return m_matches->count(); }

    // Null for a match without such a record.
    match::MatchInfo* getMatchInfo(uint32_t finalNum, uint32_t mid) const;
    match::VSInfo* getVSInfo(uint32_t finalNum, uint32_t mid) const;
    match::BetInfo* getBetInfo(uint32_t finalNum, uint32_t mid) const;

    /// The round that the bet list shows first: one that is live and not watched, or else the one in force.
    uint32_t getMatching() const;
    /// The matches of a round by their numbers; none before the round is drawn.
    void getVSListByFinalNum(uint32_t finalNum, eng::Array* matches) const;
    /// The player's matches that have begun. Only the first of them can be unwatched afterwards.
    void getMatchInfoVec(eng::Array* matches);

    /// The seconds until the cup must be asked for again: 0 for now, -1 for no time that is known.
    int32_t checkTime() const;
    /// The seconds until `refreshWatchedMatch` is due; not above 0 when it is not.
    int32_t refreshTime() const;
    /// Shows what the clock has settled by now.
    void refreshWatchedMatch();
    /// Asks for the ranking.
    void getRankData();

    void watchReplay(uint32_t finalNum, uint32_t mid);
    void watchReplay(const match::VSInfo* info);
    void watchReplay(const match::MatchInfo* info);

    // --- answers ---

    void inited(JsonView data);
    void signedUp();
    void parseSignUp(JsonView cup);
    void parseMatchs(JsonView matches, uint32_t answerTime);
    void parseVSMatchs(JsonView bracket);
    void parseBets(JsonView bets);
    void parseBet(JsonView bet);
    void parseRanks(JsonView ranks);
    void updateMatchRate(uint32_t finalNum, uint32_t mid, uint32_t rate1, uint32_t rate2);
    void mReward(uint32_t finalNum, uint32_t mid);

private:
    void parseMatchConfig(const std::vector<TableRow>& rows);
    void readSavedData();
    void followClock();
    void intervalCallBack(float);
    void refreshCallBack(float);
    // These two update the record that is given, or else add a new one.
    match::VSInfo* parseVSMatch(JsonView data, match::VSInfo* info);
    match::BetInfo* parseBetResult(JsonView data, match::BetInfo* bet);
    /// The single members of the first answer are announced together, by `inited`.
    void postOnceSynced(std::string_view name);

    eng::Ref<match::MatchConfig> m_config = eng::create<match::MatchConfig>();
    eng::Ref<eng::Array> m_matches = eng::Array::create(), m_bracket = eng::Array::create();
    eng::Ref<eng::Array> m_bets = eng::Array::create(), m_ranks = eng::Array::create();
    bool m_isSigned = false;
    uint32_t m_score = 0, m_maxBet = 0;
    /// When the server last told of the player's matches.
    AnswerTime m_processTime;
    OwnedTimer m_updateTimer, m_refreshTimer;
    uint32_t m_vsWatchedBits = 0;
    /// The round of the latest own match that was watched.
    uint32_t m_matchWatchedRound = match::kMatchNotStarted;
};

MatchModel* cup();
