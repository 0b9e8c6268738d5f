/*
 * Passes the "dresses" member of an answer to the avatar model.
 */
#include "model/avatar/AvatarModel.h"
#include "network/answers/Answers.h"

using namespace answers;

namespace {

const Rows rows{
    onData("dresses", &AvatarModel::parseDresses),
};

}  // namespace
