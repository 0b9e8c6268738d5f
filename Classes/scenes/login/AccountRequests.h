#pragma once

#include <string>

#include "network/HttpRequest.h"

/// The life of an account, as far as the login scene leads it. Who is about to play stands in
/// `platform::CurrentAccount`; who has played on this device is kept by `PlatformModel`, since
/// `PlatformManager::keepOwnAccount` heard of the first login.
///
/// - A guest has an id from the game server and nothing else to show for his player. He keeps it until a
///   binding is known to have given him a name, and he is found again when somebody wants to play as a guest.
/// - A named account logs in by name and password. What has worked is kept; what the server refuses makes way
///   for the account that worked last.
/// - A name or a password that is refused may be the player's all the same: the server has taken it before,
///   and that answer was lost. He has it if he can log in with it.
/// - An account of the publisher's plug-in logs in there. Its session is traded for a token, which brings the
///   id under which it plays. The id is forgotten when the plug-in logs out or the game server refuses it;
///   "Enter" then asks for a new token first.
/// - "Enter" sends no login without a server, nor to one under maintenance. Both make the game ask for the
///   list of servers anew.
class AccountRequests : public eng::Object {
public:
    /// `showServers` is called when another account is to choose its server.
    explicit AccountRequests(eng::ActionCallback showServers);

    // --- the publisher's accounts ---
    /// Asks for the servers, and from their arrival on follows the plug-in.
    void getServerList();
    /// At the end of the scene.
    void stopFollowing();

    // --- what the player asks for ---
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
        static Credentials current();
        void makeCurrent() const;
    };

    /// Asks the server without entering; its answer is the data that `answer` gets.
    void tryLogin(const Credentials& credentials, const AnswerCallback& answer);

    void getServerListCallBack();
    void registerLoginSucHandler();
    void LoginPlatform();
    void askForToken();
    void LoginPlatformCallBack(const Json::Value& request, const Json::Value& answer);

    void enterIfOpen(const Json::Value& request, const Json::Value& answer);
    void enter();
    void takeTyped();
    void sendLogin();
    void settleLogin(const Json::Value& request, const Json::Value& answer);

    /// Makes them the current account's until the server has spoken.
    void tryCredentials(const Credentials& credentials);
    void settleRegistration(const Json::Value& request, const Json::Value& answer);
    void settleRefusedName(const Json::Value& request, const Json::Value& answer);
    void takeNewName(const Json::Value& login);
    void registered(const Json::Value& request, const Json::Value& answer);
    /// To the servers, where the plug-in logs the new name in.
    void goOnAsNamed();
    void resetPassCallback(const Json::Value& request, const Json::Value& answer);
    void settleRefusedPassword(const Json::Value& request, const Json::Value& answer);
    void takeNewPassword();

    void binded(const Json::Value& request, const Json::Value& answer);
    bool isBindingOpen() const;
    void askWhetherBound();
    void settleBinding(const Json::Value& request, const Json::Value& answer);
    void askForGuest();
    void settleGuest(const Json::Value& request, const Json::Value& answer);
    void becomeBound();

    eng::ActionCallback m_showServers;
    /// The id with which the scene began: that of the account that played last.
    std::string m_formerId;
    /// With what the player wants to enter; empty for the stored account.
    Credentials m_typed;
    /// "Enter" waits for an answer without which there is no login.
    bool m_isEntering = false;
    /// The plug-in has been asked for a new session since the last "Enter".
    bool m_hasRenewedSession = false;
    /// What a refusal brings back, and what waits for the server's word.
    Credentials m_earlier, m_changed;
};
