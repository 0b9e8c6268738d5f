#pragma once

#include <string_view>

#include "components/DTipsComponets.h"

/// Shows short messages over everything else: `BaseTips::alert(Lang::getLocalString("CoinNotEnough"))`.
class BaseTips : public eng::Object {
public:
    static BaseTips* sharedTips();

    /// Each scene puts the messages on top of its own layers.
    void setParent(eng::Node* parent);
    /// `y` moves all messages up from the middle.
    void append(std::string_view text, eng::Color3 color, float y);

    // All look the same.
    static void alert(std::string_view text) { sharedTips()->append(text, {255, 255, 255}, 0); }
    static void warning(std::string_view text) { alert(text); }
    static void error(std::string_view text) { alert(text); }

private:
    BaseTips();
    eng::Ref<DTipsComponets> m_component;
};
