/*
 * Sends the requests of the DragonValley module: lists, ranks, searching, occupying and the battle
 * for a place. Apart from the battle, each method is a single send with at most one parameter, and
 * the answer reaches the models and then the caller's callback. The battle goes through fight and
 * logs its parameters first. Answer handlers must be registered under DragonValley and the action
 * string, which in places differs from the method name.
 */
#pragma once

#include "core/Log.h"
#include "network/actions/ServerActions.h"

/// The king's tomb.
class KingTombActions : public virtual ServerActions {
public:
    void getOccupyListDragonValley(Answer answer = {}, bool save = true) {
        send("DragonValley", "getOccupyList", {}, answer, save);
    }
    void getAssistBonusListDragonValley(Answer answer = {}, bool save = true) {
        send("DragonValley", "getAssistBonusList", {}, answer, save);
    }
    void getAllAssistBonusDragonValley(Answer answer = {}, bool save = true) {
        send("DragonValley", "getAllAssistBonus", {}, answer, save);
    }
    void getLogDragonValley(Answer answer = {}, bool save = true) {
        send("DragonValley", "getLog", {}, answer, save);
    }
    void getGuildRank(Answer answer = {}, bool save = true) {
        send("DragonValley", "getGuildRank", {}, answer, save);
    }
    void getSearchDragonValley(unsigned userId, Answer answer = {}, bool save = true) {
        send("DragonValley", "getSearch", {{"userId", userId}}, answer, save);
    }
    void getOccupyDragonValley(unsigned userId, Answer answer = {}, bool save = true) {
        send("DragonValley", "getOccupy", {{"userId", userId}}, answer, save);
    }
    void searchDragonValley(unsigned id, Answer answer = {}, bool save = true) {
        send("DragonValley", "search", {{"id", id}}, answer, save);
    }
    void speedUpDragonValley(unsigned id, Answer answer = {}, bool save = true) {
        send("DragonValley", "speedUp", {{"id", id}}, answer, save);
    }
    void occupyFinishDragonValley(unsigned id, Answer answer = {}, bool save = true) {
        send("DragonValley", "occupyFinish", {{"id", id}}, answer, save);
    }
    void getAssistBonusDragonValley(unsigned id, Answer answer = {}, bool save = true) {
        send("DragonValley", "getAssistBonus", {{"id", id}}, answer, save);
    }
    void getUserRank(unsigned num, Answer answer = {}, bool save = true) {
        // The action is getMyGuildRank, easily confused with getGuildRank above, which takes no
        // parameter and has its own answer.
        send("DragonValley", "getMyGuildRank", {{"num", num}}, answer, save);
    }
    void battleStartDragonValley(unsigned id, const Json::Value& assist, Answer answer = {},
                                 bool save = true) {
        // Built once under a name, so the log shows exactly what is sent. The assist value is
        // nested as it is, and its shape is up to the caller.
        Params params{{"id", id}, {"assist", assist}};
        // The temporary string lives until the end of this statement, so c_str() stays valid
        // during the call.
        eng::log("JsonJsonJson~~%s", params.toString().c_str());
        fight("DragonValley", "battleStart", params, answer, save);
    }
};
