#include "network/answers/Answers.h"

#include "core/Values.h"
#include "model/ErrorTipModel.h"
#include "network/HttpClient.h"
#include "utils/Notification.h"

namespace answers {

namespace {

void announce(std::string_view name, eng::Object* object = nullptr) {
    NotificationCenter::sharedNotificationCenter()->postNotification(name, object);
}

}  // namespace

Rows::Rows(std::initializer_list<HttpHandler::Row> rows) {
    for (const auto& row : rows) HttpHandler::declare(row);
}

void showDrops(JsonView request) {
    announce("show drops", eng::Integer::create(request["uuid"].key()));
}

void removeDrops(JsonView request) {
    announce("remove drops", eng::Integer::create(request["uuid"].key()));
}

void startBattle(BattleKind kind) {
    announce("start battle", eng::Integer::create(int(kind)));
}

void startBattle() {
    announce("start battle");
}

void showErrorTip(std::string_view code) {
    models()->getErrorTipModel()->showErrorTips(code);
}

unsigned answerTime() {
    return unsigned(gameServer()->getHttpHandler()->getLastResponseTime());
}

}  // namespace answers
