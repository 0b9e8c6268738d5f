/*
 * Keeps the player's matches, the bracket, the bets and the ranking of the cup, and decides when a
 * result may be seen. The parse methods fill the lists quietly until `inited` marks the first
 * answer as complete, announces them and starts two timers. One timer tells an open page to ask
 * the server again, the other reveals what the clock has settled. Two round codes steer the
 * hiding: the one that has started and the one whose fights have been shown live. Watched marks
 * are saved for the day and applied again to later answers.
 */
#include "model/match/MatchModel.h"

#include "core/Log.h"
#include "managers/DataManager.h"
#include "managers/Shortcuts.h"
#include "model/KnownRecords.h"
#include "model/ParsedRecords.h"
#include "network/HttpClient.h"
#include "utils/Saturate.h"
#include "utils/TimeUtil.h"

using namespace match;

namespace {

constexpr const char* kTimeKey = "KEY_MATCH_WATCHED_TIME";
constexpr const char* kBitsKey = "KEY_VS_MATCH_WATCHED";
constexpr const char* kRoundKey = "KEY_MATCH_WATCHED";

/// Only the knock-out rounds have marks.
uint32_t maskOf(int64_t bit) {
    // Shifting by 32 or more is undefined, so a bit out of range becomes an empty mask: setting it
    // changes nothing and testing it finds nothing.
    return bit >= 0 && bit < 32 ? 1u << bit : 0;
}

/// Which match a record belongs to.
template <class Record>
std::pair<uint32_t, uint32_t> matchOf(const Record* record) {
    return {record->finalNum, record->mid};
}

std::pair<uint32_t, uint32_t> matchIn(JsonView data) {
    return {data["finalNum"], data["mid"]};
}

void parseFormation(JsonView warriors, VSPlayer* side) {
    // An answer without a line-up leaves the known one in place. One that has it replaces the old,
    // which must be cleared because `addWarriors` appends.
    if (!warriors.exists()) return;
    side->formation->clear();
    side->addWarriors(warriors);
    side->formation->sort<FormationInfo>([](FormationInfo* a, FormationInfo* b) { return a->pid < b->pid; });
}

/// The server may pair the two winners in either order, and only their names tell. The first of them comes
/// from the `former` match.
void checkSwitched(VSInfo* info, const VSInfo* former) {
    const VSPlayer* winner = former ? former->getWinner() : nullptr;
    // Without a known winner the order cannot be judged and stays as it is. The switch is only
    // ever turned on here, never back.
    if (!winner) return;
    eng::log("%s,%s", winner->desp->name.c_str(), info->player1->desp->name.c_str());
    if (winner->desp->name != info->player1->desp->name) info->setIsSwitched(true);
}

}  // namespace

MatchModel* cup() {
    return models()->getMatchModel();
}

bool MatchModel::init() {
    parseMatchConfig(CSVDecoder::create("data/cup/match_config")->getData());
    m_config->parseMatchTime(CSVDecoder::create("data/cup/match_time")->getData());
    readSavedData();
    return Model::init();
}

void MatchModel::reset() {
    Model::reset();
    m_bracket->clear();
    m_bets->clear();
    // The marks are stored under the account's keys, so they are read again for whoever plays now.
    readSavedData();
}

void MatchModel::parseMatchConfig(const std::vector<TableRow>& rows) {
    if (!rows.empty()) m_config->load(rows.front());
}

void MatchModel::readSavedData() {
    // Marks of another day belong to another cup. They are dropped as a group, since one time
    // stamp covers both.
    const bool isOfToday = wasSavedToday(kTimeKey);
    m_vsWatchedBits = isOfToday ? readMarks(kBitsKey) : 0;
    m_matchWatchedRound = isOfToday ? readMarks(kRoundKey) : uint32_t(kMatchNotStarted);
}

MatchInfo* MatchModel::getMatchInfo(uint32_t finalNum, uint32_t mid) const {
    return findByMatch<MatchInfo>(m_matches, finalNum, mid);
}

VSInfo* MatchModel::getVSInfo(uint32_t finalNum, uint32_t mid) const {
    return findByMatch<VSInfo>(m_bracket, finalNum, mid);
}

BetInfo* MatchModel::getBetInfo(uint32_t finalNum, uint32_t mid) const {
    return findByMatch<BetInfo>(m_bets, finalNum, mid);
}

uint32_t MatchModel::getBetsLeft() const {
    return excess(m_maxBet, uint32_t(m_bets->count()));
}

uint32_t MatchModel::getMatching() const {
    const uint32_t started = m_config->getMatching(false), finished = m_config->getMatching(true);
    // Equal codes mean that no fights are live. When the last eight have been drawn but not
    // fought, the codes differ too, yet there is nothing to watch.
    if (started == kMatchLastEight || started == finished) return started;
    eng::Array live;
    getVSListByFinalNum(finished, &live);
    // If the last eight fight at 20:00 and are live for ten minutes, at 20:05 the started code is
    // the last four and the finished one the last eight. The list then shows the last eight while
    // one of its matches is unwatched, and the last four after that.
    return live.find<VSInfo>([](VSInfo* info) { return !info->watched; }) ? finished : started;
}

void MatchModel::getVSListByFinalNum(uint32_t finalNum, eng::Array* matches) const {
    if (!matches) return;
    matches->clear();
    // A started code at or below `finalNum` means that this round has been drawn or is past. The
    // caller's array has been emptied by now, so it must not be the bracket itself.
    if (m_config->getMatching(false) <= finalNum) collectRound(m_bracket, finalNum, matches);
}

void MatchModel::getMatchInfoVec(eng::Array* matches) {
    if (!matches) return;
    const uint32_t started = m_config->getMatching(false), finished = m_config->getMatching(true);
    matches->refill<MatchInfo>(m_matches, [=](MatchInfo* info) { return info->finalNum >= started; });
    // This changes the model's own records, not just the list. Even the first match is marked as
    // watched once its round is over for the finished code.
    for (MatchInfo* info : matches->each<MatchInfo>())
        if (info != matches->first() || info->finalNum > finished) info->isWatched = true;
}

int32_t MatchModel::checkTime() const {
    const uint32_t now = serverTime(), told = m_processTime.get();
    // Nothing has been told today, so the cup is asked for at once. This also covers the first
    // call after midnight.
    if (told <= todayAt(0)) return 0;
    const uint32_t refresh = todayAt(m_config->refreshHour), lastEight = todayAt(m_config->hour8),
                   lastFour = todayAt(m_config->hour4), theFinal = todayAt(m_config->hour2);
    // A mark that has passed since the last answer makes that answer stale. With a mark at 20:00,
    // an answer of 19:50 is stale at 20:01, and one of 20:00 sharp is too, because it may precede
    // the fights.
    for (uint32_t mark : {refresh, lastEight, lastFour, theFinal})
        if (told <= mark && now > mark) return 0;

    // The answer is fresh, so the wait runs to the next mark. The tests go from the latest hour
    // back and rely on the hours rising through the day.
    if (now > theFinal) return int32_t(TimeUtil::getTimeDiffToTomorrow(now) + 1);
    if (now > lastFour) return TimeUtil::getDiff(now, theFinal);
    if (now > lastEight) return TimeUtil::getDiff(now, lastFour);
    if (now > refresh) return TimeUtil::getDiff(now, lastEight);
    return -1;
}

int32_t MatchModel::refreshTime() const {
    const MatchConfig& day = *m_config;
    const uint32_t now = serverTime();
    auto until = [now](uint32_t time) { return TimeUtil::getDiff(now, time); };

    // After a knock-out hour the next change is the end of its live time. Once that is past the
    // difference is negative and no refresh is set; the next hour is then left to `checkTime`.
    for (int hour : {day.hour2, day.hour4, day.hour8})
        if (now > todayAt(hour)) return until(todayAt(hour) + liveTime());
    if (now > todayAt(day.drawHour8)) return until(todayAt(day.hour8));
    // Between the last qualifier and the draw only the draw can change what is shown. This must
    // come before the loop, which would pick the ended qualifier.
    if (now > day.getEndTimeOfMatch(uint8_t(day.qualifierRounds))) return until(todayAt(day.drawHour8));
    for (int32_t round = day.qualifierRounds; round >= 1; --round)
        if (now > day.getStartTimeOfMatch(uint8_t(round)))
            return until(day.getEndTimeOfMatch(uint8_t(round)));
    return now > todayAt(0) ? until(day.getStartTimeOfMatch(1)) : -1;
}

void MatchModel::followClock() {
    // A round is in force from the second after its hour.
    auto after = [now = serverTime()](int32_t wait) { return wait >= 0 ? now + uint32_t(wait) + 1 : 0; };
    // A wait of 0 from `checkTime` thus asks again one second from now, not within this call.
    m_updateTimer.at(after(checkTime()), {this, &MatchModel::intervalCallBack});
    m_refreshTimer.at(after(refreshTime()), {this, &MatchModel::refreshCallBack});
}

/// An open page asks for the cup then, and the answer starts the clock anew.
void MatchModel::intervalCallBack(float) {
    postNotification("cup goes on");
}

void MatchModel::refreshCallBack(float) {
    // The refresh comes first; the clock then measures both waits from the present time and finds
    // the next change.
    refreshWatchedMatch();
    followClock();
}

void MatchModel::refreshWatchedMatch() {
    const uint32_t started = m_config->getMatching(false);
    for (MatchInfo* info : m_matches->each<MatchInfo>()) info->refreshWithFinalCat(started);
    for (VSInfo* info : m_bracket->each<VSInfo>()) {
        info->refreshWithFinalCat(started);
        // The call above hides the players of a round that is still to come. The last eight are
        // the first knock-out round, so their names give away no bracket result and are shown
        // again.
        if (info->finalNum == kMatchLastEight && started >= kMatchLastEight) info->showPlayers();
    }
    postNotification("update matchList");
    postNotification("update VSList");
}

void MatchModel::getRankData() {
    gameServer()->getCupRank();
}

void MatchModel::watchReplay(uint32_t finalNum, uint32_t mid) {
    if (auto* own = getMatchInfo(finalNum, mid); own && !own->isWatched) {
        own->isWatched = true;
        // Only one round is kept, because earlier ones have larger codes: `parseMatchs` takes
        // every own match at or above it as watched.
        m_matchWatchedRound = finalNum;
        own->postNotification("update match award status");
    }
    if (auto* info = getVSInfo(finalNum, mid); info && !info->watched) {
        info->setWatched(true);
        m_vsWatchedBits |= maskOf(watchedBit(finalNum, mid));
        // The winner now appears in the next round. Watching match 3 of the last eight fills a
        // place in match 2 of the last four.
        if (auto* next = revealWinner(m_bracket, finalNum, mid)) next->postNotification("match replay");
    }
    writeMarks(kRoundKey, m_matchWatchedRound);
    writeMarks(kBitsKey, m_vsWatchedBits);
    // Comes last, as it stamps the marks with the present time and writes the settings out;
    // without a stamp of today the marks would be ignored on the next reading.
    saveMarks(kTimeKey);
}

void MatchModel::watchReplay(const VSInfo* info) {
    if (info) watchReplay(info->finalNum, info->mid);
}

void MatchModel::watchReplay(const MatchInfo* info) {
    if (info) watchReplay(info->finalNum, info->mid);
}

// --- answers ---

void MatchModel::postOnceSynced(std::string_view name) {
    // Before the first answer is complete a listener would find some lists filled and others not.
    if (isSynced) postNotification(name);
}

void MatchModel::inited(JsonView data) {
    isSynced = true;
    // An answer without the player's matches is the latest all the same: asking again would bring no more.
    // One that has them may have left the server just before a mark, and another of that second would be no
    // better.
    if (!data.has("process") && checkTime() == 0) m_processTime.note();
    // Needs the time noted above, since `checkTime` measures staleness from it.
    followClock();
    for (const char* name : {"update matchList", "update betList", "update matchInfo", "update VSList"})
        postNotification(name);
}

void MatchModel::signedUp() {
    m_isSigned = true;
    postOnceSynced("update matchInfo");
    tip("$beisaibaomingchenggong");
}

void MatchModel::parseSignUp(JsonView cup) {
    cup["signed"].to(m_isSigned);
    cup["maxBet"].to(m_maxBet);
    cup["score"].to(m_score);
    postOnceSynced("update matchInfo");
}

void MatchModel::parseMatchs(JsonView matches, uint32_t answerTime) {
    m_matches->clear();
    int32_t qualifiers = 0;
    for (JsonView data : matches) {
        auto* info = createRecord<MatchInfo>(data);
        // The records are new, so what was watched is derived from the saved round. If that is 16,
        // the matches of 16 and 32 count as watched and that of 8 does not.
        info->isWatched = info->finalNum >= m_matchWatchedRound;
        m_matches->add(info);
        if (info->finalNum > kMatchLastEight) ++qualifiers;
    }
    // The time of the answer is noted, not the present one, so a mark passed in between still
    // makes the list stale.
    m_processTime.note(answerTime);
    // Takes one own match for each qualifier round, which overrides the table's count and so
    // shifts round numbers and codes. Without such matches the previous count stays.
    if (qualifiers != 0) m_config->qualifierRounds = qualifiers;
    postOnceSynced("update matchList");
}

void MatchModel::parseVSMatchs(JsonView bracket) {
    const uint32_t started = m_config->getMatching(false), finished = m_config->getMatching(true);
    auto isMarked = [this](int64_t bit) { return (m_vsWatchedBits & maskOf(bit)) != 0; };
    // Records are matched by round and number and updated in place, so whoever holds one sees the
    // new data.
    auto known = knownRecords<VSInfo>(m_bracket, matchOf<VSInfo>);
    for (JsonView data : bracket) {
        // A reference, so that a new record enters the look-up too and later entries of this
        // answer can find it.
        VSInfo*& info = known[matchIn(data)];
        info = parseVSMatch(data, info);
        // Match 2 of the last four is fed by matches 3 and 4 of the last eight, and the odd one
        // gives the first player. It must be known already or stand earlier in the answer, or else
        // no switch is noticed.
        if (info->finalNum < kMatchLastEight)
            checkSwitched(info, known[{info->finalNum * 2, info->mid * 2 - 1}]);
        // Set directly, so a mark restored from the settings is not announced as a new replay. The
        // next call shows the result that goes with it.
        info->watched = isMarked(watchedBit(info->finalNum, info->mid));
        // The finished code keeps a live round secret. While the last eight are live it is 8, and
        // 8 > 8 is false; the started code 4 would reveal them.
        info->refreshWithFinalCat(finished);
        // Must follow the refresh, which hides the players of later rounds, and the switch check,
        // which decides the side on which a winner appears.
        if (info->finalNum < finished) info->showWatchedWinners(isMarked);
        if (info->finalNum == kMatchLastEight && started >= kMatchLastEight) info->showPlayers();
        info->postNotification("update vs info");
    }
    postOnceSynced("update VSList");
}

VSInfo* MatchModel::parseVSMatch(JsonView data, VSInfo* info) {
    if (!info) m_bracket->add(info = eng::create<VSInfo>());
    data["finalNum"].to(info->finalNum);
    data["mid"].to(info->mid);
    // Stored without being shown; the caller decides that once the marks have been applied.
    data["winUser"].to(info->winUser);
    data["rate1"].to(info->player1->rate);
    data["rate2"].to(info->player2->rate);
    info->player1->desp->load(data["disp1"]);
    info->player2->desp->load(data["disp2"]);
    parseFormation(data["detail1"], info->player1);
    parseFormation(data["detail2"], info->player2);
    return info;
}

BetInfo* MatchModel::parseBetResult(JsonView data, BetInfo* bet) {
    if (!bet) m_bets->add(bet = eng::create<BetInfo>());
    bet->load(data);
    bet->postNotification("update betInfo");
    return bet;
}

void MatchModel::parseBets(JsonView bets) {
    auto known = knownRecords<BetInfo>(m_bets, matchOf<BetInfo>);
    for (JsonView data : bets) {
        BetInfo*& bet = known[matchIn(data)];
        bet = parseBetResult(data, bet);
    }
    postOnceSynced("update betList");
}

void MatchModel::parseBet(JsonView data) {
    // Looked up before parsing, which adds a missing bet and would make a new one look known. A
    // new bet changes the list, a known one only itself.
    BetInfo* known = getBetInfo(data["finalNum"], data["mid"]);
    parseBetResult(data, known);
    if (known)
        known->postNotification("update betInfo");
    else
        postNotification("update betList");
}

void MatchModel::parseRanks(JsonView ranks) {
    parseRecords<MatchRankInfo>(ranks, *m_ranks);
    postNotification("update matchRankList");
}

void MatchModel::updateMatchRate(uint32_t finalNum, uint32_t mid, uint32_t rate1, uint32_t rate2) {
    VSInfo* info = getVSInfo(finalNum, mid);
    if (!info) return;
    info->player1->rate = rate1;
    info->player2->rate = rate2;
    info->postNotification("update vs info");
}

void MatchModel::mReward(uint32_t finalNum, uint32_t mid) {
    MatchInfo* info = getMatchInfo(finalNum, mid);
    if (!info) return;
    info->status = true;
    info->postNotification("update match award status");
}
