/*
 * Checks the short messages that stack up on the screen and fade by themselves. Each new text
 * becomes the last child and starts in the middle, at 568, while older rows move up. The tests
 * step the stage's clock to see rows age. The last one uses the shared instance, which moves from
 * one parent to another with its rows.
 */
#include <gtest/gtest.h>

#include "common/Stage.h"
#include "components/DTipsComponets.h"
#include "graphics/Label.h"
#include "managers/TipsManager.h"

using namespace eng;

namespace {

struct TipsTest : testing::Test {
    Stage stage;
    DTipsComponets* tips = DTipsComponets::create(3, 2, "Arial", 24, {255, 0, 0});

    // The label is the last child of its row.
    static std::string textOf(const Node* row) { return as<Label>(row->getChildren().last())->getString(); }
    /// From the newest to the oldest.
    std::string texts() const {
        std::string all;
        for (size_t i = tips->getChildrenCount(); i-- > 0;) all += textOf(tips->getChildren().at(i));
        return all;
    }
    float heightOf(size_t row) const { return tips->getChildren().at(row)->getPositionY(); }
};

}  // namespace

TEST_F(TipsTest, RowsStackUpwardsFromTheMiddleUntilTheyFade) {
    tips->append("a");
    stage.add(tips);
    EXPECT_EQ(heightOf(0), 568);
    stage.step(1);
    tips->append("b");
    // An empty text adds no row; otherwise the oldest one would be pushed out below.
    tips->append("");
    tips->append("c");
    float step = tips->getChildren().at(0)->getContentSize().height + 1;
    EXPECT_EQ(texts(), "cba");
    // Two rows came after this one, and each lifted it by a row's height plus 1.
    EXPECT_FLOAT_EQ(heightOf(0), 568 + 2 * step);
    EXPECT_FLOAT_EQ(heightOf(2), 568);
    // There is room for three.
    tips->append("d");
    EXPECT_EQ(texts(), "dcb");

    // The remaining rows were appended together. 2.2 seconds later about 60% of 255, or 153, is
    // left of them, and after 2.6 seconds they are gone.
    stage.step(2.2f);
    auto label = as<Label>(tips->getChildren().at(0)->getChildren().last());
    EXPECT_NEAR(label->getOpacity(), 255 * 0.6, 10);
    stage.step(0.4f);
    EXPECT_EQ(texts(), "");
}

TEST_F(TipsTest, LongTextsHaveNarrowerMargins) {
    // Up to 130 characters the row is 100 wider than its text, from 131 on just 50, so that it
    // still fits the width of 640.
    for (auto [length, margin] : {std::pair(130, 100), std::pair(131, 50)}) {
        tips->append(std::string(size_t(length), 'i'));
        Node* row = tips->getChildren().last();
        EXPECT_EQ(row->getContentSize().width,
                  row->getChildren().last()->getContentSize().width + float(margin));
        EXPECT_LE(row->getContentSize().width, 640);
    }
}

TEST_F(TipsTest, NeedsRoomAndAFont) {
    EXPECT_FALSE(DTipsComponets::create(0, 2, "Arial", 24, {}));
    EXPECT_FALSE(DTipsComponets::create(3, 2, "", 24, {}));
    EXPECT_FALSE(DTipsComponets::create(3, 2, "Arial", 0, {}));
}

TEST_F(TipsTest, MessagesMoveOnTopOfEachNewRoot) {
    auto first = Node::create(), second = Node::create();
    stage.add(first);
    stage.add(second);
    BaseTips::sharedTips()->setParent(first);
    BaseTips::alert("a");
    Node* shown = first->getChildren().last();
    stage.step(1.5f);
    // This child would cover the messages if they did not become the last child of the new parent.
    second->addChild(Node::create());
    BaseTips::sharedTips()->setParent(second);
    EXPECT_EQ(second->getChildren().last(), shown);
    EXPECT_EQ(shown->getChildrenCount(), 1u);
    // Its time goes on.
    stage.step(1.1f);
    EXPECT_EQ(shown->getChildrenCount(), 0u);
}
