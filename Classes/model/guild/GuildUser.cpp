/*
 * Fills the records of guild members, of the player as a member and of applications from the
 * server's JSON. The player's parse runs the members' one first and then adds its own fields.
 * Whether a member has fought the boss is not stored here: it is worked out from the contest model
 * at the moment of asking.
 */
#include "model/guild/GuildUser.h"

#include "managers/Shortcuts.h"
#include "model/guild/GuildModel.h"
#include "model/guildboss/GuildBossModel.h"
#include "utils/Saturate.h"
#include "utils/TimeUtil.h"

namespace guild {

void GuildUserBasics::parse(JsonView member) {
    m_contribution = member["con_value"];
    m_remainContribution = member["remain_con_value"];
    member["uid"].to(m_userId);
    member["name"].to(m_name);
    member["con_lv"].to(m_knighthoodLevel);
    member["user_lv"].to(m_level);
    member["last_login_ts"].to(m_lastLoginTs);
    member["lid"].to(m_warriorId);
    member["ldid"].to(m_dressId);
}

uint32_t GuildUserBasics::getOfflineSeconds() const {
    return excess(serverTime(), m_lastLoginTs);
}

void GuildUserBasics::makeLeader() {
    m_position = GuildPositionPresident;
    m_knighthoodName = tr("GuildLeader");
}

JoinBossState GuildUserBasics::getGuildJoinBossState() const {
    // The ranking is null until it has first come, and that too counts as not begun.
    if (!guildBoss()->getIsOpen() || guildBoss()->getConfig()->getStartTime() > serverTime() ||
        !guildBoss()->getMemberRank())
        return kBossNotBegun;
    // A member who is missing from the ranking counts as missed, like one without damage today.
    auto* ranked = guildBoss()->findMember(m_userId);
    return ranked && ranked->getDamageDaily() ? kBossFought : kBossMissed;
}

void GuildUser::parse(JsonView member) {
    GuildUserBasics::parse(member);
    m_contributionAdded = 0;
    member["gid"].to(m_guildID);
    member["sign_ts"].to(m_lastSign);
    m_isSigned = TimeUtil::getDiff(todayAt(0), m_lastSign) > 0;
    member["ques_ts"].to(m_lastAnswer);
    member["ques_id"].to(m_questionID);
    member["knight_ts"].to(m_chivalryTime);
    member["king_ts"].to(m_overlordTime);
    // The present count is the default, so an answer without the key leaves the number as it is.
    m_chivalry = member["knight_times"].value<uint32_t>(m_chivalry);
    m_overlord = member["king_times"].value<uint32_t>(m_overlord);
}

uint32_t GuildUser::getCoinsNeeded() const {
    // After 2 gifts today this asks for the price of the 3rd.
    return guilds()->getCoinsOfGift(m_overlord + 1);
}

void GuildApplication::parse(JsonView application) {
    application["id"].to(m_applicationID);
    application["gid"].to(m_guildID);
    application["uid"].to(m_userId);
    application["name"].to(m_name);
    application["lv"].to(m_level);
    application["fight"].to(m_fight);
}

}  // namespace guild
