/*
 * Turns what happens in the game into calls on the analytics plug-ins. Reports pass through
 * report(), which drops them while m_sysInited is false; that is how the flag starts, so it has to
 * be set before anything goes out. Methods with an optional subject check it first, then either
 * name a plug-in method with its parameters in order or log a free event. The sessions run from
 * init to the destructor.
 */
#include "managers/AnalyticsManager.h"

#include "core/Log.h"
#include "core/Shared.h"
#include "managers/DataManager.h"
#include "managers/PluginList.h"
#include "model/platform/PlatformModel.h"
#include "model/user/UserModel.h"

using namespace eng;

namespace {

StaticRef<AnalyticsManager> s_analyticsManager;

// Read from the user model at the time of the report, so it names whoever is the player then.
std::string playerId() {
    return std::to_string(models()->getUserModel()->getUserInfo()->getUserId());
}

}  // namespace

AnalyticsManager* AnalyticsManager::sharedAnalyticsManager() {
    return obtain(s_analyticsManager, &AnalyticsManager::init);
}

void AnalyticsManager::purgeAnalyticsManager() {
    s_analyticsManager = nullptr;
}

// The channel and the crash settings are made before the session starts under the key by which the
// plug-in is listed. The result is false when no plug-in was visited.
bool AnalyticsManager::init() {
    m_plugins = platformModel()->getDictForAnalytics();
    bool hasPlugin = false;
    forEachPlugin<AnalyticsPlugin>(m_plugins, [&](AnalyticsPlugin& plugin, const std::string& key) {
        plugin.call("setChannel", {platformModel()->getConfig().getPlatform()});
        plugin.call("setChannelId", {platformModel()->getConfig().getChannelId()});
        plugin.call("setSessionReportsOnCloseEnabled", {true});
        plugin.call("setCrashReportingEnabled", {true});
        plugin.startSession(key);
        hasPlugin = true;
    });
    return hasPlugin;
}

AnalyticsManager::~AnalyticsManager() {
    forEachPlugin<AnalyticsPlugin>(m_plugins, [](AnalyticsPlugin& plugin) {
        // The session is stopped while the plug-in is still loaded.
        plugin.stopSession();
        Plugin::unload(plugin.getName());
    });
}

// The one gate for reports: the step runs for each plug-in, or not at all while m_sysInited is
// false. The session calls in init and in the destructor go round it, so they do not depend on the
// flag.
template <class Step>
void AnalyticsManager::report(Step step) {
    if (m_sysInited) forEachPlugin<AnalyticsPlugin>(m_plugins, step);
}

void AnalyticsManager::callFuncWithParam(const char* method, const Plugin::Parameters& parameters) {
    report([&](AnalyticsPlugin& plugin) { plugin.call(method, parameters); });
}

// --- the player ---

void AnalyticsManager::initAccount(const Text& id) {
    if (!id) return;
    callFuncWithParam("setAccountWithID", {*id});
    callFuncWithParam("setAccountID", {*id});
}

void AnalyticsManager::setAccountName(const Text& name) {
    if (name) callFuncWithParam("setAccountName", {*name});
}

void AnalyticsManager::setAccountType(TDGAAccountType type) {
    // The type goes out as its number, so kAccountOfGame is sent as 11.
    if (type != kAccountUnknown) callFuncWithParam("setAccountType", {int(type)});
}

void AnalyticsManager::setAccountLevel(int level) {
    // 0 counts as not known here, whereas recordLevel passes on whatever it is given.
    if (level != 0) callFuncWithParam("setLevel", {level});
}

void AnalyticsManager::setAccountGender(TDGAGender gender) {
    if (gender != kGenderUnknown) callFuncWithParam("setGender", {int(gender)});
}

void AnalyticsManager::setAccountAge(int age) {
    if (age != 0) callFuncWithParam("setAge", {age});
}

void AnalyticsManager::setGameServer(const Text& name) {
    if (name) callFuncWithParam("setServer", {*name});
}

void AnalyticsManager::login(const Text& id, int level) {
    if (id) callFuncWithParam("roleLoginWithAccount", {*id, level});
}

void AnalyticsManager::logout(const Text& id, int level) {
    if (id) callFuncWithParam("roleLogoutWithAccount", {*id, level});
}

void AnalyticsManager::registerAccount() {
    callFuncWithParam("roleRegisterAccount");
}

void AnalyticsManager::createRole() {
    callFuncWithParam("createRole");
}

void AnalyticsManager::recordLevel(int level) {
    callFuncWithParam("roleRecordLevel", {level});
}

// --- money and things ---

void AnalyticsManager::chargeRequst(const Text& orderId, const std::string& productId, double amount,
                                    const std::string& currency, double virtualAmount,
                                    const std::string& paymentType) {
    if (!orderId) return;
    // Kept for a chargeSuccess that comes without an id.
    m_orderId = *orderId;
    callFuncWithParam("onChargeRequst",
                      {m_orderId, productId, float(amount), currency, float(virtualAmount), paymentType});
}

void AnalyticsManager::chargeSuccess(const Text& orderId) {
    // A given id wins over the remembered one. With neither, as before the first chargeRequst,
    // nothing is reported.
    if (orderId || !m_orderId.empty())
        callFuncWithParam("onChargeSuccess", {orderId.value_or(m_orderId), playerId()});
}

void AnalyticsManager::purchaseItem(const Text& item, int count, double price) {
    if (item) callFuncWithParam("onPurchase", {*item, count, float(price), playerId()});
}

void AnalyticsManager::dropItem(const std::string& item, int count) {
    // A gain is a free event and not a named call like onUse, and its details are texts, so the
    // count is converted.
    logEventWithParamMap("onDrop", {{"item", item}, {"count", std::to_string(count)}});
}

void AnalyticsManager::useItem(const Text& item, int count) {
    if (item) callFuncWithParam("onUse", {*item, count});
}

void AnalyticsManager::changeItem(const std::string& item, int change) {
    if (change > 0) dropItem(item, change);
    // A change of -3 is reported as a use of 3, and a change of 0 not at all. The negation is done
    // unsigned because negating the smallest int would overflow; that one value comes back
    // unchanged.
    if (change < 0) useItem(item, int(0u - unsigned(change)));
}

void AnalyticsManager::reward(double amount, const Text& reason) {
    if (reason) callFuncWithParam("onReward", {float(amount), *reason});
}

// --- progress ---

void AnalyticsManager::viewBegin(const Text& name) {
    if (name) callFuncWithParam("viewBegin", {*name});
}

void AnalyticsManager::viewEnd(const Text& name) {
    if (name) callFuncWithParam("viewEnd", {*name});
}

void AnalyticsManager::missionBegin(const Text& id) {
    // A mission is a timed event named by its id, so missionCompleted needs the same id to end it.
    if (id) logTimedEventBegin(*id);
}

void AnalyticsManager::missionCompleted(const Text& id) {
    if (id) logTimedEventEnd(*id);
}

void AnalyticsManager::missionFailed(const Text& id, const Text& cause) {
    // Both texts are needed: a failure without a cause is not reported.
    if (id && cause) callFuncWithParam("onFailed", {*id, *cause});
}

void AnalyticsManager::completeTutorial() {
    callFuncWithParam("completeTutorial");
}

void AnalyticsManager::tutorialStep(unsigned step) {
    logEventWithMsg("Tutorial", std::to_string(step));
}

// --- free events ---

void AnalyticsManager::logEventWithMsg(const std::string& event, const Text& message) {
    // A null message does not stop the event; it goes out with an empty map.
    logEventWithParamMap(event, message ? TextMap{{"msg", *message}} : TextMap());
}

void AnalyticsManager::logEventWithParamMap(const std::string& event, const TextMap& details) {
    report([&](AnalyticsPlugin& plugin) { plugin.logEvent(event, details); });
}

void AnalyticsManager::logTimedEventBegin(const std::string& name) {
    report([&](AnalyticsPlugin& plugin) { plugin.beginTimedEvent(name); });
}

void AnalyticsManager::logTimedEventEnd(const std::string& name) {
    report([&](AnalyticsPlugin& plugin) { plugin.endTimedEvent(name); });
}

void AnalyticsManager::logErrorWithMsg(const Text& message, AMErrorType type) {
    if (!message) return;
    log("SN_ERROR_LOG: %s", message->c_str());
    report([&](AnalyticsPlugin& plugin) { plugin.logError(getErrorTypeDescription(type), *message); });
}

const char* AnalyticsManager::getErrorTypeDescription(AMErrorType type) {
    // Indexed by the value of AMErrorType, so the order of the names must follow the enum.
    constexpr const char* names[] = {"kErrorBegin",      "kErrorConfig",  "kErrorResource",
                                     "kErrorBattleData", "kErrorPointer", "KErrorServerData",
                                     "kErrorLogic",      "kErrorUnknow"};
    // Numbers outside the enum, such as -1 or 12, fall back to kErrorUnknow, which is 7 and the
    // last entry, so the index stays within the array.
    return names[type >= kErrorBegin && type < kErrorUnknow ? type : kErrorUnknow];
}
