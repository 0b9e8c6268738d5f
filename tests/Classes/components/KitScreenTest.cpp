/*
 * Shows layouts built from shared pieces on a screen and checks that their buttons answer, that
 * upper layers hold touches back and that lists fit between the bars. KitScreen joins a layout's
 * names to its own methods and records each call as a string. The tests put a screen up with
 * show(), look for nodes by caption and tap them. The page test runs once for each of two screen
 * heights.
 */
#include "scenes/game/common/Screen.h"
#include "support/FeatureTest.h"

using namespace eng;
using testing::ElementsAre;

namespace {

/// The screen that shows the pieces which the sample's layouts are made of.
class KitScreen : public DLayer, public LayoutOwner {
public:
    bool init() override {
        // The layout has to be in place before the next line, which needs m_use to be filled.
        if (!DLayer::init() || !addLayout(this, "ui/ccb/kit_screen")) return false;
        // This button is wired up in code; the others reach their methods through the names in
        // m_callbacks.
        whenTapped(m_use, {this, &KitScreen::onUse});
        return true;
    }
    std::vector<std::string> heard;

private:
    void onUse(Object*) { heard.push_back("use"); }
    void onBack(Object*) { heard.push_back("back"); }
    void onTab(Object* tab) { heard.push_back(format("tab %d", tagOf(tab))); }
    void onButton(Object* button) { heard.push_back(format("button %d", tagOf(button))); }

    Member<DButton> m_use{this, "m_use"};
    Member<Label> m_attack{this, "m_attack"};
    Callbacks m_callbacks{
        this,
        {{"onBack", &KitScreen::onBack}, {"onTab", &KitScreen::onTab}, {"onButton", &KitScreen::onButton}}};
};

struct KitScreenTest : FeatureTest {};

struct KitPagesTest : FeatureTest, testing::WithParamInterface<int> {
    KitPagesTest() : FeatureTest({.height = GetParam()}) {}
};

}  // namespace

TEST_F(KitScreenTest, EveryKindOfButtonAnswers) {
    Ref<KitScreen> screen = eng::create<KitScreen>();
    show(screen);
    // A button without text is found by the name of its picture.
    for (const char* caption : {"Pets", "Use", "Buy", "SN_ui/kit/back.png"}) tap(caption);
    EXPECT_THAT(screen->heard, ElementsAre("tab 2", "use", "button 1", "back"));
}

TEST_F(KitScreenTest, NoTouchReachesWhatLiesBeneathAPageOrAWindow) {
    struct Layers : DLayer {
        void lay(const char* layout) {
            m_upper = eng::create<DLayer>();
            addLayout(m_upper, layout);
            addChild(m_upper);
        }
        void clear() { m_upper->removeFromParent(); }

    private:
        Ref<DLayer> m_upper;
    };
    auto layers = eng::create<Layers>();
    Ref<KitScreen> beneath = eng::create<KitScreen>();
    layers->addChild(beneath);
    show(layers);
    // Taken before anything lies on top, so that later taps hit this very spot and do not depend
    // on a search.
    const Point onUse = stage.find("Use")->nodeToWorldTransform().apply(Point{});
    layers->lay("ui/ccb/activity/getAward");
    stage.tap(onUse.x, onUse.y);
    EXPECT_THAT(beneath->heard, ElementsAre());
    // lay() overwrites m_upper without removing the old layer. Left in place, the full page would
    // also swallow the tap on "Pets" below.
    layers->clear();
    // What lies beside a window that does not dim the rest can still be tapped.
    layers->lay("SN_ui/ccb/sn_beibao/SN_beibao_tankuang_danchou");
    stage.tap(onUse.x, onUse.y);
    EXPECT_THAT(beneath->heard, ElementsAre());
    tap("Pets");
    EXPECT_THAT(beneath->heard, ElementsAre("tab 2"));
}

TEST_P(KitPagesTest, KeepToBothEdgesOfTheScreen) {
    struct Page : DLayer, LayoutOwner {
        bool init(const char* layout) { return DLayer::init() && addLayout(this, layout); }
        using DLayer::init;
        // Not each layout has both nodes, so open() tests the two members before using them.
        Member<Node> m_list{this, "m_list?"};
        Member<ScrollView> m_page{this, "m_page?"};
    };
    struct Row : TableCell, LayoutOwner {
        bool init() override { return TableCell::init() && addLayout(this, "ui/ccb/kit_row"); }
    };
    auto open = [this](const char* layout) {
        auto page = eng::create<Page>([&](Page* view) { return view->init(layout); });
        if (page->m_list) {
            auto rows = [] { return 9; };
            // Nine rows of 136 make 1224, more than the list's full height of 728, so the list has
            // something to scroll.
            addList<Row>(page->m_list, {600, 136}, rows, [](Row*, unsigned) {});
        }
        if (page->m_page) {
            const Size size = page->m_page->getViewSize();
            page->m_page->setViewSize({size.width, size.height - heightShortfall()});
            // Comes after the resize, since the smallest offset depends on the height of the view.
            page->m_page->setContentOffset(page->m_page->minContainerOffset());
        }
        show(page);
        return page;
    };
    auto boxOf = [](const Node* node) {
        // Turns the node's own rectangle, which starts at zero, into screen coordinates, so that
        // boxes from different parents can be compared.
        return node->nodeToWorldTransform().apply(Rect{{}, node->getContentSize()});
    };
    auto list = boxOf(open("ui/ccb/kit_list")->m_list);
    EXPECT_LT(list.maxY(), boxOf(stage.find("All")).minY());
    EXPECT_GT(list.minY(), boxOf(stage.find("Sort")).maxY());
    // The list alone takes up the missing height: with a shortfall of 176 it would be 552 high.
    // One unit is allowed for rounding.
    EXPECT_NEAR(list.size.height, 728 - heightShortfall(), 1);
    open("ui/ccb/kit_detail");
    EXPECT_TRUE(stage.find("Marsh Bow"));
    open("ui/ccb/kit_form");
}

INSTANTIATE_TEST_SUITE_P(, KitPagesTest, testing::Values(960, 1136));
