#pragma once

#include <optional>
#include <string>

#include "core/Dictionary.h"
#include "java/Plugin.h"

enum AMErrorType : int {
    kErrorBegin,
    kErrorConfig,
    kErrorResource,
    kErrorBattleData,
    kErrorPointer,
    KErrorServerData,
    kErrorLogic,
    kErrorUnknow,
};

// The plug-ins give these numbers their meaning; 0 is "not known".
enum TDGAAccountType : int { kAccountUnknown = 0, kAccountOfGame = 11 };
enum TDGAGender : int { kGenderUnknown = 0 };

/// Reports what players do to the publisher's analytics services, while a player is in the game:
///
///     analytics()->logEventWithMsg("Soul", "recruit");
///     analytics()->dropItem(item->getName(), count);
class AnalyticsManager : public eng::Object {
public:
    /// A text, or null: a report that lacks its subject is not made.
    struct Text : std::optional<std::string> {
        Text(const char* text) {
            if (text) emplace(text);
        }
        Text(std::string text) : optional(std::move(text)) {}
    };

    static AnalyticsManager* sharedAnalyticsManager();
    static void purgeAnalyticsManager();
    ~AnalyticsManager() override;

    /// Nothing is reported while this is false.
    virtual bool getSysInited() const { return m_sysInited; }
    virtual void setSysInited(bool inited) { m_sysInited = inited; }
    /// Calls the method of that name on every plug-in.
    void callFuncWithParam(const char* method, const eng::Plugin::Parameters& parameters = {});

    // --- the player ---
    void initAccount(const Text& id);
    void setAccountName(const Text& name);
    void setAccountType(TDGAAccountType type);
    void setAccountLevel(int level);
    void setAccountGender(TDGAGender gender);
    void setAccountAge(int age);
    void setGameServer(const Text& name);
    void login(const Text& id, int level);
    void logout(const Text& id, int level);
    void registerAccount();
    void createRole();
    void recordLevel(int level);

    // --- money and things ---
    void chargeRequst(const Text& orderId, const std::string& productId, double amount,
                      const std::string& currency, double virtualAmount, const std::string& paymentType);
    /// Without an id it is the order that was requested last.
    void chargeSuccess(const Text& orderId = nullptr);
    void purchaseItem(const Text& item, int count, double price);
    /// The player has gained, or spent, so many things of that name.
    void dropItem(const std::string& item, int count);
    void useItem(const Text& item, int count);
    /// A gain above 0, a use below it.
    void changeItem(const std::string& item, int change);
    void reward(double amount, const Text& reason);

    // --- progress ---
    void viewBegin(const Text& name);
    void viewEnd(const Text& name);
    void missionBegin(const Text& id);
    void missionCompleted(const Text& id);
    void missionFailed(const Text& id, const Text& cause);
    void completeTutorial();
    void tutorialStep(unsigned step);

    // --- free events ---
    void logEventWithMsg(const std::string& event, const Text& message);
    void logEventWithParamMap(const std::string& event, const eng::TextMap& details);
    void logTimedEventBegin(const std::string& name);
    void logTimedEventEnd(const std::string& name);
    /// Reaches the log also while nothing is reported.
    void logErrorWithMsg(const Text& message, AMErrorType type);
    static const char* getErrorTypeDescription(AMErrorType type);

private:
    bool init();
    template <class Step>
    void report(Step step);

    /// Held, because the sessions outlive the models, which end at each logout.
    eng::Ref<eng::Dictionary> m_plugins;
    std::string m_orderId;
    bool m_sysInited = false;
};

/// The bridge by a short name.
inline AnalyticsManager* analytics() {
    return AnalyticsManager::sharedAnalyticsManager();
}
