/*
 * Builds one scene from a layout and from code, then taps, drags and steps it to see how the
 * widgets behave together. Reading the layout with the scene as owner fills the named members, and
 * the two fill methods then put further widgets into the named places, so reading has to come
 * first. Sounds, clicks and ended animations collect in one list of strings, while state() takes a
 * snapshot of what a finger can move. The tests tap fixed screen positions and compare that list,
 * the snapshots or single pixels.
 */
#include <gmock/gmock.h>

#include "common/JavaMachine.h"
#include "common/LogCatcher.h"
#include "common/SampleResources.h"
#include "common/Stage.h"
#include "components/DButton.h"
#include "components/DCCBReader.h"
#include "components/DMarqueeView.h"
#include "components/DNumberBandit.h"
#include "components/DOneArmBandit.h"
#include "components/DPageDot.h"
#include "components/DPageView.h"
#include "components/DProgressBar.h"
#include "components/DRoot.h"
#include "components/DScrollBar.h"
#include "components/DSlideView.h"
#include "components/DSwitchButton.h"
#include "components/DTabView.h"
#include "components/DTipsComponets.h"
#include "components/SNWheelView.h"
#include "components/gui/DEditBox.h"
#include "components/gui/UIAnimate.h"
#include "core/EventCenter.h"
#include "graphics/ShaderCache.h"
#include "utils/UIUtil.h"

using namespace eng;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

constexpr Size kRow{180, 45}, kPage{180, 180}, kSlide{180, 135}, kTabPage{350, 135};
// Wheels are made for the whole width of a screen.
constexpr Size kWheel{520, 430}, kWheelRow{300, 130};

NineSliceSprite* panel() {
    return NineSliceSprite::create("SN_ui/common/panel.png");
}

/// A panel with a text in its middle.
Node* sign(std::string_view text, Size size) {
    Node* node = Node::create();
    node->setContentSize(size);
    // The panel is added before the label, so the text is drawn on top of it. The text is half as
    // high as the sign but at most 36: a row of 45 gets 22.5, a page of 180 gets 36.
    for (Node* part : {(Node*)panel(), (Node*)Label::create(text, "", std::min(size.height / 2, 36.f))}) {
        // Only the panel is stretched; the label keeps the size of its text.
        if (as<NineSliceSprite>(part)) part->setContentSize(size);
        part->setPosition(size.width / 2, size.height / 2);
        node->addChild(part);
    }
    return node;
}

/// Numbered rows and pages.
class Numbers : public Object, public TableViewDataSource, public DPageViewDataSource {
public:
    unsigned numberOfCellsInTableView(TableView*) override { return 12; }
    Size tableCellSizeForIndex(TableView* table, unsigned) override {
        // The wheel asks through the same interface as the plain list, so its type is checked to
        // give it the larger rows.
        return as<SNWheelView>(table) ? kWheelRow : kRow;
    }
    TableCell* tableCellAtIndex(TableView* table, unsigned index) override {
        // A fresh cell is made for each request, so no old text has to be cleared.
        TableCell* cell = TableCell::create();
        cell->addChild(sign("Row " + std::to_string(index + 1), tableCellSizeForIndex(table, index)));
        return cell;
    }

    unsigned numberOfCellsInTableView(DPageView*) override { return unsigned(m_pages.size()); }
    Size cellSizeForTable(DPageView*) override { return kPage; }
    Node* cellAtIndex(DPageView*, unsigned index) override { return m_pages.at(index); }

private:
    // The references keep the pages alive while no view holds them. cellAtIndex hands out these
    // same nodes each time, and an index past the third makes at() throw.
    std::vector<Ref<Node>> m_pages{sign("Page 1", kPage), sign("Page 2", kPage), sign("Page 3", kPage)};
};

/// A scene with every widget: those that its layout places, and those that code puts into it.
class Gallery : public DRoot,
                public LayoutOwner,
                public UIAnimateDelegate,
                public DTabViewDelegate,
                public ScrollViewDelegate {
public:
    bool init() override {
        if (!DRoot::init()) return false;
        // Registered before the layout is read; the destructor takes the registration back, since
        // the event centre outlives a single gallery.
        EventCenter::shared().add(this, &Gallery::onSound, "play sfx");
        Node* root = make<DCCBReader>(standardLoaders())->readNodeGraphFromFile("ui/ccb/gallery", this);
        // Without the layout the places stay unset, and the fill methods would have nothing to add
        // to. Failing here makes the fixture's ASSERT_TRUE stop the test.
        if (!root) return false;
        addChild(root);
        fillSmallPlaces();
        fillScrollingPlaces();
        return true;
    }
    ~Gallery() override { EventCenter::shared().removeAll(this); }
    void animationComplete(UIAnimate* animate) override {
        heard.push_back(animate->getAnimateName() + " ended");
    }
    void SelectTabAtIndex(DTabView*, unsigned index) override { selectedTab = index; }
    void scrollViewDidScroll(ScrollView*) override { m_dots->setCurrentPage(pages->getCurrentPage()); }

    /// What a finger can change.
    std::map<std::string, float> state() const {
        return {{"scroll view", m_scroll->getContentOffset().y},
                {"switch", float(switchButton->isOn())},
                {"list", list->getContentOffset().y},
                {"pages", float(pages->getCurrentPage())},
                {"wheel", float(wheel->getCenterIdx())},
                {"tabs", float(selectedTab)},
                {"slides", float(slides->getSelectedSlideIdx())}};
    }

    std::vector<std::string> heard;
    // These members are filled by name while the layout is read, so they can be used only after
    // that step of init().
    Member<DButton> m_button{this, "m_button"};
    Member<DButtonSelect> m_select{this, "m_select"};
    Member<ScrollView> m_scroll{this, "m_scroll"};
    Member<DProgressBar> m_bar{this, "m_bar"};
    Member<RichLabelTTF> m_plain{this, "m_plain"};
    Member<RichLabelTTF> m_red{this, "m_red"};
    Member<UIAnimate> m_animate{this, "m_animate"};
    Member<UIAnimate> m_still{this, "m_still"};

    DSwitchButton* switchButton = nullptr;
    DEditBox* text = nullptr;
    std::vector<DNumberBandit*> digits;
    DOneArmBandit* reel = nullptr;
    DTableView* list = nullptr;
    DPageView* pages = nullptr;
    SNWheelView* wheel = nullptr;
    DTabView* tabs = nullptr;
    DSlideView* slides = nullptr;
    unsigned selectedTab = 0;

private:
    void fillSmallPlaces() {
        switchButton = DSwitchButton::create(Sprite::create("SN_ui/common/button_off.png"),
                                             Sprite::create("SN_ui/common/mark_on.png"),
                                             Sprite::create("SN_ui/common/mark.png"));
        // Starts switched on, so the tap in the drag test has to switch it off.
        switchButton->setOn(true);
        m_switchPlace->addChild(switchButton);
        text = DEditBox::create({290, 60}, panel());
        text->setPlaceHolder("Your name");
        m_textPlace->addChild(text);
        for (float x : {0, 65}) {
            digits.push_back(DNumberBandit::create(3, 78, "SN_ui/common/ani_imgNumber.png"));
            digits.back()->setPosition(x, 0);
            m_digitsPlace->addChild(digits.back());
        }
        const Size size{150, 78};
        // The reel gets no delegate, as nothing here waits for the end of a race.
        reel = DOneArmBandit::create(sign("?", size), nullptr, size);
        auto others = Array::create();
        for (const char* name : {"1", "2", "3", "4", "5"}) others->add(sign(name, size));
        reel->setData(sign("Won!", size), others);
        m_reelPlace->addChild(reel);

        auto news = DMarqueeView::create(600);
        news->addString("[color=ffffd060]Zhao Yun[/color] has won a [b]golden[/b] spear!");
        news->addString("The tower opens today.");
        m_newsPlace->addChild(news);
    }

    void fillScrollingPlaces() {
        list = DTableView::create(m_numbers, kPage);
        // The order is set before the first load, so row 1 is at the top from the start.
        list->setVerticalFillOrder(FillOrder::TopDown);
        list->reloadData();
        m_listPlace->addChild(list);
        auto bar = DScrollBar::create("SN_ui/common/scroll_track.png", "SN_ui/common/scroll_thumb.png", list,
                                      ScrollBarDirection::Vertical);
        // The bar is a sibling of the list and not its child, so it stays at the right edge while
        // the rows move.
        bar->setPosition(kPage.width, kPage.height / 2);
        m_listPlace->addChild(bar);

        pages = DPageView::create(m_numbers, kPage);
        pages->reloadData();
        // Set after reloadData(), so that a scroll reported during loading cannot reach
        // scrollViewDidScroll() while m_dots is still null.
        pages->setDelegate(this);
        m_pagesPlace->addChild(pages);
        m_dots = eng::create<DPageDot>();
        // Has to match the number of pages that Numbers holds.
        m_dots->setPages(3);
        m_dots->setPosition(kPage.width / 2, 20);
        m_pagesPlace->addChild(m_dots);

        wheel = SNWheelView::create(m_numbers, kWheel);
        m_wheelPlace->addChild(wheel);

        tabs = DTabView::create(Rect({}, kTabPage), {}, "Arial", 14, 0, 0, 0, false, false);
        tabs->setDelegate(this);
        // The tab buttons start 5 above the slide: 135 + 5 = 140.
        slides = DSlideView::create({0, kSlide.height + 5, 50, 40}, Rect({}, kSlide));
        for (const char* name : {"One", "Two"}) {
            tabs->addTabWithName(sign(name, kTabPage), name);
            slides->addSlideWithTab(sign(name, kSlide), "SN_ui/common/mark.png", "SN_ui/common/mark_on.png",
                                    "");
        }
        m_tabsPlace->addChild(tabs);
        m_slidesPlace->addChild(slides);
    }

    void onClick(Object*) {
        heard.push_back("click");
        auto tips = DTipsComponets::create(3, 2, "Arial", 26, {255, 255, 255});
        addChild(tips);
        tips->append("The bag is full.");
    }
    // An event without a sound name is recorded as "sound " with nothing behind it.
    void onSound(Object* sound) { heard.push_back("sound " + (sound ? as<String>(sound)->get() : "")); }

    Ref<Numbers> m_numbers = make<Numbers>();
    Ref<DPageDot> m_dots;
    Member<Node> m_switchPlace{this, "m_switchPlace"};
    Member<Node> m_textPlace{this, "m_textPlace"};
    Member<Node> m_digitsPlace{this, "m_digitsPlace"};
    Member<Node> m_reelPlace{this, "m_reelPlace"};
    Member<Node> m_listPlace{this, "m_listPlace"};
    Member<Node> m_pagesPlace{this, "m_pagesPlace"};
    Member<Node> m_wheelPlace{this, "m_wheelPlace"};
    Member<Node> m_tabsPlace{this, "m_tabsPlace"};
    Member<Node> m_slidesPlace{this, "m_slidesPlace"};
    Member<Node> m_newsPlace{this, "m_newsPlace"};
    // Lets the layout find onClick by its name, as the members above are found by theirs.
    Callbacks m_callbacks{this, {{"onClick", &Gallery::onClick}}};
};

// Fields are built from top to bottom, so the resources and the stage exist before the gallery,
// and the gallery's reference is the first to be given up.
struct GalleryTest : testing::Test {
    JNIEnv* java = JavaMachine::start();
    SampleResources resources;
    Stage stage;
    Ref<Gallery> gallery;

    void SetUp() override {
        // The mask shader is registered under its key before the gallery is built, so that widgets
        // can find it by that key.
        UIUtil::shaderForKey("shader_mask", ShaderCache::vertexSource(),
                             Files::shared().readText("shader/mask.fsh"));
        gallery = eng::create<Gallery>();
        ASSERT_TRUE(gallery);
        stage.add(gallery);
        // Runs one frame, so the tests begin with a scene that has been through a full pass.
        stage.frame();
    }
};

}  // namespace

TEST_F(GalleryTest, ButtonsWorkUnderAFinger) {
    // With its target emptied, the button must still make its sound, but no click may follow.
    gallery->m_button->getButton()->setTarget(SenderCallback());
    stage.tap(110, 1000);
    EXPECT_THAT(gallery->heard, ElementsAre("sound tip_button"));
    stage.tap(530, 1000);
    // The second button has a sound of its own, and that sound comes before its click.
    EXPECT_THAT(gallery->heard, ElementsAre("sound tip_button", "sound coin", "click"));

    gallery->m_select->setSelected(true);
    // The same spot is bright when selected and dark when not.
    EXPECT_GT(stage.pixel(386, 1018).r, 200);
    gallery->m_select->setSelected(false);
    EXPECT_LT(stage.pixel(386, 1018).r, 100);
    EXPECT_TRUE(gallery->m_select->getButton()->isVisible());
}

TEST_F(GalleryTest, BarsFill) {
    EXPECT_GT(stage.pixel(390, 601).g, 100);
    gallery->m_bar->setPercent(0.3f, 0);
    // The spot lies beyond 30 % of the bar, so it is filled at first and dark afterwards. No time
    // passes in between: a change with 0 has to show at once.
    EXPECT_LT(stage.pixel(390, 601).g, 60);
}

TEST_F(GalleryTest, AFingerMovesOnlyWhatItTouches) {
    struct Case {
        const char* widget;
        // Equal points make a tap. The sideways drags also go 10 up or down, which must not move a
        // list or scroll view along with them.
        Point from, to;
    } cases[] = {{"scroll view", {170, 700}, {170, 800}}, {"switch", {530, 605}, {530, 605}},
                 {"list", {110, 330}, {110, 430}},        {"pages", {380, 400}, {260, 410}},
                 {"wheel", {480, 120}, {480, 200}},       {"tabs", {250, 215}, {250, 215}},
                 {"slides", {600, 350}, {480, 360}}};
    for (auto& one : cases) {
        // Taken anew for each case, because the gallery is not reset and earlier drags have left
        // their changes.
        auto before = gallery->state();
        stage.drag(one.from, one.to, 0.1f);
        // Gives paging, snapping and switching a second to come to rest before the values are
        // compared.
        stage.step(1);
        // Checks both directions in one go: the touched widget must have changed, and the other
        // six must not. For "pages", a moved list fails the test just as a page that stayed does.
        for (auto& [name, value] : gallery->state())
            EXPECT_EQ(value != before[name], name == one.widget) << name << " by " << one.widget;
    }
}

TEST_F(GalleryTest, LabelsKeepTheirOutlinesToThemselves) {
    RichFontDefinition rich = gallery->m_plain->getTextDefinition(),
                       red = gallery->m_red->getTextDefinition();
    // One label has shadow and stroke, the other neither, although both come from the same layout.
    // Settings kept from one label to the next would show up here.
    EXPECT_TRUE(rich.shadowEnabled && rich.strokeEnabled);
    EXPECT_EQ(rich.m_shadowColor, 0xff2060ffu);
    EXPECT_FALSE(red.shadowEnabled || red.strokeEnabled);
    EXPECT_EQ(red.fillColor, (Color3{255, 128, 128}));
}

TEST_F(GalleryTest, AnimationsPlayWhenTold) {
    UIAnimate* animate = gallery->m_animate;
    UIAnimate* still = gallery->m_still;
    ASSERT_TRUE(animate->getArmature() && still->getArmature());
    EXPECT_TRUE(animate->isRunningAnimation());
    EXPECT_FALSE(still->isRunningAnimation());
    still->setDelegate(gallery);
    // Holding a still picture does not count as running, yet the delegate hears of its end, as the
    // check after the step shows.
    still->playStill();
    EXPECT_FALSE(still->isRunningAnimation());
    stage.step(0.1f);
    EXPECT_THAT(gallery->heard, ElementsAre("loading ended"));

    // Unknown names and indexes past the end are ignored, and the animation stays as it was.
    still->playWithName("unknown");
    still->playAtIndex(7);
    EXPECT_FALSE(still->isRunningAnimation());
    still->playRandomly();
    EXPECT_TRUE(still->isRunningAnimation());

    animate->setOpacity(100);
    // The widget has to hand its opacity on to the armature, which is what gets drawn.
    EXPECT_EQ(animate->getArmature()->getOpacity(), 100);
}

TEST_F(GalleryTest, OnlyAnimationsWithoutBatchNodeTakeOtherNodes) {
    LogCatcher log;
    gallery->m_animate->replaceNodeInBone(Node::create(), "star", 0);
    EXPECT_THAT(log.take(), Contains(HasSubstr("Animation should not use batch node. Edit CCB file!!!")));
    // A bone that does not exist must not bring the call down; the log is not looked at again.
    gallery->m_animate->replaceNodeInBone(Node::create(), "no such bone", 0);
}

TEST(UIAnimate, DoesNothingWithoutItsFile) {
    auto animate = eng::create<UIAnimate>();
    // Stands in for the reader's call at the end of loading, with no file set. No armature comes
    // of it, and the calls below have to cope with that.
    animate->onNodeLoaded(animate, nullptr);
    animate->playAtIndex(0);
    animate->playRandomly();
    animate->stop();
    EXPECT_FALSE(animate->isRunningAnimation());
}
