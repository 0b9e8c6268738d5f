// Midnight empties the models under whatever screen is open, and the new day's data takes a while to come.
#include <algorithm>
#include <cctype>
#include <iterator>
#include <set>

#include "core/Random.h"
#include "graphics/HasText.h"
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
/// Longer than a screen takes to come in.
constexpr double kStaging = 3;
constexpr int kDays = 3, kTapsADay = 20;

struct MidnightTest : ServedGameTest, testing::WithParamInterface<NavigationType> {
    MidnightTest() { logIn(kElderPeak); }

    void open() {
        game()->NavigateTo(GetParam(), true);
        settle();
        pass(kStaging);
        ASSERT_EQ(game()->getCurrentFeature(), GetParam());
    }

    /// "00:01:05" or "05d23h57m59s".
    static bool isCountdown(const std::string& text) {
        const size_t unit = text.find_first_of(":hms");
        return unit != text.npos && unit > 0 && std::isdigit(text[unit - 1]);
    }

    /// What the root view says, in the order of its nodes and without the times of countdowns.
    static std::vector<std::string> words(Node* node = game()->getFocusLayer()) {
        std::vector<std::string> found;
        if (!node->isVisible()) return found;
        if (auto text = as<HasText>(node); text && !isCountdown(text->getString()))
            found.emplace_back(text->getString());
        for (Node* child : node->getChildren()) std::ranges::move(words(child), std::back_inserter(found));
        return found;
    }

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

TEST_P(MidnightTest, AScreenThatStaysOpenShowsTheNewDay) {
    open();
    passMidnight();
    const std::vector<std::string> shown = words();
    std::set<std::vector<std::string>> anew;
    for (unsigned seed = 1; seed <= 4; ++seed) {
        seedRandom(seed);
        open();
        anew.insert(words());
    }
    // Some screens do something when they are opened, or show things by chance.
    if (anew.size() == 1)
        EXPECT_EQ(shown, *anew.begin())
            << "Follow the model's notifications, or mark the feature in Features.cpp.";
}

TEST_P(MidnightTest, AScreenThatStaysOpenGoesOn) {
    for (int day = 0; day < kDays; ++day) {
        open();
        passMidnight();
        // Until one of the taps has led away.
        const WeakRef<Node> screen = game()->getFocusLayer();
        for (int taps = 0; taps < kTapsADay && screen; ++taps)
            if (!tapOnSomethingNew()) return;
    }
}

INSTANTIATE_TEST_SUITE_P(Apart, MidnightTest, eachFeature(), featureName);

}  // namespace
