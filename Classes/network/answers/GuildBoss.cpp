/*
 * Hands the answers about the guild boss to its model: information, ranks, targets, damage,
 * notices and settlements. Most rows go straight to a parser, some with the member it needs. The
 * functions here serve the answers that take more than one step or draw on the request, such as a
 * rob that leads into a battle or a rescue that brings drops.
 */
#include "model/guildboss/GuildBossModel.h"
#include "network/answers/Answers.h"

using namespace answers;

namespace {

void guildBossStart(JsonView data) {
    guildBoss()->parseInformation(data);
    // The same parser serves GuildBoss_memberRank; here the list comes as one member among the
    // other information.
    guildBoss()->parseMemberRank(data["guildBossUserList"]);
}

void guildBossDeclareWar(JsonView request, JsonView) {
    // The target is known from the request, so the answer's data is not read.
    guildBoss()->parseDeclaredTarget(request);
}

void guildBossRob(JsonView data) {
    // The damage is stored before the battle starts, so it is there from its beginning.
    guildBoss()->parseRobDamage(data);
    startBattle();
}

void guildBossRescue(JsonView request, JsonView) {
    // The rescued one is taken off the list by the request, without fetching the wounded again.
    guildBoss()->removeWounded(request);
    showDrops(request);
}

void guildBossNoData() {
    // Code 3536 shows no tip here; it only records that there is no settlement data.
    guildBoss()->setHasSettleData(false);
}

const Rows rows{
    onRequest("GuildBoss_get", &GuildBossModel::parseInformation),
    onRequest("GuildBoss_start", guildBossStart),
    onRequest("GuildBoss_declareWar", guildBossDeclareWar),
    onRequest("GuildBoss_declareTargets", "guildBossList", &GuildBossModel::parseTargets),
    onRequest("GuildBoss_getWoundedList", "woundeds", &GuildBossModel::parseWoundedUsers),
    onRequest("GuildBoss_memberRank", "guildBossUserList", &GuildBossModel::parseMemberRank),
    onRequest("GuildBoss_guildRank", "guildBossList", &GuildBossModel::parseGuildRank),
    onRequest("GuildBoss_getTargetList", "guildBossUserList", &GuildBossModel::parseAttackTargets),
    onRequest("GuildBoss_getHatredList", "hatred", &GuildBossModel::parseHatredGuilds),
    onRequest("GuildBoss_attackBoss", &GuildBossModel::parseDamage),
    onRequest("GuildBoss_autoAttackBoss", &GuildBossModel::parseAutoDamage),
    onRequest("GuildBoss_rob", guildBossRob),
    onRequest("GuildBoss_robSettle", &GuildBossModel::parseRobResult),
    onRequest("GuildBoss_rescue", guildBossRescue),
    onRequest("GuildBoss_getNotice", "guildBossNotices", &GuildBossModel::parseNotices),
    onRequest("GuildBoss_dailySettle", &GuildBossModel::parseAllResult),
    askAfterTip("3531", [] { guildBoss()->syncWounded(true); }),  // somebody else was quicker
    onError("3536", guildBossNoData),
};

}  // namespace
