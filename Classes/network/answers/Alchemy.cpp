/*
 * Passes alchemy answers to the pill model, either straight to its parsers or through the two
 * functions here for strengthening and decomposing.
 */
#include "model/alchemy/AlchemyModel.h"
#include "network/answers/Answers.h"

using namespace answers;

namespace {

/// The new values show once the effect has played.
constexpr float kEnhanceDelay = 0.5f;

void alchemyStrengthen(JsonView data) {
    pills()->parseOneAlchemy(data["alchemyPill"], true, kEnhanceDelay);
    pills()->parseChiNum(data["chiNum"]);
}

void decomposeAlchemy(JsonView request, JsonView) {
    // Counts down so that only the last removal passes true: three ids give false, false, true. An
    // empty list removes nothing.
    size_t left = request["aids"].size();
    for (JsonView id : request["aids"]) pills()->removeAlchemy(id, --left == 0);
    showDrops(request);
}

const Rows rows{
    onData("alchemy", &AlchemyModel::parseAlchemyMakeState),
    onData("alchemyPills", &AlchemyModel::parseAlchemys),
    onData("chiNum", &AlchemyModel::parseChiNum),
    onRequest("Alchemy_strengthen", alchemyStrengthen),
    onRequest("Alchemy_decompose", decomposeAlchemy),
};

}  // namespace
