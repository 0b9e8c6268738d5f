#include "network/HttpHandler.h"

#include "managers/DataManager.h"
#include "managers/GameManager.h"
#include "model/BattleModel.h"
#include "model/ErrorTipModel.h"
#include "model/TutorialModel.h"
#include "model/UserModel.h"
#include "network/HttpRequest.h"
#include "utils/Json.h"
#include "utils/TimeUtil.h"

bool HttpHandler::init() {
    m_dataHandlers = {
        {"user", &HttpHandler::user},
    };
    m_requestHandlers = {
        {"Rookie_get", &HttpHandler::getRookieInfo},
        {"System_init", &HttpHandler::initData},
    };
    return true;
}

HttpHandler::Handler HttpHandler::find(const Table& table, const std::string& name) const {
    auto found = table.find(name);
    return found == table.end() ? nullptr : found->second;
}

void HttpHandler::parseResult(const Json::Value& request, const Json::Value& answer, bool autoSaveData) {
    JsonView view = answer;
    m_lastResponseTime = view["ts"].value<uint32_t>();
    if (!succeeded(answer)) return parseError(request, answer);
    if (autoSaveData) parseData(request, answer);
    parseRequest(request, answer);
    if (bool show; view["data"]["isShowFateAnimation"].to(show))
        models()->getBattleModel()->setShowFateAni(show);
}

void HttpHandler::parseError(const Json::Value& request, const Json::Value& answer) {
    std::string code = JsonView(answer)["code"].text();
    if (Handler handler = find(m_errorHandlers, code))
        (this->*handler)(request, answer);
    else
        models()->getErrorTipModel()->showErrorTips(code);
}

void HttpHandler::parseData(const Json::Value& request, const Json::Value& answer) {
    JsonView data = JsonView(answer)["data"];
    if (!data.json().isObject()) return;
    auto names = data.names();
    for (auto name = names.rbegin(); name != names.rend(); ++name)
        if (Handler handler = find(m_dataHandlers, *name))
            (this->*handler)(JsonView(request)["a"].json(), data[*name].json());
}

void HttpHandler::parseRequest(const Json::Value& request, const Json::Value& answer) {
    JsonView view = request;
    if (Handler handler = find(m_requestHandlers, view["sm"].text()))
        (this->*handler)(view["a"].json(), JsonView(answer)["data"].json());
}

void HttpHandler::onBattleData(const std::vector<uint8_t>& record) {
    models()->getBattleModel()->parseInfo(record);
}

void HttpHandler::initData(const Json::Value&, const Json::Value& data) {
    TimeUtil::init(JsonView(data)["timezone"].text());
    GameManager::sharedGameManager()->registerLocalNotification();
}

void HttpHandler::getRookieInfo(const Json::Value&, const Json::Value& data) {
    models()->getTutorialModel()->setLastStep(JsonView(data)["lastStep"]);
}

void HttpHandler::user(const Json::Value&, const Json::Value& user) {
    models()->getUserModel()->parseUserInfo(user);
}
