/*
 * Builds the requests for pills, for refining and rebirth, and for destinies, which go to three
 * controllers: Alchemy, RefiningNew and Destiny. Calls pass straight to the inherited send and
 * leave nothing behind in this class. Lists arrive either as ready JSON, which is forwarded as
 * given, or as an IntList. Only burn reshapes its lists before sending, because it merges two of
 * them into one.
 */
#pragma once

#include "network/actions/ServerActions.h"

/// Pills, refining, rebirth and destiny.
class AlchemyActions : public virtual ServerActions {
public:
    void alchemyAlchemy(Answer answer = {}, bool save = true) {
        send("Alchemy", "alchemy", {}, answer, save);
    }
    void alchemyAlchemyGold(Answer answer = {}, bool save = true) {
        send("Alchemy", "qAlchemy", {}, answer, save);
    }
    void alchemyAlchemyTimes(Answer answer = {}, bool save = true) {
        send("Alchemy", "alchemyTimes", {}, answer, save);
    }
    void alchemyCAlchemy(Answer answer = {}, bool save = true) {
        send("Alchemy", "cAlchemy", {}, answer, save);
    }
    void alchemyCAlchemyTimes(Answer answer = {}, bool save = true) {
        send("Alchemy", "cAlchemyTimes", {}, answer, save);
    }
    void alchemyStrengthen(unsigned aid, Answer answer = {}, bool save = true) {
        send("Alchemy", "strengthen", {{"aid", aid}}, answer, save);
    }
    void alchemyEquipAlchemyPill(unsigned aid, unsigned fid, unsigned pos, Answer answer = {},
                                 bool save = true) {
        send("Alchemy", "equipAlchemyPill", {{"aid", aid}, {"fid", fid}, {"pos", pos}}, answer, save);
    }
    void alchemyQuickEquipAlchemyPill(unsigned fid, Answer answer = {}, bool save = true) {
        send("Alchemy", "quickEquipAlchemyPill", {{"fid", fid}}, answer, save);
    }
    // The ids come as JSON that the caller has built, and they are forwarded without a look at
    // their shape.
    void decomposeAlchemy(const Json::Value& aids, Answer answer = {}, bool save = true) {
        send("Alchemy", "decompose", {{"aids", aids}}, answer, save);
    }
    void alchemyGetAlchemy(unsigned userId, Answer answer = {}, bool save = true) {
        send("Alchemy", "getAlchemy", {{"userId", userId}}, answer, save);
    }

    /// Souls are named by the ids of their warriors.
    void burn(const IntList& warriors, const IntList& souls, Answer answer = {}, bool save = true) {
        // Starts as an array and not as null, so that two empty lists still send [] under "wids".
        Json::Value wids(Json::arrayValue);
        // Warriors and souls share one list and may hold the same id, so the second number tells
        // them apart: 1 for a warrior, 2 for a soul. With 5 in both lists, two entries for 5 go
        // out, one marked 1 and the other 2.
        for (uint32_t wid : warriors.values) wids.append(numbered(wid, 1));
        for (uint32_t wid : souls.values) wids.append(numbered(wid, 2));
        send("RefiningNew", "burned", {{"wids", wids}}, answer, save);
    }
    void burnPet(const IntList& pets, Answer answer = {}, bool save = true) {
        send("RefiningNew", "burnedPet", {{"pets", pets}}, answer, save);
    }
    // Picks by color and sends no ids, unlike burn, so the caller can't leave single souls out.
    void burnSoulList(unsigned color, Answer answer = {}, bool save = true) {
        send("RefiningNew", "onkeyRefine", {{"color", color}}, answer, save);
    }
    void getAutoList(unsigned num, Answer answer = {}, bool save = true) {
        send("RefiningNew", "auto", {{"num", num}}, answer, save);
    }
    void getRebirthDrop(unsigned wid, Answer answer = {}, bool save = true) {
        send("RefiningNew", "rebornDrop", {{"wid", wid}}, answer, save);
    }
    void reBirth(unsigned wid, Answer answer = {}, bool save = true) {
        send("RefiningNew", "reborn", {{"wid", wid}}, answer, save);
    }

    void getDestinys(Answer answer = {}, bool save = true) { send("Destiny", "get", {}, answer, save); }
    // Has no `save` parameter and passes false, so the caller has to deal with the answer's data
    // itself.
    void improveDestinys(unsigned id, const Json::Value& warriors, const Json::Value& souls,
                         Answer answer = {}) {
        send("Destiny", "improve", {{"id", id}, {"warriors", warriors}, {"souls", souls}}, answer, false);
    }
    void destinyReward(unsigned id, Answer answer = {}, bool save = true) {
        send("Destiny", "getReward", {{"id", id}}, answer, save);
    }
};
