/*
 * Keeps the server's answers on ranking, placings, bracket and line-ups, and derives the phase of
 * the war from the server's clock. A list request either posts its notification at once, when the
 * stored answer still counts as fresh, or asks the server; the matching answer method then stores
 * the records and posts the same notification, so listeners need one path. The phase itself is
 * never stored: each calendar query computes it from the war's start and configured durations. The
 * timer merely tells listeners when to query again.
 */
#include "model/guildwar/GuildWarModel.h"

#include <array>

#include "managers/DataManager.h"
#include "managers/Shortcuts.h"
#include "model/ConfigModel.h"
#include "model/ParsedRecords.h"
#include "model/drop/Drop.h"
#include "model/guild/GuildModel.h"
#include "model/guildboss/GuildBossGuilds.h"
#include "network/HttpClient.h"
#include "utils/TimeUtil.h"

using namespace guildwar;

namespace {

constexpr uint32_t kHour = 3600;
constexpr uint32_t kRankLifetime = 600, kMatchLifetime = 300;

/// Each round ends on the hour.
uint32_t presentHour() {
    // At 14:35 this is todayAt(0) plus 14 * 3600, so 14:00.
    return todayAt(0) + TimeUtil::getHour(serverTime()) * kHour;
}

// Seconds since a moment of the calendar, negative before it.

int64_t sinceStart() {
    // The cast comes before the subtraction: in uint32_t a moment before the start would wrap to a
    // huge positive number.
    return int64_t(serverTime()) - guilds()->getGuildWarTs();
}

int64_t sinceShowEnd() {
    return sinceStart() - configUnsigned("Elite_Show");
}

int64_t sincePickEnd() {
    // The three offsets build on each other. With a show of 1000 seconds and a pick of 500, 1200
    // seconds after the start they are 1200, 200 and -300.
    return sinceShowEnd() - configUnsigned("Elite_Choose_Player");
}

/// From the hour of the round to the present one.
int64_t sinceHourOf(MatchRound round) {
    const char* hour = round == kRoundOf16  ? "Elite_Match16_8"
                       : round == kRoundOf8 ? "Elite_Match8_4"
                       : round == kRoundOf4 ? "Elite_Match14_2"
                                            : "Elite_Match12_1";
    // The setting counts seconds from midnight and must be a whole hour for a result of 0 to
    // occur. With 72000 the result is 0 from 20:00 to 20:59 and 3600 in the next hour.
    return int64_t(TimeUtil::getHour(serverTime())) * kHour - configUnsigned(hour);
}

}  // namespace

GuildWarModel* guildWar() {
    return models()->getGuildWarModel();
}

bool GuildWarModel::init() {
    LoadPrizeData(CSVDecoder::create("data/guild_elite/guild_elite")->getData(), kPrizeSoldier);
    LoadPrizeData(CSVDecoder::create("data/guild_elite/guild_elite_all")->getData(), kPrizeMember);
    awaitPhase();
    return Model::init();
}

// Consecutive rows with the same last rank share one prize, and each new last rank opens a prize
// that starts just after the previous one. Last ranks 1, 1, 3 give ranks 1 to 1 with two awards
// and 2 to 3 with one, so the rows must be grouped and ascending.
void GuildWarModel::LoadPrizeData(const std::vector<TableRow>& rows, PrizeType type) {
    eng::Array* prizes = type == kPrizeSoldier ? m_soldierPrizes : m_memberPrizes;
    PrizeInfo* prize = nullptr;
    uint32_t previous = 0;
    for (auto& row : rows) {
        uint32_t lastRank = row[1];
        if (lastRank != previous) {
            prize = eng::make<PrizeInfo>(previous + 1, lastRank);
            prizes->add(prize);
        }
        previous = lastRank;
        // Leading rows with last rank 0 equal the initial `previous`, so no prize exists yet.
        if (!prize) continue;
        if (auto* reward = drop::Drop::create(row[2], row[3], row[4])) prize->getAwardArray()->add(reward);
    }
}

void GuildWarModel::reset() {
    Model::reset();
    m_report->clear();
    m_details->clear();
}

eng::Array* GuildWarModel::getMatchInfoByRound(MatchRound round) const {
    auto* matches = eng::Array::create();
    matches->refill<MatchInfo>(m_matches, [&](auto* match) { return match->getRound() == round; });
    return matches;
}

// --- requests ---

void GuildWarModel::getGuildRankList(bool more, const AnswerCallback& answer) {
    // A stale ranking is fetched from its start even if `more` is set, because a new page would
    // not fit the old ones.
    if (!m_rankTime.isWithin(kRankLifetime)) return gameServer()->guildwarRank(0, answer);
    // The count held is the start of the next page: with 20 rows it asks from 20.
    if (more) return gameServer()->guildwarRank(unsigned(m_ranks->count()), answer);
    postNotification("GUILDWAR_GET_RANK");
}

void GuildWarModel::getReport() {
    if (m_report->empty()) return gameServer()->guildwarReport();
    postNotification("GUILDWAR_GET_REPORT");
}

void GuildWarModel::getMatch() {
    // Age alone is not enough, since results change on the hour: a bracket received at 13:58 is
    // under 300 seconds old at 14:02, yet belongs to the previous hour.
    if (!m_matchTime.isSince(presentHour()) || !m_matchTime.isWithin(kMatchLifetime))
        return gameServer()->guildwarMatch();
    postNotification("GUILDWAR_GET_MATCH");
}

MatchDetail* GuildWarModel::getMatchDetail(uint32_t fightId) {
    auto* detail = m_details->get<MatchDetail>(int32_t(fightId));
    if (!detail) gameServer()->guildwarFormation(fightId);
    return detail;
}

// --- the calendar ---

bool GuildWarModel::isFighting() {
    return sinceShowEnd() > 0;
}

bool GuildWarModel::isQualified(uint32_t rank) {
    // At the very second the show ends both this and isFighting are false, as both comparisons are
    // strict.
    return rank >= 1 && rank <= kRoundOf16 && sinceStart() > 0 && sinceShowEnd() < 0;
}

bool GuildWarModel::isPickTime() {
    return isFighting() && sincePickEnd() < 0;
}

bool GuildWarModel::canPick() const {
    return isPickTime() && isGuildOnMatch() &&
           guilds()->getSelfInfo()->getPosition() == guild::GuildPositionPresident;
}

bool GuildWarModel::isGuildOnMatch() const {
    uint32_t id = guilds()->getGuildInfo()->getGuildID();
    // Id 0 means no guild and must not be compared with the pairings. Only first-round pairings
    // are searched, so a guild beaten later still counts; before the bracket has arrived the
    // result is false.
    return id && m_matches->find<MatchInfo>([&](auto* match) {
        return match->getRound() == kRoundOf16 && (match->getGuildId1() == id || match->getGuildId2() == id);
    });
}

bool GuildWarModel::areLineUpsOpen() {
    return sincePickEnd() > 2 * kHour;
}

void GuildWarModel::onPhase(float) {
    awaitPhase();
    postNotification("GUILDWAR_PHASE");
}

void GuildWarModel::awaitPhase() {
    const uint32_t start = guilds()->getGuildWarTs();
    const uint32_t showEnd = start + configUnsigned("Elite_Show");
    const uint32_t pickEnd = showEnd + configUnsigned("Elite_Choose_Player");
    // These are the seconds at which some query changes its answer. The added 1 matches the strict
    // comparisons: isQualified ends at showEnd, while isFighting begins at showEnd + 1. The last
    // entry is the next full hour, when the round may change.
    m_phaseTimer.atNext(
        std::array{start + 1, showEnd, showEnd + 1, pickEnd, pickEnd + 2 * kHour + 1, presentHour() + kHour},
        {this, &GuildWarModel::onPhase});
}

bool GuildWarModel::isRoundNow(MatchRound round) {
    return round == kRoundFinal ? sinceHourOf(round) >= 0 : sinceHourOf(round) == 0;
}

MatchRound GuildWarModel::getShownRound() {
    for (MatchRound round : {kRoundFinal, kRoundOf4, kRoundOf8})
        if (isRoundNow(round)) return round;
    // With rounds at 12, 14, 16 and 20 o'clock, the first is shown up to 12:59, none at 13, the
    // round of eight at 14, and the final from 20 on.
    return sinceHourOf(kRoundOf16) <= 0 ? kRoundOf16 : kRoundNone;
}

// --- answers ---

void GuildWarModel::onGuildRankList(JsonView request, JsonView data) {
    // The request tells which page this is: the first replaces the list, later ones are appended.
    if (request["start"].value<uint32_t>() == 0) m_ranks->clear();
    appendRecords<guildboss::GuildBossBasic>(data["rank"], *m_ranks);
    m_rankTime.note();
    postNotification("GUILDWAR_GET_RANK");
}

void GuildWarModel::onReport(JsonView data) {
    parseRecords<guildboss::GuildBossBasic>(data["battleRank"], *m_report);
    postNotification("GUILDWAR_GET_REPORT");
}

void GuildWarModel::onMatch(JsonView data) {
    parseRecords<MatchInfo>(data["match"], *m_matches);
    m_matchTime.note();
    postNotification("GUILDWAR_GET_MATCH");
}

void GuildWarModel::onMatchDetail(JsonView request, JsonView data) {
    // The key must be the fight id that was requested, as getMatchDetail looks the line-ups up by
    // it.
    m_details->set(request["id"].key(), createRecord<MatchDetail>(data["LookFormations"]));
    postNotification("GUILDWAR_GET_FORMATION");
}
