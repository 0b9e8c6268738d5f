/*
 * Sends the requests of three contests: Cup for one server, CrossCup for all of them and Influence
 * for the factions. In both cups a match is named by the pair finalNum and mid, and bets, rewards
 * and replays hang on that pair. Replays, reports and the watching of the faction contest go
 * through the inherited fight; the other requests go through send. No state is held, so the caller
 * must keep the pair from an earlier answer.
 */
#pragma once

#include "network/actions/ServerActions.h"

/// The cups of one server and of all, and the contest of the factions.
class CupActions : public virtual ServerActions {
public:
    void initCup(Answer answer = {}, bool save = true) { send("Cup", "init", {}, answer, save); }
    void getCupInfo(Answer answer = {}, bool save = true) { send("Cup", "get", {}, answer, save); }
    void getCupProcess(Answer answer = {}, bool save = true) { send("Cup", "process", {}, answer, save); }
    void getCupMatchTable(Answer answer = {}, bool save = true) { send("Cup", "mTable", {}, answer, save); }
    void getCupBets(Answer answer = {}, bool save = true) { send("Cup", "bets", {}, answer, save); }
    void signUpCup(Answer answer = {}, bool save = true) { send("Cup", "signUp", {}, answer, save); }
    // Both halves of the pair are needed, as `mid` is sent beside `finalNum` and not in place of
    // it.
    void getCupMatchPrize(unsigned finalNum, unsigned mid, Answer answer = {}, bool save = true) {
        send("Cup", "mReward", {{"finalNum", finalNum}, {"mid", mid}}, answer, save);
    }
    // `betUser` is the user being backed, sent beside the pair that names the match.
    void doCupBet(unsigned finalNum, unsigned mid, unsigned betUser, Answer answer = {}, bool save = true) {
        send("Cup", "bet", {{"finalNum", finalNum}, {"mid", mid}, {"betUser", betUser}}, answer, save);
    }
    // Here the prize is claimed by a single id, whereas crossCupBetReward claims by finalNum and
    // mid.
    void getCupBetPrize(unsigned id, Answer answer = {}, bool save = true) {
        send("Cup", "betReward", {{"id", id}}, answer, save);
    }
    void getCupRank(Answer answer = {}, bool save = true) { send("Cup", "rank", {}, answer, save); }
    // The last flag is `busy`, not `save` as in the neighbours, and `save` is fixed at true. A
    // false passed after the answer therefore changes `busy` and still leaves the data saved.
    void getCupMatchReplay(unsigned finalNum, unsigned mid, Answer answer = {}, bool busy = true) {
        fight("Cup", "mRep", {{"finalNum", finalNum}, {"mid", mid}}, answer, true, busy);
    }

    void crossCupInit(Answer answer = {}, bool save = true) { send("CrossCup", "init", {}, answer, save); }
    void crossCupServerMatches(Answer answer = {}, bool save = true) {
        send("CrossCup", "serverMatches", {}, answer, save);
    }
    void crossCupMatchTable(Answer answer = {}, bool save = true) {
        send("CrossCup", "crossMatchTable", {}, answer, save);
    }
    void crossCupChampion(Answer answer = {}, bool save = true) {
        send("CrossCup", "champion", {}, answer, save);
    }
    // These parameters have 16 bits, so a larger number wraps without an error: 65537 would go out
    // as 1.
    void crossCupCheerInfo(uint16_t finalNum, uint16_t mid, Answer answer = {}, bool save = true) {
        send("CrossCup", "cheerInfo", {{"finalNum", finalNum}, {"mid", mid}}, answer, save);
    }
    // `times` is bound by the same 16 bits, so one request can carry 65535 at most.
    void crossCupCheer(uint16_t finalNum, uint16_t mid, uint16_t times, Answer answer = {},
                       bool save = true) {
        send("CrossCup", "cheer", {{"finalNum", finalNum}, {"mid", mid}, {"times", times}}, answer, save);
    }
    void crossCupBet(uint16_t finalNum, uint16_t mid, uint16_t winner, Answer answer = {}, bool save = true) {
        send("CrossCup", "bet", {{"finalNum", finalNum}, {"mid", mid}, {"winner", winner}}, answer, save);
    }
    // The reward is picked by match and level together, so claiming several levels takes a call
    // for each.
    void crossCupCheerReward(uint16_t finalNum, uint16_t mid, uint16_t lv, Answer answer = {},
                             bool save = true) {
        send("CrossCup", "cheerReward", {{"finalNum", finalNum}, {"mid", mid}, {"lv", lv}}, answer, save);
    }
    void crossCupMatchReward(uint16_t finalNum, uint16_t mid, Answer answer = {}, bool save = true) {
        send("CrossCup", "matchReward", {{"finalNum", finalNum}, {"mid", mid}}, answer, save);
    }
    void crossCupBetReward(uint16_t finalNum, uint16_t mid, Answer answer = {}, bool save = true) {
        send("CrossCup", "betReward", {{"finalNum", finalNum}, {"mid", mid}}, answer, save);
    }
    void crossCupWorship(Answer answer = {}, bool save = true) {
        send("CrossCup", "worship", {}, answer, save);
    }
    // Like getCupMatchReplay this goes through fight, but here the caller sets `save` and `busy`
    // stays at its default.
    void crossCupReport(uint16_t finalNum, uint16_t mid, Answer answer = {}, bool save = true) {
        fight("CrossCup", "report", {{"finalNum", finalNum}, {"mid", mid}}, answer, save);
    }

    void influenceInfo(Answer answer = {}, bool save = true) {
        send("Influence", "getInfluenceInfo", {}, answer, save);
    }
    // The action is "get" with a warrior's id; the state of the contest is read by influenceInfo
    // instead.
    void addHeroInfluence(unsigned wid, Answer answer = {}, bool save = true) {
        send("Influence", "get", {{"wid", wid}}, answer, save);
    }
    // `winner` is a signed int and `wid` is unsigned. Swapped arguments would still convert
    // silently, so mind the order.
    void influenceBet(int winner, unsigned wid, Answer answer = {}, bool save = true) {
        send("Influence", "bet", {{"winner", winner}, {"wid", wid}}, answer, save);
    }
    // Sends no parameters, so the caller can't say which fight it wants to see.
    void influenceWatching(Answer answer = {}, bool save = true) {
        fight("Influence", "watching", {}, answer, save);
    }
};
