#include "managers/GameManager.h"
#include "network/answers/Answers.h"
#include "utils/TimeUtil.h"

using namespace answers;

namespace {

/// What the server sends once after a login: its time zone first of all.
void initData(JsonView data) {
    TimeUtil::init(data["timezone"].text());
    GameManager::sharedGameManager()->registerLocalNotification();
}

const Rows rows{
    onRequest("System_init", initData),
};

}  // namespace
