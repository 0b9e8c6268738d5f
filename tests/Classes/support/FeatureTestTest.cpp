/*
 * Tests the FeatureTest fixture itself: complaints in the log, the standing server clock, what
 * counts as visible, and input by name. Where the fixture is meant to fail a test,
 * EXPECT_NONFATAL_FAILURE catches that failure, and passes when the statement raises exactly one
 * whose message holds the given text.
 */
#include <gtest/gtest-spi.h>

#include "components/DMessageBox.h"
#include "components/gui/DEditBox.h"
#include "core/Random.h"
#include "graphics/Label.h"
#include "managers/GameManager.h"
#include "network/HttpClient.h"
#include "network/HttpHandler.h"
#include "scenes/game/Game.h"
#include "support/FeatureTest.h"
#include "ui/ScrollView.h"
#include "utils/Lang.h"

using namespace eng;
using namespace testing;

namespace {

struct FeatureTestTest : FeatureTest {
    Label* addLabel(Node* parent, const char* text, Point place) {
        auto label = Label::create(text, "Arial", 20);
        label->setPosition(place);
        parent->addChild(label);
        return label;
    }
};

struct TallLoginTest : FeatureTest {
    TallLoginTest() : FeatureTest({.height = 1386, .inGame = false}) {}
};

}  // namespace

TEST_F(FeatureTestTest, ComplaintsInTheLogFailTheTest) {
    EXPECT_NONFATAL_FAILURE(Sprite::create("ui/none.png"), "no picture ui/none.png");
    EXPECT_NONFATAL_FAILURE(Lang::getLocalString("NoSuchKey"), "NoSuchKey");
    // This runs outside the macros, so a failure raised by the printed line would fail the test.
    run("print('a catcher comes and goes')");
    EXPECT_NONFATAL_FAILURE(logError("broken"), "broken");
    // The expectation has to come before the picture is asked for; the complaint then counts as
    // wanted and raises no failure.
    expectError("ui/other");
    Sprite::create("ui/other.png");
}

TEST_F(FeatureTestTest, TheClockStandsUntilItIsMoved) {
    settle();
    EXPECT_EQ(GameManager::sharedGameManager()->getServerTime(), kNoon);
    pass(3600);
    EXPECT_EQ(GameManager::sharedGameManager()->getServerTime(), kNoon + 3600);
    // Sent after the clock has moved, so its answer must bear kNoon + 3600 and not the time of the
    // start.
    gameServer()->getItems();
    settle();
    EXPECT_EQ(gameServer()->getHttpHandler()->getLastResponseTime(), kNoon + 3600);
}

TEST_F(FeatureTestTest, SeesOnlyWhatAPlayerSees) {
    auto screen = Node::create();
    auto list = ScrollView::create({200, 100});
    screen->addChild(list);
    // The list is 200 by 100: a label at height 50 lies within it, while one at height 150 is cut
    // off.
    addLabel(list->getContainer(), "inside", {100, 50});
    addLabel(list->getContainer(), "scrolled away", {100, 150});
    addLabel(screen, "off the screen", {900, 500});
    addLabel(screen, "transparent", {300, 500})->setOpacity(0);
    show(screen);
    EXPECT_THAT(texts(), AllOf(Contains("inside"),
                               Not(Contains(AnyOf("scrolled away", "off the screen", "transparent")))));
    EXPECT_NONFATAL_FAILURE(tap("scrolled away"), "among");
}

TEST_F(FeatureTestTest, TypesTapsByNameAndGoesBack) {
    struct Screen : Layer {
        void keyBackClicked() override { ++backs; }
        int backs = 0;
    };
    auto screen = create<Screen>();
    screen->setKeypadEnabled(true);
    auto field = DEditBox::create({300, 60}, NineSliceSprite::create("SN_ui/all/all_jinjiejiantou_di.png"));
    field->setPosition({320, 500});
    field->setPlaceHolder("Name");
    screen->addChild(field);
    show(screen);
    // The emoji takes four bytes in UTF-8, so this also shows that typed text is not cut or
    // mangled on its way into the field.
    type("Name", "Ann 😀");
    EXPECT_EQ(field->getText(), "Ann 😀");

    // The box must be gone before the back press below, which is expected to reach the screen
    // itself, once.
    DMessageBox::showMessageBox("Sure?", nullptr);
    settle();
    tap("m_pOK");
    EXPECT_THAT(texts(), AllOf(Contains("Ann 😀"), Not(Contains("Sure?"))));
    pressBack();
    EXPECT_EQ(screen->backs, 1);
}

TEST_F(TallLoginTest, StartsAsThePlayerDoes) {
    launch();
    // The height comes from the fixture's constructor, and because that also passes inGame as
    // false, no game runs until enterGame().
    EXPECT_EQ(Director::shared().getWinSize().height, 1386);
    EXPECT_FALSE(Game::sharedGame()->isRunning());
    enterGame();
    EXPECT_TRUE(Game::sharedGame()->isRunning());
}
