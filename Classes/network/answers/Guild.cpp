/*
 * Applies the answers about the guild: membership, applications, daily sign and question, tree,
 * notices and mall. Rows made by reported() run their function first and then log an event, while
 * the others only update the model. Several functions combine the request, which tells what was
 * done, with the answer, which brings the new figures. If the server says that there is no guild,
 * the boss model and the guild model are both told.
 */
#include "managers/AnalyticsManager.h"
#include "model/guild/GuildModel.h"
#include "model/guildboss/GuildBossModel.h"
#include "network/answers/Answers.h"

using namespace answers;

namespace {

/// A request whose answer is also an event of the analytics.
HttpHandler::Row reported(const char* name, const char* event, auto function) {
    // handler() brings functions of different parameters to one form, so the row can call them
    // alike. The event is captured as a pointer, so it must outlive the row, as the literals in
    // the table do.
    return onRequest(name, [event, handle = handler(function)](JsonView request, JsonView data) {
        handle(request, data);
        analytics()->logEventWithMsg("Guild", event);
    });
}

void guildApply(JsonView request, JsonView) {
    guilds()->changeSelfApplication(request["gid"], request["act"]);
}

void guildDealApply(JsonView request, JsonView data) {
    // The application is dealt with by the request's id and act, and only then is the guild read
    // from the answer.
    guilds()->dealGuildApplication(request["id"], request["act"]);
    guilds()->parseGuildInfo(data["guild"]);
}

void guildGetList(JsonView request, JsonView data) {
    guilds()->parseSelfApplication(data["guildApplys"]);
    // The player's own applications are parsed before the list of guilds.
    guilds()->parseGuildList(data["guildBasics"], request["id"]);
}

void guildSign(JsonView data) {
    guilds()->getSelfInfo()->setLastSign(data["guildUser"]["sign_ts"]);
    guilds()->getSelfInfo()->setIsSigned(true);
    guilds()->refreshContribution(data);
    guilds()->addGuildNotice(data["notice"]);
}

void guildQues(JsonView data) {
    constexpr int kRight = 1;
    // The question is cleared and its time noted whether the answer was right or wrong.
    guilds()->getSelfInfo()->setQuestionID(0);
    guilds()->getSelfInfo()->setLastAnswer(data["guildUser"]["ques_ts"]);
    // A wrong answer earns neither contribution nor notice, yet reported() still logs the event.
    if (data["res"].value<int>() != kRight) return;
    guilds()->refreshContribution(data);
    guilds()->addGuildNotice(data["notice"]);
}

void guildUpdate(JsonView request, JsonView) {
    // The text comes from the request that was sent. The ranking is marked as out of date along
    // with it.
    guilds()->getGuildInfo()->setAnnouncement(request["content"].text());
    guilds()->outdateRanking();
}

void guildUpgradeTree(JsonView data) {
    JsonView overlord = data["guildUser"]["king_times"], chivalry = data["guildUser"]["knight_times"];
    guilds()->refreshContribution(data);
    // Only the count that the answer holds is changed, and a notice is added if at least one of
    // them came. Contribution and tree are passed on in either case.
    if (overlord.exists()) guilds()->setOverlordTimes(overlord);
    if (chivalry.exists()) guilds()->getSelfInfo()->setChivalry(chivalry);
    if (overlord.exists() || chivalry.exists()) guilds()->addGuildNotice(data["notice"]);
    guilds()->parseTree(data["guild"]);
}

void guildGetNotice(JsonView request, JsonView data) {
    guilds()->parseGuildNotice(data["guildNotices"], request["type"].value<guild::GuildNoticeType>());
}

void guildMallRefresh(JsonView data) {
    // A missing remainConValue is passed as -1, which tells it apart from a remainder of 0.
    guilds()->parseGuildMall(data["guildMall"], data["remainConValue"].value(-1));
}

void guildMallExchange(JsonView request, JsonView data) {
    // The exchange is counted on the mall that is there now, before the refresh parses the one
    // from the answer.
    guilds()->getGuildMall()->addExchanged(request["exchangeId"]);
    guildMallRefresh(data);
}

void guildNoGuild() {
    guildBoss()->errorNoGuild();
    guilds()->errorNoGuild();
}

const Rows rows{
    onRequest("Guild_get", &GuildModel::parse),
    onRequest("Guild_getList", guildGetList),
    onRequest("Guild_search", &GuildModel::parseSearchResult),
    onRequest("Guild_details", "guild", &GuildModel::parseOtherGuildInfo),
    onRequest("Guild_applyList", "guildApplys", &GuildModel::parseGuildApplication),
    onRequest("Guild_getNotice", guildGetNotice),
    onRequest("Guild_getLogs", "guildLogs", &GuildModel::parseGuildLog),
    onRequest("Guild_substitute", "newConLv", &GuildModel::selfReplaceBoss),
    reported("Guild_create", "create", &GuildModel::parse),
    reported("Guild_apply", "apply", guildApply),
    reported("Guild_dealApply", "dealApply", guildDealApply),
    reported("Guild_position", "changePosition", &GuildModel::changePosition),
    reported("Guild_quit", "quit", &GuildModel::quitGuild),
    reported("Guild_sign", "sign", guildSign),
    reported("Guild_ques", "answer", guildQues),
    reported("Guild_update", "announcement", guildUpdate),
    reported("Guild_upgradeTree", "upgradeTree", guildUpgradeTree),
    reported("Guild_msg", "message", [] {}),
    onRequest("GuildMall_refresh", guildMallRefresh),
    onRequest("GuildMall_exchange", guildMallExchange),
    onError("3504", guildNoGuild),
};

}  // namespace
