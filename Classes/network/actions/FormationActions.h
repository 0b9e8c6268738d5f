/*
 * Sends the changes of the line-up, of pets and of worn equipment to the controller Formation, and
 * reads line-ups back. Everything goes through the inherited send. The class keeps no copy of the
 * line-up, so the ids must come from the caller.
 */
#pragma once

#include "network/actions/ServerActions.h"

/// Who fights where and what they wear.
class FormationActions : public virtual ServerActions {
public:
    void getFormations(Answer answer = {}, bool save = true) { send("Formation", "get", {}, answer, save); }
    void getRiravu(Answer answer = {}, bool save = true) { send("Formation", "getRiravu", {}, answer, save); }
    // The warrior comes first and the place second, the reverse of joinRiravu.
    void joinFormation(unsigned wid, unsigned id, Answer answer = {}, bool save = true) {
        send("Formation", "join", {{"wid", wid}, {"id", id}}, answer, save);
    }
    void joinPetFormation(unsigned petId, unsigned posId, Answer answer = {}, bool save = true) {
        send("Formation", "petJoin", {{"petId", petId}, {"posId", posId}}, answer, save);
    }
    // Takes two ids of the same kind and no warrior.
    void changeFormation(unsigned id1, unsigned id2, Answer answer = {}, bool save = true) {
        send("Formation", "change", {{"id1", id1}, {"id2", id2}}, answer, save);
    }
    void getOtherFormation(unsigned uid, Answer answer = {}, bool save = true) {
        send("Formation", "getOtherFormation", {{"uid", uid}}, answer, save);
    }
    // Equips one piece; quickEquipWarrior sends a JSON list of them for the same `fid`.
    void equipWarrior(unsigned fid, unsigned eid, unsigned object, Answer answer = {}, bool save = true) {
        send("Formation", "equip", {{"fid", fid}, {"eid", eid}, {"object", object}}, answer, save);
    }
    /// `object` is 1 for a warrior's equipment and 2 for a pet's.
    void quickEquipWarrior(unsigned fid, const Json::Value& eids, unsigned object, Answer answer = {},
                           bool save = true) {
        send("Formation", "quickEquip", {{"fid", fid}, {"eids", eids}, {"object", object}}, answer, save);
    }
    void joinRiravu(unsigned pos, unsigned wid, Answer answer = {}, bool save = true) {
        // The only request here that passes kQuiet, in the argument where others may pass `busy`.
        send("Formation", "joinMaster", {{"pos", pos}, {"wid", wid}}, answer, save, kQuiet);
    }
};
