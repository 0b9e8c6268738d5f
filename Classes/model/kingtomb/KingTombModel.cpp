/*
 * Keeps the client's picture of the tombs and everything around them: assistants, assist rewards,
 * the log and the rankings. Requests go out through gameServer(), and the parse methods take the
 * answers, refill the lists and post a notification that tells listeners to read them again. Most
 * lists carry an answer time, noted on parsing, which holds back repeated requests until a
 * configured age is reached. The set of assisted members spans several steps: choosing fills a
 * separate dictionary, addAssistUserId moves those ids into the set, and a lost fight, a granted
 * search or a removal takes them out by reading the tomb's attackers.
 */
#include "model/kingtomb/KingTombModel.h"

#include <algorithm>
#include <utility>

#include "managers/DataManager.h"
#include "managers/Shortcuts.h"
#include "model/ConfigModel.h"
#include "model/ParsedRecords.h"
#include "model/activity/ActivityModel.h"
#include "model/guild/GuildUser.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"
#include "utils/Saturate.h"

using namespace kingTomb;

namespace {

// Reckoned in 64 bits so that doubling a large configured number cannot overflow.
uint64_t freeFindsToday() {
    constexpr uint32_t kDoubleFindsDay = 4;
    bool isDoubled = models()->getActivityModel()->getDailyactivityType() == kDoubleFindsDay;
    return uint64_t(configUnsigned("TOMBS_FREE_FIND_NUM")) * (isDoubled ? 2 : 1);
}

/// True when the list has grown.
template <class Record>
bool renew(eng::Array& records, JsonView list) {
    // The count must be taken first, since parsing refills the same array. Only the size is
    // compared: a list that swaps one record for another does not count as grown.
    size_t former = records.count();
    parseRecords<Record>(list, records);
    return records.count() > former;
}

}  // namespace

KingTombModel* tombs() {
    return models()->getKingTombModel();
}

bool KingTombModel::init() {
    parseKingTombVipInfo();
    parseKingTombTypeInfo();
    parseKingTombItemInfo();
    return Model::init();
}

void KingTombModel::parseKingTombVipInfo() {
    loadRecords<kingTombVipInfo>("data/KingTomb/vip_KingTomb", m_places);
}

void KingTombModel::parseKingTombTypeInfo() {
    loadRecords<kingTombTypeInfo>("data/KingTomb/KingTombType", m_types);
}

void KingTombModel::parseKingTombItemInfo() {
    loadRecords<kingTombItemInfo>("data/KingTomb/KingTombItem", m_outputs);
}

kingTombVipInfo* KingTombModel::getTombVipInfo(uint32_t place) const {
    return m_places.get<kingTombVipInfo>(int32_t(place));
}

kingTombTypeInfo* KingTombModel::getTombTypeInfo(uint32_t type) const {
    return m_types.get<kingTombTypeInfo>(int32_t(type));
}

kingTombItemInfo* KingTombModel::getTombItemInfo(uint32_t id) const {
    return m_outputs.get<kingTombItemInfo>(int32_t(id));
}

// A place without a table row counts as closed at every VIP level.
bool KingTombModel::isOpenTombByPos(uint32_t place) const {
    auto* row = getTombVipInfo(place);
    return row && player()->getVipLevel() >= row->getVip();
}

// --- tombs ---

kingTombInfo* KingTombModel::getKingTombInfoByPos(uint32_t place) const {
    return m_tombs.find<kingTombInfo>([&](auto* tomb) { return tomb->getId() == place; });
}

void KingTombModel::removeKingTombInfoByPos(uint32_t place, bool releaseAssists) {
    auto* tomb = getKingTombInfoByPos(place);
    if (!tomb) return;
    // The attackers are read from the record, so this has to come before the list lets go of it.
    if (releaseAssists) removemAssistUser(tomb);
    m_tombs.remove(tomb);
    postNotification("kingtomblist_get");
}

// While the list is fresh nothing is sent and nothing is posted, so a caller must show the present
// list itself instead of waiting for "kingtomblist_get".
void KingTombModel::getModeData() {
    if (m_tombsTime.getAge() >= configUnsigned("KINGTOMB_LIST_UPDATE_TIME"))
        gameServer()->getOccupyListDragonValley();
}

void KingTombModel::speedUp(uint32_t place) {
    gameServer()->speedUpDragonValley(place);
}

void KingTombModel::getReword(uint32_t place) {
    m_rewordPos = place;
    gameServer()->occupyFinishDragonValley(place);
}

void KingTombModel::battleStartDragonValley(uint32_t place, const Json::Value& assist) {
    gameServer()->battleStartDragonValley(place, assist);
}

void KingTombModel::parseOccupyList(JsonView tombs) {
    m_tombsTime.note();
    parseRecords<kingTombInfo>(tombs, m_tombs);
    postNotification("kingtomblist_get");
}

// Swaps in a new record for the place, so pointers to the former one must not be kept. The flags
// of the last fight have to be set before this call, because they decide about the assistants.
void KingTombModel::changeKingTombInfo(JsonView tomb, bool silent) {
    auto* record = eng::create<kingTombInfo>();
    record->parse(tomb);
    if (auto* former = getKingTombInfoByPos(record->getId())) {
        // Only a fight that is over and lost frees the assistants here; after a win or between
        // battles they stay bound.
        if (m_dragonEnd && !m_dragonWin) removemAssistUser(former);
        m_tombs.remove(former);
    }
    m_tombs.add(record);
    if (!silent) postNotification("kingtomblist_get");
}

// --- finds ---

void KingTombModel::search(uint32_t place) {
    m_stopAin = false;
    m_isSearching = true;
    // Held by reference because an answer about the place may replace the record before the search
    // is answered. It is null for an empty place. There is room for one tomb only, so one search
    // has to be answered before the next begins.
    m_givenUp = getKingTombInfoByPos(place);
    gameServer()->searchDragonValley(place, {this, &KingTombModel::onSearchAnswer});
}

void KingTombModel::onSearchAnswer(const Json::Value&, const Json::Value& answer) {
    m_isSearching = false;
    // Empties the member in both outcomes, while the local reference keeps the tomb alive until
    // its assistants are freed.
    auto givenUp = std::exchange(m_givenUp, nullptr);
    if (succeeded(answer))
        removemAssistUser(givenUp);
    else
        m_stopAin = true;
}

uint32_t KingTombModel::getFreeFindNum() const {
    return uint32_t(excess(freeFindsToday(), m_searchTimes));
}

uint32_t KingTombModel::getFindYuan() const {
    uint64_t free = freeFindsToday();
    if (m_searchTimes < free) return 0;
    // The check above keeps this subtraction from wrapping below zero. With 3 free finds and a
    // step of 10, the fourth find costs (3 - 3 + 1) * 10 = 10 and the sixth 30, or 25 if that is
    // the maximum. The cap is applied before the result is narrowed to 32 bits.
    uint64_t price = (m_searchTimes - free + 1) * configUnsigned("TOMBS_FIND_YUAN");
    return uint32_t(std::min<uint64_t>(price, configUnsigned("TOMBS_MAX_FIND_YUAN")));
}

// --- assistants ---

void KingTombModel::addSeleteUse(guild::GuildUserBasics* member, int position) {
    // A null member leaves the position as it was; removeSeleteUse is what empties the choice.
    if (member) m_chosen.set(position, member);
}

guild::GuildUserBasics* KingTombModel::getSeleteUseByPos(int position) const {
    return m_chosen.get<guild::GuildUserBasics>(position);
}

bool KingTombModel::isSeleteUser(uint32_t userId) const {
    for (auto* member : m_chosen.each<guild::GuildUserBasics>())
        if (member->getUserId() == userId) return true;
    return false;
}

void KingTombModel::addAssistUserId() {
    for (auto* member : m_chosen.each<guild::GuildUserBasics>()) m_assisted.insert(member->getUserId());
}

// Accepts null, so callers can pass on the result of a lookup unchecked. The player is among the
// attackers and is skipped, as he is no assistant.
void KingTombModel::removemAssistUser(const kingTombInfo* tomb) {
    if (!tomb) return;
    for (auto* fighter : tomb->getattackUserData()->each<userData>())
        if (fighter->getID() != player()->getUserId()) m_assisted.erase(fighter->getID());
}

void KingTombModel::parseAssistUserIds(JsonView userIds) {
    // The answer replaces the whole set, including ids that addAssistUserId has entered locally.
    m_assisted.clear();
    for (JsonView userId : userIds) m_assisted.insert(userId.value<uint32_t>());
}

// --- rewards for assisting, and the log ---

void KingTombModel::syncAssistBonusList() {
    if (m_assistBonusTime.getAge() >= configUnsigned("KINGTOMB_HISTORY_UPDATE_TIME"))
        gameServer()->getAssistBonusListDragonValley();
}

void KingTombModel::syncLog() {
    if (m_logTime.getAge() >= configUnsigned("KINGTOMB_HISTORY_UPDATE_TIME"))
        gameServer()->getLogDragonValley();
}

void KingTombModel::getAssistBonusList(eng::Array* bonuses) const {
    copyRecords(m_assistBonuses, bonuses);
}

void KingTombModel::getLogList(eng::Array* entries) const {
    copyRecords(m_log, entries);
}

void KingTombModel::parseAssistBonusList(JsonView bonuses) {
    m_assistBonusTime.note();
    // Set before the notification so that listeners read the current flag. An answer without
    // growth also clears a flag that was still set.
    m_haveNewAssistBonus = renew<AssistBonusInfo>(m_assistBonuses, bonuses);
    postNotification("kingtomb get assist bonus list");
}

void KingTombModel::parseLog(JsonView entries) {
    m_logTime.note();
    m_haveNewLog = renew<LogInfo>(m_log, entries);
    postNotification("kingtomb get log");
}

// Shortens the list against which the next answer is measured: with 4 rewards and one removed, an
// answer that again holds 4 counts as growth. An unknown id posts nothing.
void KingTombModel::removeAssistBonusById(uint32_t id) {
    auto* bonus = m_assistBonuses.find<AssistBonusInfo>([&](auto* bonus) { return bonus->getId() == id; });
    if (!bonus) return;
    m_assistBonuses.remove(bonus);
    postNotification("kingtomb get assist bonus list");
}

void KingTombModel::removeAllAssistBonus() {
    m_assistBonuses.clear();
    postNotification("kingtomb get assist bonus list");
}

// --- rankings ---

void KingTombModel::forgetGuild() {
    removeSeleteUse();
    m_userRanks->clear();
    m_userRankTime.forget();
}

// Only the times are dropped; the old rows can still be shown until new answers arrive.
void KingTombModel::outdateRanks() {
    m_userRankTime.forget();
    m_guildRankTime.forget();
}

// Either way "kingtomb get rank" follows, at once or with the answer, so a caller needs to listen
// for that alone.
void KingTombModel::syncRankList(bool isUser) {
    const AnswerTime& time = isUser ? m_userRankTime : m_guildRankTime;
    if (time.isWithin(configUnsigned("KINGTOMB_RANK_REFRESH_TIME")))
        postNotification("kingtomb get rank");
    else if (isUser)
        gameServer()->getUserRank(1);
    else
        gameServer()->getGuildRank();
}

void KingTombModel::parseRank(JsonView ranks, bool isUser) {
    (isUser ? m_userRankTime : m_guildRankTime).note();
    parseRecords<kingTombRankInfo>(ranks, isUser ? *m_userRanks : *m_guildRanks);
    postNotification("kingtomb get rank");
}

void KingTombModel::parseMeetRare(JsonView find) {
    find["name"].to(m_todayUserName);
    find["guildName"].to(m_todayGuildName);
    find["outputType"].to(m_todayType);
    // An output type of 0 means that there is no rare find today.
    m_todayFound = m_todayType != 0;
}
