/*
 * Reads the contest's members, the player and the wounded from JSON, and keeps the player's
 * attempts and daily damage current between answers of the server.
 */
#include "model/guildboss/GuildBossUser.h"

#include "model/guildboss/GuildBossResults.h"

namespace guildboss {

// The value of a won rob and the rescue rank aren't read here. The model works them out once the
// whole list is parsed.
void GuildBossUserBasic::parse(JsonView member) {
    member["userId"].to(m_userID);
    member["uname"].to(m_userName);
    member["userLv"].to(m_level);
    member["fight"].to(m_userFight);
    member["guildId"].to(m_guildID);
    member["gname"].to(m_guildName);
    member["lid"].to(m_leaderID);
    member["ldid"].to(m_dressId);
    member["dmgTotal"].to(m_totalDamage);
    member["dmgDaily"].to(m_damageDaily);
    member["dmgForRob"].to(m_damageForRob);
    member["dmgForRobBase"].to(m_damageForRobBase);
    member["robBlood"].to(m_robBlood);
    member["rescueTimes"].to(m_rescueCount);
}

void GuildBossUser::parse(JsonView member) {
    GuildBossUserBasic::parse(member);
    member["week"].to(m_latestWeekTime);
    member["date"].to(m_latestDateTime);
    member["curFight"].to(m_currentFight);
    member["round"].to(m_round);
    member["attackTs"].to(m_attackTs);
    member["availTimes"].to(m_availTimes);
    member["paidTimes"].to(m_payedTimes);
    member["bonusScores"].to(m_anger);
    m_nextTime = 0;
}

void GuildBossUser::setAttempts(uint32_t free, uint32_t paid) {
    m_availTimes = free;
    m_payedTimes = paid;
}

// With 1 free and 2 paid, two calls lead to 0 and 2, then 0 and 1. With none left nothing changes,
// so the unsigned counters can't wrap.
void GuildBossUser::useAttempt() {
    if (m_availTimes)
        --m_availTimes;
    else if (m_payedTimes)
        --m_payedTimes;
}

// The hit must not be null. The total damage is left as it was.
uint32_t GuildBossUser::addDamage(const GuildBossDamage* hit) {
    return m_damageDaily += hit->getDamage();
}

void GuildWoundedUser::parse(JsonView member) {
    member["uid"].to(m_userID);
    member["fight"].to(m_fight);
}

}  // namespace guildboss
