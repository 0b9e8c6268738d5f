#pragma once

#include <json/value.h>

#include <optional>
#include <string>

#include "java/Plugin.h"
#include "model/platform/CurrentAccount.h"

namespace platform {
class RechargeInfo;
}

/// Tells the whole game what the account plug-in reports: "login Succeed", "logout Succeed" and the like.
class MyUserActionResult : public eng::AccountListener {
public:
    void onActionResult(eng::AccountPlugin* plugin, int code, const std::string& message) override;
};

/// Follows a payment from "pay start" until the game server has credited it. The player waits only for one
/// that he has just made, and no longer once an answer was lost: the server is asked a few more times then,
/// in the background. After what the plug-in reports without being asked, such as a payment before the last
/// restart, and after one that a logout has interrupted, it is asked there until it has answered once, as
/// soon as the account that has paid is in the game.
class MyPayResultListener : public eng::Object, public eng::PaymentListener {
public:
    void startAsking();
    void onPayStart();
    void onPayResult(int code, const std::string& message, const eng::TextMap& product) override;
    void onGetResult(const Json::Value& request, const Json::Value& answer);
    void retryGetResult(float);
    void stopWaiting();

private:
    void completePay();
    bool isPayerInGame() const;
    void askInPassing();
    void askAgainLater();
    void endRetryWait();
    void onPlayerOutdated();

    bool m_isPayStarted = false;
    bool m_isInGame = false;
    /// For whom to ask in passing; empty when the plug-in does not tell.
    std::optional<std::string> m_payer;
    /// The player waits for the credit.
    bool m_isAwaited = false;
    int m_retriesLeft = 0;
    bool m_isRetryWaiting = false;
};

/// The bridge to the publisher's account and payment services.
class PlatformManager : public eng::Object {
public:
    /// The moments at which the plug-ins hear of the player.
    enum RoleScene { kSceneEnter = 0, kSceneLevelUp = 2, kSceneNaming = 3 };

    static PlatformManager* sharedPlatformManager();
    static void purgePlatformManager();
    ~PlatformManager() override;

    // --- the account ---
    /// The account's id with the publisher; empty while the game has none that holds. Settings of the account
    /// are kept under it, and payments go to it.
    virtual std::string getUserId() const { return m_userId; }
    virtual void setUserId(const std::string& id) { m_userId = id; }
    bool hasAccountPlugin() const { return m_account != nullptr; }
    bool isGuess() const;
    /// A guest, or anybody where there is no account plug-in: the game logs in with what it has stored.
    bool isOwnAccount() const { return isGuess() || !hasAccountPlugin(); }
    bool isLogined() const;

    /// True when the plug-in was asked; what comes of it is posted later.
    bool login();
    bool loginByType(LoginType type);
    bool loginForbrova(const std::string& name, const std::string& password);

    // --- the publisher's pages ---
    void showBindAccount();
    void sendAppInvite();
    void showUserCenter();
    void showFourm();
    std::string getFacebookUserName();
    bool openURL(const std::string& first, const std::string& second);

    // --- logging in to the servers ---
    /// The query of a login with the game's own account, and with one of the publisher's.
    std::string getDefaultLoginParam();
    std::string getLoginParam();
    /// The query that asks for the account's token; the answer's data goes to `setLoginCallBack`.
    std::string getLoginCBParam();
    void setLoginCallBack(const Json::Value& data);
    /// Takes the data of a login answer when the game has logged in with its own account, which is then kept
    /// on the device with the password that has worked.
    void keepOwnAccount(const Json::Value& data);
    /// The JSON text that asks for the servers on which the account has played.
    std::string getServersParam() const;
    /// Remembers the kind of account that a login answer names in "account_type".
    void saveAccountInfo(const Json::Value& data);

    // --- the player in the game ---
    void setServerInfoToPlugin();
    void collectUserInfo(int scene);

    // --- payment ---
    /// True when the payment has begun.
    bool buy(platform::RechargeInfo* offer, unsigned billNumber, const std::string& token,
             const std::string& extra);
    /// For a game scene that has come.
    void startAskingForPayments() { m_payListener->startAsking(); }
    /// For a game scene that ends while a payment keeps the busy overlay up: posts "pay complete" now if that
    /// is still owed, and gives up the wait for the credit.
    void stopWaitingForPayment() { m_payListener->stopWaiting(); }

private:
    bool init();

    std::string m_userId;
    MyUserActionResult m_accountListener;
    eng::Ref<MyPayResultListener> m_payListener = eng::make<MyPayResultListener>();
    /// The plug-ins that know the listeners.
    eng::Ref<eng::AccountPlugin> m_account;
    eng::Ref<eng::PaymentPlugin> m_payment;
};

/// The manager by a short name.
inline PlatformManager* publisher() {
    return PlatformManager::sharedPlatformManager();
}
