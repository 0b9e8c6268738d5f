/*
 * Drives the destiny screen by taps and checks its texts, its button states and the requests it
 * sends. The first fixture seeds a player with give(), open() goes to the screen and its tab, and
 * a test queues a reply with answer(), refuse() or answerSlowly() before the tap that sends the
 * request. Choices made in a view stay local until Give, so many checks compare what is chosen
 * with what is stored. The last test plays the same steps against servers, where restart() shows
 * what was really kept.
 */
#include "managers/DataManager.h"
#include "model/destiny/DestinyModel.h"
#include "model/equip/EquipModel.h"
#include "model/item/ItemModel.h"
#include "model/warrior/WarriorModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/common/Screen.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

constexpr char kCompanions[] = "ui/common/font_sheet_tianzhi.png",
               kForces[] = "ui/common/font_sheet_wangming.png";
// In seconds. The test that holds a head adds one more, so the press lasts 1.5 seconds, and the
// four missing souls go in during that time.
constexpr float kHoldDelay = 0.5f;

/// Warriors 105 and, in the line-up, 101; souls of the Rice Farmer and the Red Ogre.
struct DestinyTest : FeatureTest {
    DestinyTest() {
        // Destiny 15 has 6 of 10 in its first slot and none in its second. The player holds 10
        // souls of warrior 112, so filling the first slot takes 4 and leaves 6. Warrior 105 has no
        // formation entry, which is what lets him be given away.
        give(R"({"user":{"lv":50},"warriors":[{"wid":101,"lv":1},{"wid":105,"lv":1}],
            "formations":[{"id":1,"pid":1,"wid":101}],
            "souls":[{"wid":111,"num":12},{"wid":112,"num":10}],
            "destinies":[{"destinyId":15,"level":0,"rewardTs":0,"nums":[6,0]}]})");
    }
    void open(const char* tab = kCompanions) {
        game()->NavigateTo(navigation::kNavDestiny, true);
        settle();
        // Compares addresses, not text. The default argument is the array itself, so the tab that
        // is open from the start is not tapped again.
        if (tab != kCompanions) tap(tab);
    }
    void turnPage() {
        stage.drag({500, 500}, {100, 500}, 0.2f);
        settle();
    }
    // The place is read once, before the press, and the finger is lifted only after the clock has
    // moved on by the given seconds.
    void hold(std::string_view name, float seconds) {
        const Point place = stage.find(name)->convertToWorldSpaceAR({});
        stage.press(place.x, place.y);
        stage.step(seconds);
        stage.release(place.x, place.y);
        settle();
    }
    // A fraction from 0 to 1, whatever the getter is called: nine of ten souls give 0.9.
    float bar() { return eng::as<DProgressBar>(stage.find("m_pProgressBar"))->getPercent(); }
    std::string number(std::string_view name) { return eng::as<BitmapLabel>(stage.find(name))->getString(); }
    /// In the holder of that name.
    bool plays(std::string_view name) {
        // A missing holder counts as not playing. A test that wants the holder without its effect
        // has to look for the holder as well. Only direct children are searched.
        Node* holder = stage.find(name);
        if (holder)
            for (Node* child : holder->getChildren())
                if (eng::as<sp::Armature>(child)) return true;
        return false;
    }
    bool canTap(std::string_view name) {
        // Also false if the name is not on the stage or is no MenuItem, so a false result alone
        // does not prove that a disabled button is there.
        auto* button = eng::as<MenuItem>(stage.find(name));
        return button && button->isEnabled();
    }
};

TEST_F(DestinyTest, ASlotTakesOnlyTheSoulsThatItLacks) {
    open();
    turnPage();
    tap("Smith's Debt");
    EXPECT_THAT(texts(), IsSupersetOf({"6/10", "0/10", "Moonlit Dagger"}));
    tap("Red Ogre");
    EXPECT_FALSE(canTap("m_pSubmit"));
    EXPECT_FALSE(stage.find("m_pHighLight"));
    // 6 are in place, so holding the head adds 4 and stops at 10, although the player owns more
    // souls than that.
    hold("m_pSoulHead", kHoldDelay + 1);
    EXPECT_EQ(number("m_pCompleteCount"), "10");
    EXPECT_TRUE(stage.find("m_pHighLight") && !plays("m_pHighLight"));
    EXPECT_TRUE(plays("m_pFullEffect"));
    EXPECT_THAT(texts(), Contains("6")) << "souls that are left";
    answer("Destiny_improve", R"({"destiny":{"destinyId":15,"level":0,"rewardTs":0,"nums":[10,0]}})");
    tap("Give");
    // The request names only the 4 souls that were added, not the new total of 10.
    EXPECT_THAT(sent("Destiny_improve"),
                ElementsAre(R"({"id":15,"souls":[{"num":4,"wid":112}],"warriors":[]})"));
    EXPECT_THAT(texts(), Contains("10/10"));
    // The answer holds the destiny but no souls, so the client has to take the 4 from its own 10.
    EXPECT_EQ(warriors()->getSoulCount(112), 6u);
}

TEST_F(DestinyTest, WhatIsGoneIsNoLongerOffered) {
    open();
    turnPage();
    tap("Smith's Debt");
    tap("Red Ogre");
    tap("m_pSoulHead");
    EXPECT_TRUE(canTap("m_pSubmit"));
    // The one chosen soul is dropped even though 3 are still held: the count falls from 7 back to
    // the stored 6.
    give(R"({"souls":[{"wid":112,"num":3}]})");
    settle();
    EXPECT_EQ(number("m_pCompleteCount"), "6");
    EXPECT_FALSE(canTap("m_pSubmit"));
    // After a refusal the view keeps the choice, 6 stored and 1 chosen. Going back to the list
    // then shows 6/10, as nothing was stored.
    refuse("Destiny_improve", "8010");
    tap("m_pSoulHead");
    tap("Give");
    EXPECT_EQ(number("m_pCompleteCount"), "7") << "still open";
    tap("Back");
    EXPECT_THAT(texts(), Contains("6/10"));

    give(R"({"warriors":[{"wid":112,"lv":1}]})");
    tap("Red Ogre");
    tap("m_pWarriorHead");
    // A change that concerns neither souls nor warriors must leave the choice alone. The warrior
    // has filled the slot by himself, so the count stays at 10.
    give(R"({"user":{"coin":5}})");
    EXPECT_EQ(number("m_pCompleteCount"), "10");
    eng::Ref<eng::Array> gone = eng::Array::create();
    gone->add(warriors()->getWarriorCurInfoByWID(112));
    // No settle() follows, so the view has to drop the lost warrior within this call.
    warriors()->removeWarriors(gone);
    EXPECT_EQ(number("m_pCompleteCount"), "6");
    EXPECT_FALSE(canTap("m_pSubmit"));
}

TEST_F(DestinyTest, WarriorsOfTheLineUpStay) {
    open();
    tap("Banner Oath");
    tap("Ash Ronin");
    // The companion's slot does list a warrior of the line-up, but a tap on his head brings only
    // the message and leaves nothing to submit. A force does not list him at all.
    tap("m_pWarriorHead");
    EXPECT_THAT(texts(), Contains("Warriors of your line-up cannot be given away."));
    EXPECT_FALSE(canTap("m_pSubmit"));
}

TEST_F(DestinyTest, AnySoulFillsAForceAndShowsWhatItWillBring) {
    open(kForces);
    tap("Root of Life");
    EXPECT_THAT(texts(), Not(Contains("Ash Ronin")));
    for (int i = 0; i < 9; ++i) tap("Rice Farmer");
    EXPECT_FLOAT_EQ(bar(), 0.9f);
    EXPECT_THAT(texts(), IsSupersetOf({"1", "+0"}));
    // Nine souls are chosen but not sent. An update of the coins must not clear them, or the next
    // soul would not be the tenth.
    give(R"({"user":{"coin":5}})");
    tap("Rice Farmer");
    EXPECT_FLOAT_EQ(bar(), 0);
    EXPECT_TRUE(plays("m_pFullEffect"));
    // The label is one ahead of the stored level: it reads 2 after ten souls, while the served
    // test finds level 1 after the same ten. The bar starts again from 0 for the level that
    // follows.
    EXPECT_EQ(number("m_pLevel"), "2");
    EXPECT_EQ(number("m_pProperty"), "+19");
    pressBack();

    // The choice belongs to the view that was closed, so another force opens with an empty bar and
    // nothing to submit or take back.
    tap("River Blade");
    EXPECT_FLOAT_EQ(bar(), 0);
    EXPECT_EQ(number("m_pLevel"), "1");
    EXPECT_FALSE(canTap("m_pSubmit") || canTap("m_pGiveup"));
    tap("Reed Archer");
    EXPECT_EQ(number("m_pLevel"), "3") << "30 = 10 + 20";
    give(R"({"destinies":[{"destinyId":1,"level":1,"nums":[10]}]})");
    EXPECT_EQ(number("m_pLevel"), "3") << "the destiny before is no longer its concern";
    tap("Take back");
    EXPECT_EQ(number("m_pLevel"), "1");
}

TEST_F(DestinyTest, AForceStopsAtThePlayersLevel) {
    // The levels cost 10, 20, 30 and so on, so 13 of them come to 910. Destiny 1 is 5 short of
    // that and destiny 2 has reached the player's level.
    give(R"({"user":{"lv":13},"destinies":[{"destinyId":1,"level":12,"nums":[905]},
        {"destinyId":2,"level":13,"nums":[910]}]})");
    open(kForces);
    tap("Root of Life");
    tap("Reed Archer");
    // The archer's 30 points already pass the 5 that are missing, so this soul is not accepted and
    // the request carries an empty list of souls.
    tap("Rice Farmer");
    tap("Give");
    EXPECT_THAT(sent("Destiny_improve"), ElementsAre(R"({"id":1,"souls":[],"warriors":[105]})"));
    tap("Mountain Stance");
    EXPECT_FLOAT_EQ(bar(), 1);
    EXPECT_FALSE(canTap("m_pSubmit") || canTap("m_pGiveup"));
}

TEST_F(DestinyTest, ADailyRewardIsTakenOnTheListAndComesAgainTomorrow) {
    give(R"({"destinies":[{"destinyId":12,"level":1,"rewardTs":5,"nums":[0,0,0]}]})");
    open();
    for (const char* holder : {"m_pHighLight", "m_pCanBeCollected", "m_pRewardEffect"})
        EXPECT_TRUE(plays(holder)) << holder;
    EXPECT_TRUE(stage.find("ui/destiny/plate.png")) << "the effect only joins what lies there";
    // The answer holds drops but no destiny, so the client itself has to start the countdown that
    // is checked below.
    answer("Destiny_getReward", R"({"drops":[{"type":6,"coin":4000}]})");
    tap("Take");
    EXPECT_THAT(sent("Destiny_getReward"), ElementsAre(R"({"id":12})"));
    tap("OK");
    EXPECT_THAT(texts(), AllOf(Contains("12:00:00"), Not(Contains("Take"))));
    pass(3);
    EXPECT_THAT(texts(), Contains("11:59:57"));
}

TEST_F(DestinyTest, TheBackKeyClosesOneViewAfterAnother) {
    open();
    // The std::pair of the first entry fixes the element type as two const char pointers, and the
    // braces of the second entry are converted to it.
    for (const auto& [destiny, reward] :
         {std::pair("Village Watch", "Promotion Stone"), {"Smith's Debt", "Moonlit Dagger"}}) {
        if (!stage.find(destiny)) turnPage();
        tap(destiny);
        // The reward may be on the stage already, so the text alone would not prove that its
        // details opened. One more mention than before does.
        const size_t mentions = size_t(std::ranges::count(texts(), reward));
        tap("m_pViewInfoMenuItem");
        EXPECT_THAT(std::ranges::count(texts(), reward), mentions + 1);
        pressBack();
        EXPECT_THAT(texts(), Contains(reward));
        pressBack();
        EXPECT_THAT(texts(), Not(Contains(reward)));
    }
    pressBack();
    EXPECT_EQ(game()->getCurrentFeature(), navigation::kNavHome);
}

TEST_F(DestinyTest, AWarriorWhoIsGivenLeavesRunesTrainingAndPlaces) {
    // Ties warrior 105 to a rune, to training and to two kinds of places, each of which has to let
    // go of him.
    give(R"({"jws":[{"id":5,"jwid":1301,"type":1,"lv":1,"wid":105}],
        "potBuffs":[{"wid":105,"type":1,"cost":5,"att":2,"def":2,"hp":8}],
        "riravuFormation":{"masters":{"1":105}},"petRiravus":[{"id":1,"posId":1,"type":1,"warriorId":105}]})");
    open(kForces);
    tap("Root of Life");
    tap("Reed Archer");
    answerSlowly("Destiny_improve");
    // The answer is slow and stage.tap() does not settle, so the second tap falls into the time
    // when the first request is still open.
    for (int i = 0; i < 2; ++i) stage.tap("Give");
    settle();
    EXPECT_THAT(sent("Destiny_improve"), SizeIs(1));
    EXPECT_FALSE(warriors()->isWarriorExist(105));
    EXPECT_FALSE(equips()->getJiwuCurInfoByID(5)->getWid());
    // The same wid comes back, so anything still kept under 105 would pass to the new warrior.
    give(R"({"warriors":[{"wid":105,"lv":20}]})");
    EXPECT_FALSE(warriors()->getWarriorPotBuff(warriors()->getWarriorCurInfoByWID(105))) << "a new one";
    EXPECT_FALSE(warriors()->isWarriorPlaced(105));
}

struct ServedDestinyTest : ServedGameTest {
    ServedDestinyTest() : ServedGameTest({.height = 960}) {}
    static destiny::DestinyInfo* destiny(uint32_t id) {
        return models()->getDestinyModel()->getDestinyInfoByID(id);
    }
};

TEST_F(ServedDestinyTest, ADestinyIsFilledAndItsRewardTakenOnce) {
    logIn(kElderPeak);
    game()->NavigateTo(navigation::kNavDestiny);
    settle();
    tap("Village Watch");
    for (const char* warrior : {"Rice Farmer", "Gate Guard"}) {
        tap(warrior);
        // Two souls for each of the two warriors complete the destiny, which lifts it to level 1
        // and makes its reward due.
        for (int i = 0; i < 2; ++i) tap("m_pSoulHead");
        tap("Give");
    }
    EXPECT_EQ(destiny(11)->getLevel(), 1);
    EXPECT_TRUE(destiny(11)->isWaitingForReward());
    const uint32_t held = itemsHeld(2005);
    tap("Take");
    tap("OK");
    EXPECT_EQ(itemsHeld(2005), held + 10);
    EXPECT_FALSE(destiny(11)->isCanReward());
    pressBack();

    tap(kForces);
    tap("Root of Life");
    for (int i = 0; i < 10; ++i) tap("Rice Farmer");
    tap("Give");
    // Read after the souls were given, so that the comparison after restart() shows whether client
    // and server took the same number.
    const uint32_t souls = warriors()->getSoulCount(111);
    restart();
    EXPECT_EQ(destiny(11)->getLevel(), 1);
    EXPECT_FALSE(destiny(11)->isCanReward());
    EXPECT_EQ(destiny(1)->getLevel(), 1);
    EXPECT_EQ(models()->getDestinyModel()->destinyAddProps(warrior::kPropTypeHp), 19u);
    EXPECT_EQ(warriors()->getSoulCount(111), souls);
    EXPECT_EQ(itemsHeld(2005), held + 10);
}

}  // namespace
