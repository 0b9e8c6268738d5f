// Midnight empties the models under whatever screen is open, and the new day's data takes a while to come.
#include <algorithm>
#include <cctype>
#include <functional>
#include <iterator>
#include <set>

#include "core/Format.h"
#include "core/Random.h"
#include "graphics/HasText.h"
#include "managers/Shortcuts.h"
#include "restless/Targets.h"
#include "scenes/game/Game.h"
#include "support/EachFeature.h"
#include "support/ServedGameTest.h"

using namespace eng;
using namespace navigation;

namespace {

/// Longer than a screen takes to come in.
constexpr double kStaging = 3;
constexpr int kDays = 3, kTapsADay = 20;

/// Nothing of what a day allows is left.
constexpr const char* kDayUsedUp = R"(
    local dungeon, lists, tables, today = require "dungeon", require "lists", require "tables", player.today
    for _, name in ipairs { "arenaBossFights", "arenaFights", "chivalryGifts", "hunts", "overlordGifts",
                            "premiumPills", "robberies", "shares", "swordPurchases", "tombSearches" } do
        today[name] = 9
    end
    today.maps = {}
    for _, list in ipairs { "data/explore/map", "data/elitemap/elitemap" } do
        for _, map in ipairs(tables.rows(list)) do
            table.insert(today.maps, { mid = map.map, times = map["times a day"] })
        end
    end
    today.worldBoss = { playNum = 9, raidNum = 9, damages = 4000 }
    today.expedition = { resets = 9, revives = 9 }
    today.dungeon = { done = {}, helpers = {}, resets = 9 }
    for _, chapter in ipairs(tables.rows("data/friend_dungeon/team_chapter")) do
        table.insert(today.dungeon.done, chapter.id)
    end
    today.tasks = { done = {}, collected = {} }
    for _, task in ipairs(tables.rows("data/activeness/activeBounsValue")) do
        today.tasks.done[task.deed] = task.times
    end
    local tower, cup = require("tower").of(player), player.cup
    tower.runs, tower.run = 9, nil
    if cup and cup.day then cup.next, cup.nextDay = cup.entry, cup.day + 1 end
)";

struct MidnightTest : ServedGameTest, testing::WithParamInterface<NavigationType> {
    MidnightTest() { logIn(kElderPeak); }

    void open() {
        game()->NavigateTo(GetParam(), true);
        settle();
        pass(kStaging);
        // A visit to the hub may have left greetings.
        while (DPopup* popup = game()->getTopPopup()) popup->removeFromParent();
        ASSERT_EQ(game()->getCurrentFeature(), GetParam());
    }

    /// "00:01:05", "05d23h57m59s" or "05    23    57".
    static bool isCountdown(const std::string& text) {
        const size_t unit = std::min(text.find_first_of(":hms"), text.find("  "));
        return unit != text.npos && unit > 0 && std::isdigit(text[unit - 1]);
    }

    /// What the feature and the popup over it say, in the order of their nodes.
    static std::vector<std::string> words() {
        std::vector<std::string> found = words(game()->getFocusLayer());
        if (DPopup* popup = game()->getTopPopup()) std::ranges::move(words(popup), std::back_inserter(found));
        return found;
    }
    /// Without the times of countdowns.
    static std::vector<std::string> words(Node* node) {
        std::vector<std::string> found;
        if (!node->isVisible()) return found;
        if (auto text = as<HasText>(node); text && !isCountdown(text->getString()))
            found.emplace_back(text->getString());
        for (Node* child : node->getChildren()) std::ranges::move(words(child), std::back_inserter(found));
        return found;
    }

    /// Of the feature's own, one of each kind.
    static std::vector<Point> buttons() {
        std::vector<Point> places;
        std::set<std::string> kinds;
        for (const Target& target : findTargets()) {
            const Node* node = target.node;
            while (node && node != game()->getFocusLayer()) node = node->getParent();
            const std::string kind = target.name.substr(0, target.name.find('#'));
            if (node && target.kind == Target::kButton && kinds.insert(kind).second)
                places.push_back(target.box.center());
        }
        return places;
    }
    void tapAt(Point place) {
        stage.tap(place.x, place.y);
        settle();
        pass(kStaging);
    }
    /// That the page says what it would if it were opened now. Some pages do something when they are opened,
    /// or show things by chance, and then say something else each time.
    static void expectAsAnew(const std::function<void()>& openAnew, const std::string& hint) {
        const std::vector<std::string> shown = words();
        std::set<std::vector<std::string>> anew;
        for (unsigned seed = 1; seed <= 4 && !anew.contains(shown); ++seed) {
            seedRandom(seed);
            openAnew();
            anew.insert(words());
        }
        if (anew.size() == 1) EXPECT_EQ(shown, *anew.begin()) << hint;
    }
    void useUpTheDay() {
        onServer(kDayUsedUp);
        game()->fetchAnew();
        settle();
    }
    std::string belongings() {
        return onServer(
            "return require('json').encode { player.user.coin, player.user.point, player.items, player.today "
            "}");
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
    useUpTheDay();
    open();
    passMidnight();
    // The sign-in stamps the new day and leaves.
    if (game()->getCurrentFeature() != GetParam()) return;
    expectAsAnew([this] { open(); },
                 "Follow the model's notifications, or mark the feature in Features.cpp.");
}

TEST_P(MidnightTest, APageATapDeeperShowsTheNewDay) {
    // The hub greets with bulletins, and its people talk.
    if (GetParam() == kNavHome || isOpenedAnewEachDay(GetParam())) return;
    open();
    for (const Point button : buttons()) {
        useUpTheDay();
        open();
        const std::vector<std::string> root = words();
        const std::string held = belongings();
        tapAt(button);
        // Not what leads away or is spent.
        if (game()->getCurrentFeature() != GetParam() || words() == root || belongings() != held) continue;

        const WeakRef<Node> screen = game()->getFocusLayer(), popup = game()->getTopPopup();
        const bool hadPopup = popup;
        passMidnight();
        if (!screen || (hadPopup && !popup)) continue;
        auto openAnew = [&] {
            open();
            tapAt(button);
        };
        expectAsAnew(openAnew, format("after a tap at %.0f, %.0f", button.x, button.y));
    }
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

INSTANTIATE_TEST_SUITE_P(Apart, MidnightTest, eachFeature(), nameOfCase);

struct MidnightQuestionTest : ServedGameTest {
    std::string belongings() {
        return onServer(
            "return require('json').encode { player.user.coin, player.user.point, player.items, "
            "#player.equips, player.jws }");
    }
};

TEST_F(MidnightQuestionTest, NothingIsPaidForAPageThatHasGone) {
    logIn(kElderPeak);
    // The factions' bets are open.
    setServerTime(kNoon + 4 * 3600);
    const struct {
        NavigationType feature;
        std::vector<const char*> taps;
    } questions[] = {
        {kNavEquipInherit,
         {"m_pItemBoxUp", "m_pSelectButton", "Confirm", "m_pItemBoxDown", "m_pSelectButton", "Confirm",
          "For jade"}},
        {kNavEquipBurn, {"m_pIcon1", "m_pMenuEquip", "All purple equipment", "Go ahead"}},
        {kNavJiwuEquip, {"icons/jiwu/1301.png", "Level up"}},
        {kNavMall, {"Buy"}},
        {kNavForce, {"m_pHeroBox", "m_pSelect", "Confirm", "m_pBetLeftBtn", "m_pSendBtn"}},
    };
    for (auto& [feature, taps] : questions) {
        SCOPED_TRACE(featureName(feature));
        game()->NavigateTo(feature, true);
        settle();
        for (const char* target : taps) tap(target);
        const std::string held = belongings();
        game()->fetchAnew();
        settle();
        tap("OK");
        EXPECT_EQ(belongings(), held);
    }
}

}  // namespace
