#include "network/answers/Answers.h"

#include "core/Values.h"
#include "managers/Shortcuts.h"
#include "model/ErrorTipModel.h"
#include "network/HttpClient.h"

namespace answers {

Rows::Rows(std::initializer_list<HttpHandler::Row> rows) {
    for (const auto& row : rows) HttpHandler::declare(row);
}

void showDrops(JsonView request) {
    postToGame("show drops", eng::Integer::create(request["uuid"].key()));
}

void removeDrops(JsonView request) {
    postToGame("remove drops", eng::Integer::create(request["uuid"].key()));
}

void startBattle(BattleKind kind) {
    postToGame("start battle", eng::Integer::create(int(kind)));
}

void startBattle() {
    postToGame("start battle");
}

void showErrorTip(std::string_view code) {
    models()->getErrorTipModel()->showErrorTips(code);
}

unsigned answerTime() {
    return unsigned(gameServer()->getHttpHandler()->getLastResponseTime());
}

}  // namespace answers
