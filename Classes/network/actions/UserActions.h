/*
 * Sends requests about the player's account, server time and notices, the tutorial, feedback and
 * gift codes, all through send. Several account calls expose busy, so that a caller can run them
 * with or without the overlay.
 */
#pragma once

#include "network/actions/ServerActions.h"

/// The player, the server's time and notices, the tutorial, feedback and gift codes.
class UserActions : public virtual ServerActions {
public:
    void getUserInfo(Answer answer = {}, bool save = true, bool busy = true) {
        send("User", "get", {}, answer, save, busy);
    }
    // Quiet by default, unlike the other calls here that have a busy parameter.
    void registerToPlat(Answer answer = {}, bool save = true, bool busy = false) {
        send("User", "registerToPlat", {}, answer, save, busy);
    }
    void randUserName(Answer answer = {}, bool save = true, bool busy = true) {
        send("User", "randName", {}, answer, save, busy);
    }
    void userPrivileges(Answer answer = {}, bool save = true, bool busy = true) {
        send("User", "privileges", {}, answer, save, busy);
    }

    void syncServerTime(Answer answer = {}, bool save = true) {
        send("System", "syncTime", {}, answer, save);
    }
    void initData(Answer answer = {}, bool save = true) { send("System", "init", {}, answer, save); }
    void getNotices(unsigned list, unsigned time, Answer answer = {}, bool save = true) {
        send("System", "notice", {{"list", list}, {"time", time}}, answer, save, kQuiet);
    }

    void getRookieInfo(Answer answer = {}, bool save = true) { send("Rookie", "get", {}, answer, save); }
    void finishRookie(unsigned id, unsigned wid, Answer answer = {}, bool save = true) {
        // A wid of 0 means that no warrior is involved, and the key is then left out: (12, 0)
        // sends {"id":12}, while (12, 305) sends {"id":12,"wid":305}. Params is spelled out
        // because a bare braced list cannot stand in a conditional expression.
        send("Rookie", "finish", wid ? Params{{"id", id}, {"wid", wid}} : Params{{"id", id}}, answer, save);
    }
    // Chosen when the second argument is text. It shares the action Rookie_finish with the
    // overload above, so one handler row serves both.
    void finishRookie(unsigned id, std::string_view name, Answer answer = {}, bool save = true) {
        send("Rookie", "finish", {{"id", id}, {"name", name}}, answer, save);
    }

    void addFeedBack(std::string_view content, Answer answer = {}, bool save = true) {
        send("FeedBack", "add", {{"content", content}}, answer, save);
    }

    void exchangeCode(std::string_view code, Answer answer = {}, bool save = true) {
        send("ExCode", "exchange", {{"code", code}}, answer, save);
    }
};
