// A player who taps on everything, on a bad network and at all hours. Nothing may crash or complain in the
// log, and the way back to the hub must always be open. He finds the screens by himself, and each feature
// that the hub leads to has an outing of its own.
//
// The environment may hold RESTLESS_SEED and RESTLESS_MOVES; one seed always takes the same course. Into the
// folder RESTLESS_LAYOUTS each outing writes the layouts that it has loaded.
#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <deque>
#include <filesystem>
#include <fstream>
#include <functional>
#include <map>
#include <set>

#include "common/JavaMachine.h"
#include "core/MainThread.h"
#include "core/Random.h"
#include "graphics/Sprite.h"
#include "layout/LayoutReader.h"
#include "managers/DataManager.h"
#include "managers/Shortcuts.h"
#include "model/platform/PlatformModel.h"
#include "model/tutorial/TutorialModel.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"
#include "restless/BadNetwork.h"
#include "restless/Curiosity.h"
#include "scenes/game/Game.h"
#include "scenes/game/home/HomeView.h"
#include "scenes/login/Login.h"
#include "support/EachFeature.h"
#include "support/ServedGameTest.h"

using namespace eng;
using namespace navigation;

namespace {

constexpr unsigned kNewcomersMoves = 2500, kVeteransMoves = 200;
/// After about so many moves he has to find the way back, in at most so many tries.
constexpr unsigned kOuting = 150, kPatience = 400;
/// What is left of an outing goes so much faster where he has little to do.
constexpr int kAstray = 8;
/// Most buttons of the hub stand there at once, others in a menu. Their tags are the ids of features, but for
/// those small ones that number a menu's entries. A button on another feature's screen may have such a tag
/// too.
constexpr size_t kLongestWay = 2;
constexpr int kLastMenuTag = 10;
/// Each seed has one of these screens.
constexpr int kHeights[] = {960, 1136, 1386};
constexpr unsigned kMinute = 60, kHour = 3600, kDay = 86400;
constexpr const char* kTexts[] = {
    "Willow",   "plum123",
    "7",        "",
    " ",        "%s%n <b> \"\\",
    "雪山飛狐", "A text that is a good deal longer than any field expects it to be"};

/// Captions or pictures of buttons.
using Looks = std::vector<std::string_view>;
constexpr const char *kAdventure = "SN_ui/home/img_1_n.png", *kMaps = "SN_ui/nav/icon_103.png",
                     *kWheel = "SN_ui/map/knob_none.png";
const Looks kCampaign{kAdventure, kMaps, kWheel, "Sweep", "Explore", "Fight!", "Skip", "Continue"};

unsigned setting(const char* name, unsigned usual) {
    const char* value = std::getenv(name);
    return value ? unsigned(std::atol(value)) : usual;
}

template <class Layer>
Layer* shownScene() {
    return as<Layer>(Director::shared().getRunningScene()->getChildren().last());
}

class RestlessTest : public ServedGameTest {
protected:
    RestlessTest()
        : ServedGameTest(Setup{.height = kHeights[setting("RESTLESS_SEED", 1) % 3]}, kWithTutorial) {}
    ~RestlessTest() override { JavaMachine::setTypedText(nullptr); }

    /// Spends most of his time in that feature. He goes on, for at most ten times as many moves, until
    /// he has also been on the screens that lie deepest.
    void play(World world, unsigned usualMoves, const std::set<std::string>& deepest = {},
              NavigationType feature = kNavHome) {
        m_home = world;
        m_feature = feature;
        seedRandom(m_seed);
        // Before the first request.
        runOnMainThread(
            [this] { gameServer()->setTransport([this](auto request) { m_network.send(request); }); });
        watchLayoutFiles([this](std::string_view file) { m_layouts.emplace(file); });
        launch();
        const bool isOffered = !findWayBack() || findFeature();
        if (isOffered) wander(setting("RESTLESS_MOVES", usualMoves), usualMoves, deepest);
        gameServer()->setTransport([](HttpRequest*) {});
        watchLayoutFiles(nullptr);
        report();
        if (!isOffered) GTEST_SKIP() << "the sample's hub has no button for this feature yet";
    }

private:
    /// Taps that follow each other on the hub.
    using Way = std::vector<Point>;

    // --- his moves ---

    void wander(unsigned moves, unsigned usualMoves, const std::set<std::string>& deepest) {
        const unsigned start = m_move;
        while (findWayBack()) {
            const bool hasBeenDeep = std::ranges::includes(m_screens, deepest);
            if (m_move - start >= (hasBeenDeep ? moves : 10 * moves)) break;
            m_isKeen = !m_dice.oneIn(hasBeenDeep ? 2 : 6);
            follow(m_way);
            roam();
        }
        if (moves >= usualMoves && !HasFailure()) EXPECT_THAT(m_screens, testing::IsSupersetOf(deepest));
    }

    void roam() {
        m_network.setSound(false);
        // Those that not even the cache has any more.
        std::erase_if(m_pictures, [](const auto& kept) { return kept.second->retainCount() == 1; });
        for (int left = int(m_dice.below(2 * kOuting)); left >= 0 && !hasFailed();
             left -= isAstray() ? kAstray : 1)
            move();
    }

    /// The login has little to show, and he is thrown out often. With a feature of his own, he soon goes back
    /// to it from any other.
    bool isAstray() const {
        return shownScene<Login>() || (!m_way.empty() && game()->getCurrentFeature() != m_feature);
    }

    void move() {
        ++m_move;
        keepLargePictures(Director::shared().getRunningScene());
        const unsigned throwOf100 = m_dice.below(100);
        if (throwOf100 < 92)
            touchSomething();
        else if (throwOf100 < 95)
            tapAt(pointIn({{}, Director::shared().getWinSize()}), "the screen");
        else if (throwOf100 < 97)
            backKey();
        else if (throwOf100 < 99)
            leaveForAWhile();
        else
            linger();
        // Mostly he sees what comes of it, sometimes he is quicker than the game.
        if (!m_dice.oneIn(5)) wait(m_dice.between(0.05f, 0.5f));
    }

    void touchSomething() {
        const std::vector<Target> targets = findTargets();
        if (!m_way.empty() && !m_dice.oneIn(4) && showsHub(targets)) return follow(m_way);
        if (m_isKeen && !m_dice.oneIn(3) && tapOneOf(kCampaign, targets)) return;
        if (m_dice.oneIn(5) && tapAnyButton(targets)) return;
        if (const std::optional<Target> target = m_curiosity.choose(targets, m_network.countSent()))
            touch(*target);
    }

    void touch(const Target& target) {
        m_screens.insert(target.screen);
        const bool isButton = target.kind == Target::kButton;
        if (target.kind == Target::kScrollView || m_dice.oneIn(isButton ? 15 : 2))
            return dragFrom(pointIn(target.box), target.name);
        tapAt(isButton && !m_dice.oneIn(4) ? target.box.center() : pointIn(target.box), target.name);
    }

    /// False when there is none.
    bool touchOneThat(const auto& fits, std::vector<Target> targets) {
        std::erase_if(targets, std::not_fn(fits));
        if (!targets.empty()) touch(m_dice.pick(targets));
        return !targets.empty();
    }

    bool tapAnyButton(const std::vector<Target>& targets) {
        return touchOneThat([](const Target& target) { return target.kind == Target::kButton; }, targets);
    }

    bool tapOneOf(const Looks& looks, const std::vector<Target>& targets) {
        auto fits = [&](const Target& target) {
            return std::ranges::any_of(looks, [&](std::string_view look) { return target.shows(look); });
        };
        return touchOneThat(fits, targets);
    }

    void tapAt(Point place, const std::string& what) {
        note(format("taps %s at %.0f,%.0f", what.c_str(), place.x, place.y));
        JavaMachine::setTypedText(m_dice.pick(kTexts));
        finger(&TouchDispatcher::touchBegan, place);
        if (m_dice.oneIn(4)) frame(0.1f);
        finger(&TouchDispatcher::touchEnded, place);
        frame(0.02f);
    }

    void dragFrom(Point start, const std::string& what) {
        const float length = m_dice.between(-500, 500), drift = m_dice.between(-30, 30);
        const Point way = m_dice.oneIn(2) ? Point{length, drift} : Point{drift, length};
        note(format("drags %s from %.0f,%.0f by %.0f,%.0f", what.c_str(), start.x, start.y, way.x, way.y));
        finger(&TouchDispatcher::touchBegan, start);
        for (float part : {0.3f, 1.f}) {
            finger(&TouchDispatcher::touchMoved, start + way * part);
            frame(0.1f);
        }
        finger(m_dice.oneIn(10) ? &TouchDispatcher::touchCancelled : &TouchDispatcher::touchEnded,
               start + way);
        frame(0.02f);
    }

    void backKey() {
        note("presses the back key");
        Director::shared().getKeyDispatcher().backClicked();
        frame(0.02f);
    }

    void leaveForAWhile() {
        const unsigned untilMidnight = kDay - ServerClock::now() % kDay;
        const unsigned absences[] = {1,    20,      5 * kMinute, 40 * kMinute, 3 * kHour, untilMidnight - 1,
                                     kDay, 8 * kDay};
        const unsigned seconds = m_dice.pick(absences);
        note(format("is in the background for %u s", seconds));
        auto application = Ref<AppDelegate>::adopt(new AppDelegate);
        application->onBackground();
        ServerClock::advance(seconds);
        application->onForeground();
        frame(0);
    }

    void linger() {
        const unsigned seconds = m_dice.below(20 * kMinute);
        note(format("looks on for %u s", seconds));
        ServerClock::advance(seconds);
        for (int i = 0; i < 5; ++i) frame(1);
    }

    Point pointIn(const Rect& box) {
        const float x = m_dice.between(box.minX(), box.maxX());
        return {x, m_dice.between(box.minY(), box.maxY())};
    }

    static void finger(void (TouchDispatcher::*event)(int, Point), Point place) {
        Director& director = Director::shared();
        (director.getTouchDispatcher().*event)(0, director.getView().worldToWindow(place));
    }

    /// The game drops unused pictures at each change of screen; reading the large ones again and again would
    /// take half of the test's time.
    void keepLargePictures(Node* node) {
        constexpr size_t kLarge = 200'000;
        auto sprite = as<Sprite>(node);
        Texture* picture = sprite ? sprite->getTexture() : nullptr;
        if (picture && picture->getByteCount() > kLarge) m_pictures.emplace(picture, picture);
        for (Node* child : node->getChildren()) keepLargePictures(child);
    }

    // --- time ---

    void frame(float seconds) {
        ServerClock::advance(seconds);
        m_network.work();
        JavaMachine::runEvents();
        stage.frame(seconds);
    }

    /// For the answers, and then that long.
    void wait(float seconds) {
        for (int i = 0; i < 20 && !m_network.isIdle(); ++i) frame(0.02f);
        frame(seconds);
    }

    // --- the way back ---

    /// To the hub or, in the tutorial, to its next step, on a network that is sound from now on. False after
    /// any failure.
    bool findWayBack() {
        note("looks for the way back");
        m_network.setSound(true);
        const auto step = tutorialStep();
        for (unsigned tries = 0; !hasFailed(); ++tries) {
            wait(0.5f);
            if (step && tutorialStep() > step) break;
            if (isOnHub()) break;
            if (tries == kPatience) ADD_FAILURE() << "no way back from " << testing::PrintToString(texts());
            stepBack(tries);
        }
        return !hasFailed();
    }

    /// The back key and, for what does not heed it, taps. Not by curiosity: it has long tired of the ways
    /// out.
    void stepBack(unsigned tries) {
        ++m_move;
        const bool isAtLogin = shownScene<Login>();
        if (isAtLogin && logInByTaps()) return;
        const bool keyLeadsBack = !isAtLogin && !tutorialStep();
        if (keyLeadsBack ? tries < 8 || !m_dice.oneIn(3) : m_dice.oneIn(10)) return backKey();
        const std::vector<Target> targets = findTargets();
        if (m_dice.oneIn(5) || !tapAnyButton(targets))
            touchOneThat([](const Target&) { return true; }, targets);
    }

    bool logInByTaps() {
        const std::vector<Target> targets = findTargets();
        const bool isAtHome =
            platformModel()->getCurrentServer() == platformModel()->getServerInfoById(m_home);
        const char* home = m_home == kSpringValley ? "Spring Valley" : "Elder Peak";
        return (isAtHome ? tapOneOf({"Enter"}, targets) : tapOneOf({home, "Change ›"}, targets)) ||
               tapOneOf({"Continue", "Play as guest"}, targets);
    }

    /// The last finished step, while the tutorial leads him.
    static std::optional<unsigned> tutorialStep() {
        if (!shownScene<Game>() || !models()->getTutorialModel()->getIsRunning()) return {};
        return models()->getTutorialModel()->getLastStepId();
    }

    /// Nothing may cover it, seen or unseen: one of its buttons must go down under the finger.
    static bool isOnHub() {
        Game* scene = shownScene<Game>();
        if (!scene || !as<HomeView>(scene->getFocusLayer()) || !models()->getUserModel()->getLogin())
            return false;
        return std::ranges::any_of(findTargets(), [](const Target& target) {
            auto button = as<MenuItem>(target.node.get());
            if (!button || !target.isOnHub() || button->isSelected()) return false;
            finger(&TouchDispatcher::touchBegan, target.box.center());
            const bool isDown = button->isSelected();
            finger(&TouchDispatcher::touchCancelled, target.box.center());
            return isDown;
        });
    }

    // --- the way to a feature ---

    /// Starts on the hub and tries its buttons, and those that they bring out. False when none leads there.
    bool findFeature() {
        if (m_feature == kNavHome) return true;
        std::deque<Way> ways{{}};
        // The rings of two groups may have buttons in one place.
        std::set<std::tuple<int, int, int>> known;
        while (!ways.empty() && findWayBack()) {
            m_way = ways.front();
            ways.pop_front();
            follow(m_way);
            if (game()->getCurrentFeature() == m_feature) return true;
            const std::vector<Target> targets = findTargets();
            const bool isHub = showsHub(targets);
            for (const Target& target : targets) {
                const Point place = target.box.center();
                const int tag = target.node->getTag();
                if (target.kind != Target::kButton || !known.emplace(int(place.x), int(place.y), tag).second)
                    continue;
                Way way = m_way;
                way.push_back(place);
                if (tag == m_feature)
                    ways.push_front(way);
                else if (isHub && tag <= kLastMenuTag && way.size() <= kLongestWay)
                    ways.push_back(way);
            }
            // Shuts what he has opened.
            if (isHub && !m_way.empty()) follow({m_way.back()});
        }
        return HasFailure();
    }

    void follow(const Way& way) {
        for (Point place : way) {
            tapAt(place, "his way");
            wait(0.5f);
        }
    }

    static bool showsHub(const std::vector<Target>& targets) {
        return std::ranges::any_of(targets, &Target::isOnHub);
    }

    // --- what he tells ---

    bool hasFailed() {
        for (const std::string& complaint : servers().rules().takeComplaints())
            ADD_FAILURE() << "server: " << complaint;
        return HasFailure();
    }

    /// Written at once as well, for a crash leaves no time.
    void note(const std::string& what) {
        constexpr size_t kRemembered = 30;
        const std::string line = format("seed %u, move %u: %s\n", m_seed, m_move, what.c_str());
        std::fputs(line.c_str(), stderr);
        m_diary.push_back(line);
        if (m_diary.size() > kRemembered) m_diary.pop_front();
    }

    void report() {
        std::string screens;
        for (const std::string& screen : m_screens) screens += " " + screen;
        std::printf("%u moves on %zu screens:%s\n", m_move, m_screens.size(), screens.c_str());
        writeLayouts();
        if (!HasFailure()) return;
        const std::string picture =
            std::filesystem::absolute(format("restless-world-%d-seed-%u.png", int(m_home), m_seed));
        stage.savePicture(picture);
        std::string moves;
        for (const std::string& line : m_diary) moves += line;
        ADD_FAILURE() << "RESTLESS_SEED=" << m_seed << " ends as in " << picture << ", after\n" << moves;
    }

    void writeLayouts() const {
        const char* folder = std::getenv("RESTLESS_LAYOUTS");
        if (!folder) return;
        auto test = testing::UnitTest::GetInstance()->current_test_info();
        std::string name = format("%s.%s", test->test_suite_name(), test->name());
        std::ranges::replace(name, '/', '.');
        std::ofstream file(std::filesystem::path(folder) / name);
        for (const std::string& layout : m_layouts) file << layout << "\n";
    }

    const unsigned m_seed = setting("RESTLESS_SEED", 1);
    Dice m_dice{m_seed};
    Curiosity m_curiosity{m_dice};
    BadNetwork m_network{~m_seed, servers().address(), ledger(),
                         [this](const std::string& line) { note("  " + line); }};
    World m_home = kSpringValley;
    /// From the hub to his feature.
    Way m_way;
    NavigationType m_feature = kNavHome;
    unsigned m_move = 0;
    /// On some outings he mostly follows the campaign, which curiosity alone would soon leave.
    bool m_isKeen = false;
    std::map<Texture*, Ref<Texture>> m_pictures;
    /// The classes of those that he has touched.
    std::set<std::string> m_screens;
    std::set<std::string> m_layouts;
    std::deque<std::string> m_diary;
};

struct RestlessNewcomerTest : RestlessTest {};
struct RestlessVeteranTest : RestlessTest, testing::WithParamInterface<NavigationType> {};

TEST_F(RestlessNewcomerTest, BreaksNothingAndIsNeverLockedIn) {
    play(kSpringValley, kNewcomersMoves, {"BattleView", "WonderDrop"});
}

TEST_P(RestlessVeteranTest, BreaksNothingAndIsNeverLockedIn) {
    std::set<std::string> deepest;
    if (GetParam() == kNavPve) deepest = {"BattleView", "WonderDrop"};
    play(kElderPeak, kVeteransMoves, deepest, GetParam());
}

INSTANTIATE_TEST_SUITE_P(Apart, RestlessVeteranTest, eachFeature(), nameOfCase);

}  // namespace
