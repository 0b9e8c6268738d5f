/*
 * Tests two things shown around a battle: the talk that puts a speaker on the left or right, and
 * the loading screen with two figures, a bar and a wait for a tap. Talk lines are loaded from text
 * cells, while the figures come from a parsed battle record unless ids were set beforehand. The
 * loading screen is one shared object, so its fixture has to purge it after each test.
 */
#include "model/battle/BattleModel.h"
#include "scenes/game/common/LoadingLayer.h"
#include "scenes/game/common/gui/StoryTalk.h"
#include "support/FeatureTest.h"

using testing::Contains, testing::Not;

namespace {

struct StoryTalkTest : FeatureTest {
    void say(std::string_view direction, std::string_view speaker, std::string_view words) {
        const std::string_view cells[] = {"1", direction, speaker, words};
        auto line = eng::create<battle::BattleDialogInfo>();
        line->load({cells, std::size(cells)});
        talk->showInfo(line);
        settle();
    }
    Ref<StoryTalk> talk = eng::as<StoryTalk>(readLayout(nullptr, StoryTalk::kLayout));
};

// Direction 1 speaks on the left and 2 on the right with a mirrored figure, which clears the left
// side. Direction 0 is told without a speaker. The unknown 7 is ignored, so the line before it
// stays.
TEST_F(StoryTalkTest, OneSideSpeaksAtATime) {
    show(talk);
    say("1", "101", "Who takes a toll on this road?");
    EXPECT_EQ(talk->getContainerLeft()->getChildrenCount(), 1u);
    say("2", "201", "I do, and today it is [color=ffc9473a]all that you carry[/color].");
    EXPECT_THAT(texts(), Not(Contains("Who takes a toll on this road?")));
    EXPECT_EQ(talk->getContainerLeft()->getChildrenCount(), 0u);
    EXPECT_TRUE(eng::as<Sprite>(talk->getContainerRight()->getChildren().last())->isFlipX());
    say("0", "0", "The willows fall silent.");
    say("7", "101", "Unheard");
    EXPECT_THAT(texts(), Contains("The willows fall silent."));
}

struct Driver : Object, LoadingLayerDelegate {
    // Counts calls, including those that come from the time running out without a tap.
    void loadingLayerTouched(LoadingLayer*) override { ++taps; }
    int taps = 0;
};

struct LoadingLayerTest : FeatureTest {
    LoadingLayerTest() {
        // With no figures chosen, the first force shows 101, whose position 2 comes before 4,
        // while 104 has no position. The second shows 205: the boss goes before the unit at
        // position 1.
        const Json::Value record = parseJson(R"({"forces":[
            {"id":1,"units":[{"id":1,"sid":103,"position":4},{"id":2,"sid":101,"position":2},{"id":3,"sid":104}]},
            {"id":2,"units":[{"id":4,"sid":201,"position":1},{"id":5,"sid":205,"position":5,"is_boss":true}]}]})");
        battles()->parseInfo(record);
        layer->setDelegate(driver.get());
    }
    // Without this, chosen figures or a running wait would reach the next test through the shared
    // layer.
    ~LoadingLayerTest() override { LoadingLayer::purgeLoadingLayer(); }

    bool showsFigure(int id) { return stage.find(eng::format("icons/warrior_%d.png", id)); }

    Ref<LoadingLayer> layer = LoadingLayer::sharedLoadingLayer();
    Ref<Driver> driver = eng::make<Driver>();
};

TEST_F(LoadingLayerTest, ChosenFiguresHoldForOneBattle) {
    layer->setWarriorIds(102, 206);
    show(layer);
    EXPECT_TRUE(showsFigure(102) && showsFigure(206));
    // Taking the layer away uses up the choice, so the next showing falls back on the record.
    layer->removeFromParent();
    show(layer);
    EXPECT_TRUE(showsFigure(101) && showsFigure(205));
    EXPECT_FALSE(showsFigure(102));
}

TEST_F(LoadingLayerTest, TheBarGrowsInWholeTenths) {
    show(layer);
    // The bar's middle is at 320, 472, and a tenth is 20 wide.
    auto reaches = [&](float x) { return stage.pixel(x, 472).g > 150; };
    // Ten tenths of 20 around 320 span 220 to 420. At 0.625 six tenths end at 340, short of 350;
    // rounding up to seven would pass it at 360. At 0.875 eight tenths end at 380.
    for (auto [fraction, reached] :
         {std::pair{0.25f, false}, {0.625f, false}, {0.5f, false}, {0.875f, true}}) {
        layer->setLoadingPercent(fraction);
        stage.step(1);
        EXPECT_TRUE(reaches(240));
        EXPECT_EQ(reaches(350), reached) << fraction;
    }
}

TEST_F(LoadingLayerTest, WaitsForOneTapOrThreeSeconds) {
    show(layer);
    stage.tap(320, 800);
    EXPECT_EQ(driver->taps, 0);
    layer->setMenuEnabled(true);
    stage.tap(320, 800);
    // Four seconds go beyond the wait, so the count of 1 shows that the tap has ended it.
    stage.step(4);
    EXPECT_EQ(driver->taps, 1);
    // Enabling again starts a new wait: nothing at 2.9 seconds, then one call and no more.
    layer->setMenuEnabled(true);
    stage.step(2.9f);
    EXPECT_EQ(driver->taps, 1);
    stage.step(4);
    EXPECT_EQ(driver->taps, 2);
}

}  // namespace
