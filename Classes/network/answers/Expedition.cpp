/*
 * Passes expedition data to its model. The stages in "cems" go through one parser, whose flag is
 * true for the answer to a reset and false when they arrive as a plain member.
 */
#include "model/expedition/ExpeditionModel.h"
#include "network/answers/Answers.h"

using namespace answers;

namespace {

void updateStages(JsonView stages) {
    expeditionModel()->parseExpeditionMatchInfo(stages, false);
}

void replaceStages(JsonView stages) {
    expeditionModel()->parseExpeditionMatchInfo(stages, true);
}

const Rows rows{
    onData("ce", &ExpeditionModel::parseExpeditionBaseInfo),
    onData("cems", updateStages),
    onData("cews", &ExpeditionModel::parseExpeditionMyWarriorInfo),
    onRequest("ConsciousExpedition_battle", &ExpeditionModel::onChallengeComplete),
    onRequest("ConsciousExpedition_reset", "cems", replaceStages),
};

}  // namespace
