/*
 * Exercises the helpers with which screens load layouts, swap child nodes, build lists, count
 * holds and time their animations and calls. Layouts are written as XML in the tests, compiled in
 * memory and added to a panel whose members bind to nodes by name. The fixture puts that panel on
 * the stage, while ScreenPlaces and StandIns set up a stage of their own. Tests step the stage to
 * let time pass, so waits and endings are checked at chosen moments.
 */
#include <gmock/gmock.h>
#include <gtest/gtest-spi.h>

#include "LayoutCompiler.h"
#include "common/LogCatcher.h"
#include "components/DSprite.h"
#include "components/HoldCounter.h"
#include "core/EventCenter.h"
#include "scenes/game/common/DetailHolder.h"
#include "scenes/game/common/Screen.h"
#include "support/FeatureTest.h"

using testing::ElementsAre;

namespace {

eng::Data* layout(std::string_view source) {
    std::string bytes = compileLayout(source, "test.xml").value();
    return eng::Data::create({bytes.begin(), bytes.end()});
}

struct Medal : Node {};

struct Panel : DLayer, LayoutOwner {
    // The question mark at the end of a name lets a layout lack that node. Without it a missing
    // node fails the test, as AMisspeltMemberFailsTheTest shows.
    Member<Medal> m_medal{this, "m_medal?"};
    Member<DSprite> m_tiles{this, "m_tiles?"};
    // Numbering starts at 1, so m_marks[0] binds m_mark1 and m_marks[2] binds m_mark3.
    Members<Node, 3> m_marks{this, "m_mark?", 1};
    Member<DButton> m_missing{this, "m_missing?"};
    void onTap(Object*) {}
};

struct Row : TableCell {
    // Static, so the count runs on from test to test; a test that reads it sets it to 0 first.
    static inline int made = 0;
    Row() { ++made; }
};

struct Ear : Object {
    Ear() { eng::EventCenter::shared().add(this, &Ear::onAnimation, "play_animation"); }
    // The event centre is shared, so the ear takes itself off before it goes and leaves no entry
    // for a destroyed object.
    ~Ear() override { eng::EventCenter::shared().removeAll(this); }
    void onAnimation(Object*) { ++heard; }
    int heard = 0;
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
    // The first tile asked for 7 by 9 and this one names no size. Equal sizes would mean that the
    // loader carried an attribute over from the layout before.
    EXPECT_NE(panel->m_tiles->getContentSize(), (Size{7, 9}));
}

TEST_F(ScreenHelpersTest, WhatALayoutLacksIsPassedOver) {
    // Without m_mark2 there is a gap at place 1 that the helpers must step over. showOnly with 2
    // leaves m_mark3 alone visible; showFirst with 2 covers places 0 and 1, of which only m_mark1
    // has a node.
    addLayout(panel, layout(R"(<Node><Node name="m_mark1"/><Node name="m_mark3"/></Node>)"));
    auto seen = [&] { return std::pair(panel->m_marks[0]->isVisible(), panel->m_marks[2]->isVisible()); };
    showOnly(panel->m_marks, 2);
    EXPECT_EQ(seen(), std::pair(false, true));
    showFirst(panel->m_marks, 2);
    EXPECT_EQ(seen(), std::pair(true, false));
    // Place -1 matches nothing, so everything in the list is hidden.
    showOnly({panel->m_marks[0], panel->m_missing}, -1);
    EXPECT_EQ(seen(), std::pair(false, false));

    // The calls down to addEditBox get a member that no layout filled, or a bare button, and must
    // come through without a crash. addEditBox must even then return something usable as true.
    whenTapped(panel->m_missing, panel.get(), &Panel::onTap);
    enableIf(eng::create<DButton>(), false);
    setLabel(panel->m_missing, uint8_t(7));
    fill(panel->m_missing, Node::create());
    EXPECT_TRUE(addEditBox(panel->m_missing, nullptr, {.placeholder = "name", .maxLength = 5}));
    fill(panel->m_marks[0], Node::create());
    // Filling with null takes out the child put in by the line above.
    fill(panel->m_marks[0], nullptr);
    EXPECT_EQ(panel->m_marks[0]->getChildrenCount(), 0u);
}

TEST_F(ScreenHelpersTest, GuestsReplaceTheirLikeAndLeaveTheLayoutsOwn) {
    addLayout(panel, layout(R"(<Node name="m_mark1"><Node/></Node>)"));
    Node* host = panel->m_marks[0];
    auto children = [&] {
        std::vector<Node*> nodes;
        for (Node* child : host->getChildren()) nodes.push_back(child);
        return nodes;
    };
    Node* own = children().front();
    Ref<Node> head = Node::create(), glow = Node::create(), next = Node::create();
    // The tag tells guests apart. next pushes out head, since both were lodged without a tag,
    // while glow under tag 7 and the layout's own child stay.
    lodge(host, head);
    lodge(host, glow, 7);
    lodge(host, next);
    EXPECT_THAT(children(), ElementsAre(own, glow.get(), next.get()));
    lodge(host, nullptr);
    // The second null finds no untagged guest left and must not reach for the other children
    // instead.
    lodge(host, nullptr);
    EXPECT_THAT(children(), ElementsAre(own, glow.get()));
    EXPECT_EQ(guestOf(host), nullptr);
}

TEST_F(ScreenHelpersTest, OneTabIsSelectedAndItsPageIsKept) {
    addLayout(panel,
              layout(R"(<Menu><ImageMenuItem name="m_mark1"/><ImageMenuItem name="m_mark3"/></Menu>)"));
    auto isSelected = [&](int place) { return menuItemOf(panel->m_marks[place])->isSelected(); };
    for (int place : {0, 2}) {
        selectOnly(panel->m_marks, place);
        // 2 - place names the other item: 2 for 0, and 0 for 2. Place 1 is still empty here, as
        // m_mark2 arrives with the next layout.
        EXPECT_TRUE(isSelected(place) && !isSelected(2 - place));
    }
    addLayout(
        panel,
        layout(
            R"(<LayoutFile name="m_mark2" ccbFile="SN_ui/ccb/sn_common/button_select" position="300,500"/>)"));
    Node* marked = panel->m_marks[1];
    // This mark is a nested layout, not a menu item itself, so menuItemOf has to find the item
    // within it.
    selectIf(marked, true);
    EXPECT_TRUE(menuItemOf(marked)->isSelected());
    EXPECT_TRUE(eng::as<MenuItem>(stage.find("m_pMark"))->isSelected());

    Ref<DLayer> page;
    DLayer* first = createOnce(page);
    fill(panel, first);
    // createOnce hands back the page it made before, so the panel is filled with the child it
    // already has. That must not end with the page taken off.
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
    // Offset 0,0 brings the end of the list to the bottom of the host. Rows 17 to 19 then fill its
    // 300 units, and a tap at y 250 lands in the uppermost, 17. After reloadFromStart the same
    // point belongs to row 0.
    list->setContentOffset({0, 0});
    stage.tap(300, 250);
    list->reloadFromStart();
    stage.tap(300, 250);
    EXPECT_THAT(tapped, ElementsAre(17, 0));
    // Three rows of 100 fill the host, and scrolling and reloading must take those cells again
    // instead of building a fourth.
    EXPECT_EQ(Row::made, 3);
    panel->removeFromParent();
}

TEST_F(ScreenHelpersTest, EachRowOfAListThatOutgrowsItsHostCanBeTapped) {
    ListHost host(addLayout(panel, layout(R"(<Node position="0,400" size="600,300"/>)")));
    host.size.height = 550;
    std::vector<unsigned> tapped;
    DList* list = addList<Row>(
        host, {600, 100}, [] { return 20; }, [](Row*, unsigned) {});
    list->setPositionY(-150);
    list->whenRowTapped([&](unsigned index) { tapped.push_back(index); });
    // The list shows 550 units, five and a half rows: y 545 is 5 below its top, in row 0, and y 5
    // is 545 below it, in row 5. With the list moved down by 150 these are y 395 and -145 on the
    // host, both outside its own 0 to 300.
    for (float y : {545.f, 5.f}) {
        const Point place = list->convertToWorldSpace({300, y});
        stage.tap(place.x, place.y);
    }
    EXPECT_THAT(tapped, ElementsAre(0, 5));
}

TEST_F(ScreenHelpersTest, AListFollowsItsRecordsAndMixesItsRows) {
    struct Record : Object {
        std::string text;
    };
    struct TextRow : Row {
        std::string text;
        void setRecord(const Record* record) { text = record->text; }
    };
    auto records = [](std::initializer_list<const char*> texts) {
        auto array = eng::Array::create();
        for (const char* text : texts) {
            auto record = eng::make<Record>();
            record->text = text;
            array->add(record);
        }
        return array;
    };
    Node* host = addLayout(panel, layout(R"(<Node size="600,300"/>)"));
    Ref<eng::Array> texts = records({"a"});
    auto textAt = [](eng::TableView* list, unsigned i) {
        auto row = eng::as<TextRow>(list->cellAtIndex(i));
        return row ? row->text : "none";
    };

    // The list follows the variable texts, not the array it held at this moment: after the
    // assignment below, a reload shows b and c. The variable must therefore live as long as the
    // list may reload.
    DList* plain = addList<TextRow>(host, {600, 100}, texts, &TextRow::setRecord);
    texts = records({"b", "c"});
    plain->reloadData();
    EXPECT_EQ(textAt(plain, 0) + textAt(plain, 1) + textAt(plain, 2), "bcnone");

    unsigned heading = 0;
    DList* mixed = addMixedList(
        host,
        [](unsigned i) {
            return i == 0 ? Size{600, 50} : Size{600, 100};
        },
        [] { return 3; },
        [&](eng::TableView* table, unsigned i) -> TableCell* {
            if (i == heading) return table->reuseOrCreate<Row>();
            return table->reuseOrCreate<TextRow>();
        });
    // TextRow derives from Row, so this one count covers both kinds. It is cleared after the list
    // has built its first cells.
    Row::made = 0;
    for (int i = 0; i < 3; i++) mixed->reloadData();
    EXPECT_EQ(Row::made, 0) << "each kind of row is used again";
    EXPECT_TRUE(eng::as<Row>(mixed->cellAtIndex(0)) && eng::as<TextRow>(mixed->cellAtIndex(2)));
    // The heading moves to place 1 and back to 0, so each place in turn held a text row just
    // before. A cell reused without regard to its kind would still be a TextRow.
    for (unsigned place : {1, 0}) {
        heading = place;
        mixed->reloadData();
        EXPECT_FALSE(eng::as<TextRow>(mixed->cellAtIndex(place)));
    }
    // Positions are the lower edges of the cells, so the distance is the height of row 1, 100, and
    // not the 50 of row 0.
    EXPECT_EQ(mixed->cellAtIndex(0)->getPositionY() - mixed->cellAtIndex(1)->getPositionY(), 100);
}

TEST_F(ScreenHelpersTest, AHoldIsCountedAndEndsOnce) {
    auto button = eng::ControlButton::create(NineSliceSprite::create());
    button->setPreferredSize({100, 100});
    button->setPosition(320, 500);
    panel->addChild(button);
    uint32_t limit = 3;
    std::vector<uint32_t> ends;
    // The first callback raises the count and says whether the hold goes on. With a limit of 3 it
    // returns true at 1 and 2 and false at 3, so the end callback receives 3.
    Ref<HoldCounter> hold = HoldCounter::create(
        button, [&](uint32_t& count) { return ++count < limit; },
        [&](uint32_t count) { ends.push_back(count); });

    stage.press(320, 500);
    stage.step(3);
    EXPECT_THAT(ends, ElementsAre(3)) << "the finger still lies there";
    // Reaching the limit has already ended this hold, so lifting the finger must not report it
    // again.
    stage.release(320, 500);
    EXPECT_THAT(ends, ElementsAre(3));

    // With the limit out of reach and the finger still down, the end has to come from the removal
    // of the button.
    limit = 1000;
    stage.press(320, 500);
    stage.step(0.9f);
    const uint32_t counted = hold->getCount();
    button->removeFromParent();
    EXPECT_THAT(ends, ElementsAre(3, counted)) << "what was shown as spent is reported";
}

TEST_F(ScreenHelpersTest, DetailsAreKeptAndShownOneAtATime) {
    struct Page : Node {};
    struct OtherPage : Node {};
    DetailHolder* details = addDetails(panel);
    EXPECT_FALSE(details->close());
    Node* page = details->kept<Page>();
    details->show(page);
    int ends = 0;
    // This call is still waiting when the other page takes over. The stage is not stepped until
    // page is shown again, and the 0.2 s there let the call fire once.
    callAfter(page, 0.1f, [&] { ++ends; });
    details->show(details->kept<OtherPage>());
    EXPECT_FALSE(page->getParent());
    EXPECT_TRUE(details->close());
    EXPECT_FALSE(details->isOpen());
    // The holder keeps one page of each type, so leaving the screen does not cost the page its
    // state and asking again gives the same node.
    EXPECT_EQ(details->kept<Page>(), page);
    details->show(page);
    stage.step(0.2f);
    EXPECT_EQ(ends, 1) << "what the page was playing goes on";
}

TEST(ScreenPlaces, HoldWhereverTheViewWasAdded) {
    for (int height : {960, 1386}) {
        Stage stage(640, height);
        Ref<Node> holder = Node::create(), view = Node::create();
        holder->setContentSize({640, 1000});
        holder->setAnchorPoint({0.5f, 0.5f});
        holder->setPosition(320, 570);
        holder->addChild(view);
        stage.add(holder);
        // The surplus is -176 at height 960 and 250 at 1386, so Middle expects -88 and 125. On the
        // lower screen the view may start below the bottom edge.
        const float surplus = float(height) - 1136;
        for (auto [place, bottom] : {std::pair{ScreenPlace::LowerEdge, 0.f},
                                     {ScreenPlace::Middle, surplus / 2},
                                     {ScreenPlace::UpperEdge, surplus}}) {
            // The place is asked for while the holder is small and checked at full size. The
            // holder's lower edge is at 570 - 150 = 420 at scale 0.3 but at 570 - 500 = 70 at
            // scale 1, so working from the current scale would misplace the view.
            holder->setScale(0.3f);
            standAt(view, place);
            holder->setScale(1);
            EXPECT_EQ(view->convertToWorldSpace({}).y, bottom) << "once the holder has grown";
        }
    }
}

TEST_F(ScreenHelpersTest, ACountdownEndsOnce) {
    auto label = Label::create("", "Arial", 20);
    panel->addChild(label);
    int ends = 0;
    setServerTime(1000);
    // The next call on the same label must replace this countdown. If it still ran, time 6000
    // would pass its end at 5000 and add 100.
    showCountdown(label, 5000, [&] { ends += 100; });
    showCountdown(label, 1065, [&] { ++ends; });
    EXPECT_EQ(label->getString(), "00:01:05");
    for (unsigned time : {1070, 6000}) {
        setServerTime(time);
        stage.frame();
    }
    EXPECT_EQ(label->getString(), "00:00:00");
    // This end time has passed already, so the call only redraws the label and its callback must
    // stay silent.
    showCountdown(label, 1065, [&] { ++ends; });
    stage.frame();
    EXPECT_EQ(ends, 1) << "a redraw after the end must not ask again";
}

TEST_F(ScreenHelpersTest, PlayingOnceCallsBackInEveryCase) {
    Ref<sp::Armature> fighter = resources()->getUnitAnimate(1);
    panel->addChild(fighter);
    // takesTime tells what to expect after 0.1 s: no call yet while a movement plays, but one
    // already for fly and for a null armature. The second attack checks that a movement which has
    // just ended can be played again.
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
}

TEST_F(ScreenHelpersTest, AnEffectEndsAlsoWhenItsPageWasAway) {
    Ref<sp::Armature> fighter = resources()->getUnitAnimate(1);
    Ref<Node> page = Node::create();
    int ends = 0;
    // Starts the effect, takes the page off the stage after 0.1 s and lets 3 s go by. The effect
    // must neither end nor be dropped meanwhile, so ends is left alone and both children stay on
    // the page.
    auto leaveMidway = [&] {
        panel->addChild(page);
        playAndRemove(page, fighter, [&] { ++ends; });
        stage.step(0.1f);
        page->removeFromParent();
        stage.step(3);
        EXPECT_EQ(page->getChildrenCount(), 2u) << "it waits";
    };
    leaveMidway();
    panel->addChild(page);
    stage.step(3);
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(page->getChildrenCount(), 0u);

    page->removeFromParent();
    leaveMidway();
    // Cancels the waiting callback but leaves the fighter where it is: ends stays at 1 and the
    // fighter keeps its parent once the page is back.
    stopWaiting(page);
    panel->addChild(page);
    stage.step(3);
    EXPECT_EQ(ends, 1);
    EXPECT_TRUE(fighter->getParent());
}

TEST_F(ScreenHelpersTest, AnEffectIsHeardOnceEachTimeItPlays) {
    Ref<Ear> ear = eng::make<Ear>();
    Ref<sp::Armature> effect = resources()->getUIAnimate("gemComposeSucceed");
    stage.step(1);
    EXPECT_EQ(ear->heard, 0) << "it was made beforehand";
    // times is the total heard so far, so each playing of the same effect adds exactly one.
    for (int times : {1, 2}) {
        playAndRemove(panel, effect);
        stage.step(3);
        EXPECT_EQ(ear->heard, times);
    }
}

TEST_F(ScreenHelpersTest, ALaterCallTakesThePlaceOfOneWithItsTag) {
    std::vector<int> calls;
    // Tag 7 is used again by the next call, so this one never fires. The untagged call comes after
    // 1 s and the second tagged one after 2 s, which gives 3, 2.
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
    screen.button->setSelected(true);
    screen.control->setTitleForState("a", eng::Control::kNormal);
    screen.scroll->setContentOffset({1, 1});
    stage.frame();
    // Nine messages for eleven calls: the log names each member once, and the three calls on bar
    // make a single entry.
    EXPECT_THAT(log.take(), testing::Contains(testing::HasSubstr("the layout has no")).Times(9));
}

TEST_F(ScreenHelpersTest, AMisspeltMemberFailsTheTest) {
    struct Card : Node, LayoutOwner {
        Member<Node> m_pTitle{this, "m_pTitle"};
        Member<Node> m_pHint{this, "m_pHint?"};
        // The names would be m_pStarr1 and m_pStarr2, but the pair gives place 1 the name
        // m_pStar2. Only place 0 is left without a node, which fits the single failure the macro
        // accepts.
        Members<Node, 2> m_pStars{this, "m_pStarr", 1, {1, "m_pStar2"}};
    };
    auto showCard = [] {
        // A pool of its own releases the card before showCard returns, so that what its end
        // reports still falls inside the macro.
        eng::ReleasePool pool;
        addLayout(eng::create<Card>(), layout(R"(<Node><Node name="m_pTitle"/><Node name="m_pStar1"/>
                                                        <Node name="m_pStar2"/></Node>)"));
    };
    EXPECT_NONFATAL_FAILURE(showCard(), "no layout has m_pStarr1");
}
