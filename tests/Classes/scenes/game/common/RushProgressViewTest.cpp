/*
 * Checks a view that lists the results of a rush and tells a delegate when it stops. The fixture
 * hands the view a counting delegate before showing it; the tests then drive it by time, taps and
 * the back key and read the count.
 */
#include "scenes/game/common/RushProgressView.h"

#include "support/FeatureTest.h"

namespace {

struct Sweeper : Object, RushProgressDelegate {
    void stopRush() override { ++stops; }
    int stops = 0;
};

struct RushProgressViewTest : FeatureTest {
    RushProgressViewTest() {
        view->setRushProgressDelegate(sweeper);
        show(view);
    }
    Ref<Sweeper> sweeper = eng::make<Sweeper>();
    Ref<RushProgressView> view = eng::create<RushProgressView>();
};

TEST_F(RushProgressViewTest, ListsEachSweepAndClosesAWhileAfterTheLast) {
    const std::string first = "Sweep 1: [color=ffffd778]Silver x200[/color]", second = "Sweep 2: nothing";
    view->appendRushInfo(first);
    view->appendRushInfo(second);
    view->setProgress(0.4f);
    settle();
    auto heightOf = [&](const std::string& line) { return stage.find(line)->convertToWorldSpace({}).y; };
    ASSERT_TRUE(stage.find(first) && stage.find(second));
    EXPECT_EQ(stage.find("m_pAniContainer")->getChildrenCount(), 2u) << "the layout has a line there";
    EXPECT_NEAR(heightOf(first) - heightOf(second), 45, 1);

    view->rushOver();
    // 2.9 s and then 0.2 s more bracket a closing delay of about 3 s.
    pass(2.9);
    EXPECT_TRUE(view->isOpening());
    pass(0.2);
    EXPECT_FALSE(view->isOpening());
    EXPECT_EQ(sweeper->stops, 1);
}

TEST_F(RushProgressViewTest, ThePlayerCanStopItEarlier) {
    view->rushOver();
    tap("Stop");
    // Four seconds outlast that delay, so a stop reported by both the tap and the delay would make
    // 2.
    pass(4);
    EXPECT_EQ(sweeper->stops, 1);
    view->setBackKeyEnabled(false);
    show(view);
    pressBack();
    EXPECT_EQ(sweeper->stops, 2);
}

}  // namespace
