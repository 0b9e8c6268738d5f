/*
 * Sorts the content of one answer into handlers kept in a single map, keyed by table and name. An
 * answer enters at parseResult, which notes its time stamp and then takes one of two ways: a
 * refusal goes to parseError, a success to the data handlers and after them to the handler of the
 * request. Rows gather in a process-wide list first, and init copies them, so a dispatcher misses
 * what is declared after its init.
 */
#include "network/HttpHandler.h"

#include "core/Log.h"
#include "managers/DataManager.h"
#include "model/ErrorTipModel.h"
#include "model/battle/BattleModel.h"
#include "network/HttpRequest.h"

namespace {

// Filled while the library is loaded.
std::vector<HttpHandler::Row>& declaredRows() {
    // Made at the first call, so static initialisers in other source files can declare rows in
    // whatever order they run.
    static std::vector<HttpHandler::Row> rows;
    return rows;
}

}  // namespace

void HttpHandler::declare(Row row) {
    declaredRows().push_back(std::move(row));
}

const std::vector<HttpHandler::Row>& HttpHandler::declared() {
    return declaredRows();
}

bool HttpHandler::init() {
    for (const Row& row : declaredRows()) add(row);
    return true;
}

bool HttpHandler::add(const Row& row) {
    bool isNew = m_rows.try_emplace({row.table, row.key}, row.handler).second;
    if (!isNew) eng::logError("two handlers for the answer \"%s\"", row.key.c_str());
    return isNew;
}

bool HttpHandler::call(Table table, const std::string& key, JsonView request, JsonView data) const {
    auto found = m_rows.find({table, key});
    if (found == m_rows.end()) return false;
    found->second(request, data);
    return true;
}

void HttpHandler::parseResult(JsonView request, JsonView answer, bool autoSaveData) {
    m_lastResponseTime = answer["ts"].value<uint32_t>();
    if (!succeeded(answer.json())) return parseError(request, answer);
    if (autoSaveData) parseData(request, answer);
    parseRequest(request, answer);
    if (bool show; answer["data"]["isShowFateAnimation"].to(show)) battles()->setShowFateAni(show);
}

void HttpHandler::parseError(JsonView request, JsonView answer) {
    std::string code = answer["code"].text();
    // Set before the error's handler runs, because that handler may call askAnew, which reads it.
    m_mayAskAnew = !request.has("followsRefusal");
    if (!call(Table::Error, code, request["a"], answer)) models()->getErrorTipModel()->showErrorTips(code);
}

void HttpHandler::askAnew(const std::function<void()>& step) {
    if (!m_mayAskAnew) return;
    // Up only while the step itself runs; a request made later, from a callback, does not count as
    // part of it.
    m_isAskingAnew = true;
    step();
    m_isAskingAnew = false;
}

void HttpHandler::parseData(JsonView request, JsonView answer) {
    JsonView data = answer["data"];
    auto names = data.names();
    // With "coin_change", "drops" and "user" the calls go user, drops, coin_change. A name without
    // a row is passed over.
    for (auto name = names.rbegin(); name != names.rend(); ++name)
        call(Table::Data, *name, request["a"], data[*name]);
}

void HttpHandler::parseRequest(JsonView request, JsonView answer) {
    call(Table::Request, request["sm"].text(), request["a"], answer["data"]);
}

void HttpHandler::onBattleData(const std::vector<uint8_t>& record) {
    battles()->parseInfo(record);
}
