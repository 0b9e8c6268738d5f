/*
 * Turns calls about the guild boss and the guild tournament into requests, each named by a module
 * and an action, with the parameters packed under the keys that go to the server. Plain requests
 * leave through send, and those whose answer begins with a battle record leave through fight. Both
 * end in pure virtual functions of the base, so a deriving class supplies the transport. No state
 * is kept here; results come back through the models and then answer. The base is virtual so that
 * one class can combine several action classes around a single ServerActions.
 */
#pragma once

#include "network/actions/ServerActions.h"

/// The guild boss and the guilds' tournament.
class GuildBattleActions : public virtual ServerActions {
public:
    void guildBossGet(Answer answer = {}, bool save = true) { send("GuildBoss", "get", {}, answer, save); }
    void guildBossDeclareWar(unsigned guildId, Answer answer = {}, bool save = true) {
        send("GuildBoss", "declareWar", {{"guildId", guildId}}, answer, save);
    }
    /// `id` is the number of targets already listed.
    void guildBossDeclareTargets(unsigned gid, unsigned id, Answer answer = {}, bool save = true) {
        // Here id is an offset and not the id of a target: 0 while the list is empty, 20 once 20
        // targets are shown.
        send("GuildBoss", "declareTargets", {{"gid", gid}, {"id", id}}, answer, save);
    }
    void guildBossStart(Answer answer = {}, bool save = true) {
        send("GuildBoss", "start", {}, answer, save);
    }
    void guildBossGetWoundedList(unsigned gid, Answer answer = {}, bool save = true) {
        send("GuildBoss", "getWoundedList", {{"gid", gid}}, answer, save);
    }
    void guildBossMemberRank(unsigned gid, Answer answer = {}, bool save = true) {
        send("GuildBoss", "memberRank", {{"gid", gid}}, answer, save);
    }
    /// `id` is the number of guilds already listed.
    void guildBossGuildRank(unsigned gid, unsigned id, Answer answer = {}, bool save = true) {
        send("GuildBoss", "guildRank", {{"gid", gid}, {"id", id}}, answer, save);
    }
    void guildBossGetTargetList(unsigned gid, Answer answer = {}, bool save = true) {
        send("GuildBoss", "getTargetList", {{"gid", gid}}, answer, save);
    }
    void guildBossGetHatredList(unsigned gid, Answer answer = {}, bool save = true) {
        send("GuildBoss", "getHatredList", {{"gid", gid}}, answer, save);
    }
    void guildBossAttackBoss(bool isPay, Answer answer = {}, bool save = true) {
        // Unlike guildBossRob this goes through send, so the answer is taken as plain data with no
        // battle record in front.
        send("GuildBoss", "attackBoss", {{"isPay", isPay}}, answer, save);
    }
    void guildBossAutoAttackBoss(Answer answer = {}, bool save = true) {
        send("GuildBoss", "autoAttackBoss", {}, answer, save);
    }
    void guildBossRobSettle(Answer answer = {}, bool save = true) {
        send("GuildBoss", "robSettle", {}, answer, save);
    }
    /// For all, `wounded` is 0.
    void guildBossRescue(unsigned wounded, bool all, Answer answer = {}, bool save = true) {
        // Both keys are sent in either mode, and the caller keeps them consistent: (7, false) for
        // one member, (0, true) for everybody.
        send("GuildBoss", "rescue", {{"wounded", wounded}, {"all", all}}, answer, save);
    }
    void guildBossGetNotice(unsigned gid, unsigned time, Answer answer = {}, bool save = true) {
        // Quiet, so the player sees no overlay and is not asked to retry when the request fails.
        send("GuildBoss", "getNotice", {{"gid", gid}, {"time", time}}, answer, save, kQuiet);
    }
    void guildBossDailySettle(Answer answer = {}, bool save = true) {
        send("GuildBoss", "dailySettle", {}, answer, save, kQuiet);
    }
    void guildBossRob(bool isPay, unsigned tid, unsigned dmg, Answer answer = {}, bool save = true) {
        fight("GuildBoss", "rob", {{"isPay", isPay}, {"tid", tid}, {"dmg", dmg}}, answer, save);
    }

    // The tournament's module is GuildElite. Answer handlers are found by module and action, so a
    // row for this call is named GuildElite_lastWeekBattleRank, whatever the method is called.
    void guildwarReport(Answer answer = {}, bool save = true) {
        send("GuildElite", "lastWeekBattleRank", {}, answer, save);
    }
    void guildwarMatch(Answer answer = {}, bool save = true) {
        send("GuildElite", "match", {}, answer, save);
    }
    void guildwarRank(unsigned start, Answer answer = {}, bool save = true) {
        send("GuildElite", "rank", {{"start", start}}, answer, save);
    }
    void guildwarPick(unsigned userId, Answer answer = {}, bool save = true) {
        send("GuildElite", "selectMember", {{"userId", userId}}, answer, save);
    }
    void guildwarFormation(unsigned id, Answer answer = {}, bool save = true) {
        send("GuildElite", "lookFormation", {{"id", id}}, answer, save);
    }
    void guildwarReplay(unsigned id, Answer answer = {}, bool save = true) {
        // A replay is requested as a battle and its answer opens with a battle record, which is
        // why it needs fight.
        fight("GuildElite", "battle", {{"id", id}}, answer, save);
    }
};
