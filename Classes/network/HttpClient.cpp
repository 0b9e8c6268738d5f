/*
 * Turns actions, pages and script calls into requests, sends them and passes the answers on. Each
 * way of sending builds its request in makeRequest and ends in doRequset(HttpRequest*), which
 * stamps the session and shows the busy layer. The completions go through finish, which undoes the
 * busy layer and drops answers of another session. Good answers are handed to the handler, the
 * callback and the scripts; failed requests the player waits for are kept until retryFailedRequest
 * or reset.
 */
#include "network/HttpClient.h"

#include <optional>

#include "ResourceKeys.h"
#include "core/Log.h"
#include "files/Files.h"
#include "managers/DataManager.h"
#include "managers/GameManager.h"
#include "model/user/UserModel.h"
#include "net/WebClient.h"
#include "network/BusyLayer.h"
#include "network/HttpHandler.h"
#include "network/actions/Repetition.h"
#include "utils/Cipher.h"
#include "utils/Json.h"
#include "utils/Notification.h"
#include "utils/SystemUtil.h"
#include "utils/ZelkHelper.h"

using namespace eng;

namespace {

constexpr int kConnectTimeout = 15;

/// Neither the player nor a model nor a script waits for such an answer.
bool isNews(const HttpRequest* request) {
    return !request->getShowBusy() && !request->getAutoSaveData() && !request->getLuaHandler();
}

// The two views point into the body that was split and are valid no longer than it; the parsed
// answer stands on its own.
struct BattleAnswer {
    std::string_view record, answerText;
    Json::Value answer;
};

/// Two bytes of length, the low one first, the record, and a JSON object. Nothing for any other body.
std::optional<BattleAnswer> splitBattleAnswer(std::string_view body) {
    constexpr size_t kPrefix = 2;
    if (body.size() < kPrefix) return {};
    // The bytes 5 and 1 give 5 + 256 = 261, so the JSON begins at offset 263. The casts to uint8_t
    // keep a byte from 128 up from turning negative where char is signed.
    const size_t length = uint8_t(body[0]) | size_t(uint8_t(body[1])) << 8;
    // A length that reaches beyond the body is refused here, before substr could throw.
    if (body.size() < kPrefix + length) return {};
    const std::string_view text = body.substr(kPrefix + length);
    Json::Value answer = parseStrictJson(text);
    if (!answer.isObject()) return {};
    return BattleAnswer{body.substr(kPrefix, length), text, std::move(answer)};
}

}  // namespace

HttpClient* HttpClient::create() {
    return eng::create<HttpClient>();
}

HttpClient::HttpClient() = default;

bool HttpClient::init() {
    m_busyLayer = eng::create<BusyLayer>();
    std::string cookies = Files::shared().writablePath() + "cookie";
    if (!Files::shared().exists(cookies)) {
        // The file is created empty at once, so that there is something to set the backup
        // attribute on.
        Files::shared().writeFile(cookies, std::string_view());
        SystemUtil::addSkipBackupAttributeToItemAtPath(cookies);
    }
    WebClient::shared()->setCookieFile(cookies);
    WebClient::shared()->setConnectTimeout(kConnectTimeout);
    return true;
}

HttpClient::~HttpClient() {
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
    // This text is more than a payload: deliver and retryFailedRequest read the name and the
    // parameters back from it, and m_failed uses it as its key.
    body["sm"] = name;
    body["a"] = params;
    request->setRequestData(writeJson(body));
    request->setUrl(url);
    request->setRequestType(WebRequest::kHttpGet);
    request->setCompletion(this, completion);
    // Whatever is not harmless to repeat is marked, so that a lost answer is later treated as a
    // deed that may have been done.
    request->setOnce(repetitionOf(name) != Repetition::Harmless);
    // Noted when the request is made, because the handler's state may be another by the time
    // deliver reads it.
    request->setFollowsRefusal(m_handler && m_handler->isAskingAnew());
    return request;
}

void HttpClient::sendAction(const AnswerCallback& answer, bool autoSaveData, const std::string& module,
                            const std::string& action, const json_serializer& params, bool showBusy,
                            Completion completion) {
    // The name joins both parts: module "a" and action "b" give "a_b", the key by which
    // repetitionOf judges the request.
    auto request = makeRequest(actionURL(m_url, module, action, params.toString()), module + "_" + action,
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
    // Stamped at each sending, so a request that is retried belongs to the session of the retry.
    request->setSession(m_session);
    // Each showBusy here is matched by the hideBusy in finish, so a transport has to bring every
    // request to its completion.
    if (request->getShowBusy() && m_busyLayer) m_busyLayer->showBusy();
    if (m_transport) return m_transport(request);
    WebClient::shared()->send(request, isNews(request) ? WebClient::kShortTimeout : 0);
}

void HttpClient::requestFromLua(int function, const std::string& module, const std::string& action,
                                const std::string& params, bool isBattle, bool autoSaveData, bool showBusy) {
    auto completion = isBattle ? &HttpClient::onBattleRequestCompleted : &HttpClient::onHttpRequestCompleted;
    auto request = makeRequest(actionURL(m_url, module, action, params), module + "_" + action,
                               parseJson(params), completion);
    request->setShowBusy(showBusy);
    request->setAutoSaveData(autoSaveData);
    request->setLuaHandler(function);
    doRequset(request);
}

void HttpClient::retryFailedRequest() {
    // The list and the flag are saved before reset clears them; requests sent below may fail again
    // and fill them anew.
    Ref<Dictionary> failed = m_failed.copy();
    const bool isOutdated = m_mayHaveActed;
    reset();
    for (auto request : failed->each<HttpRequest>()) {
        const Json::Value body = parseJson(request->getRequestData());
        // Once any kept request may have taken effect, those of kind Doubled are not sent again.
        // Their callback gets an empty object in place of an answer, and the rest are sent as
        // usual.
        if (isOutdated && repetitionOf(body["sm"].asString()) == Repetition::Doubled)
            request->getAnswer()(body["a"], Json::objectValue);
        else
            doRequset(request);
    }
    // Posted after the loop, so the requests that are repeated have been handed over for sending
    // by then.
    if (isOutdated)
        NotificationCenter::sharedNotificationCenter()->postNotification("player outdated", nullptr);
}

void HttpClient::reset() {
    m_failed.clear();
    m_mayHaveActed = false;
}

void HttpClient::getPage(const std::string& url, const char* name, const AnswerCallback& answer, Page page) {
    // A raw page gets the completion that wraps its text; the others are handled like the answer
    // to an action. Quiet pages neither block the screen nor have their data saved.
    auto completion =
        page == Page::Raw ? &HttpClient::onHttpDataRequestCompleted : &HttpClient::onHttpRequestCompleted;
    auto request = makeRequest(url, "_", name, completion);
    request->setShowBusy(page != Page::Quiet);
    request->setAutoSaveData(page != Page::Quiet);
    request->setAnswer(answer);
    doRequset(request);
}

std::string HttpClient::getShareSign(std::string_view text) const {
    unsigned userId = models()->getUserModel()->getUserInfo()->getUserId();
    // User 12 and the text "ab" are signed as "12ab" followed by the salt.
    return md5(std::to_string(userId) + std::string(text) + SHARE_SALT);
}

// --- completion ---

void HttpClient::keepFailed(HttpRequest* request, WebResponse* response) {
    // Never the address: those of the accounts hold passwords and tokens.
    log("response failed");
    log("error buffer: %s_%d", response->getError().c_str(), response->getStatus());
    log("%s", request->getRequestData().c_str());
    // A request without the busy layer is logged and given up; nothing retries it.
    if (!request->getShowBusy()) return;
    // A request that never left cannot have changed anything, so it does not set the flag.
    if (request->isOnce() && !response->isUnsent()) m_mayHaveActed = true;
    bool isFirst = m_failed.empty();
    // Equal request data means an equal key, so the same request failing twice is kept once.
    m_failed.set(request->getRequestData(), request);
    // Posted for the first failure; later ones join the list silently until reset empties it.
    if (isFirst) NotificationCenter::sharedNotificationCenter()->postNotification("request failed", nullptr);
}

HttpRequest* HttpClient::finish(WebResponse* response) {
    auto request = response ? as<HttpRequest>(response->getRequest()) : nullptr;
    if (!request) return nullptr;
    // Comes before the tests of session and success, or a stale or failed answer would leave the
    // screen blocked.
    if (request->getShowBusy() && m_busyLayer) m_busyLayer->hideBusy();
    // The answer belongs to an earlier session and is dropped without being kept for a retry.
    if (request->getSession() != m_session) return nullptr;
    if (response->isSuccess()) return request;
    keepFailed(request, response);
    return nullptr;
}

void HttpClient::deliver(WebResponse* response, const Json::Value& answer, std::string_view answerText) {
    auto request = as<HttpRequest>(response->getRequest());
    // A page of a script that has broken down does not say whether the deed is done.
    const bool isLost = request->isOnce() && request->getShowBusy() && !JsonView(answer).has("code");
    // Kept like a network failure although the transfer succeeded, so the player can retry and the
    // deed counts as possibly done.
    if (isLost) return keepFailed(request, response);

    Json::Value value = parseJson(request->getRequestData());
    Json::Value& params = value["a"];
    // A null turns into an object by this assignment, but getPage sends a string here, which
    // cannot take a member.
    if (params.isNull() || params.isObject()) params["uuid"] = unsigned(request->getUuid());
    // Written before followsRefusal is added: the scripts see the uuid but not that mark, which is
    // for the handler.
    const std::string requestText = writeJson(value);

    if (request->getFollowsRefusal()) value["followsRefusal"] = true;
    // The handler goes first, so the callback and the scripts run after it has processed the
    // answer.
    if (m_handler) m_handler->parseResult(value, answer, request->getAutoSaveData());
    request->getAnswer()(params, answer);
    m_luaHook(requestText, answerText, request->getAutoSaveData());
    request->getLuaHandler()(requestText, answerText, request->getAutoSaveData());
}

void HttpClient::onHttpRequestCompleted(WebClient*, WebResponse* response) {
    if (finish(response)) deliver(response, parseJson(response->getText()), response->getText());
}

void HttpClient::onBattleRequestCompleted(WebClient*, WebResponse* response) {
    // Before anything else: nobody hears what becomes of the battles of a player who has logged out.
    HttpRequest* request = finish(response);
    // finish accepts a null response, but the body below needs a real one.
    if (!response) return;
    const std::string_view body = response->getText();
    if (auto battle = splitBattleAnswer(body); battle && response->isSuccess()) {
        // The battle is well formed but belongs to another session: neither the handler nor the
        // callback hears of it.
        if (!request) return;
        if (m_handler) m_handler->onBattleData({battle->record.begin(), battle->record.end()});
        return deliver(response, battle->answer, battle->answerText);
    }
    // A refusal, or the page of a server that has broken down.
    if (body.find("error") != body.npos) ZelkHelper::showAlert("數據錯誤，請截屏聯繫客服。", body);
    if (!request) return;
    if (body.empty()) logError("HttpClient::onBattleRequestCompleted vec empty");
    // Without a battle record the whole body is taken as the answer, so a refusal in JSON reaches
    // the callback in the usual way.
    deliver(response, parseJson(body), body);
}

// Wraps a raw page in the form of a server answer for its callback. It does not go through
// deliver, so neither the handler nor the scripts see the page.
void HttpClient::onHttpDataRequestCompleted(WebClient*, WebResponse* response) {
    auto request = finish(response);
    if (!request) return;
    Json::Value answer;
    answer["code"] = "0000";
    answer["ts"] = 0;
    Json::Value& data = answer["data"] = parseStrictJson(response->getText());
    // Text that is not JSON is passed on in base64 as the member "data" inside "data". The
    // reference points into answer, so this changes the answer itself.
    if (data.isNull()) data["data"] = base64_encode(response->getText());
    request->getAnswer()(parseJson(request->getRequestData())["a"], answer);
}

HttpClient* gameServer() {
    return GameManager::sharedGameManager()->getHttpClient();
}
