#include "scenes/game/friend/FriendRequestPoll.h"

#include "model/ConfigModel.h"
#include "network/HttpClient.h"
#include "utils/TimerUtil.h"

void FriendRequestPoll::onEnter() {
    DLayer::onEnter();
    updateRequest();
}

void FriendRequestPoll::updateRequest(float) {
    gameServer()->friendGetNewRequest({this, &FriendRequestPoll::callBackRequest});
}

void FriendRequestPoll::callBackRequest(const Json::Value&, const Json::Value& answer) {
    if (!succeeded(answer) || !isRunning()) return;
    // A later answer starts the same timer afresh, so there is never more than one.
    if (const uint32_t interval = configUnsigned("FRIENDS_REQUEST_REFRESH_INTERVAL"))
        timers()->scheduleOnceOnScene(this, &FriendRequestPoll::updateRequest, float(interval));
}
