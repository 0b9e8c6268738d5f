/*
 * Sends the requests for warriors, pets, souls and wishes, each group under its own module, and
 * all of them through send. Calls usually name their subject by id, and lists of ids go out as one
 * parameter. Developing a warrior takes two calls, a trial and then a decision. The answers carry
 * the new state to the models before the callback runs.
 */
#pragma once

#include "network/actions/ServerActions.h"

/// Warriors, pets, souls and wishes.
class WarriorActions : public virtual ServerActions {
public:
    void getWarriors(Answer answer = {}, bool save = true) { send("Warrior", "get", {}, answer, save); }
    void upgradeSkill(unsigned wid, Answer answer = {}, bool save = true) {
        send("Warrior", "sLvUp", {{"wid", wid}}, answer, save);
    }
    void getWarrior(unsigned wid, Answer answer = {}, bool save = true) {
        send("Warrior", "getOne", {{"wid", wid}}, answer, save);
    }
    void promoteWarrior(unsigned wid, Answer answer = {}, bool save = true) {
        // Promotion is the action up, while upgradeWarrior below sends enhance. Pets follow the
        // same split with petUp and upgradePet.
        send("Warrior", "up", {{"wid", wid}}, answer, save);
    }
    void inheritWarrior(unsigned fid, unsigned tid, unsigned type, Answer answer = {}, bool save = true) {
        // The three numbers have the same type, so the compiler does not notice exchanged
        // arguments.
        send("Warrior", "inherit", {{"fid", fid}, {"tid", tid}, {"type", type}}, answer, save);
    }
    void upgradeWarrior(unsigned wid, unsigned iid, unsigned num, Answer answer = {}, bool save = true) {
        send("Warrior", "enhance", {{"wid", wid}, {"iid", iid}, {"num", num}}, answer, save);
    }
    // The result is not final until confDevelopWarrior keeps it or gives it up, so that call
    // follows for the same wid.
    void developWarrior(unsigned wid, unsigned type, Answer answer = {}, bool save = true) {
        send("Warrior", "develop", {{"wid", wid}, {"type", type}}, answer, save);
    }
    void rebornWarrior(unsigned wid, Answer answer = {}, bool save = true) {
        send("Warrior", "reincarnation", {{"wid", wid}}, answer, save);
    }
    /// `act` 2 keeps the result, 3 gives it up.
    void confDevelopWarrior(unsigned wid, unsigned act, Answer answer = {}, bool save = true) {
        send("Warrior", "confirmDev", {{"wid", wid}, {"act", act}}, answer, save);
    }
    void setDress(unsigned wid, unsigned dressId, Answer answer = {}, bool save = true, bool busy = true) {
        send("Warrior", "setDress", {{"wid", wid}, {"dressId", dressId}}, answer, save, busy);
    }
    void unDress(unsigned wid, Answer answer = {}, bool save = true, bool busy = true) {
        // A dressId of 0 stands for no dress. Taking one off is therefore the same request as
        // putting one on, and a handler for Warrior_setDress has to expect both.
        setDress(wid, 0, answer, save, busy);
    }

    void joinPetGundom(unsigned wid, unsigned id, Answer answer = {}, bool save = true) {
        // The action string differs entirely from the method name; a handler for the answer is
        // registered as Pet_riravu.
        send("Pet", "riravu", {{"wid", wid}, {"id", id}}, answer, save);
    }
    void upgradePet(unsigned petId, unsigned itemId, unsigned num, Answer answer = {}, bool save = true) {
        send("Pet", "enhance", {{"petId", petId}, {"itemId", itemId}, {"num", num}}, answer, save);
    }
    void petUp(unsigned petId, const IntList& upPetIds, Answer answer = {}, bool save = true) {
        send("Pet", "up", {{"petId", petId}, {"upPetIds", upPetIds}}, answer, save);
    }

    void getSouls(Answer answer = {}, bool save = true) { send("Soul", "get", {}, answer, save); }
    void recruitSoul(unsigned wid, Answer answer = {}, bool save = true) {
        send("Soul", "recruit", {{"wid", wid}}, answer, save);
    }
    void getSoul(unsigned wid, Answer answer = {}, bool save = true) {
        send("Soul", "getOne", {{"wid", wid}}, answer, save);
    }

    void getWishesInfo(Answer answer = {}, bool save = true) { send("Wish", "get", {}, answer, save); }
    void wish(const IntList& wishes, bool isTen, Answer answer = {}, bool save = true) {
        send("Wish", "wish", {{"wishes", wishes}, {"isTen", isTen}}, answer, save);
    }
    void wishChangeWarrior(const IntList& wishes, Answer answer = {}, bool save = true) {
        // Quiet, unlike wish itself: changing the chosen warriors shows no overlay, and a failure
        // is not offered for a retry.
        send("Wish", "changeWarrior", {{"wishes", wishes}}, answer, save, kQuiet);
    }
};
