#include <gmock/gmock.h>

#include "LayoutCompiler.h"
#include "components/DSprite.h"
#include "scenes/game/common/Screen.h"
#include "support/FeatureTest.h"
#include "support/LogCatcher.h"

using testing::ElementsAre;

namespace {

eng::Data* layout(std::string_view source) {
    std::string bytes = compileLayout(source, "test.xml").value();
    return eng::Data::create({bytes.begin(), bytes.end()});
}

struct Medal : Node {};

struct Panel : DLayer, LayoutOwner {
    Member<Medal> m_medal{this, "m_medal"};
    Member<DSprite> m_tiles{this, "m_tiles"};
    Members<Node, 3> m_marks{this, "m_mark", 1};
    Member<DButton> m_missing{this, "m_missing"};
    void onTap(Object*) {}
};

struct Row : TableCell {
    static inline int made = 0;
    Row() { ++made; }
};

struct ScreenHelpersTest : FeatureTest {
    Ref<Panel> panel = eng::create<Panel>();
    ScreenHelpersTest() { show(panel); }
};

}  // namespace

TEST_F(ScreenHelpersTest, LoadersLastOneReading) {
    addLayout(panel,
              layout(R"(<Node><DSprite spriteFrame="SN_ui/common/tile.png" UV="0,0" preferedSize="7,9"/>
                               <Medal name="m_medal"/></Node>)"),
              {loaderOf<Medal>("Medal")});
    EXPECT_TRUE(panel->m_medal);
    addLayout(panel, layout(R"(<DSprite name="m_tiles" spriteFrame="SN_ui/common/tile.png" UV="1,1"/>)"));
    ASSERT_TRUE(panel->m_tiles);
    EXPECT_NE(panel->m_tiles->getContentSize(), (Size{7, 9}));
}

TEST_F(ScreenHelpersTest, WhatALayoutLacksIsPassedOver) {
    addLayout(panel, layout(R"(<Node><Node name="m_mark1"/><Node name="m_mark3"/></Node>)"));
    auto seen = [&] { return std::pair(panel->m_marks[0]->isVisible(), panel->m_marks[2]->isVisible()); };
    showOnly(panel->m_marks, 2);
    EXPECT_EQ(seen(), std::pair(false, true));
    showFirst(panel->m_marks, 2);
    EXPECT_EQ(seen(), std::pair(true, false));
    showOnly({panel->m_marks[0], panel->m_missing}, -1);
    EXPECT_EQ(seen(), std::pair(false, false));

    whenTapped(panel->m_missing, panel.get(), &Panel::onTap);
    enableIf(DButton::create(), false);
    setLabel(panel->m_missing, uint8_t(7));
    fill(panel->m_missing, Node::create());
    EXPECT_TRUE(addEditBox(panel->m_missing, nullptr, {.placeholder = "name", .maxLength = 5}));
    fill(panel->m_marks[0], Node::create());
    fill(panel->m_marks[0], nullptr);
    EXPECT_EQ(panel->m_marks[0]->getChildrenCount(), 0u);
}

TEST_F(ScreenHelpersTest, OneTabIsSelectedAndItsPageIsKept) {
    addLayout(panel,
              layout(R"(<Menu><ImageMenuItem name="m_mark1"/><ImageMenuItem name="m_mark3"/></Menu>)"));
    auto isSelected = [&](int place) { return menuItemOf(panel->m_marks[place])->isSelected(); };
    for (int place : {0, 2}) {
        selectOnly(panel->m_marks, place);
        EXPECT_TRUE(isSelected(place) && !isSelected(2 - place));
    }
    Ref<DLayer> page;
    DLayer* first = createOnce(page);
    fill(panel, first);
    fill(panel, createOnce(page));
    EXPECT_EQ(first->getParent(), panel.get());
}

TEST_F(ScreenHelpersTest, AListStartsAtItsTopAndTellsItsTaps) {
    Node* host = addLayout(panel, layout(R"(<Node size="600,300"/>)"));
    std::vector<unsigned> shown, tapped;
    Row::made = 0;
    DList* list = addList<Row>(
        host, {600, 100}, [] { return 20; }, [&](Row*, unsigned index) { shown.push_back(index); });
    list->whenRowTapped([&](unsigned index) { tapped.push_back(index); });
    EXPECT_THAT(shown, ElementsAre(0, 1, 2));
    list->setContentOffset({0, 0});
    stage.tap(300, 250);
    list->reloadFromStart();
    stage.tap(300, 250);
    EXPECT_THAT(tapped, ElementsAre(17, 0));
    EXPECT_EQ(Row::made, 3);
    panel->removeFromParent();
}

TEST_F(ScreenHelpersTest, ACountdownEndsOnce) {
    auto label = Label::create("", "Arial", 20);
    panel->addChild(label);
    int ends = 0;
    setServerTime(1000);
    showCountdown(label, 5000, [&] { ends += 100; });
    showCountdown(label, 1065, [&] { ++ends; });
    EXPECT_EQ(label->getString(), "00:01:05");
    for (unsigned time : {1070, 6000}) {
        setServerTime(time);
        stage.frame();
    }
    EXPECT_EQ(label->getString(), "00:00:00");
    showCountdown(label, 1065, [&] { ++ends; });
    stage.frame();
    EXPECT_EQ(ends, 1) << "a redraw after the end must not ask again";
}

TEST_F(ScreenHelpersTest, PlayingOnceCallsBackInEveryCase) {
    Ref<sp::Armature> fighter = resources()->getUnitAnimate(1);
    panel->addChild(fighter);
    struct {
        sp::Armature* armature;
        const char* movement;
        bool takesTime;
    } cases[] = {{fighter, "attack", true},
                 {fighter, "attack", true},
                 {fighter, "walk", true},
                 {fighter, "fly", false},
                 {nullptr, "walk", false}};
    for (auto& [armature, movement, takesTime] : cases) {
        int calls = 0;
        playOnce(panel, armature, movement, [&] { ++calls; });
        stage.step(0.1f);
        EXPECT_EQ(calls, takesTime ? 0 : 1) << movement;
        stage.step(3);
        EXPECT_EQ(calls, 1) << movement;
    }
    fighter->removeFromParent();
    playAndRemove(panel, fighter);
    stage.step(3);
    EXPECT_FALSE(fighter->getParent());
}

TEST_F(ScreenHelpersTest, ALaterCallTakesThePlaceOfOneWithItsTag) {
    std::vector<int> calls;
    callAfter(
        panel, 1, [&] { calls.push_back(1); }, 7);
    callAfter(
        panel, 2, [&] { calls.push_back(2); }, 7);
    callAfter(panel, 1, [&] { calls.push_back(3); });
    stage.step(2.1f);
    EXPECT_THAT(calls, ElementsAre(3, 2));
}

TEST(StandIns, TakeTheUsualCallsOfEveryWidget) {
    struct : Node, LayoutOwner {
        Member<Label> label{this, "label"};
        Member<BitmapLabel> digits{this, "digits"};
        Member<RichLabelTTF> rich{this, "rich"};
        Member<NineSliceSprite> panel{this, "panel"};
        Member<DProgressBar> bar{this, "bar"};
        Member<UIAnimate> animate{this, "animate"};
        Member<DButtonSelect> button{this, "button"};
        Member<ControlButton> control{this, "control"};
        Member<eng::ScrollView> scroll{this, "scroll"};
    } screen;
    Stage stage;
    LogCatcher log;
    screen.label->setString("a");
    screen.digits->setString("1");
    screen.rich->setString("");
    screen.panel->setPreferredSize({10, 10});
    screen.bar->setPercent(0.5f, 0);
    screen.bar->setPercentWithFlash(0.7f, 1, 1, true);
    screen.bar->setPercentWithShine(0.9f);
    screen.animate->playAtIndex(0);
    screen.button->getButton()->setEnabled(false);
    screen.control->setTitleForState("a", eng::Control::kNormal);
    screen.scroll->setContentOffset({1, 1});
    stage.frame();
    EXPECT_THAT(log.take(), testing::Contains(testing::HasSubstr("the layout has no")).Times(10));
}
