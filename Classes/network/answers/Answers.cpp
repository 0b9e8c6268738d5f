/*
 * Registers answer handlers with the dispatcher and provides the helpers they share.
 */
#include "network/answers/Answers.h"

#include "model/ErrorTipModel.h"
#include "network/HttpClient.h"

namespace answers {

// The object keeps nothing; a static Rows exists for the sake of this call.
Rows::Rows(std::initializer_list<HttpHandler::Row> rows) {
    for (const auto& row : rows) HttpHandler::declare(row);
}

HttpHandler::Row askAfterTip(std::string code, std::function<void()> ask) {
    // Captured by value, because the handler runs long after the arguments are gone.
    return onError(code, [code, ask] {
        showErrorTip(code);
        gameServer()->getHttpHandler()->askAnew(ask);
    });
}

void showErrorTip(std::string_view code) {
    models()->getErrorTipModel()->showErrorTips(code);
}

unsigned answerTime() {
    return unsigned(gameServer()->getHttpHandler()->getLastResponseTime());
}

}  // namespace answers
