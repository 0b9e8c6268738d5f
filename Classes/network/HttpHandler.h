#pragma once

#include <json/value.h>

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "core/Ref.h"
#include "utils/Json.h"

/// Hands the answers of the game server to their handlers: one for each member of an answer's data, for each
/// error code that needs more than its tip and for each request. The files in answers/ supply them.
class HttpHandler : public eng::Object {
public:
    enum class Table { Data, Error, Request };
    using Handler = std::function<void(JsonView request, JsonView data)>;
    struct Row {
        Table table;
        std::string key;
        Handler handler;
    };

    /// Takes the declared rows. Of a key that was given twice the first holds.
    virtual bool init();
    /// Adds a row for every dispatcher that is made from now on.
    static void declare(Row row);
    static const std::vector<Row>& declared();
    /// False, with an error in the log and nothing changed, when the key has a row already.
    bool add(const Row& row);

    /// The server's time stamp of the latest answer, in seconds.
    long getLastResponseTime() const { return m_lastResponseTime; }
    void setLastResponseTime(long seconds) { m_lastResponseTime = seconds; }

    /// For an error's handler: runs a step that asks the server for what has changed. Not when the refused
    /// request came from such a step itself, or one refusal could lead to the next without end.
    void askAnew(const std::function<void()>& step);
    /// Whether a request that is made now comes from such a step.
    bool isAskingAnew() const { return m_isAskingAnew; }

    /// `request` names the request in "sm" and holds its parameters in "a"; "followsRefusal" marks one of
    /// `askAnew`.
    void parseResult(JsonView request, JsonView answer, bool autoSaveData);
    void parseError(JsonView request, JsonView answer);
    /// From z to a, so that the name of a new member decides when it is read. "user" with the player's totals
    /// comes before the rewards that are added to them, such as "drops" and "coin_change".
    void parseData(JsonView request, JsonView answer);
    /// One member of the data, for a handler that applies it again or by itself.
    void parseMember(const std::string& key, JsonView request, JsonView value) const {
        call(Table::Data, key, request, value);
    }
    void parseRequest(JsonView request, JsonView answer);
    /// The binary battle record that precedes some answers.
    void onBattleData(const std::vector<uint8_t>& record);

private:
    /// False without a row.
    bool call(Table table, const std::string& key, JsonView request, JsonView data) const;

    long m_lastResponseTime = 0;
    bool m_mayAskAnew = true, m_isAskingAnew = false;
    std::map<std::pair<Table, std::string>, Handler> m_rows;
};
