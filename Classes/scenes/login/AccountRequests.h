#pragma once

#include <string>

#include "network/HttpRequest.h"

/// What the login scene asks of the servers for its pages and dialogs: the game login, a registration, a new
/// password and the binding of a guest. It keeps the current account in step with their answers.
class AccountRequests : public eng::Object {
public:
    /// `showServers` is called when an account has been made, `onToken` hears a refreshed token.
    AccountRequests(eng::ActionCallback showServers, AnswerCallback onToken)
        : m_showServers(showServers), m_onToken(onToken) {}

    /// Without name and password the stored account logs in.
    void loginGame(const std::string& name = {}, const std::string& password = {});
    void registerUser(const std::string& name, const std::string& password, const std::string& again,
                      const std::string& email);
    void resetPass(const std::string& name, const std::string& oldPassword, const std::string& password,
                   const std::string& again);
    /// Turns the current account, if it is a guest, into a named one.
    void bindAccount(const std::string& name, const std::string& password, const std::string& again);

private:
    struct Credentials {
        std::string name, password;
        void makeCurrent() const;
    };

    /// Makes them the current account's until the server has spoken.
    void tryCredentials(const Credentials& credentials);
    void settleLogin(const Json::Value& request, const Json::Value& answer);
    void settleRegistration(const Json::Value& request, const Json::Value& answer);
    void registered(const Json::Value& request, const Json::Value& answer);
    void resetPassCallback(const Json::Value& request, const Json::Value& answer);
    void binded(const Json::Value& request, const Json::Value& answer);

    eng::ActionCallback m_showServers;
    AnswerCallback m_onToken;
    /// What a refusal brings back, and what a change of password waits to store.
    Credentials m_earlier, m_changed;
};
