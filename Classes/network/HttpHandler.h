#pragma once

#include <json/value.h>

#include <map>
#include <string>
#include <vector>

#include "core/Ref.h"

/// Brings the answers of the game server into the models. Three tables name the function for each member of
/// an answer's data, for each error code and for each request.
class HttpHandler : public eng::Object {
public:
    static HttpHandler* create() { return eng::create<HttpHandler>(); }
    virtual bool init();

    /// The server's time stamp of the latest answer, in seconds.
    virtual long getLastResponseTime() const { return m_lastResponseTime; }
    virtual void setLastResponseTime(long seconds) { m_lastResponseTime = seconds; }

    /// `request` names the request in "sm" and holds its parameters in "a".
    void parseResult(const Json::Value& request, const Json::Value& answer, bool autoSaveData);
    void parseError(const Json::Value& request, const Json::Value& answer);
    void parseData(const Json::Value& request, const Json::Value& answer);
    void parseRequest(const Json::Value& request, const Json::Value& answer);
    /// The binary battle record that precedes some answers.
    void onBattleData(const std::vector<uint8_t>& record);

    /// What the server sends once after a login: its time zone first of all.
    void initData(const Json::Value& request, const Json::Value& data);
    void getRookieInfo(const Json::Value& request, const Json::Value& data);
    void user(const Json::Value& request, const Json::Value& user);

private:
    using Handler = void (HttpHandler::*)(const Json::Value&, const Json::Value&);
    using Table = std::map<std::string, Handler, std::less<>>;
    Handler find(const Table& table, const std::string& name) const;

    long m_lastResponseTime = 0;
    Table m_dataHandlers, m_errorHandlers, m_requestHandlers;
};
