#include "network/HttpClient.h"

#include "core/Format.h"
#include "core/Log.h"
#include "files/Files.h"
#include "managers/DataManager.h"
#include "managers/GameManager.h"
#include "managers/PlatformManager.h"
#include "model/PlatformModel.h"
#include "net/WebClient.h"
#include "network/BusyLayer.h"
#include "network/HttpHandler.h"
#include "utils/Json.h"
#include "utils/Notification.h"
#include "utils/SystemUtil.h"
#include "utils/ZelkHelper.h"

using namespace eng;

namespace {
constexpr int kConnectTimeout = 15;
}

HttpClient* HttpClient::create() {
    return eng::create<HttpClient>();
}

HttpClient::HttpClient() = default;

bool HttpClient::init() {
    m_busyLayer = BusyLayer::create();
    std::string cookies = Files::shared().writablePath() + "cookie";
    if (!Files::shared().exists(cookies)) {
        Files::shared().writeFile(cookies, std::string_view());
        SystemUtil::addSkipBackupAttributeToItemAtPath(cookies);
    }
    WebClient::shared()->setCookieFile(cookies);
    WebClient::shared()->setConnectTimeout(kConnectTimeout);
    return true;
}

HttpClient::~HttpClient() {
    WebClient::destroyShared();
    if (m_busyLayer) m_busyLayer->removeFromParent();
}

void HttpClient::close() {
    reset();
    WebClient::destroyShared();
}

void HttpClient::setHttpHandler(HttpHandler* handler) {
    m_handler = handler;
}

void HttpClient::setHttpHandler(int function) {
    m_luaHook = ScriptFunction(function);
}

// --- sending ---

Ref<HttpRequest> HttpClient::makeRequest(const std::string& url, const std::string& name,
                                         const Json::Value& params, Completion completion) {
    auto request = Ref<HttpRequest>::adopt(new HttpRequest);
    Json::Value body;
    body["sm"] = name;
    body["a"] = params;
    request->setRequestData(writeJson(body));
    request->setUrl(url);
    request->setRequestType(WebRequest::kHttpGet);
    request->setCompletion(this, completion);
    return request;
}

std::string HttpClient::actionURL(const std::string& module, const std::string& action,
                                  const std::string& params) const {
    return format("%s/%s?s=%s&m=%s&a=%s&v=%s&sys=%s", m_url, "interface.php", module, action,
                  urlEncode(params), SystemUtil::getVersion(), "android");
}

void HttpClient::sendAction(const AnswerCallback& answer, bool autoSaveData, const std::string& module,
                            const std::string& action, const json_serializer& params, bool showBusy,
                            Completion completion) {
    auto request = makeRequest(actionURL(module, action, params.toString()), module + "_" + action,
                               params.root(), completion);
    request->setShowBusy(showBusy);
    request->setAutoSaveData(autoSaveData);
    request->setAnswer(answer);
    doRequset(request);
}

void HttpClient::doRequset(const AnswerCallback& answer, bool autoSaveData, const std::string& module,
                           const std::string& action, const json_serializer& params, bool showBusy) {
    sendAction(answer, autoSaveData, module, action, params, showBusy, &HttpClient::onHttpRequestCompleted);
}

void HttpClient::doRequset(const AnswerCallback& answer, bool autoSaveData, const std::string& module,
                           const std::string& action, bool showBusy) {
    doRequset(answer, autoSaveData, module, action, json_serializer(), showBusy);
}

void HttpClient::doBattleRequset(const AnswerCallback& answer, bool autoSaveData, const std::string& module,
                                 const std::string& action, const json_serializer& params, bool showBusy) {
    sendAction(answer, autoSaveData, module, action, params, showBusy, &HttpClient::onBattleRequestCompleted);
}

void HttpClient::doRequset(HttpRequest* request) {
    if (request->getShowBusy() && m_busyLayer) m_busyLayer->showBusy();
    if (m_transport) return m_transport(request);
    WebClient::shared()->send(request);
}

void HttpClient::requestFromLua(int function, const std::string& module, const std::string& action,
                                const std::string& params, bool isBattle, bool autoSaveData, bool showBusy) {
    auto completion = isBattle ? &HttpClient::onBattleRequestCompleted : &HttpClient::onHttpRequestCompleted;
    auto request =
        makeRequest(actionURL(module, action, params), module + "_" + action, parseJson(params), completion);
    request->setShowBusy(showBusy);
    request->setAutoSaveData(autoSaveData);
    request->setLuaHandler(function);
    doRequset(request);
}

void HttpClient::retryFailedRequest() {
    Ref<Dictionary> failed = m_failed.copy();
    m_failed.clear();
    for (auto& entry : *failed) doRequset(as<HttpRequest>(entry.value.get()));
}

void HttpClient::reset() {
    m_failed.clear();
}

// --- accounts ---

void HttpClient::sendAccountRequest(const std::string& url, const AnswerCallback& answer) {
    auto request = makeRequest(url, "_", "login", &HttpClient::onHttpRequestCompleted);
    request->setShowBusy(true);
    request->setAnswer(answer);
    doRequset(request);
}

void HttpClient::login(const std::string& query, const AnswerCallback& answer) {
    const char* page = PlatformManager::sharedPlatformManager()->isGuess() ? "guess_login.php" : "login2.php";
    std::string base = models()->getPlatformModel()->getPlatformURL();
    sendAccountRequest(format("%s/%s?%s&v=%s&sys=%s", base, page, query, SystemUtil::getVersion(), "android"),
                       answer);
}

void HttpClient::registerUser(const std::string& query, const AnswerCallback& answer) {
    std::string base = models()->getPlatformModel()->getAuthURL();
    sendAccountRequest(format("%s/%s?%s&v=%s", base, "register.php", query, SystemUtil::getVersion()),
                       answer);
}

// --- system ---

void HttpClient::initData(const AnswerCallback& answer, bool autoSaveData) {
    doRequset(answer, autoSaveData, "System", "init", true);
}

void HttpClient::syncServerTime(const AnswerCallback& answer, bool autoSaveData) {
    doRequset(answer, autoSaveData, "System", "syncTime", true);
}

void HttpClient::getSpecialActivity(const AnswerCallback& answer, bool autoSaveData) {
    doRequset(answer, autoSaveData, "Activity", "getSpecial", true);
}

void HttpClient::registerToPlat(const AnswerCallback& answer, bool autoSaveData) {
    doRequset(answer, autoSaveData, "User", "registerToPlat", false);
}

void HttpClient::getRookieInfo(const AnswerCallback& answer, bool autoSaveData) {
    doRequset(answer, autoSaveData, "Rookie", "get", true);
}

// --- completion ---

void HttpClient::keepFailed(HttpRequest* request, WebResponse* response) {
    log("response failed");
    log("error buffer: %s_%d", response->getError().c_str(), response->getStatus());
    log("%s", request->getRequestData().c_str());
    if (!request->getShowBusy()) return;
    bool isFirst = m_failed.empty();
    m_failed.set(request->getRequestData(), request);
    if (isFirst) NotificationCenter::sharedNotificationCenter()->postNotification("request failed", nullptr);
}

void HttpClient::onHttpRequestCompleted(WebClient*, WebResponse* response) {
    auto request = response ? as<HttpRequest>(response->getRequest()) : nullptr;
    if (!request) return;
    if (request->getShowBusy() && m_busyLayer) m_busyLayer->hideBusy();
    if (!response->isSuccess()) return keepFailed(request, response);

    Json::Value value = parseJson(request->getRequestData());
    Json::Value& params = value["a"];
    if (params.isNull() || params.isObject()) params["uuid"] = unsigned(request->getUuid());
    std::string requestText = writeJson(value);
    // Scripts get an empty answer as a text, not as nil.
    const std::string_view answerText = response->getBody().empty() ? "" : response->getText();
    const Json::Value answer = parseJson(answerText);

    if (m_handler) m_handler->parseResult(value, answer, request->getAutoSaveData());
    request->getAnswer()(params, answer);
    m_luaHook(requestText, answerText, request->getAutoSaveData());
    request->getLuaHandler()(requestText, answerText, request->getAutoSaveData());
}

void HttpClient::onBattleRequestCompleted(WebClient* client, WebResponse* response) {
    if (!response) return;
    const std::vector<uint8_t>& body = response->getBody();
    bool isFault = response->getText().find("error") != std::string_view::npos;
    if (isFault) ZelkHelper::showAlert("數據錯誤，請截屏聯繫客服。", response->getText());
    if (isFault || !response->isSuccess()) return onHttpRequestCompleted(client, response);
    if (body.empty()) logError("HttpClient::onBattleRequestCompleted vec empty");

    size_t length = body.size() < 2 ? 0 : body[0] | size_t(body[1]) << 8;
    if (body.size() < 2 + length) {
        // A cut record is no battle; the rest is no answer either.
        logError("battle answer is cut: %zu bytes", body.size());
        response->setBody({});
        return onHttpRequestCompleted(client, response);
    }
    std::vector<uint8_t> record(body.begin() + 2, body.begin() + 2 + long(length));
    response->setBody({body.begin() + 2 + long(length), body.end()});
    if (m_handler) m_handler->onBattleData(record);
    onHttpRequestCompleted(client, response);
}

HttpClient* gameServer() {
    return GameManager::sharedGameManager()->getHttpClient();
}
