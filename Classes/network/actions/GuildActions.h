/*
 * Sends the requests of guild life to the controller Guild and those of the guild's shop to
 * GuildMall. All of them use the inherited send, with the answer and the save flag optional. The
 * class holds neither the guild nor the player's position in it, and it checks no rights before
 * sending. Names, notices and messages are passed on as text, without a check of length or
 * content.
 */
#pragma once

#include "network/actions/ServerActions.h"

/// Guilds and their shop.
class GuildActions : public virtual ServerActions {
public:
    void guildCreate(std::string_view name, Answer answer = {}, bool save = true) {
        send("Guild", "create", {{"name", name}}, answer, save);
    }
    // Names the guild by `gid`, while guildDealApply names its target by `id`; both say what to do
    // through "act".
    void guildApply(unsigned gid, unsigned act, Answer answer = {}, bool save = true) {
        send("Guild", "apply", {{"gid", gid}, {"act", act}}, answer, save);
    }
    void guildDealApply(unsigned id, unsigned act, Answer answer = {}, bool save = true) {
        send("Guild", "dealApply", {{"id", id}, {"act", act}}, answer, save);
    }
    void guildGet(Answer answer = {}, bool save = true) { send("Guild", "get", {}, answer, save); }
    /// `id` is the number of guilds already listed.
    void guildGetList(unsigned id, Answer answer = {}, bool save = true) {
        // Serves to fetch the list in parts: 0 asks for the start, and with 20 guilds shown the
        // next call passes 20.
        send("Guild", "getList", {{"id", id}}, answer, save);
    }
    void guildSearch(std::string_view name, Answer answer = {}, bool save = true) {
        send("Guild", "search", {{"name", name}}, answer, save);
    }
    /// Position 3 hands the leadership over.
    void guildPosition(unsigned user, unsigned pid, Answer answer = {}, bool save = true) {
        // Nothing asks the player first, so a caller that passes 3 should already have a
        // confirmation.
        send("Guild", "position", {{"user", user}, {"pid", pid}}, answer, save);
    }
    void guildQuit(Answer answer = {}, bool save = true) { send("Guild", "quit", {}, answer, save); }
    void guildSign(Answer answer = {}, bool save = true) { send("Guild", "sign", {}, answer, save); }
    /// 2 is yes and 1 is no.
    void guildQues(unsigned ans, Answer answer = {}, bool save = true) {
        // Don't pass a bool: true would convert to 1, which means no, and false to 0, which is
        // neither answer.
        send("Guild", "ques", {{"ans", ans}}, answer, save);
    }
    // Asks about the guild given by `gid`, whereas guildGet sends no id.
    void guildDetails(unsigned gid, Answer answer = {}, bool save = true) {
        send("Guild", "details", {{"gid", gid}}, answer, save);
    }
    void guildUpdate(std::string_view content, Answer answer = {}, bool save = true) {
        send("Guild", "update", {{"content", content}}, answer, save);
    }
    void guildApplyList(Answer answer = {}, bool save = true) {
        send("Guild", "applyList", {}, answer, save);
    }
    // Type and amount are both unsigned, so a swap would go unnoticed by the compiler.
    void guildUpgradeTree(unsigned type, unsigned num, Answer answer = {}, bool save = true) {
        send("Guild", "upgradeTree", {{"type", type}, {"num", num}}, answer, save);
    }
    void guildGetNotice(unsigned type, Answer answer = {}, bool save = true) {
        send("Guild", "getNotice", {{"type", type}}, answer, save);
    }
    void guildMsg(unsigned user, std::string_view msg, Answer answer = {}, bool save = true) {
        send("Guild", "msg", {{"user", user}, {"msg", msg}}, answer, save);
    }
    void guildLog(Answer answer = {}, bool save = true) { send("Guild", "getLogs", {}, answer, save); }
    void guildSubstitute(Answer answer = {}, bool save = true) {
        send("Guild", "substitute", {}, answer, save);
    }

    void guildMallRefresh(Answer answer = {}, bool save = true) {
        send("GuildMall", "refresh", {}, answer, save);
    }
    // The key is "exchangeId" here, while the arena's exchange uses "id".
    void guildMallExchange(unsigned exchangeId, Answer answer = {}, bool save = true) {
        send("GuildMall", "exchange", {{"exchangeId", exchangeId}}, answer, save);
    }
};
