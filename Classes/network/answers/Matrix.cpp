/*
 * Feeds the battle array model and starts the battle that follows a challenge, as type 0.
 */
#include "model/battle/BattleModel.h"
#include "model/matrix/MatrixModel.h"
#include "network/answers/Answers.h"

using namespace answers;

namespace {

void onMatrixGet(JsonView request, JsonView data) {
    // A request with a `uid` asks for another player's arrays, which must not overwrite the
    // player's own.
    bool isOfOtherPlayer = request.has("uid");
    if (!isOfOtherPlayer) battleArrays()->onMatrixGet(request, data);
}

void onMatrixSet() {
    battleArrays()->postNotification("matrix_set");
}

void onMatrixFight(JsonView request, JsonView data) {
    // Without `num` the former count of challenges stays.
    if (data.has("num")) battleArrays()->setChallengeTimes(data["num"]);
    battles()->setBattleType(0);
    startBattle();
    showDrops(request);
}

const Rows rows{
    onData("magicArray", onMatrixGet),
    onRequest("MagicArray_useMagicArray", onMatrixSet),
    onRequest("MagicArray_getList", &MatrixModel::onMatrixRobList),
    onRequest("MagicArray_refreshList", &MatrixModel::onMatrixRobList),
    onRequest("MagicArray_challenge", onMatrixFight),
};

}  // namespace
