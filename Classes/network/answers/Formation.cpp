// The line-up, its partners and its sword.
#include "core/Log.h"
#include "managers/AnalyticsManager.h"
#include "model/formation/FormationModel.h"
#include "model/riravu/RiravuEngineerFModel.h"
#include "model/sword/SwordModel.h"
#include "network/answers/Answers.h"

using namespace answers;

namespace {

// Takes a single slot, while petRiravus takes the whole list.
void joinPetRiravu(JsonView slot) {
    eng::log("HttpHandler::petRiravu");
    lineUp()->joinPetGundomFormation(slot);
}

void petRiravus(JsonView slots) {
    eng::log("HttpHandler::petRiravus list");
    lineUp()->parsePetGundoms(slots);
}

// The answer's data is not read: the request itself says who joins where, and the line-up is
// changed from it once the answer has come.
void joinFormation(JsonView request, JsonView) {
    lineUp()->joinFormation(request);
    analytics()->logEventWithMsg("Formation", "join");
}

// Works from the request like joinFormation, but logs no event.
void joinPetFormation(JsonView request, JsonView) {
    lineUp()->joinPetFormation(request);
}

void changeFormation(JsonView request, JsonView) {
    lineUp()->changeFormation(request);
    analytics()->logEventWithMsg("Formation", "change");
}

// The onData rows are bound to a member's name instead of a request's, and the onRequest rows to
// the request that was answered.
const Rows rows{
    onData("formations", &FormationModel::parseFomations),
    onData("petRiravu", joinPetRiravu),
    onData("petRiravus", petRiravus),
    onData("riravuFormation", &RiravuEngineerFModel::parseFomations),
    onData("superWeapon", &SwordModel::onSuperWeapon),
    onRequest("Formation_join", joinFormation),
    onRequest("Formation_petJoin", joinPetFormation),
    onRequest("Formation_change", changeFormation),
};

}  // namespace
