#pragma once

#include <functional>
#include <string>

#include "core/Dictionary.h"
#include "network/HttpRequest.h"
#include "network/actions/AccountActions.h"
#include "network/actions/ActivityActions.h"
#include "network/actions/AlchemyActions.h"
#include "network/actions/ArenaActions.h"
#include "network/actions/CampaignActions.h"
#include "network/actions/CupActions.h"
#include "network/actions/EquipActions.h"
#include "network/actions/FormationActions.h"
#include "network/actions/FriendActions.h"
#include "network/actions/GuildActions.h"
#include "network/actions/GuildBattleActions.h"
#include "network/actions/KingTombActions.h"
#include "network/actions/MatrixActions.h"
#include "network/actions/MessageActions.h"
#include "network/actions/ShopActions.h"
#include "network/actions/TrialActions.h"
#include "network/actions/UserActions.h"
#include "network/actions/WarriorActions.h"

namespace eng {
class WebClient;
class WebResponse;
}  // namespace eng

class BusyLayer;
class HttpHandler;

/// The client of the game server: one function for each of its actions, which stand in actions/. An answer
/// goes into the models first, then to the caller:
///
///     gameServer()->syncServerTime({this, &GameManager::onSyncTime});
class HttpClient : public eng::Object,
                   public AccountActions,
                   public ActivityActions,
                   public AlchemyActions,
                   public ArenaActions,
                   public CampaignActions,
                   public CupActions,
                   public EquipActions,
                   public FormationActions,
                   public FriendActions,
                   public GuildActions,
                   public GuildBattleActions,
                   public KingTombActions,
                   public MatrixActions,
                   public MessageActions,
                   public ShopActions,
                   public TrialActions,
                   public UserActions,
                   public WarriorActions {
public:
    static HttpClient* create();
    HttpClient();
    ~HttpClient() override;

    /// The base address of the game server, without a slash at its end.
    const std::string& getURL() const override { return m_url; }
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
                   const std::string& action, const json_serializer& params, bool showBusy) override;
    void doRequset(const AnswerCallback& answer, bool autoSaveData, const std::string& module,
                   const std::string& action, bool showBusy);
    void doRequset(HttpRequest* request);
    /// For actions whose answer begins with a battle record.
    void doBattleRequset(const AnswerCallback& answer, bool autoSaveData, const std::string& module,
                         const std::string& action, const json_serializer& params, bool showBusy) override;
    void requestFromLua(int function, const std::string& module, const std::string& action,
                        const std::string& params, bool isBattle, bool autoSaveData, bool showBusy);

    /// Requests that failed behind the busy overlay wait for the player's word, and so does a deed whose
    /// answer cannot be read. Once the server may have done one of them, no deed is sent again: those who
    /// wait for it hear an answer without a code, and "player outdated" is posted.
    void retryFailedRequest();
    void reset();
    /// At a logout: the requests on their way still arrive, but nobody hears what becomes of them.
    void abandonRequests() { ++m_session; }
    /// Ends all requests, which hold this client and whoever waits for their answers.
    void close();

    /// Proves to the server that this player's game asks for the reward of a share.
    std::string getShareSign(std::string_view text = {}) const override;

    void onHttpRequestCompleted(eng::WebClient* client, eng::WebResponse* response);
    void onBattleRequestCompleted(eng::WebClient* client, eng::WebResponse* response);
    void onHttpDataRequestCompleted(eng::WebClient* client, eng::WebResponse* response);

private:
    using Completion = void (HttpClient::*)(eng::WebClient*, eng::WebResponse*);
    eng::Ref<HttpRequest> makeRequest(const std::string& url, const std::string& name,
                                      const Json::Value& params, Completion completion);
    void sendAction(const AnswerCallback& answer, bool autoSaveData, const std::string& module,
                    const std::string& action, const json_serializer& params, bool showBusy,
                    Completion completion);
    void getPage(const std::string& url, const char* name, const AnswerCallback& answer, Page page) override;

    /// Takes the overlay down. Null when the request has failed.
    HttpRequest* finish(eng::WebResponse* response);
    void deliver(eng::WebResponse* response, const Json::Value& answer, std::string_view answerText);
    void keepFailed(HttpRequest* request, eng::WebResponse* response);

    std::string m_url;
    eng::Ref<HttpHandler> m_handler;
    eng::ScriptFunction m_luaHook;
    eng::Ref<BusyLayer> m_busyLayer;
    eng::Dictionary m_failed;
    /// One of them may have changed what the server knows of the player.
    bool m_mayHaveActed = false;
    unsigned m_session = 0;
    std::function<void(HttpRequest*)> m_transport;
};

/// The client of this process, which the game manager owns.
HttpClient* gameServer();
