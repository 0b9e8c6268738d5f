#pragma once

#include <functional>
#include <string>

#include "core/Dictionary.h"
#include "network/HttpRequest.h"

namespace eng {
class WebClient;
class WebResponse;
}  // namespace eng

class BusyLayer;
class HttpHandler;

/// The client of the game server: one function for each of its actions. An answer goes into the models first,
/// then to the caller:
///
///     gameServer()->syncServerTime({this, &GameManager::onSyncTime});
class HttpClient : public eng::Object {
public:
    static HttpClient* create();
    HttpClient();
    ~HttpClient() override;

    /// The base address of the game server, without a slash at its end.
    virtual const std::string& getURL() const { return m_url; }
    virtual void setURL(const std::string& url) { m_url = url; }
    /// The overlay that shows while requests run; null when it could not be made.
    virtual BusyLayer* getBusyLayer() const { return m_busyLayer; }
    virtual bool init();
    /// A script function that sees every answer; 0 for none.
    virtual void setHttpHandler(int function);
    void setHttpHandler(HttpHandler* handler);
    HttpHandler* getHttpHandler() const { return m_handler; }
    /// Takes the requests in place of the network, and completes them itself.
    void setTransport(std::function<void(HttpRequest*)> transport) { m_transport = std::move(transport); }

    // --- sending ---
    /// Without an answer callback only the models hear of the answer, and they only with `autoSaveData`.
    void doRequset(const AnswerCallback& answer, bool autoSaveData, const std::string& module,
                   const std::string& action, const json_serializer& params, bool showBusy);
    void doRequset(const AnswerCallback& answer, bool autoSaveData, const std::string& module,
                   const std::string& action, bool showBusy);
    void doRequset(HttpRequest* request);
    /// For actions whose answer begins with a battle record.
    void doBattleRequset(const AnswerCallback& answer, bool autoSaveData, const std::string& module,
                         const std::string& action, const json_serializer& params, bool showBusy);
    void requestFromLua(int function, const std::string& module, const std::string& action,
                        const std::string& params, bool isBattle, bool autoSaveData, bool showBusy);

    /// Requests that failed behind the busy overlay wait for the player's word.
    void retryFailedRequest();
    void reset();
    /// Ends all requests, which hold this client and whoever waits for their answers.
    void close();

    // --- accounts ---
    void login(const std::string& query, const AnswerCallback& answer);
    void registerUser(const std::string& query, const AnswerCallback& answer);

    // --- system ---
    void initData(const AnswerCallback& answer = nullptr, bool autoSaveData = true);
    void syncServerTime(const AnswerCallback& answer = nullptr, bool autoSaveData = true);
    void getSpecialActivity(const AnswerCallback& answer = nullptr, bool autoSaveData = true);
    void registerToPlat(const AnswerCallback& answer = nullptr, bool autoSaveData = true);
    void getRookieInfo(const AnswerCallback& answer = nullptr, bool autoSaveData = true);

    void onHttpRequestCompleted(eng::WebClient* client, eng::WebResponse* response);
    void onBattleRequestCompleted(eng::WebClient* client, eng::WebResponse* response);

private:
    using Completion = void (HttpClient::*)(eng::WebClient*, eng::WebResponse*);
    eng::Ref<HttpRequest> makeRequest(const std::string& url, const std::string& name,
                                      const Json::Value& params, Completion completion);
    std::string actionURL(const std::string& module, const std::string& action,
                          const std::string& params) const;
    void sendAction(const AnswerCallback& answer, bool autoSaveData, const std::string& module,
                    const std::string& action, const json_serializer& params, bool showBusy,
                    Completion completion);
    void sendAccountRequest(const std::string& url, const AnswerCallback& answer);
    void keepFailed(HttpRequest* request, eng::WebResponse* response);

    std::string m_url;
    eng::Ref<HttpHandler> m_handler;
    eng::ScriptFunction m_luaHook;
    eng::Ref<BusyLayer> m_busyLayer;
    eng::Dictionary m_failed;
    std::function<void(HttpRequest*)> m_transport;
};

/// The client of this process, which the game manager owns.
HttpClient* gameServer();
