/*
 * Checks a text line that scrolls through a queue of strings with two labels that take turns. The
 * fixture is also the marquee's data source, but it only delivers news once a test has registered
 * it. Time moves only through the stage, so positions follow from the speed of 100 a second and
 * the padding of 50.
 */
#include <gmock/gmock.h>

#include "common/JavaMachine.h"
#include "common/Stage.h"
#include "components/DMarqueeView.h"

using namespace eng;
using testing::ElementsAre;

namespace {

struct MarqueeTest : testing::Test, Object, DMarqueeViewDataSouce {
    Stage stage;
    Ref<String> news;
    DMarqueeView* marquee = nullptr;

    void SetUp() override {
        // A fatal failure in SetUp keeps the test body from running, so no test meets a null
        // marquee.
        ASSERT_TRUE(JavaMachine::start());
        marquee = DMarqueeView::create(300);
        marquee->setPadding(50);
        marquee->setSpeed(100);
        stage.add(marquee);
    }
    String* getMarqueeText() override { return news; }
    RichLabelTTF* label(size_t index) {
        return as<RichLabelTTF>(marquee->getChildren().at(0)->getChildren().at(index));
    }
    /// What the next so many texts are.
    std::vector<std::string> nextTexts(int count) {
        std::vector<std::string> texts;
        while (count-- > 0) {
            // Starting over fills both labels, so each round yields two texts. With an odd count
            // the second label's text is taken from the queue but not returned.
            marquee->setFirst(true);
            stage.frame(0);
            texts.push_back(label(0)->getString());
            if (count-- > 0) texts.push_back(label(1)->getString());
        }
        return texts;
    }
};

}  // namespace

TEST_F(MarqueeTest, TheNextTextFollowsAtAFixedGap) {
    EXPECT_EQ(label(0)->getFontSize(), 22);
    stage.step(1);
    EXPECT_EQ(label(0)->getPositionX(), 300) << "no text, no motion";

    marquee->addString("news");
    marquee->setFirst(true);
    stage.step(1);
    const float width = label(0)->getContentSize().width;
    EXPECT_NEAR(label(0)->getPositionX(), 200, 0.1f);
    EXPECT_NEAR(label(1)->getPositionX(), 200 + width + 50, 0.1f);
    // Once it has left, it follows the other one.
    stage.step((200 + width) / 100 + 0.1f);
    EXPECT_LT(label(1)->getPositionX(), 50);
    EXPECT_FLOAT_EQ(label(0)->getPositionX(), label(1)->getPositionX() + width + 50);
    EXPECT_TRUE(label(0)->isVisible());

    // A hidden one waits.
    float place = label(1)->getPositionX();
    marquee->setVisible(false);
    stage.step(1);
    EXPECT_EQ(label(1)->getPositionX(), place);
}

TEST_F(MarqueeTest, GoesThroughTheLastTexts) {
    for (char c = 'a'; c <= 'l'; ++c) marquee->addString(std::string(1, c));
    // Twelve texts were added and ten are kept, so a and b are gone.
    EXPECT_THAT(nextTexts(4), ElementsAre("c", "d", "e", "f"));
    // The new text drops the oldest one, and none is left out.
    marquee->addString("m");
    EXPECT_THAT(nextTexts(2), ElementsAre("g", "h"));
    marquee->setStack(3);
    EXPECT_EQ(marquee->getStack(), 10u);
    // Only the newest three, k, l and m, still take turns, and then k comes round again, while
    // getStack goes on reporting 10.
    EXPECT_THAT(nextTexts(4), ElementsAre("k", "l", "m", "k"));
}

TEST_F(MarqueeTest, NewsComeFirst) {
    marquee->addString("old");
    marquee->setDataSource(this);
    news = String::create("new");
    EXPECT_THAT(nextTexts(2), ElementsAre("new", "new"));
    news = nullptr;
    // Both texts taken from the source have joined the queue, which now holds old, new, new and
    // then starts again.
    EXPECT_THAT(nextTexts(4), ElementsAre("old", "new", "new", "old"));
}
