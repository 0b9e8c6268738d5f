#pragma once

#include "network/actions/ServerActions.h"

/// The pages beside the game server: accounts, server lists, announcements and versions. Whoever hears an
/// answer gets the request's name in place of its parameters. A query comes in the form that it has in an
/// address.
class AccountActions : public virtual ServerActions {
public:
    void login(const std::string& query, Answer answer);
    /// Only asks whether that name and password would log in: the answer's "data" holds the whole of what a
    /// login is told, and the player hears nothing of a refusal.
    void tryLogin(const std::string& query, Answer answer);
    void loginSetTokken(const std::string& query, Answer answer);
    void registerUser(const std::string& query, Answer answer);
    void resetPass(const std::string& query, Answer answer);

    // The publisher's accounts.
    void registerUserTW(Answer answer, const Params& params);
    void resetPassTW(Answer answer, const Params& params);
    void bindAccount(Answer answer, const Params& params);

    /// Only the dispatcher hears of it, when the game server is closed.
    void checkMaint();
    /// This query is JSON text, not yet encoded.
    void getMyServerList(const std::string& query, Answer answer);
    void getAnnounce(Answer answer);

    // These pages send no code. Their JSON becomes the answer's "data"; other bytes become Base64 text in a
    // member "data" of it.
    void getServerList(Answer answer);
    void getVersion(Answer answer);
    void getFileVersion(Answer answer, const std::string& url);

protected:
    enum class Page { Ordinary, Quiet, Raw };

    ~AccountActions() = default;
    virtual void getPage(const std::string& url, const char* name, Answer answer,
                         Page page = Page::Ordinary) = 0;

private:
    void sendToRegister(const char* action, const Params& params, Answer answer);
};
