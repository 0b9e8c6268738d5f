#include "model/TutorialModel.h"
#include "network/answers/Answers.h"

using namespace answers;

namespace {

const Rows rows{
    onRequest("Rookie_get", "lastStep", &TutorialModel::setLastStep),
};

}  // namespace
