/*
 * Fills the contest's hits, notices and settlements from the server's JSON, one object for each
 * record.
 */
#include "model/guildboss/GuildBossResults.h"

#include "managers/Shortcuts.h"

namespace guildboss {

void GuildBossDamage::parse(JsonView hit) {
    hit["dmg"].to(m_damage);
    hit["critical"].to(m_critical);
}

void GuildBossNotice::parse(JsonView notice) {
    notice["name"].to(m_userName);
    JsonView args = notice["args"];
    // Without arguments a new notice keeps type 0, which is none of NoticeType.
    if (!args.exists()) return;
    m_type = args["type"];
    args["rescue_name"].to(m_targetName);
    args["dmg"].to(m_damage);
    args["round"].to(m_round);
    args["auto"].to(m_isAuto);
}

void GuildBossRobResult::parse(JsonView settlement) {
    m_damageOld = settlement["dmgOld"];
    m_damage = settlement["dmg"];
    m_robDamage = kNoRob;
}

// The two sums stay apart until all() subtracts them: 100 got and 150 robbed give -50.
void GuildBossAllResult::Balance::parse(JsonView side) {
    side["dmgDaily"].to(got);
    side["robDmgDaily"].to(robbed);
}

void GuildBossAllResult::parse(JsonView settlement) {
    JsonView own = settlement["myDmg"];
    m_self = {};
    own["date"].to(m_date);
    // The player's part is read once the server's clock has passed the settled date. Until then
    // the balance stays at the zeros set above.
    if (serverTime() > m_date) {
        m_self.parse(own);
        own["rob_blood"].to(m_yesterdayBlood);
    }
    m_guild.parse(settlement["myGuild"]);
    m_target.parse(settlement["targetGuild"]);
    settlement["targetGuild"]["name"].to(m_targetName);
}

}  // namespace guildboss
