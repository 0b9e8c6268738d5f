#include "model/UserModel.h"
#include "network/answers/Answers.h"

using namespace answers;

namespace {

const Rows rows{
    onData("user", &UserModel::parseUserInfo),
};

}  // namespace
