/*
 * Checks a view that shows one page at a time, chosen by a strip of tabs. The listener records
 * each selection the view reports, and taken() empties the record, so each check sees what came
 * since the last one. Tabs are added before the view joins the running root, and its entry there
 * selects the first tab. The highlighted picture is red, so a single pixel shows which state a tab
 * is drawn in.
 */
#include "components/DTabView.h"

#include <gmock/gmock.h>

#include "common/Pictures.h"
#include "common/Stage.h"
#include "components/DRoot.h"
#include "core/EventCenter.h"
#include "ui/MenuItem.h"

using namespace eng;

namespace {

struct Listener : Object, DTabViewDelegate {
    std::vector<unsigned> selected;
    int sounds = 0;
    void SelectTabAtIndex(DTabView*, unsigned index) override { selected.push_back(index); }
    // Counts just the notifications that carry no object.
    void onSound(Object* object) { sounds += !object; }
    std::vector<unsigned> taken() { return std::exchange(selected, {}); }
};

struct TabViewTest : testing::Test {
    Stage stage;
    DRoot* root = eng::create<DRoot>();
    Ref<Listener> listener = make<Listener>();
    DTabView* view = nullptr;
    std::vector<Ref<Node>> pages;

    void SetUp() override {
        addPicture("tab.png", 180, 60);
        addPicture("tab_h.png", 180, 60, {255, 0, 0, 255});
        stage.add(root);
        view = DTabView::create({20, 100, 600, 800}, 10);
        view->setDelegate(listener);
        EventCenter::shared().add(listener.get(), &Listener::onSound, "play sfx");
    }
    // The pages are kept here as well, so that isShown can ask one that the view has taken down.
    void addTabs(int count) {
        for (int i = 0; i < count; ++i) {
            pages.push_back(eng::create<DLayer>());
            view->addTabWithImage(pages.back(), "tab.png", "tab_h.png", "tab.png");
        }
    }
    /// The middle of a tab, which is 177 x 66.
    void tapTab(int index) { stage.tap(20 + 10 + 177 * (float(index) + 0.5f), 100 + 801 + 30); }
    // A page runs just while it hangs in the running scene.
    bool isShown(int page) const { return pages[size_t(page)]->isRunning(); }
};

using Indices = std::vector<unsigned>;

}  // namespace

TEST_F(TabViewTest, ShowsThePageOfTheTappedTab) {
    addTabs(3);
    root->addChild(view);
    EXPECT_EQ(listener->taken(), Indices{0});
    EXPECT_EQ(view->getTabSize(), (Size{177, 66}));
    // Three tabs of 177 make 531.
    EXPECT_EQ(view->getTabMenuScrollView()->getViewSize(), (Size{531, 66}));
    EXPECT_TRUE(isShown(0));
    // This point lies in tab 0, which spans 30 to 207 across and 901 to 967 upwards.
    EXPECT_EQ(stage.pixel(40, 940), (Color4{255, 0, 0, 255}));

    tapTab(2);
    EXPECT_EQ(listener->taken(), Indices{2});
    EXPECT_EQ(listener->sounds, 1);
    EXPECT_TRUE(isShown(2) && !isShown(0));
    EXPECT_EQ(stage.pixel(40, 940), (Color4{255, 255, 255, 255}));
    // Neither the tab that is selected already nor a disabled one reports or sounds.
    tapTab(2);
    view->setTabEnable(false, 1);
    tapTab(1);
    EXPECT_EQ(listener->taken(), Indices{});
    EXPECT_EQ(listener->sounds, 1);
    // A selection by call is reported like a tap.
    view->selectedTab(0);
    EXPECT_EQ(listener->taken(), Indices{0});

    // Coming back on the stage selects and reports again, though the tab is the same.
    root->removeChild(view);
    root->addChild(view);
    EXPECT_EQ(listener->taken(), Indices{0});
}

TEST_F(TabViewTest, WithoutTabsItSelectsNothing) {
    root->addChild(view);
    EXPECT_EQ(listener->taken(), Indices{});
}

TEST_F(TabViewTest, AlignsTheStrip) {
    addTabs(2);
    root->addChild(view);
    EXPECT_EQ(view->getTabMenuScrollView()->getPosition(), (Point{10, 801}));
    view->setTopMenuisLeftAlignment(false);
    // On the right the strip ends 10 before the view's edge; two tabs are 354 wide, which gives
    // 236.
    EXPECT_EQ(view->getTabMenuScrollView()->getPositionX(), 600 - 354 - 10);

    auto below = DTabView::create({0, 0, 600, 800}, 10, true);
    EXPECT_EQ(below->getTabMenuScrollView()->getPosition(), (Point{10, 0}));
}
