/*
 * Drives a slide view with a strip of tabs above its content, by swipes, by taps on tabs and by
 * calls, and checks that the selected index, the content and the strip agree. Slides are 600 wide,
 * so slide n rests at the offset -600 * n. The fixture keeps the id of each added slide, because
 * ids stay valid while indices shift when other slides go.
 */
#include "components/DSlideView.h"

#include <gmock/gmock.h>

#include "common/LogCatcher.h"
#include "common/Pictures.h"
#include "common/Stage.h"
#include "components/DRoot.h"
#include "core/EventCenter.h"
#include "core/Values.h"

using namespace eng;

namespace {

struct SlideViewTest : testing::Test {
    Stage stage;
    DRoot* root = eng::create<DRoot>();
    DSlideView* view = DSlideView::create({0, 800, 200, 100}, {0, 0, 600, 700});
    std::vector<int> ids;

    void SetUp() override {
        addPicture("tab.png", 200, 100);
        stage.add(root);
        root->addChild(view);
    }
    void addSlides(int count) {
        for (int i = 0; i < count; ++i)
            ids.push_back(view->addSlideWithTab(Node::create(), "tab.png", "tab.png", "tab.png"));
    }
    // Swipes sideways and gives the view 0.3 seconds to settle before it compares the content with
    // the index. The default height lies in the content; a y of 850 lies on the tabs.
    int selectedAfterSwipe(float distance, float y = 300) {
        stage.drag({300, y}, {300 + distance, y}, 0.05f);
        stage.step(0.3f);
        EXPECT_EQ(view->getContentView()->getContentOffset().x, -600.f * float(view->getSelectedSlideIdx()));
        return view->getSelectedSlideIdx();
    }
    float stripOffset() const { return view->getTabView()->getContentOffset().x; }
};

struct Sounds : Object {
    std::string last;
    // Expects a String with the event; a null object would crash here.
    void onSound(Object* object) { last = as<String>(object)->get(); }
};

}  // namespace

TEST_F(SlideViewTest, SwipesAndTabsChangeTheSlide) {
    addSlides(5);
    // The outcome must not depend on the frame rate. The last round leaves 60 frames a second for
    // the rest of the test.
    for (float frames : {20, 120, 60}) {
        stage.setFrameTime(1 / frames);
        view->selectedTab(0, false);
        // A swipe has to exceed a fifth of the width, 600 / 5 = 120, to turn the slide.
        EXPECT_EQ(selectedAfterSwipe(-120), 0);
        EXPECT_EQ(selectedAfterSwipe(-121), 1);
        EXPECT_EQ(selectedAfterSwipe(-250), 2);
    }
    EXPECT_EQ(selectedAfterSwipe(300, 850), 2);
    // 150 sideways would be enough, but the finger goes 400 upwards, so this is no swipe.
    stage.drag({300, 100}, {150, 500}, 0.1f);
    stage.step(1);
    EXPECT_EQ(view->getSelectedSlideIdx(), 2);
    EXPECT_EQ(stripOffset(), 0);
    // An index past the end selects the last slide. Five tabs of 200 make 1000, so the strip stops
    // at 600 - 1000 = -400.
    view->selectedTab(9, false);
    EXPECT_EQ(view->getSelectedSlideIdx(), 4);
    EXPECT_EQ(stripOffset(), -400);
    EXPECT_EQ(selectedAfterSwipe(-300), 4);

    auto sounds = Ref<Sounds>(make<Sounds>());
    EventCenter::shared().add(sounds.get(), &Sounds::onSound, "play sfx");
    // With the strip at -400 this is 900 in the strip, tab 4, which is selected already and makes
    // no sound. The tap at 100 is at 500, tab 2.
    stage.tap(500, 850);
    EXPECT_EQ(sounds->last, "");
    stage.tap(100, 850);
    EXPECT_EQ(view->getSelectedSlideIdx(), 2);
    EXPECT_EQ(sounds->last, "tip_button");
    view->selectedTab(0, false);
    EXPECT_EQ(stripOffset(), 0);
    view->selectedTabById(uint16_t(ids[3]), false);
    EXPECT_EQ(view->getSelectedSlideIdx(), 3);
}

TEST_F(SlideViewTest, IdsSurviveTheRemovalOfOthers) {
    addSlides(3);
    EXPECT_EQ(ids[2], ids[0] + 2);
    view->selectedTab(2, false);
    // The argument is an id, not a position. The selected slide stays selected and moves from
    // index 2 to 1.
    view->removeSlideByIdx(uint16_t(ids[0]));
    EXPECT_EQ(view->getSelectedSlideIdx(), 1);
    EXPECT_EQ(view->getSlideCount(), 2);
    // The selected slide itself goes, so the one before it takes over.
    view->removeSlideByIdx(uint16_t(ids[2]));
    EXPECT_EQ(view->getSelectedSlideIdx(), 0);
    // This id is gone already, so nothing is removed.
    view->removeSlideByIdx(uint16_t(ids[0]));
    EXPECT_EQ(view->getSlideCount(), 1);
    view->removeSlideByIdx(uint16_t(ids[1]));
    EXPECT_EQ(view->getSlideCount(), 0);
    EXPECT_EQ(view->getSelectedSlideIdx(), 0);
    LogCatcher log;
    view->addSlideWithTabView(nullptr, nullptr);
    EXPECT_THAT(log.take(), testing::Contains(testing::HasSubstr("slide can't be null")));
}

TEST_F(SlideViewTest, SwitchedOffItStaysWhereItIs) {
    addSlides(3);
    view->setTouchMovedEnabled(false);
    EXPECT_EQ(selectedAfterSwipe(-300), 0);
    // This is the middle of tab 1. Taps and calls are ignored as well as swipes.
    stage.tap(300, 850);
    view->selectedTab(1, false);
    EXPECT_EQ(view->getSelectedSlideIdx(), 0);
}
