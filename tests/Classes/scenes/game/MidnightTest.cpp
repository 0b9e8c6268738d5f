// Midnight empties the models under whatever screen is open, and the new day's data takes a while to come.
#include <set>

#include "managers/Shortcuts.h"
#include "model/ConfigModel.h"
#include "network/HttpClient.h"
#include "network/HttpHandler.h"
#include "restless/Targets.h"
#include "scenes/game/Game.h"
#include "support/EachFeature.h"
#include "support/ServedGameTest.h"

using namespace eng;
using namespace navigation;

namespace {

constexpr unsigned kDay = 86400;
constexpr int kDays = 3, kTapsADay = 20;

struct MidnightTest : ServedGameTest, testing::WithParamInterface<NavigationType> {
    MidnightTest() { logIn(kElderPeak); }

    void passMidnight() {
        const unsigned midnight = serverTime() - serverTime() % kDay + kDay;
        setServerTime(midnight - 1);
        pass(configInt("UPDATE_DELAY") + 2);
        settle();
        ASSERT_GE(gameServer()->getHttpHandler()->getLastResponseTime(), midnight);
    }

    /// False when there is nothing new to tap on.
    bool tapOnSomethingNew() {
        for (const Target& target : findTargets()) {
            if (target.kind != Target::kButton || !m_tapped.insert(target.name).second) continue;
            stage.tap(target.box.center().x, target.box.center().y);
            settle();
            return true;
        }
        return false;
    }

private:
    std::set<std::string> m_tapped;
};

TEST_P(MidnightTest, LeavesScreensThatGoOn) {
    for (int day = 0; day < kDays; ++day) {
        game()->NavigateTo(GetParam(), true);
        settle();
        ASSERT_EQ(game()->getCurrentFeature(), GetParam());
        passMidnight();
        // Until one of the taps has led away.
        const WeakRef<Node> screen = game()->getFocusLayer();
        for (int taps = 0; taps < kTapsADay && screen; ++taps)
            if (!tapOnSomethingNew()) return;
    }
}

INSTANTIATE_TEST_SUITE_P(Apart, MidnightTest, eachFeature(), featureName);

}  // namespace
