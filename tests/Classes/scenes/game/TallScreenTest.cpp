// What the layouts spread out on a tall phone still takes the finger.
#include <algorithm>
#include <span>

#include "restless/Targets.h"
#include "scenes/game/Features.h"
#include "scenes/game/Game.h"
#include "support/ServedGameTest.h"
#include "ui/Menu.h"
#include "ui/MenuItem.h"

using namespace eng;
using namespace navigation;

namespace {

/// Longer than a page takes to come in.
constexpr double kStaging = 1;

struct TallScreenTest : ServedGameTest {
    TallScreenTest() : ServedGameTest({.height = 1440}) { logIn(kElderPeak); }

    void open(NavigationType feature) {
        game()->NavigateTo(feature, true);
        settle();
        pass(kStaging);
        while (DPopup* popup = game()->getTopPopup()) popup->removeFromParent();
        // Some pages begin with their rules.
        if (stage.find("OK")) tap("OK");
    }

    /// It goes down under a finger, which is then taken away without a tap.
    bool canBePressed(MenuItem* button, Point place) {
        button->setSelected(false);
        stage.press(place.x, place.y);
        const bool isDown = button->isSelected();
        game()->dropTouch();
        stage.release(place.x, place.y);
        return isDown;
    }
};

TEST_F(TallScreenTest, EveryButtonOfTheRootPagesCanBePressed) {
    for (NavigationType feature : featuresWithView()) {
        open(feature);
        const std::vector<Target> targets = findTargets();
        for (size_t i = 0; i < targets.size(); ++i) {
            const Target& target = targets[i];
            auto button = as<MenuItem>(target.node.get());
            auto menu = button ? button->getParent<Menu>() : nullptr;
            // Rows of tabs take the touches on them by themselves, and a page may cover the top bar.
            if (!menu || !menu->isEnabled() || target.screen == "UserInfoView") continue;
            const Point middle = target.box.center();
            const bool isCovered = std::ranges::any_of(std::span(targets).first(i), [&](const Target& above) {
                return above.kind == Target::kButton && above.box.contains(middle);
            });
            EXPECT_TRUE(isCovered || canBePressed(button, middle))
                << featureName(feature) << ": " << target.name << ' '
                << testing::PrintToString(target.captions) << " at " << middle.x << ", " << middle.y;
        }
    }
}

}  // namespace
