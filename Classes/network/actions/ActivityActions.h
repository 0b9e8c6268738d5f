/*
 * Turns calls about activities, daily activeness and tasks into server requests. A method names a
 * controller and an action, packs its arguments under the keys of the request and hands both to
 * the inherited send, along with the caller's answer and save flag. No state is kept here, so
 * calls are independent of each other. The virtual base lets a class that joins several such
 * groups share a single ServerActions.
 */
#pragma once

#include "network/actions/ServerActions.h"

/// Activities, daily activeness and tasks.
class ActivityActions : public virtual ServerActions {
public:
    void getLoginRewardInfo(Answer answer = {}, bool save = true) {
        send("Activity", "getLoginAward", {}, answer, save);
    }
    void getOnlineAward(Answer answer = {}, bool save = true) {
        send("Activity", "onlineGift", {}, answer, save);
    }
    // The action and key strings are what the server sees, so renaming a method here must leave
    // them as they are.
    void buy200RedPacketProduct(unsigned id, unsigned mallId, Answer answer = {}, bool save = true) {
        send("Activity", "twoHundredBonus", {{"id", id}, {"mallId", mallId}}, answer, save);
    }
    void getLoginReward(unsigned id, Answer answer = {}, bool save = true) {
        send("Activity", "loginAward", {{"id", id}}, answer, save);
    }
    void activityGetAward(Answer answer = {}, bool save = true) {
        send("Activity", "getAward", {}, answer, save);
    }
    // The day travels under the short key "d", not under the parameter's name.
    void activityTLoginAward(unsigned day, Answer answer = {}, bool save = true) {
        send("Activity", "tLoginAward", {{"d", day}}, answer, save);
    }
    void activityLvUpAward(unsigned lv, Answer answer = {}, bool save = true) {
        send("Activity", "lvUpAward", {{"lv", lv}}, answer, save);
    }
    void activityChargeAward(unsigned id, Answer answer = {}, bool save = true) {
        send("Activity", "rookieTChargeReward", {{"id", id}}, answer, save);
    }
    void activityGet(Answer answer = {}, bool save = true) { send("Activity", "get", {}, answer, save); }
    /// Signed, and stamped with the server's time.
    void activityShare(Answer answer = {}, bool save = true);
    void getSpecialActivity(Answer answer = {}, bool save = true) {
        send("Activity", "getSpecial", {}, answer, save);
    }
    void signinGet(Answer answer = {}, bool save = true) { send("Activity", "getSignIn", {}, answer, save); }
    void signinSignin(Answer answer = {}, bool save = true) { send("Activity", "signIn", {}, answer, save); }

    void getActiveness(Answer answer = {}, bool save = true) { send("Activeness", "get", {}, answer, save); }
    void getActivenessAward(unsigned point, Answer answer = {}, bool save = true) {
        send("Activeness", "getReward", {{"point", point}}, answer, save);
    }

    // Lets the caller choose `busy` as well; the other methods here leave it at the default of
    // send.
    void getTaskList(Answer answer = {}, bool save = true, bool busy = true) {
        send("Task", "lists", {}, answer, save, busy);
    }
    void getTaskAward(unsigned taskId, Answer answer = {}, bool save = true) {
        send("Task", "getAward", {{"task_id", taskId}}, answer, save);
    }
    void getTaskScoreAward(unsigned id, Answer answer = {}, bool save = true) {
        send("Task", "getScoreAward", {{"id", id}}, answer, save);
    }
};
