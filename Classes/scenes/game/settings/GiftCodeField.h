#pragma once

#include <json/forwards.h>

#include <functional>

#include "scenes/game/common/Screen.h"

/// The field for a gift code. `submit` sends what was typed and has the rewards shown.
class GiftCodeField : public eng::Object {
public:
    /// `onRewarded` is called when a code was accepted.
    static GiftCodeField* addTo(Node* host, eng::Color3 color, std::function<void()> onRewarded = nullptr);
    void submit();

private:
    void onAnswer(const Json::Value& request, const Json::Value& answer);

    Ref<DEditBox> m_input;
    std::function<void()> m_onRewarded;
};
