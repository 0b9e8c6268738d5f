#pragma once

#include <vector>

#include "model/AnswerTime.h"
#include "model/Model.h"
#include "model/guildwar/GuildWarInfo.h"
#include "network/HttpRequest.h"
#include "utils/OwnedTimer.h"

/// The weekly tournament of the sixteen best guilds. Posts "GUILDWAR_GET_RANK", "GUILDWAR_GET_REPORT",
/// "GUILDWAR_GET_MATCH" and "GUILDWAR_GET_FORMATION", and "GUILDWAR_PHASE" when the calendar says something
/// else.
class GuildWarModel : public Model {
public:
    bool init() override;
    /// Forgets last week's placings and the line-ups, which nothing else renews.
    void reset() override;

    /// Of guildwar::PrizeInfo.
    eng::Array* getSoldierPrizeArray() const { return m_soldierPrizes; }
    eng::Array* getMemberPrizeArray() const { return m_memberPrizes; }
    /// The ranking and last week's placings, of guildboss::GuildBossBasic.
    eng::Array* getGuildRankArray() const { return m_ranks; }
    eng::Array* getReportArray() const { return m_report; }
    /// Of guildwar::MatchInfo.
    eng::Array* getMatchArray() const { return m_matches; }
    eng::Array* getMatchInfoByRound(guildwar::MatchRound round) const;
    /// The guildwar::MatchDetail by their fights.
    eng::Dictionary* getFormationDic() const { return m_details; }

    // --- each asks the server, or announces at once what is fresh ---
    /// `more` asks for the next page of a fresh ranking. `answer` hears of a request also when it is refused.
    void getGuildRankList(bool more, const AnswerCallback& answer = {});
    /// The player's guild has done more damage.
    void outdateRanks() { m_rankTime.forget(); }
    void getReport();
    void getMatch();
    /// Null, with a request, until the fight's line-ups have come.
    guildwar::MatchDetail* getMatchDetail(uint32_t fightId);

    // --- the calendar: the qualified guilds are shown, then their leaders pick fighters ---
    /// The show is over: the bracket takes the place of the ranking.
    static bool isFighting();
    /// The ranking marks this rank as qualified now.
    static bool isQualified(uint32_t rank);
    static bool isPickTime();
    /// It is the time to pick, and the player leads a guild of the first round.
    bool canPick() const;
    bool isGuildOnMatch() const;
    static bool areLineUpsOpen();
    /// The round is fought in this hour; the final stays so until midnight.
    static bool isRoundNow(guildwar::MatchRound round);
    /// The round that the bracket opens at; none in an hour between two rounds.
    static guildwar::MatchRound getShownRound();

    /// A phase or an hour has begun, or the server has told of another war.
    void onPhase(float = 0);

    // --- answers ---
    void onGuildRankList(JsonView request, JsonView data);
    void onReport(JsonView data);
    void onMatch(JsonView data);
    void onMatchDetail(JsonView request, JsonView data);

private:
    void awaitPhase();
    void LoadPrizeData(const std::vector<TableRow>& rows, guildwar::PrizeType type);

    eng::Ref<eng::Array> m_soldierPrizes = eng::Array::create(), m_memberPrizes = eng::Array::create();
    eng::Ref<eng::Array> m_ranks = eng::Array::create(), m_report = eng::Array::create();
    eng::Ref<eng::Array> m_matches = eng::Array::create();
    eng::Ref<eng::Dictionary> m_details = eng::Dictionary::create();
    AnswerTime m_rankTime, m_matchTime;
    OwnedTimer m_phaseTimer;
};

GuildWarModel* guildWar();
