// The refusals that concern no model: they are passed on to the game, or make the client ask anew.
#include "core/Values.h"
#include "managers/Shortcuts.h"
#include "model/ErrorTipModel.h"
#include "network/HttpClient.h"
#include "network/answers/Answers.h"

using namespace answers;

namespace {

/// Posts the name with the code's tip, which whoever listens shows in its own way.
HttpHandler::Row passOn(const char* code, const char* name) {
    return onError(code, [=] {
        postToGame(name, eng::String::create(models()->getErrorTipModel()->getErrorTip(code)));
    });
}

void enduranceNotEnough() {
    showErrorTip("2210");
    postToGame("not enough endurance");
}

void refreshGuild() {
    gameServer()->guildGet();
}

const Rows rows{
    passOn("9000", "user not login"),
    passOn("9005", "system maintain"),
    passOn("1707", "the round ended"),
    onError("2210", enduranceNotEnough),
    askAfterTip("1306", [] { gameServer()->getSouls({}, false); }),  // too few souls
    askAfterTip("3501", refreshGuild),                               // in a guild already
    askAfterTip("3510", refreshGuild),                               // not allowed in the guild
    onError("3527", [] {}),                                          // too new in the guild for its boss
};

}  // namespace
