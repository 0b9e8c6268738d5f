/*
 * Files the rewards of an answer in the drop model under the uuid of their request, whether they
 * come as a list or singly.
 */
#include "model/drop/DropModel.h"
#include "network/answers/Answers.h"

using namespace answers;

namespace {

void drops(JsonView request, JsonView rewards) {
    models()->getDropModel()->addDrops(rewards, request["uuid"], request["noSort"]);
}

void oneDrop(JsonView request, JsonView reward) {
    models()->getDropModel()->addDrop(reward, request["uuid"]);
}

const Rows rows{
    onData("drops", drops),
    onData("drop", oneDrop),
};

}  // namespace
