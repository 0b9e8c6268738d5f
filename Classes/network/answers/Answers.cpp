#include "network/answers/Answers.h"

#include "model/ErrorTipModel.h"
#include "network/HttpClient.h"

namespace answers {

Rows::Rows(std::initializer_list<HttpHandler::Row> rows) {
    for (const auto& row : rows) HttpHandler::declare(row);
}

void showErrorTip(std::string_view code) {
    models()->getErrorTipModel()->showErrorTips(code);
}

unsigned answerTime() {
    return unsigned(gameServer()->getHttpHandler()->getLastResponseTime());
}

}  // namespace answers
