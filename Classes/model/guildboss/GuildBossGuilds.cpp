/*
 * Fills the contest's guild records from the server's JSON and keeps the own guild's declaration
 * and damage current between answers. GuildBoss::parse runs the shared parse first and then adds
 * the cycle, the target and the day's damage.
 */
#include "model/guildboss/GuildBossGuilds.h"

#include "managers/Shortcuts.h"
#include "model/guildboss/GuildBossResults.h"

namespace guildboss {

void GuildBossBasic::parse(JsonView guild) {
    guild["guildId"].to(m_guildID);
    guild["dmg"].to(m_damage);
    guild["lastDmg"].to(m_lastDamage);
    guild["rank"].to(m_lastRank);
    // The value may come under either key; a missing one leaves the field alone, and if both are
    // there the second wins.
    for (const char* key : {"fight", "guildFight"}) guild[key].to(m_guildFight);
    for (const char* key : {"name", "guildName"}) guild[key].to(m_guildName);
    for (const char* key : {"lv", "guildLv"}) guild[key].to(m_level);
}

void GuildBoss::parse(JsonView guild) {
    GuildBossBasic::parse(guild);
    guild["week"].to(m_latestWeekTime);
    guild["step"].to(m_step);
    guild["target"].to(m_targetID);
    guild["targetName"].to(m_targetName);
    guild["declareDate"].to(m_declareTime);
    guild["dmgDaily"].to(m_damageDaily);
    // Without a declaration the time is 0, which gives false.
    m_isDeclaredToday = m_declareTime >= todayAt(0);
}

void GuildBoss::declareOn(uint32_t guildId) {
    m_targetID = guildId;
    m_declareTime = serverTime();
    m_isDeclaredToday = true;
}

uint32_t GuildBoss::addDamage(const GuildBossDamage* hit) {
    return m_damage += hit->getDamage();
}

void GuildHatred::parse(JsonView guild) {
    guild["guild_id"].to(m_guildID);
    guild["name"].to(m_guildName);
    guild["dmg"].to(m_damageForRob);
}

}  // namespace guildboss
