/*
 * Sends the requests of the arena, the world boss and the rankings. Arena battles go through the
 * inherited fight, while lists, rewards and exchanges go through send. The world boss is
 * different: its game is played on this side, and worldBossPlay then reports the hits with send.
 * The class holds no state; the hits live in the world boss model.
 */
#pragma once

#include "network/actions/ServerActions.h"

/// The arena, the world boss and the rankings.
class ArenaActions : public virtual ServerActions {
public:
    void initPvpInfo(Answer answer = {}, bool save = true) { send("Challenge", "init", {}, answer, save); }
    void getPvpInfo(Answer answer = {}, bool save = true) { send("Challenge", "info", {}, answer, save); }
    void getPvpList(Answer answer = {}, bool save = true) { send("Challenge", "targets", {}, answer, save); }
    // Both numbers are unsigned, so swapping rank and reward would compile without a word.
    void getPvpAward(unsigned rank, unsigned reward, Answer answer = {}, bool save = true) {
        send("Challenge", "getReward", {{"rank", rank}, {"reward", reward}}, answer, save);
    }
    void challengeRefresh(Answer answer = {}, bool save = true) {
        send("Challenge", "refresh", {}, answer, save);
    }
    void challengeExchange(unsigned id, Answer answer = {}, bool save = true) {
        send("Challenge", "exchange", {{"id", id}}, answer, save);
    }
    /// The target's id and rank, then the player's own rank.
    void chPvpTarget(unsigned tid, unsigned tRank, unsigned sRank, Answer answer = {}, bool save = true) {
        // A smaller number is a better rank. From rank 25, a target at 10 gives "challenge", since
        // 10 < 25, while one at 40 gives "challengeLoser"; equal ranks take the second action too.
        fight("Challenge", tRank < sRank ? "challenge" : "challengeLoser",
              {{"tid", tid}, {"tRank", tRank}, {"sRank", sRank}}, answer, save);
    }
    // Non-player opponents and bosses are named by rank alone, with no id as in chPvpTarget.
    void chPvpNPC(unsigned rank, Answer answer = {}, bool save = true) {
        fight("Challenge", "challengeNpc", {{"rank", rank}}, answer, save);
    }
    void chPvpBoss(unsigned rank, Answer answer = {}, bool save = true) {
        fight("Challenge", "challengeBoss", {{"rank", rank}}, answer, save);
    }

    void getWorldBoss(Answer answer = {}, bool save = true) { send("WorldBoss", "get", {}, answer, save); }
    void worldBossRank(Answer answer = {}, bool save = true) { send("WorldBoss", "rank", {}, answer, save); }
    void worldBossStart(Answer answer = {}, bool save = true) {
        send("WorldBoss", "start", {}, answer, save);
    }
    /// Reports the hits of the game that has ended.
    void worldBossPlay(Answer answer = {}, bool save = true);

    void getRankInfo(Answer answer = {}, bool save = true) { send("Rank", "lists", {}, answer, save); }
    void getGlobalFormation(unsigned rankId, Answer answer = {}, bool save = true) {
        send("Rank", "globalRankFormation", {{"rankId", rankId}}, answer, save);
    }
};
