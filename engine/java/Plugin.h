#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "core/Ref.h"
#include "java/Jni.h"

namespace eng {

/// A service of the publisher, which lives on the Java side.
class Plugin : public Object {
public:
    using Parameter = std::variant<int, float, bool, std::string, TextMap>;
    using Parameters = std::vector<Parameter>;

    /// The plug-in of that name, loaded when needed; null when it is unknown or of another kind:
    /// `Plugin::load<AccountPlugin>(name)`.
    template <class T = Plugin>
    static T* load(std::string_view name) {
        return as<T>(loadAny(name));
    }
    static void unload(std::string_view name);

    const std::string& getName() const { return m_name; }
    void setDeveloperInfo(const TextMap& info);

    /// Calls a method by its name, as in `plugin->call("showFourm", {address})`. What the plug-in does not
    /// answer is the default; `call` answers whether it went through.
    bool call(const char* method, const Parameters& parameters = {});
    std::string callText(const char* method, const Parameters& parameters = {});
    bool callBool(const char* method, const Parameters& parameters = {});

protected:
    friend struct PluginResults;
    /// A result of the Java side, on the main thread.
    virtual void onResult(int, const std::string&, const TextMap&) {}

private:
    static Plugin* loadAny(std::string_view name);
    std::string m_name;
};

// Listeners are told on the main thread. A plug-in has one at a time and does not hold it: whoever made the
// listener takes it back before it goes.

class AccountPlugin;

class AccountListener {
public:
    virtual ~AccountListener() = default;
    virtual void onActionResult(AccountPlugin* plugin, int code, const std::string& message) = 0;
};

class AccountPlugin : public Plugin {
public:
    void login() { call("login"); }
    bool isLogined() { return callBool("isLoggedIn"); }
    std::string getSessionId() { return callText("getSessionId"); }
    void setActionListener(AccountListener* listener) { m_listener = listener; }

private:
    void onResult(int code, const std::string& message, const TextMap&) override;
    AccountListener* m_listener = nullptr;
};

class PaymentListener {
public:
    /// The code of a payment that has failed. The others are the plug-in's own.
    static constexpr int kFailed = 1;
    virtual ~PaymentListener() = default;
    virtual void onPayResult(int code, const std::string& message, const TextMap& product) = 0;
};

class PaymentPlugin : public Plugin {
public:
    void pay(const TextMap& product);
    /// From the start of a payment until just before the listener hears of its end.
    bool isPaying() const { return m_paying; }
    void setResultListener(PaymentListener* listener) { m_listener = listener; }

private:
    void onResult(int code, const std::string& message, const TextMap& product) override;
    PaymentListener* m_listener = nullptr;
    bool m_paying = false;
};

class AnalyticsPlugin : public Plugin {
public:
    void startSession(const std::string& key) { call("startSession", {key}); }
    void stopSession() { call("stopSession"); }
    void logEvent(const std::string& name, const TextMap& details = {}) { call("logEvent", {name, details}); }
    void beginTimedEvent(const std::string& name) { call("beginTimedEvent", {name}); }
    void endTimedEvent(const std::string& name) { call("endTimedEvent", {name}); }
    void logError(const std::string& type, const std::string& message) { call("logError", {type, message}); }
};

class ShareListener {
public:
    virtual ~ShareListener() = default;
    virtual void onShareResult(int code, const std::string& message) = 0;
};

class SharePlugin : public Plugin {
public:
    void share(const TextMap& content) { call("share", {content}); }
    void invite(const TextMap& content) { call("invite", {content}); }
    std::string getInvitedFriends() { return callText("getInvitedFriends"); }
    void setResultListener(ShareListener* listener) { m_listener = listener; }

private:
    void onResult(int code, const std::string& message, const TextMap&) override;
    ShareListener* m_listener = nullptr;
};

class AdsListener {
public:
    virtual ~AdsListener() = default;
    virtual void onAdsResult(int code, const std::string& message) = 0;
    /// An advertisement brought the player points.
    virtual void onPoints(int) {}
};

class AdsPlugin : public Plugin {
public:
    void showAds(const TextMap& details, int position) { call("showAds", {details, position}); }
    void hideAds(const TextMap& details) { call("hideAds", {details}); }
    void setAdsListener(AdsListener* listener) { m_listener = listener; }

private:
    friend struct PluginResults;
    void onResult(int code, const std::string& message, const TextMap&) override;
    AdsListener* m_listener = nullptr;
};

}  // namespace eng
