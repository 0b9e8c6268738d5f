/*
 * Turns the answers about the cup into two lists of matches and decides, from the server's clock
 * and the bits of watched replays, how much of each match is shown. initHttpData asks for the cup
 * and sets a timer for its next change; parseInitData takes in the answer. In between, watchReplay
 * opens single matches in the lists and saves their bits, so that the next answer finds them.
 * Rewards are not stored: getRewards derives them from matches, bets, cheers and claims. Several
 * requests leave their numbers in the model, where the handling of the answer picks them up.
 */
#include "model/matchserver/MatchServerModel.h"

#include <set>

#include "core/Format.h"
#include "managers/DataManager.h"
#include "managers/Shortcuts.h"
#include "model/ConfigModel.h"
#include "model/ParsedRecords.h"
#include "network/HttpClient.h"
#include "utils/TimeUtil.h"

using namespace marchServer;
using match::findByMatch;
using match::VSInfo;

namespace {

constexpr const char* kTimeKey = "KEY_MATCH_SERVER_WATCHED_TIME";
constexpr const char* kCrossBitsKey = "KEY_MATCH_SERVER_WATCHED";
constexpr const char* kServerBitsKey = "KEY_VS_MATCH_SERVER_WATCHED";

/// The bits of the early rounds wrap around, so the round of 64 shares its marks with the later ones.
uint32_t maskOf(int64_t bit) {
    // Masking with 31 takes the bit modulo 32, also when it is negative. Match 1 of the round of
    // 32 has bit 1 + 7 - 32 = -24, which becomes 8; match 1 of the round of 64 has -56 and becomes
    // 8 too.
    return 1u << (bit & 31);
}

bool isToday(uint32_t time) {
    // Compares the starts of the two days, so the hour does not matter.
    return TimeUtil::getStartTimeOfToday(time) == todayAt(0);
}

bool isHeading(const VSInfo* info) {
    return info->mid == 0;
}

bool winnerIs(const VSInfo* info, bool first, bool second) {
    return (info->winUser == match::kVSFirst && first) || (info->winUser == match::kVSSecond && second);
}

}  // namespace

MatchServerModel* crossCup() {
    return models()->getMatchServerModel();
}

bool MatchServerModel::init() {
    loadRecords<MatchServerConfig>("data/cup/match_server_data", *m_configs);
    loadRecords<MatchServerTime>("data/cup/match_server_time", *m_roundTimes);
    readSavedData();
    return Model::init();
}

void MatchServerModel::reset() {
    Model::reset();
    m_cheerInfos->clear();
    readSavedData();
}

void MatchServerModel::readSavedData() {
    // Both sets of marks share one date. When it is not of today they count as empty, whatever the
    // settings still hold.
    const bool isOfToday = match::wasSavedToday(kTimeKey);
    m_crossWatchedBits = isOfToday ? match::readMarks(kCrossBitsKey) : 0;
    m_serverWatchedBits = isOfToday ? match::readMarks(kServerBitsKey) : 0;
}

bool MatchServerModel::isWorshipOk() const {
    return m_crossUser && isToday(m_crossUser->worshipTs);
}

// --- matches ---

void MatchServerModel::getMatchInfoVec(eng::Array* matches) const {
    if (!matches) return;
    matches->refill<VSInfo>(m_serverMatches, [](VSInfo* info) {
        // A heading made in parseServerMatches shows no player, so it has to be let in by its
        // number.
        return info->player1->isShown || info->player2->isShown || isHeading(info);
    });
    // Rising codes put the latest round first and each heading just before its round: 1 and 2 for
    // the final, 3 and 4 for the semi-finals, 7 and 8 for the last eight.
    matches->sort<VSInfo>([](VSInfo* a, VSInfo* b) { return a->finalNum < b->finalNum; });
}

VSInfo* MatchServerModel::getMatchInfo(uint32_t finalNum, uint32_t mid) const {
    return findByMatch<VSInfo>(m_serverMatches, finalNum, mid);
}

VSInfo* MatchServerModel::getCrossMatchTableInfo(uint32_t finalNum, uint32_t mid) const {
    return findByMatch<VSInfo>(m_crossTable, finalNum, mid);
}

Bet* MatchServerModel::getBetInfo(uint32_t finalNum, uint32_t mid) const {
    return m_crossUser ? findByMatch<Bet>(m_crossUser->bets, finalNum, mid) : nullptr;
}

uint16_t MatchServerModel::getBetCost(uint32_t finalNum) const {
    const Turn* turn = findTurn(finalNum);
    return turn && turn->betCostKey ? uint16_t(configUnsigned(turn->betCostKey)) : 0;
}

CheerInfo* MatchServerModel::getChaeerInfoByFandMid(uint32_t finalNum, uint32_t mid) const {
    return findByMatch<CheerInfo>(m_cheerInfos, finalNum, mid);
}

VSInfo* MatchServerModel::parseMatch(JsonView data, uint32_t watchedBits) const {
    auto* info = parseRecord<VSInfo>(data);
    const bool isMarked = watchedBits & maskOf(match::watchedBit(info->finalNum, info->mid));
    // A watched match counts as over whatever the clock says, so that a new answer does not hide
    // again what the player has seen.
    const TurnState state = isMarked ? TurnState::Over : getMatchTurn(info->finalNum);
    info->showPlayers(state != TurnState::Undrawn);
    // While bets are open the result stays as `parse` has left it. Otherwise it is shown when the
    // match is over and hidden when it is fought or not yet drawn.
    if (state != TurnState::Betting) info->setWatched(state == TurnState::Over);
    return info;
}

void MatchServerModel::parseServerMatches(JsonView matches) {
    const uint32_t turn = getTurnByTime(serverTime());
    m_serverMatches->clear();
    std::set<uint32_t> headings;
    for (JsonView data : matches) {
        VSInfo* info = parseMatch(data, m_serverWatchedBits);
        // An earlier round is being fought, so parseMatch may have hidden both sides. Those whose
        // former match has been watched are shown again: for match 3 of the last eight these are
        // matches 5 and 6 of the round of 16. With turn 0 nothing is added.
        if (turn > info->finalNum)
            info->showWatchedWinners([this](int64_t bit) { return m_serverWatchedBits & maskOf(bit); });
        m_serverMatches->add(info);

        if (isHeading(info)) headings.insert(info->finalNum);
        // The set lets a round have its heading only once: the first match of the round of 64 adds
        // heading 63, and the next ones find it there and go on.
        if (!headings.insert(info->finalNum - 1).second) continue;
        auto* heading = eng::create<VSInfo>();
        heading->finalNum = info->finalNum - 1;
        heading->mid = 0;
        m_serverMatches->add(heading);
    }
}

void MatchServerModel::parseCrossMatchTable(JsonView matches) {
    const uint32_t turn = getTurnByTime(serverTime());
    m_crossTable->clear();
    for (JsonView data : matches) {
        VSInfo* info = parseMatch(data, m_crossWatchedBits);
        // This table begins with the last eight, so there is no match before in it whose watching
        // could show these sides.
        if (info->finalNum == match::kMatchLastEight) info->showPlayers();
        // Negative bits are left out, as they belong to rounds before the last eight and can share
        // a mask: match 1 of the round of 16 has 1 + 7 - 16 = -8.
        if (turn > info->finalNum)
            info->showWatchedWinners(
                [this](int64_t bit) { return bit >= 0 && (m_crossWatchedBits & maskOf(bit)); });
        m_crossTable->add(info);
    }
}

void MatchServerModel::watchReplay(uint32_t finalNum, uint32_t mid) {
    const uint32_t mark = maskOf(match::watchedBit(finalNum, mid));
    // The references keep both matches alive: setWatched can post "match replay", and a listener
    // could have the lists filled anew.
    eng::Ref<VSInfo> ofServer = getMatchInfo(finalNum, mid), ofTable = getCrossMatchTableInfo(finalNum, mid);
    if (ofServer && !ofServer->watched) {
        ofServer->setWatched(true);
        m_serverWatchedBits |= mark;
    }
    if (ofTable) ofTable->setWatched(true);
    // Only a real match gets a mark and passes its winner on; a heading, with its match number 0,
    // stops here. The mark is set even when the match is in neither list.
    if (finalNum != 0 && mid != 0) {
        m_crossWatchedBits |= mark;
        if (ofTable) match::revealWinner(m_crossTable, finalNum, mid);
        if (ofTable || ofServer) match::revealWinner(m_serverMatches, finalNum, mid);
    }
    match::writeMarks(kServerBitsKey, m_serverWatchedBits);
    match::writeMarks(kCrossBitsKey, m_crossWatchedBits);
    // Must come after both writes, since it dates the marks and saves them. Without the date
    // readSavedData would drop them.
    match::saveMarks(kTimeKey);
}

// --- the clock ---

uint32_t MatchServerModel::getTurnByTime(uint32_t time) const {
    uint32_t round = 0;
    for (const Turn& turn : kTurns) {
        // The turns have to stand in the order of their hours. With starts at 10 and 12, 11:00
        // gives 64, 12:00:00 gives 0 and a second later gives 32. After the last start the result
        // stays 2.
        const uint32_t start = TimeUtil::getTimeToday(time, configInt(turn.hourKey), 0, 0);
        if (time <= start) return time < start ? round : 0;
        round = turn.finalNum;
    }
    return round;
}

TurnState MatchServerModel::getMatchTurn(uint32_t finalNum) const {
    const uint32_t now = serverTime();
    const Turn* turn = findTurn(finalNum);
    if (!turn) return now != 0 ? TurnState::Over : TurnState::Undrawn;

    auto endOf = [](const Turn* round) {
        return todayAt(configInt(round->hourKey), configInt("MATCH_FIGHT_OVER_TIME"));
    };
    const Turn* former = findTurn(finalNum * 2);
    // The pairings of a round are known when the fights of the round before are over; the round of
    // 64 has none before it and takes an hour of its own.
    const uint32_t drawn = former ? endOf(former) : todayAt(configInt("MATCH_TURN0_TIME"));
    const uint32_t start = todayAt(configInt(turn->hourKey)), end = endOf(turn);
    // All comparisons are strict, so the exact seconds of the draw, the start and the end give
    // Undrawn. With turns at 10 and 12 and fights of 30 minutes, the round of 32 is Betting
    // between 10:30 and 12:00, Fighting until 12:30 and then Over.
    if (now > drawn && now < start) return TurnState::Betting;
    if (now > start && now < end) return TurnState::Fighting;
    return now > end ? TurnState::Over : TurnState::Undrawn;
}

bool MatchServerModel::canCheerByF(uint32_t finalNum) const {
    MatchServerTime* time = findTimeByF(finalNum);
    // The configured minute lies in the hour before the fights: with hour 12 and minute 50
    // cheering ends at 11:50. A round without a row in the table takes no cheers.
    return time && serverTime() < todayAt(int(time->hour - 1), configInt("MATCH_CHEER_END_TIME"));
}

uint32_t MatchServerModel::getNextChange(uint32_t time) const {
    auto at = [time](const char* hourKey, int minute) {
        return TimeUtil::getTimeToday(time, configInt(hourKey), minute, 0);
    };
    if (const uint32_t drawn = at("MATCH_TURN0_TIME", 0); drawn >= time) return drawn;
    // The first hit is the earliest only because the turns and their two minutes are tried in
    // order of time. A change at `time` itself still counts.
    for (const Turn& turn : kTurns)
        for (int minute : {0, configInt("MATCH_FIGHT_OVER_TIME")})
            if (const uint32_t change = at(turn.hourKey, minute); change >= time) return change;
    return 0;
}

bool MatchServerModel::isFirghtDay() const {
    return isToday(m_lastMatchDate);
}

MatchServerTime* MatchServerModel::findTimeByF(uint32_t finalNum) const {
    return m_roundTimes->find<MatchServerTime>([=](auto* time) { return time->finalNum == finalNum; });
}

// --- rewards ---

float MatchServerModel::getLimitByF(uint32_t finalNum) const {
    auto* first = m_configs->find<MatchServerConfig>([=](auto* row) { return row->finalNum == finalNum; });
    return first ? first->limit : 0;
}

eng::Array* MatchServerModel::getCheerRewardInfoByFandLv(uint32_t finalNum, uint32_t lv) const {
    auto* rows = eng::Array::create();
    rows->refill<MatchServerConfig>(m_configs,
                                    [=](auto* row) { return row->finalNum == finalNum && row->lv == lv; });
    return rows;
}

eng::Array* MatchServerModel::getCheerRewardInfoByFand(uint32_t finalNum) const {
    eng::Array *groups = eng::Array::create(), *group = nullptr;
    uint32_t level = 0;
    for (auto* row : m_configs->each<MatchServerConfig>()) {
        // Level 0 is the reward for winning. Skipping it also makes the first row that is kept
        // differ from `level`, so a group exists before anything is added to it.
        if (row->finalNum != finalNum || row->lv == 0) continue;
        // Rows of one level must be neighbours in the table: levels 1, 1, 2 give two lists, but 1,
        // 2, 1 would give three.
        if (row->lv != level) groups->add(group = eng::Array::create());
        level = row->lv;
        group->add(row);
    }
    return groups;
}

CReward* MatchServerModel::findCRewardByFandMid(uint32_t finalNum, uint32_t mid, uint32_t lv) const {
    return m_cRewards->find<CReward>(
        [=](CReward* r) { return r->finalNum == finalNum && r->mid == mid && r->lv == lv; });
}

MReward* MatchServerModel::findMRewardByFandMid(uint32_t finalNum, uint32_t mid) const {
    return findByMatch<MReward>(m_mRewards, finalNum, mid);
}

uint32_t MatchServerModel::cheerLevel() const {
    if (!m_crossUser) return 0;
    uint32_t level = 3;
    // Tried from the top, so the highest level reached wins. With thresholds of 10, 20 and 30, 25
    // cheers fail the third and stop at level 2.
    while (level > 0 && m_crossUser->cheerNum < configUnsigned(eng::format("MATCH_REWARD_LV%u", level)))
        --level;
    return level;
}

eng::Array* MatchServerModel::getRewards(eng::Array* rewards) const {
    if (!rewards) return nullptr;
    const bool isFightDay = isFirghtDay();
    auto offer = [&](RewardInfo::Type type, const VSInfo* info, uint32_t lv = 0) {
        // On the day of the cup a match is passed over while one of its sides is hidden; on other
        // days that is not asked.
        const bool isStillHidden = isFightDay && !info->arePlayersShown();
        if (isStillHidden || !info->getWinner()) return;
        auto* reward = eng::create<RewardInfo>();
        reward->type = type;
        reward->name = info->getWinner()->desp->name;
        reward->lv = lv;
        reward->finalNum = info->finalNum;
        reward->mid = info->mid;
        rewards->add(reward);
    };

    for (VSInfo* info : m_serverMatches->each<VSInfo>())
        if (winnerIs(info, info->self1, info->self2) && !findMRewardByFandMid(info->finalNum, info->mid))
            offer(RewardInfo::kMatch, info);

    const uint32_t levels = cheerLevel();
    for (VSInfo* info : m_serverMatches->each<VSInfo>()) {
        if (!winnerIs(info, info->same1, info->same2)) continue;
        // Each level is claimed by itself for each match: at level 2 with level 1 already claimed,
        // only level 2 is offered.
        for (uint32_t lv = 1; lv <= levels; ++lv)
            if (!findCRewardByFandMid(info->finalNum, info->mid, lv)) offer(RewardInfo::kCheer, info, lv);
    }

    for (VSInfo* info : m_crossTable->each<VSInfo>()) {
        Bet* bet = getBetInfo(info->finalNum, info->mid);
        // A bet on side 0 would equal the 0 of an undecided match; `offer` turns that away, as
        // there is no winner.
        if (bet && !bet->rewarded && bet->winner == uint32_t(info->winUser)) offer(RewardInfo::kBet, info);
    }
    return rewards;
}

// --- requests ---

void MatchServerModel::initHttpData() {
    // Counted from the last answer, not from now: the answer is out of date once the first change
    // after it has passed.
    const uint32_t change = getNextChange(m_initTime.get());
    const bool isFresh = m_initTime.isOfToday() && (change == 0 || serverTime() <= change);
    if (!isFresh) gameServer()->crossCupInit();
    if (const uint32_t next = getNextChange(serverTime()))
        m_changeTimer.at(next + 1, {this, &MatchServerModel::onChange});
}

void MatchServerModel::onChange(float) {
    postNotification("cup goes on");
}

void MatchServerModel::getHttpServerMatches() {
    if (m_initTime.getAge() >= configUnsigned("MATCH_INIT_CD")) gameServer()->crossCupServerMatches();
}

void MatchServerModel::getHttpCheerInfo(uint32_t finalNum, uint32_t mid) {
    // The counts last as many seconds as the fourth turn has hours.
    CheerInfo* known = getChaeerInfoByFandMid(finalNum, mid);
    if (known && known->updateTime.getAge() < configUnsigned("MATCH_TURN4_TIME"))
        return postNotification("d_event_match_server_cheerInfo_update");
    // parseCheerInfo files the counts under these numbers and reads none from the answer, so they
    // must be set before the request.
    m_cheerInfoFinalNum = finalNum;
    m_cheerInfoMid = mid;
    gameServer()->crossCupCheerInfo(uint16_t(finalNum), uint16_t(mid));
}

void MatchServerModel::getHttpCrossCupCheer(uint32_t finalNum, uint32_t mid, uint32_t times) {
    // Kept because parseCrossCupCheer adds this number to the player's cheers when the request has
    // succeeded.
    m_times = times;
    gameServer()->crossCupCheer(uint16_t(finalNum), uint16_t(mid), uint16_t(times));
}

void MatchServerModel::getHttpCrossCupBet(uint32_t finalNum, uint32_t mid, uint32_t winner) {
    gameServer()->crossCupBet(uint16_t(finalNum), uint16_t(mid), uint16_t(winner));
}

void MatchServerModel::WatchBattle(uint32_t finalNum, uint32_t mid) {
    m_watchFinalNum = finalNum;
    m_watchMid = mid;
    gameServer()->crossCupReport(uint16_t(finalNum), uint16_t(mid));
}

void MatchServerModel::HttpCrossCupWorship() {
    gameServer()->crossCupWorship();
}

// --- answers ---

void MatchServerModel::parseInitData(JsonView data) {
    m_initTime.note();
    data["lastMatchDate"].to(m_lastMatchDate);
    JsonView user = data["crossUser"];
    m_crossUser = parseRecord<CrossUser>(user);
    parseServerMatches(data["serverMatches"]);
    parseCrossMatchTable(data["crossMatchTable"]);
    m_champion = parseRecord<CrossChampion>(data["crossChampion"]);
    parseRecords<CReward>(user["cRewards"], *m_cRewards);
    parseRecords<MReward>(user["mRewards"], *m_mRewards);
    // Posted last, so that listeners find matches, champion and claims all from the same answer.
    postNotification("d_event_match_server_data_update");
}

void MatchServerModel::parseCheerInfo(JsonView data) {
    CheerInfo* info = getChaeerInfoByFandMid(m_cheerInfoFinalNum, m_cheerInfoMid);
    if (!info) addCheerInfos(info = eng::create<CheerInfo>());
    info->finalNum = m_cheerInfoFinalNum;
    info->mid = m_cheerInfoMid;
    info->updateTime.note();
    JsonView counts = data["cheerNum"];
    counts[0].to(info->cheerNum1);
    // The second side is the last entry, whatever lies between. With a single entry its former
    // count stays.
    if (counts.size() > 1) counts[int(counts.size()) - 1].to(info->cheerNum2);
    postNotification("d_event_match_server_cheerInfo_update");
}

void MatchServerModel::parseCrossCupCheer() {
    if (!m_crossUser) return;
    m_crossUser->cheerNum += m_times;
    postNotification("d_event_match_parsecrosscupcheer_ok");
}

void MatchServerModel::addBetInfo(JsonView bets) {
    if (!m_crossUser) return;
    m_crossUser->parseBets(bets);
    postNotification("d_event_matchserver_update_betlist");
}

void MatchServerModel::getRewardSuccess() {
    // The claim is noted here, so getRewards stops offering it without a new answer from the
    // server.
    if (m_rewardInfo) markClaimed(*m_rewardInfo);
    postNotification("d_event_match_get_award");
}

void MatchServerModel::markClaimed(const RewardInfo& reward) {
    if (reward.type == RewardInfo::kBet) {
        if (Bet* bet = getBetInfo(reward.finalNum, reward.mid)) bet->rewarded = true;
    } else if (reward.type == RewardInfo::kMatch) {
        auto* claim = eng::create<MReward>();
        claim->finalNum = reward.finalNum;
        claim->mid = reward.mid;
        addMReward(claim);
    } else if (reward.type == RewardInfo::kCheer) {
        auto* claim = eng::create<CReward>();
        claim->finalNum = reward.finalNum;
        claim->mid = reward.mid;
        claim->lv = reward.lv;
        addCReward(claim);
    }
}
