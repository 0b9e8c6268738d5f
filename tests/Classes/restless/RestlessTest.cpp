// A player who taps on everything, on a bad network and at all hours. Nothing may crash or complain in the
// log, and the way back to the hub must always be open. He finds the screens by himself.
//
// The environment may hold RESTLESS_SEED and RESTLESS_MOVES; one seed always takes the same course.
#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <deque>
#include <filesystem>
#include <set>

#include "core/Clock.h"
#include "core/MainThread.h"
#include "core/Random.h"
#include "managers/DataManager.h"
#include "managers/Shortcuts.h"
#include "model/PlatformModel.h"
#include "model/TutorialModel.h"
#include "model/UserModel.h"
#include "network/HttpClient.h"
#include "restless/BadNetwork.h"
#include "restless/Curiosity.h"
#include "scenes/game/Game.h"
#include "scenes/game/home/HomeView.h"
#include "scenes/login/Login.h"
#include "support/JavaMachine.h"
#include "support/ServedGameTest.h"

using namespace eng;

namespace {

constexpr unsigned kMoves = 1000;
constexpr size_t kFewestScreens = 15;
/// After about so many moves he has to find the way back, in at most so many tries.
constexpr unsigned kOuting = 150, kPatience = 400;
constexpr unsigned kMinute = 60, kHour = 3600, kDay = 86400;
constexpr const char* kTexts[] = {
    "Willow",   "plum123",
    "7",        "",
    " ",        "%s%n <b> \"\\",
    "雪山飛狐", "A text that is a good deal longer than any field expects it to be"};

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
    /// An even seed has a short screen.
    RestlessTest()
        : ServedGameTest(Setup{.height = setting("RESTLESS_SEED", 1) % 2 ? 1136 : 960}, kWithTutorial) {}
    ~RestlessTest() override { JavaMachine::setTypedText(nullptr); }

    void play(World world) {
        m_home = world;
        seedRandom(m_seed);
        // Before the first request.
        runOnMainThread(
            [this] { gameServer()->setTransport([this](auto request) { m_network.send(request); }); });
        launch();
        for (unsigned moves = setting("RESTLESS_MOVES", kMoves); findWayBack() && m_move < moves;) roam();
        gameServer()->setTransport([](HttpRequest*) {});
        if (m_move >= kMoves && m_screens.size() < kFewestScreens) ADD_FAILURE() << "he does not get about";
        report();
    }

private:
    // --- his moves ---

    void roam() {
        // The login has little to show, and he is thrown out often.
        for (int left = int(m_dice.below(2 * kOuting)); left >= 0 && !hasFailed();
             left -= shownScene<Login>() ? 8 : 1)
            move();
    }

    void move() {
        ++m_move;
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
        const std::optional<Target> target = m_curiosity.choose(findTargets(), m_network.countSent());
        if (!target) return;
        m_screens.insert(target->screen);
        const bool isButton = target->kind == Target::kButton;
        if (target->kind == Target::kScrollView || m_dice.oneIn(isButton ? 15 : 2))
            return dragFrom(pointIn(target->box), target->name);
        tapAt(isButton ? target->box.center() : pointIn(target->box), target->name);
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
        moveClock(seconds);
        application->onForeground();
        frame(0);
    }

    void linger() {
        const unsigned seconds = m_dice.below(20 * kMinute);
        note(format("looks on for %u s", seconds));
        moveClock(seconds);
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

    // --- time ---

    void moveClock(double seconds) {
        const auto time = deviceTime() + std::chrono::microseconds(int64_t(seconds * 1e6));
        ServerClock::hold(unsigned(std::chrono::floor<std::chrono::seconds>(time).count()));
        holdDeviceTime(time);
    }

    void frame(float seconds) {
        moveClock(seconds);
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

    /// To the hub or, in the tutorial, to its next step, on a sound network. False after any failure.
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
        m_network.setSound(false);
        return !hasFailed();
    }

    /// The back key and, for what does not heed it, taps.
    void stepBack(unsigned tries) {
        ++m_move;
        if (tutorialStep()) return touchSomething();
        if (shownScene<Login>()) {
            // He may have entered an account that does not exist.
            if (tries % 20 == 19) return postToGame("vemora Guest Login");
            if (!isCovered() && logInByTaps()) return;
        }
        if (tries < 8 || tries % 3 > 0) return backKey();
        touchSomething();
    }

    static bool isCovered() {
        const std::vector<Target> targets = findTargets();
        return std::ranges::any_of(targets, [](const Target& target) {
            return as<DPopup>(target.node.get()) || as<DLayerModal>(target.node.get());
        });
    }

    bool logInByTaps() {
        PlatformModel* platform = models()->getPlatformModel();
        for (const char* caption : {"Enter", "Continue", "Play as guest"}) {
            Node* button = stage.find(caption);
            if (!button) continue;
            const Point middle =
                button->nodeToWorldTransform().apply(Rect({}, button->getContentSize())).center();
            if (auto server = platform->getServerInfoById(m_home); server != platform->getCurrentServer())
                platform->setCurrentServer(server);
            wait(0);
            tapAt(middle, caption);
            return true;
        }
        return false;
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
        if (!HasFailure()) return;
        const std::string picture =
            std::filesystem::absolute(format("restless-world-%d-seed-%u.png", int(m_home), m_seed));
        stage.savePicture(picture);
        std::string moves;
        for (const std::string& line : m_diary) moves += line;
        ADD_FAILURE() << "RESTLESS_SEED=" << m_seed << " ends as in " << picture << ", after\n" << moves;
    }

    const unsigned m_seed = setting("RESTLESS_SEED", 1);
    Dice m_dice{m_seed};
    Curiosity m_curiosity{m_dice};
    BadNetwork m_network{~m_seed, servers().address(),
                         [this](const std::string& line) { note("  " + line); }};
    World m_home = kSpringValley;
    unsigned m_move = 0;
    /// The classes of those that he has touched.
    std::set<std::string> m_screens;
    std::deque<std::string> m_diary;
};

struct RestlessNewcomerTest : RestlessTest {};
struct RestlessVeteranTest : RestlessTest {};

TEST_F(RestlessNewcomerTest, BreaksNothingAndIsNeverLockedIn) {
    play(kSpringValley);
}

TEST_F(RestlessVeteranTest, BreaksNothingAndIsNeverLockedIn) {
    play(kElderPeak);
}

}  // namespace
