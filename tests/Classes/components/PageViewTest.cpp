/*
 * Checks paging by swipe, by code and by timer, and the row of dots that marks the current page.
 * The fixture puts a view of 600 by 400 under a root, and its data source owns the page nodes, so
 * a test can tell which page lies in the container by comparing pointers. Gestures and time both
 * go through the stage, so a page has come to rest only after enough steps. The template parameter
 * of show() runs the same checks on the plain and on the endless view.
 */
#include "components/DPageView.h"

#include <gmock/gmock.h>

#include "common/Pictures.h"
#include "common/Stage.h"
#include "components/DPageDot.h"
#include "components/DRoot.h"
#include "graphics/Sprite.h"

using namespace eng;

namespace {

struct Pages : Object, DPageViewDataSource {
    // The references keep pages alive while the view has them out of its container.
    std::vector<Ref<Node>> nodes;
    explicit Pages(int count) {
        for (int i = 0; i < count; ++i) {
            nodes.push_back(Node::create());
            // The coloured child is what opacity() reads, as it shows the fade that the page gets.
            nodes.back()->addChild(ColorNode::create());
        }
    }
    Size cellSizeForTable(DPageView*) override { return {600, 400}; }
    Node* cellAtIndex(DPageView*, unsigned index) override { return nodes.at(index); }
    unsigned numberOfCellsInTableView(DPageView*) override { return unsigned(nodes.size()); }
};

struct PageViewTest : testing::Test {
    Stage stage;
    DRoot* root = eng::create<DRoot>();
    Ref<Pages> pages;
    DPageView* view = nullptr;

    template <class View>
    void show(int count) {
        stage.add(root);
        pages = make<Pages>(count);
        view = View::create(pages, {600, 400});
        root->addChild(view);
        view->reloadData();
    }
    // A quick swipe of 0.05 seconds, then 0.3 seconds for the page to come to rest. Positive
    // distances go to the right and so to the previous page.
    int pageAfterSwipe(float distance) {
        stage.drag({300, 200}, {300 + distance, 200}, 0.05f);
        stage.step(0.3f);
        return view->getCurrentPage();
    }
    /// The only page in the container, which then lies in the middle.
    int shownPage() const {
        const ChildList& children = view->getContainer()->getChildren();
        // At rest there is one child, and its position cancels the container's offset: page 1 at
        // 600 needs an offset of -600. In the middle of a turn this gives -1, so a matching index
        // also proves that the motion has ended.
        if (children.count() != 1 || children.at(0)->getPositionX() + view->getContentOffset().x != 0)
            return -1;
        for (size_t i = 0; i < pages->nodes.size(); ++i)
            if (pages->nodes[i] == children.at(0)) return int(i);
        return -1;
    }
    int opacity(int page) const {
        return as<Colored>(pages->nodes[size_t(page)]->getChildren().at(0))->getOpacity();
    }
};

}  // namespace

TEST_F(PageViewTest, TurnsOnePagePerSwipe) {
    show<DPageView>(3);
    // The result must not depend on the frame rate, so the whole round is repeated with long and
    // short frames.
    for (float frames : {20, 60, 120}) {
        stage.setFrameTime(1 / frames);
        EXPECT_EQ(shownPage(), 0);
        // A swipe has to be longer than 120, a fifth of the page width, to turn the page.
        EXPECT_EQ(pageAfterSwipe(-120), 0);
        EXPECT_EQ(pageAfterSwipe(-121), 1);
        EXPECT_EQ(shownPage(), 1);
        // However long the swipe, it turns one page.
        EXPECT_EQ(pageAfterSwipe(-2000), 2);
        EXPECT_EQ(pageAfterSwipe(-300), 2);
        EXPECT_EQ(shownPage(), 2);
        EXPECT_EQ(pageAfterSwipe(300), 1);
        // Back to the start without motion, as the next round expects page 0.
        view->setCurrentPage(0, false);
    }
}

TEST_F(PageViewTest, ASwipeRightAfterAnotherIsNotInterrupted) {
    show<DPageView>(3);
    stage.drag({400, 200}, {200, 200}, 0.05f);
    stage.press(300, 200);
    // The first swipe is still turning the page here, so this offset lies somewhere between two
    // pages.
    float grabbed = view->getContentOffset().x;
    stage.move(280, 200);
    stage.step(0.3f);
    // While the finger is down, the offset follows it by 20 and the turn does not go on, even
    // after 0.3 seconds.
    EXPECT_EQ(view->getContentOffset().x, grabbed - 20);
    stage.release(280, 200);
    stage.step(0.3f);
    EXPECT_EQ(shownPage(), 1);
}

TEST_F(PageViewTest, ComesToRestAfterItLeftTheSceneInMotion) {
    show<DPageView>(3);
    view->setAutoMove(true);
    // Without this reference, removing the view from its parent could destroy it before it is
    // added again.
    Ref<Node> keep(view);
    stage.drag({400, 200}, {200, 200}, 0.05f);
    view->removeFromParent();
    root->addChild(view);
    // No time has passed since the view came back, so the turn was completed at once and not
    // resumed.
    EXPECT_EQ(shownPage(), 1);
    // Three seconds of waiting, and 0.3 for the turn itself.
    stage.step(3.3f);
    EXPECT_EQ(shownPage(), 2);
}

TEST_F(PageViewTest, AFingerLosesAPageThatLeavesTheScene) {
    show<DPageView>(3);
    Ref<Node> keep(view);
    stage.press(300, 200);
    view->removeFromParent();
    root->addChild(view);
    // The touch began before the view left the scene, so this move of 200, enough for a turn
    // otherwise, has no effect.
    stage.move(100, 200);
    stage.release(100, 200);
    stage.step(0.3f);
    EXPECT_EQ(shownPage(), 0);
}

TEST_F(PageViewTest, ShowsThePageThatCodeTurnsTo) {
    show<DPageView>(3);
    view->setCurrentPage(2, true);
    // The target has to be in the container from the beginning of the motion, or an empty place
    // would slide in.
    EXPECT_EQ(pages->nodes[2]->getParent(), view->getContainer());
    stage.step(0.2f);
    EXPECT_EQ(shownPage(), 2);
}

TEST_F(PageViewTest, TheEndlessKindWrapsBothWays) {
    show<DPageViewLoop>(3);
    // The current page modulo the page count gives the node. It starts at 3, which is node 0;
    // going back gives 5, node 2, and going on from there returns to 3.
    EXPECT_EQ(view->getCurrentPage(), 3);
    EXPECT_EQ(pageAfterSwipe(300), 5);
    EXPECT_EQ(shownPage(), 2);
    EXPECT_EQ(pageAfterSwipe(-300), 3);
    EXPECT_EQ(shownPage(), 0);
    view->setCurrentPage(-1, false);
    EXPECT_EQ(shownPage(), 2);
}

TEST_F(PageViewTest, FewPagesDoNotMove) {
    show<DPageView>(1);
    view->setAutoMove(true);
    // With a single page neither the finger nor the timer may move anything.
    EXPECT_EQ(pageAfterSwipe(-300), 0);
    EXPECT_EQ(view->getContentOffset().x, 0);
    EXPECT_FALSE(view->isDragging());
    pages->nodes.clear();
    view->reloadData();
    EXPECT_EQ(view->getContentSize().width, 0);
    // With no pages left, a page number out of range must leave the current page at 0.
    view->setCurrentPage(1, false);
    EXPECT_EQ(view->getCurrentPage(), 0);
}

TEST_F(PageViewTest, TurnsByItselfInTheLastDirection) {
    show<DPageView>(5);
    view->setAutoMove(true);
    stage.step(3.3f);
    EXPECT_EQ(shownPage(), 1);
    stage.step(3);
    EXPECT_EQ(shownPage(), 2);
    // The swipe back also reverses the timer, which then goes from 1 to 0 and stays there, since
    // the plain view does not wrap.
    EXPECT_EQ(pageAfterSwipe(300), 1);
    stage.step(3);
    EXPECT_EQ(shownPage(), 0);
    stage.step(3);
    EXPECT_EQ(shownPage(), 0);
    view->setAutoMove(false);
    view->setCurrentPage(3, false);
    stage.step(4);
    EXPECT_EQ(shownPage(), 3);
}

TEST_F(PageViewTest, PagesFadeWithTheirDistance) {
    show<DPageView>(3);
    stage.press(450, 200);
    stage.move(150, 200);
    // The finger moved 300, half a page, so both pages have half of 255, rounded down.
    EXPECT_EQ(opacity(0), 127);
    EXPECT_EQ(opacity(1), 127);
    view->setFade(false);
    // Switching the fade off has to restore pages that are already faded, without waiting for the
    // next move.
    EXPECT_EQ(opacity(0), 255);
    stage.move(100, 200);
    EXPECT_EQ(opacity(0), 255);
}

TEST(PageDotTest, HighlightsTheCurrentPage) {
    Stage stage;
    addPicture("dot.png", 10, 10);
    auto dots = DPageDot::create("dot.png", "dot.png");
    Node* row = dots->getChildren().at(0);
    auto highlight = [&] { return row->getChildByTag(9999)->getPositionX(); };
    // Set before there are any dots: the page is then cut to the count of 3, and the highlight
    // stands on the first dot.
    dots->setCurrentPage(5);
    dots->setPages(3);
    EXPECT_EQ(dots->getCurrentPage(), 3);
    EXPECT_EQ(highlight(), 0);
    dots->setCurrentPage(1);
    EXPECT_EQ(highlight(), 30);
    // Three dots, each taking up 30.
    EXPECT_EQ(row->getContentSize(), (Size{90, 10}));

    dots->setPageSize(100);
    dots->setPages(5);
    // Five dots share a width of 100, so each gets 20 and page 1 lies at 20.
    EXPECT_EQ(dots->getFixedMargin(), 20);
    EXPECT_EQ(highlight(), 20);
    dots->setPageSize(40);
    // 40 / 5 would be 8, less than the dot's own width of 10; the margin stops at 12.
    EXPECT_EQ(dots->getFixedMargin(), 12);
}
