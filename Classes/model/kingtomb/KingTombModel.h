#pragma once

#include <set>

#include "model/AnswerTime.h"
#include "model/Model.h"
#include "model/TodayCount.h"
#include "model/kingtomb/KingTombInfo.h"
#include "model/kingtomb/KingTombTables.h"

namespace guild {
class GuildUserBasics;
}

/// The king's tomb: places that are searched for tombs, which are fought for with members of the guild and
/// then work for the player. Posts "kingtomblist_get", "kingtomb get rank", "kingtomb get assist bonus list"
/// and "kingtomb get log".
class KingTombModel : public Model {
public:
    bool init() override;

    // --- tables; null for what they lack ---
    kingTomb::kingTombVipInfo* getTombVipInfo(uint32_t place) const;
    kingTomb::kingTombTypeInfo* getTombTypeInfo(uint32_t type) const;
    kingTomb::kingTombItemInfo* getTombItemInfo(uint32_t id) const;
    bool isOpenTombByPos(uint32_t place) const;

    // --- tombs ---
    /// Every answer about a place replaces its record: look it up at each use.
    kingTomb::kingTombInfo* getKingTombInfoByPos(uint32_t place) const;
    void removeKingTombInfoByPos(uint32_t place, bool releaseAssists);
    /// Asks for the tombs unless they are fresh.
    void getModeData();
    void speedUp(uint32_t place);
    /// Collects what the tomb has made.
    void getReword(uint32_t place);
    uint32_t getRewordPos() const { return m_rewordPos; }
    void setRewordPos(uint32_t value) { m_rewordPos = value; }

    // --- finds ---
    /// Once the server has agreed, the assistants of the tomb that stood there are free again.
    void search(uint32_t place);
    /// Its answer has not come yet.
    bool isSearching() const { return m_isSearching; }
    /// Today's finds, free and paid.
    uint32_t getSearchTimes() const { return m_searchTimes; }
    void setSearchTimes(uint32_t value) { m_searchTimes = value; }
    uint32_t getFreeFindNum() const;
    /// The price of the next find in points; 0 while it is free.
    uint32_t getFindYuan() const;
    /// The search was refused, and its animation is to stop.
    bool getStopAin() const { return m_stopAin; }
    void setStopAin(bool value) { m_stopAin = value; }

    // --- fights, which may take several battles ---
    /// `assist` is the list of the assistants' user ids.
    void battleStartDragonValley(uint32_t place, const Json::Value& assist);
    bool getDragonEnd() const { return m_dragonEnd; }
    void setDragonEnd(bool value) { m_dragonEnd = value; }
    bool getDragonWin() const { return m_dragonWin; }
    void setDragonWin(bool value) { m_dragonWin = value; }

    // --- the assistants chosen for the next fight, at positions 1 and 2 ---
    void addSeleteUse(guild::GuildUserBasics* member, int position);
    guild::GuildUserBasics* getSeleteUseByPos(int position) const;
    bool isSeleteUser(uint32_t userId) const;
    void removeSeleteUse() { m_chosen.clear(); }

    // --- members who have assisted and cannot do so again ---
    bool isAssistUser(uint32_t userId) const { return m_assisted.contains(userId); }
    /// Adds the chosen assistants.
    void addAssistUserId();
    /// Frees those who have attacked the tomb.
    void removemAssistUser(const kingTomb::kingTombInfo* tomb);

    // --- rewards for assisting, and the log; they are asked for unless they are fresh ---
    void syncAssistBonusList();
    void syncLog();
    void getAssistBonusList(eng::Array* bonuses) const;
    void getLogList(eng::Array* entries) const;
    /// The list has grown with its last answer.
    bool getHaveNewAssistBonus() const { return m_haveNewAssistBonus; }
    void setHaveNewAssistBonus(bool value) { m_haveNewAssistBonus = value; }
    bool getHaveNewLog() const { return m_haveNewLog; }
    void setHaveNewLog(bool value) { m_haveNewLog = value; }

    /// The player has left the guild, with whose members he fought and was ranked.
    void forgetGuild();

    // --- rankings, of kingTomb::kingTombRankInfo: the guild's members, or the guilds ---
    /// Asks for one, or announces it at once while it is fresh.
    void syncRankList(bool isUser);
    /// The player has made a find, has won a tomb or has left one.
    void outdateRanks();
    eng::Array* getGuildRankList() const { return m_guildRanks; }
    void setGuildRankList(eng::Array* value) { m_guildRanks = value; }
    eng::Array* getUserRankList() const { return m_userRanks; }
    void setUserRankList(eng::Array* value) { m_userRanks = value; }

    // --- today's rare find ---
    bool getTodayFound() const { return m_todayFound; }
    void setTodayFound(bool value) { m_todayFound = value; }
    const std::string& getTodayUserName() const { return m_todayUserName; }
    void setTodayUserName(std::string value) { m_todayUserName = std::move(value); }
    const std::string& getTodayGuildName() const { return m_todayGuildName; }
    void setTodayGuildName(std::string value) { m_todayGuildName = std::move(value); }
    /// The key of a kingTomb::kingTombItemInfo.
    uint32_t getTodayType() const { return m_todayType; }
    void setTodayType(uint32_t value) { m_todayType = value; }

    // --- answers ---
    void parseOccupyList(JsonView tombs);
    void changeKingTombInfo(JsonView tomb, bool silent);
    void parseAssistUserIds(JsonView userIds);
    void parseMeetRare(JsonView find);
    void parseRank(JsonView ranks, bool isUser);
    void parseAssistBonusList(JsonView bonuses);
    void parseLog(JsonView entries);
    void removeAssistBonusById(uint32_t id);
    void removeAllAssistBonus();

private:
    void parseKingTombVipInfo();
    void parseKingTombTypeInfo();
    void parseKingTombItemInfo();
    void onSearchAnswer(const Json::Value& request, const Json::Value& answer);

    eng::Dictionary m_places, m_types, m_outputs, m_chosen;
    eng::Array m_tombs, m_assistBonuses, m_log;
    eng::Ref<eng::Array> m_guildRanks = eng::Array::create(), m_userRanks = eng::Array::create();
    /// The tomb in the place that is being searched.
    eng::Ref<kingTomb::kingTombInfo> m_givenUp;
    std::set<uint32_t> m_assisted;
    std::string m_todayUserName, m_todayGuildName;
    uint32_t m_rewordPos = 0, m_todayType = 0;
    TodayCount m_searchTimes;
    AnswerTime m_tombsTime, m_assistBonusTime, m_logTime, m_userRankTime, m_guildRankTime;
    bool m_haveNewAssistBonus = false, m_haveNewLog = false, m_todayFound = false;
    bool m_dragonWin = false, m_dragonEnd = false, m_stopAin = false, m_isSearching = false;
};

KingTombModel* tombs();
