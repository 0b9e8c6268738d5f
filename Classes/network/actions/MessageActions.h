/*
 * Sends chat messages, fetches the guild, world and cross channels, and manages mail. Sending a
 * message shows the overlay, while fetching and checking for messages are quiet, so they can run
 * in the background without disturbing the player. Mail calls show it by default, and two of them
 * let the caller turn it off.
 */
#pragma once

#include "network/actions/ServerActions.h"

/// Chat and mail.
class MessageActions : public virtual ServerActions {
public:
    void chatSendGuild(std::string_view msg, Answer answer = {}, bool save = true) {
        send("Chat", "sendGuild", {{"msg", msg}}, answer, save);
    }
    void chatGetGuild(unsigned gid, unsigned id, Answer answer = {}, bool save = true) {
        send("Chat", "getGuild", {{"gid", gid}, {"id", id}}, answer, save, kQuiet);
    }
    void chatSendWorld(std::string_view msg, Answer answer = {}, bool save = true) {
        send("Chat", "sendWorld", {{"msg", msg}}, answer, save);
    }
    void chatGetWorld(unsigned id, Answer answer = {}, bool save = true) {
        send("Chat", "getWorld", {{"id", id}}, answer, save, kQuiet);
    }
    void chatSendKafu(std::string_view msg, Answer answer = {}, bool save = true) {
        // The server calls this channel cross, so its handlers are named Chat_sendCross and
        // Chat_getCross.
        send("Chat", "sendCross", {{"msg", msg}}, answer, save);
    }
    void chatGetKafu(unsigned id, Answer answer = {}, bool save = true) {
        send("Chat", "getCross", {{"id", id}}, answer, save, kQuiet);
    }
    // All four numbers are unsigned, so swapped arguments still compile; keep the order wLid,
    // gLid, cLid, gid.
    void chatCheckNew(unsigned wLid, unsigned gLid, unsigned cLid, unsigned gid, Answer answer = {},
                      bool save = true) {
        send("Chat", "chkNew", {{"wLid", wLid}, {"gLid", gLid}, {"cLid", cLid}, {"gid", gid}}, answer, save,
             kQuiet);
    }

    void getMails(Answer answer = {}, bool save = true) { send("Mail", "getMails", {}, answer, save); }
    void getNewMails(Answer answer = {}, bool save = true, bool busy = true) {
        send("Mail", "getNew", {}, answer, save, busy);
    }
    void getAllMailsItem(Answer answer = {}, bool save = true, bool busy = true) {
        send("Mail", "pickupAll", {}, answer, save, busy);
    }
    void pickUpMail(unsigned id, Answer answer = {}, bool save = true) {
        send("Mail", "pickup", {{"id", id}}, answer, save);
    }
    void deleteMail(const IntList& mailId, Answer answer = {}, bool save = true) {
        // The key is singular but takes a list; a single mail is sent as a list of one.
        send("Mail", "deleteMail", {{"mailId", mailId}}, answer, save);
    }
};
