#pragma once

#include <json/forwards.h>

#include "components/DLayer.h"

/// A screen that asks the server for new friend requests: on entering the scene, and again some time after
/// each answer for as long as it stays there. The friend models hear of them.
class FriendRequestPoll : public DLayer {
public:
    void onEnter() override;

private:
    void updateRequest(float seconds = 0);
    /// After a refusal the next entering begins anew.
    void callBackRequest(const Json::Value& request, const Json::Value& answer);
};
