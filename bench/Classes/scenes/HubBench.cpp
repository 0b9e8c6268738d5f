/*
 * Checks that opening and closing a popup of the hub leaves no memory behind. After a few warming
 * rounds, the allocations still unfreed after 1,000 rounds are set against a single one.
 */
#include "Hub.h"

#include <memory>

#include "Comparison.h"
#include "scenes/game/common/UserInfoView.h"

namespace {

const Comparison popups(
    "left over from opening and closing a popup of the hub 1,000 times / one allocation", 0,
    [] {
        auto hub = std::make_shared<Hub>();
        auto openAndClose = [=](int times) {
            for (int i = 0; i < times; ++i) {
                // A pool for each round frees what was autoreleased in it, which would otherwise
                // pile up and count as left over.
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
