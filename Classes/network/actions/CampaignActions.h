/*
 * Sends the requests of the campaign, under the controller Explore, and of its random encounters,
 * under Wonder. Whatever leads to a battle to be shown goes through the inherited fight, and the
 * rest through send. In most methods the caller may leave out the answer and the save flag; the
 * class itself remembers nothing between calls.
 */
#pragma once

#include "network/actions/ServerActions.h"

/// The campaign and its random encounters.
class CampaignActions : public virtual ServerActions {
public:
    void getChapters(Answer answer = {}, bool save = true) { send("Explore", "getC", {}, answer, save); }
    void getElites(Answer answer = {}, bool save = true) { send("Explore", "getHero", {}, answer, save); }
    void pve_rush_clearcd(Answer answer = {}, bool save = true) {
        send("Explore", "clearRushCD", {}, answer, save);
    }
    void getPveActivityAward(Answer answer = {}, bool save = true) {
        send("Explore", "getExploreActivityAward", {}, answer, save);
    }
    void getMaps(unsigned cid, Answer answer = {}, bool save = true) {
        send("Explore", "get", {{"cid", cid}}, answer, save);
    }
    void getGradeAward(unsigned cid, Answer answer = {}, bool save = true) {
        send("Explore", "gradeAward", {{"cid", cid}}, answer, save);
    }
    // Takes no answer from the caller: an empty one is passed with `save` on, so a screen can't
    // learn from this call when the reply has come.
    void collectChapterBox(unsigned cid, uint8_t vip) {
        send("Explore", "cAward", {{"cid", cid}, {"vip", vip}}, {}, true);
    }
    /// `type` is 1 for an elite map.
    void pve_rush(unsigned mid, Answer answer = {}, bool save = true, uint8_t type = 0, bool busy = true) {
        // With the defaults, a call that gives only `mid` sends type 0. To set `type`, the answer
        // and `save` must be given before it.
        send("Explore", "rush", {{"mid", mid}, {"type", type}}, answer, save, busy);
    }
    void pve_onceMore(unsigned mid, Answer answer = {}, bool save = true) {
        send("Explore", "onceMore", {{"mid", mid}}, answer, save);
    }
    /// The model applies the answer's data itself.
    void enterMap(unsigned mid, Answer answer = {}, bool save = false) {
        // Since `save` is off by default, a caller that turns it on would have the data applied
        // twice, once by the model.
        fight("Explore", "exec", {{"mid", mid}}, answer, save);
    }

    void wonderTrader(unsigned id, unsigned buy, Answer answer = {}, bool save = true) {
        send("Wonder", "trader", {{"id", id}, {"buy", buy}}, answer, save);
    }
    // The key is "double", a reserved word in C++, hence the parameter's other name.
    void wonderSuperior(unsigned id, unsigned isDouble, Answer answer = {}, bool save = true) {
        send("Wonder", "superior", {{"id", id}, {"double", isDouble}}, answer, save);
    }
    void wonderTreasure(unsigned id, unsigned isDouble, Answer answer = {}, bool save = true) {
        send("Wonder", "treasure", {{"id", id}, {"double", isDouble}}, answer, save);
    }
    void wonderWarrior(unsigned id, unsigned buy, Answer answer = {}, bool save = true) {
        send("Wonder", "warrior", {{"id", id}, {"buy", buy}}, answer, save);
    }
    void wonderBox(unsigned id, unsigned buy, Answer answer = {}, bool save = true) {
        send("Wonder", "box", {{"id", id}, {"buy", buy}}, answer, save);
    }
    void wonderFight(unsigned id, unsigned gg, Answer answer = {}, bool save = true) {
        fight("Wonder", "fight", {{"id", id}, {"gg", gg}}, answer, save);
    }
    // Shares the keys of wonderFight but fixes "gg" at 1, so the caller has no choice of it here.
    void wonderFightBoss(unsigned id, Answer answer = {}, bool save = true) {
        fight("Wonder", "boss", {{"id", id}, {"gg", 1}}, answer, save);
    }
};
