/*
 * Sends the requests of three modes: the tower, the expedition (module ConsciousExpedition) and
 * the hunt. Each mode has plain calls for its state and rewards, which use send, and one battle
 * call, which uses fight. The expedition battle is the one that builds a nested parameter, turning
 * the line-up into a JSON array.
 */
#pragma once

#include "network/actions/ServerActions.h"

/// The tower, the expedition and soul hunting.
class TrialActions : public virtual ServerActions {
public:
    void towerGet(Answer answer = {}, bool save = true) { send("Tower", "get", {}, answer, save); }
    void towerStart(Answer answer = {}, bool save = true) { send("Tower", "start", {}, answer, save); }
    void towerSweep(Answer answer = {}, bool save = true) { send("Tower", "sweep", {}, answer, save); }
    void towerGoon(Answer answer = {}, bool save = true) { send("Tower", "goOn", {}, answer, save); }
    void towerEnd(Answer answer = {}, bool save = true) { send("Tower", "end", {}, answer, save); }
    void towerRank(Answer answer = {}, bool save = true) { send("Tower", "rank", {}, answer, save); }
    void towerOldRank(Answer answer = {}, bool save = true) { send("Tower", "old_rank", {}, answer, save); }
    void towerSetBuff(unsigned id, Answer answer = {}, bool save = true) {
        send("Tower", "setBuff", {{"id", id}}, answer, save);
    }
    void towerReward(unsigned id, Answer answer = {}, bool save = true) {
        send("Tower", "reward", {{"id", id}}, answer, save);
    }
    // Saving is fixed at off, so the members of the answer's data do not go to their handlers.
    // Whoever calls this has to take what it needs from the answer in the callback.
    void towerFight(unsigned lv, Answer answer = {}) { fight("Tower", "fight", {{"lv", lv}}, answer, false); }

    void getExpeditionInit(Answer answer = {}, bool save = true) {
        send("ConsciousExpedition", "init", {}, answer, save);
    }
    void getExpeditionReset(Answer answer = {}, bool save = true) {
        send("ConsciousExpedition", "reset", {}, answer, save);
    }
    void getExpeditonRelive(unsigned wid, Answer answer = {}, bool save = true) {
        send("ConsciousExpedition", "relive", {{"wid", wid}}, answer, save);
    }
    void getExpeditonReward(unsigned matchId, Answer answer = {}, bool save = true) {
        // The expedition spells this key match_id, here and in the battle, unlike the camel case
        // of most other keys.
        send("ConsciousExpedition", "award", {{"match_id", matchId}}, answer, save);
    }
    void getLingBiReward(unsigned id, Answer answer = {}, bool save = true) {
        send("ConsciousExpedition", "exchange", {{"id", id}}, answer, save);
    }
    // One place in the expedition line-up. getExpeditionBattle unpacks it by position, so changing
    // the order of the members would swap key and value there.
    struct Placed {
        int posId;
        unsigned wid;
    };
    void getExpeditionBattle(unsigned matchId, const std::vector<Placed>& lineUp, Answer answer = {},
                             bool save = true) {
        // Starts as an array, so an empty line-up is sent as [] and not as null. The places {1,
        // 305} and {4, 212} become [{"1":305},{"4":212}].
        Json::Value formations(Json::arrayValue);
        // The position becomes an unsigned key in numbered, so posId must not be negative.
        for (auto [posId, wid] : lineUp) formations.append(numbered(posId, wid));
        fight("ConsciousExpedition", "battle", {{"match_id", matchId}, {"formations", formations}}, answer,
              save);
    }

    void huntGet(Answer answer = {}, bool save = true) { send("Hunt", "get", {}, answer, save); }
    void huntTargets(unsigned wid, Answer answer = {}, bool save = true) {
        send("Hunt", "targets", {{"wid", wid}}, answer, save);
    }
    void huntAttack(unsigned tid, unsigned wid, uint8_t isNpc, Answer answer = {}, bool save = true) {
        fight("Hunt", "attack", {{"tid", tid}, {"wid", wid}, {"isNpc", isNpc}}, answer, save);
    }
};
