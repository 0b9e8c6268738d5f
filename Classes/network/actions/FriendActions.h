/*
 * Sends the requests about friends, their mail and gifts, and the friend dungeon to the controller
 * Friend. Challenges and dungeon battles go through the inherited fight, and the rest through
 * send. A friendship starts with addFriend, which only sends a request; acceptFriend and
 * refuseFriend deal with requests received. No list of friends is kept here.
 */
#pragma once

#include "core/Log.h"
#include "network/actions/ServerActions.h"

/// Friends and their dungeon.
class FriendActions : public virtual ServerActions {
public:
    void refuseAllFriend(Answer answer = {}, bool save = true) {
        send("Friend", "refuseAll", {}, answer, save);
    }
    void friendGetNewRequest(Answer answer = {}, bool save = true) {
        send("Friend", "getNewRequest", {}, answer, save);
    }
    void getFriendRequests(Answer answer = {}, bool save = true) {
        send("Friend", "getRequests", {}, answer, save);
    }
    void getFriends(Answer answer = {}, bool save = true) { send("Friend", "getFriends", {}, answer, save); }
    void FriendDungeon(Answer answer = {}, bool save = true) { send("Friend", "dungeon", {}, answer, save); }
    void receiveAndSendGiftAll(Answer answer = {}, bool save = true) {
        send("Friend", "receiveAndSendGiftAll", {}, answer, save);
    }
    void recommendFriend(unsigned num, Answer answer = {}, bool save = true) {
        send("Friend", "recommend", {{"num", num}}, answer, save);
    }
    void searchFriend(unsigned fid, Answer answer = {}, bool save = true) {
        send("Friend", "search", {{"fid", fid}}, answer, save);
    }
    // The player looked for by searchFriend and the one asked here are named by the same key,
    // "fid".
    void addFriend(unsigned fid, Answer answer = {}, bool save = true) {
        send("Friend", "sendRequest", {{"fid", fid}}, answer, save);
    }
    void acceptFriend(unsigned fid, Answer answer = {}, bool save = true) {
        send("Friend", "accept", {{"fid", fid}}, answer, save);
    }
    void refuseFriend(unsigned fid, Answer answer = {}, bool save = true) {
        send("Friend", "refuse", {{"fid", fid}}, answer, save);
    }
    // The action takes a list, so the single id is wrapped in one and also sent alone: for 7 the
    // request holds "fids" as [7] and "fid" as 7.
    void deleteFriend(unsigned fid, Answer answer = {}, bool save = true) {
        Json::Value fids;
        // Appending to a null value turns it into an array, so no type is needed above.
        fids.append(fid);
        send("Friend", "deleteFriends", {{"fids", fids}, {"fid", fid}}, answer, save);
    }
    void friendSendMail(unsigned friendId, std::string_view msg, Answer answer = {}, bool save = true) {
        send("Friend", "sendMail", {{"friendId", friendId}, {"msg", msg}}, answer, save);
    }
    void friendDeleteMail(unsigned mailId, Answer answer = {}, bool save = true) {
        send("Friend", "deleteMail", {{"mailId", mailId}}, answer, save);
    }
    void friendSendGift(unsigned fid, Answer answer = {}, bool save = true) {
        send("Friend", "sendGift", {{"fid", fid}}, answer, save);
    }
    void friendReceiveGift(unsigned fid, Answer answer = {}, bool save = true) {
        send("Friend", "receiveGift", {{"fid", fid}}, answer, save);
    }
    void resetFriendDungeon(unsigned id, Answer answer = {}, bool save = true) {
        send("Friend", "resetDungeon", {{"id", id}}, answer, save);
    }
    // Goes through send, as no battle is shown; goFriendDungeonBattle is the one that uses fight.
    void rushFriendDungeonBattle(unsigned id, unsigned friendId, Answer answer = {}, bool save = true) {
        send("Friend", "rush", {{"id", id}, {"friendId", friendId}}, answer, save);
    }
    void challengeFriend(unsigned fid, Answer answer = {}, bool save = true) {
        fight("Friend", "challenge", {{"fid", fid}}, answer, save);
    }
    /// With the buff of each warrior in the dungeon, null for one that has none.
    void goFriendDungeonBattle(unsigned id, unsigned friendId, int wid,
                               const std::vector<Json::Value>& warriorBuffs, Answer answer = {},
                               bool save = true) {
        // Made an array from the start, so that warriors without any buff give [] and not null.
        Json::Value buffs(Json::arrayValue);
        // Nulls are skipped, so the list may be shorter than the one given and places shift: A,
        // null, B becomes [A, B]. An entry's index no longer tells its warrior.
        for (const auto& buff : warriorBuffs)
            if (!buff.isNull()) buffs.append(buff);
        // Kept in a variable so that the log shows the same parameters that the fight sends.
        Params params{{"id", id}, {"friendId", friendId}, {"wid", wid}, {"buffs", buffs}};
        // The text is an argument of "%s" and not the format itself, so a percent sign in it does
        // no harm.
        eng::log("%s", params.toString().c_str());
        fight("Friend", "go", params, answer, save);
    }
};
