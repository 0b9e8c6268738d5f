#include "Hub.h"

#include <memory>

#include "Comparison.h"
#include "scenes/game/common/UserInfoView.h"

namespace {

// The best second counts: one in which neither the marquee nor the line-up moves on to another text.
const Comparison rest(
    "allocations in a second of the hub at rest / one allocation", 0,
    [] {
        auto hub = std::make_shared<Hub>();
        return Sides{[=] { hub->stage.step(1); }, allocateOnce};
    },
    Comparison::Cost::Allocations);

const Comparison popups(
    "left over from opening and closing a popup of the hub 1,000 times / one allocation", 0,
    [] {
        auto hub = std::make_shared<Hub>();
        auto openAndClose = [=](int times) {
            for (int i = 0; i < times; ++i) {
                eng::ReleasePool pool;
                UserInfoView::sharedUserInfoView()->userDetailsCallBack();
                hub->stage.frame(0);
                game()->closePopup();
                hub->stage.frame(0);
            }
        };
        // Its layout and pictures stay in their caches.
        openAndClose(3);
        return Sides{[=] { openAndClose(1000); }, allocateOnce};
    },
    Comparison::Cost::Leftovers);

}  // namespace
