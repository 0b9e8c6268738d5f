/*
 * Fills one shared model from two sources: formation data, parsed with its request and the
 * answer's time and then reported to analytics, and a battle array, parsed with the fixed
 * arguments `false` and 0.
 */
#include "managers/AnalyticsManager.h"
#include "model/otherformation/OtherFormationModel.h"
#include "network/answers/Answers.h"

using namespace answers;

namespace {

void onOtherFormation(JsonView request, JsonView data) {
    models()->getOtherFormationModel()->parseOtherFomations(request, data, answerTime());
    analytics()->logEventWithMsg("OtherFormation", "show");
}

void onMatrixOther(JsonView data) {
    models()->getOtherFormationModel()->parseOtherMatrix(data, false, 0);
}

const Rows rows{
    onData("otherFormation", onOtherFormation),
    onRequest("MagicArray_getMagicArray", onMatrixOther),
};

}  // namespace
