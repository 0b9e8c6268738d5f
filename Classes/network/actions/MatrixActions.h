/*
 * Sends the requests for battle arrays (module MagicArray) and for the super weapon (module
 * SuperWeapon). Most are plain sends; the challenge goes through fight because a battle record
 * leads its answer. Action strings often differ from the method names, and it is the strings that
 * answer handlers are keyed by.
 */
#pragma once

#include "network/actions/ServerActions.h"

/// Battle arrays and swords.
class MatrixActions : public virtual ServerActions {
public:
    void matrixRobGet(Answer answer = {}, bool save = true) {
        send("MagicArray", "getList", {}, answer, save);
    }
    void matrixRobRefresh(Answer answer = {}, bool save = true) {
        send("MagicArray", "refreshList", {}, answer, save);
    }
    void matrixGet(unsigned uid, Answer answer = {}, bool save = true) {
        send("MagicArray", "getMagicArray", {{"uid", uid}}, answer, save);
    }
    void matrixBurn(const Json::Value& costId, Answer answer = {}, bool save = true) {
        // Passed through as ready-made JSON, so the caller builds the value in the form the server
        // reads.
        send("MagicArray", "refineryMagicArray", {{"costId", costId}}, answer, save);
    }
    void matrixSet(unsigned id, Answer answer = {}, bool save = true) {
        send("MagicArray", "useMagicArray", {{"id", id}}, answer, save);
    }
    void matrixEnhance(unsigned id, Answer answer = {}, bool save = true) {
        send("MagicArray", "strengthenMagicArray", {{"id", id}}, answer, save);
    }
    void matrixPromotion(unsigned id, Answer answer = {}, bool save = true) {
        send("MagicArray", "advancedMagicArray", {{"id", id}}, answer, save);
    }
    void matrixFight(unsigned tRank, Answer answer = {}, bool save = true) {
        fight("MagicArray", "challenge", {{"tRank", tRank}}, answer, save);
    }

    void superWeaponRefresh(Answer answer = {}, bool save = true) {
        // The flag is fixed at 1 and the action is plain get, so a handler for this answer is
        // registered as SuperWeapon_get.
        send("SuperWeapon", "get", {{"refresh", 1}}, answer, save);
    }
    void superWeaponUpgrade(Answer answer = {}, bool save = true) {
        send("SuperWeapon", "up", {{"upgrade", 1}}, answer, save);
    }
    void superWeaponBuy(unsigned num, Answer answer = {}, bool save = true) {
        send("SuperWeapon", "buyPoint", {{"num", num}}, answer, save);
    }
};
