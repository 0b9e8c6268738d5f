// Refining warriors, souls and pets.
#include "model/burn/BurnModel.h"
#include "model/equip/EquipModel.h"
#include "model/item/ItemModel.h"
#include "model/user/UserModel.h"
#include "model/warrior/WarriorModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

/// Ticks the row of a picker that shows this name.
void tick(Stage& stage, const char* name) {
    // The box itself is not searched for but hit by its place, at x = 558 and 36 below the name.
    // The name must therefore be on screen, and a change to the row's layout has to be followed
    // here.
    stage.tap(558, stage.find(name)->convertToWorldSpaceAR({}).y - 36);
}

// Gives the stock that the tests count on: warrior 101 stands in the line-up, the other four are
// free and at level 1, and there are souls in lots of different sizes and three pets. The helpers
// reach the picker through the slots as a player would.
struct BurnTest : FeatureTest {
    explicit BurnTest(int height = usualHeight()) : FeatureTest({.height = height}) {
        give(R"({"user":{"lv":50},"formations":[{"id":1,"pid":1,"wid":101}],
            "warriors":[{"wid":101,"lv":1},{"wid":105,"lv":1},{"wid":106,"lv":1},{"wid":109,"lv":1},{"wid":112,"lv":1}],
            "souls":[{"wid":111,"num":15},{"wid":113,"num":20},{"wid":114,"num":5},{"wid":105,"num":40}],
            "pets":[{"id":1,"petId":301},{"id":2,"petId":302},{"id":3,"petId":304}]})");
    }
    void open(navigation::NavigationType feature = navigation::kNavBurn) {
        game()->NavigateTo(feature, true);
        settle();
    }
    void tick(const char* name) {
        ::tick(stage, name);
        settle();
    }
    void pickSouls(std::initializer_list<const char*> names) {
        tap("m_pIcon1");
        tap("SN_ui/liebiao/hero_lb_wenzi_hunpo.png");
        for (const char* name : names) tick(name);
        tap("Confirm");
    }
    /// A tap that does not wait for the lamp.
    void tapQuickly(const char* target) {
        // Taps the bare place and lets 0.05 s pass instead of settling, so that the next tap falls
        // while the refining is still under way.
        const Point place = stage.find(target)->convertToWorldSpaceAR({});
        stage.tap(place.x, place.y);
        pass(0.05);
    }
    static size_t selected() { return refinery()->getBurnNum(); }
};
struct ShortBurnTest : BurnTest {
    ShortBurnTest() : BurnTest(960) {}
};

TEST_F(BurnTest, AStackGivesWhatItShows) {
    open();
    tap("Refine");
    EXPECT_THAT(texts(), Contains("Choose somebody first."));
    pickSouls({"Rice Farmer"});
    EXPECT_THAT(texts(), IsSupersetOf({"You will get", "x10", "x500", "x1"}));
    // The second tap and the filling come while the first refining runs, and both must be ignored:
    // one request is sent and none for a filling. It names 2 for souls 111, which takes ten of the
    // fifteen and leaves 5.
    for (const char* button : {"Refine", "Refine", "Fill"}) tapQuickly(button);
    pass(3);
    settle();
    EXPECT_THAT(sent("RefiningNew_burned"), ElementsAre(R"({"wids":[{"111":2}]})"));
    EXPECT_THAT(sent("RefiningNew_auto"), IsEmpty());
    EXPECT_EQ(warriors()->getSoulCount(111), 5u);
    EXPECT_THAT(texts(), Not(Contains("You will get")));

    pickSouls({"Tea Granny"});
    // An empty answer clears the slots, including the souls that were chosen by hand.
    answer("RefiningNew_auto", R"({"wids":[]})");
    tap("Fill");
    EXPECT_THAT(texts(), Not(Contains("You will get"))) << "nothing is left that is cheap enough";
}

TEST_F(ShortBurnTest, FiveAtMostAndNobodyOfTheLineUp) {
    open();
    pickSouls({"Rice Farmer", "Tea Granny", "Reed Archer"});
    EXPECT_EQ(selected(), 3u);
    tap("m_pIcon5");
    tap("SN_ui/liebiao/hero_lb_wenzi_yingxiong.png");
    EXPECT_THAT(texts(), Not(Contains("Ash Ronin")));
    // Three kinds of souls are in the slots already, so the first two warriors make five and the
    // third is turned away. Reed Archer may be ticked here again because his souls and he himself
    // are separate entries.
    for (const char* name : {"Red Ogre", "Moth Fairy", "Reed Archer"}) tick(name);
    EXPECT_THAT(texts(), Contains("Five can be refined at once."));
    tap("Confirm");
    EXPECT_EQ(selected(), 5u);

    tap("Refine");
    tap("Cancel");
    tap("m_pIcon5");
    EXPECT_FALSE(refinery()->isSelected(112, BurnModel::kBurnTypeHero)) << "the slot tapped first";
    // A refused request must cost nothing: the four that remained after one slot was emptied are
    // still chosen. The single request also shows that the cancelled attempt sent none.
    refuse("RefiningNew_burned", "0001");
    tap("Refine");
    pass(3);
    EXPECT_THAT(sent("RefiningNew_burned"), SizeIs(1));
    EXPECT_EQ(selected(), 4u);
    EXPECT_THAT(texts(), Contains("You will get"));

    // The slot is empty now, so the tap opens the picker. Going back closes the picker first and
    // leaves the refinery just with the second press.
    tap("m_pIcon5");
    pressBack();
    EXPECT_EQ(game()->getCurrentFeature(), navigation::kNavBurn);
    tap("m_pBook");
    tap("OK");
    pressBack();
    EXPECT_EQ(game()->getCurrentFeature(), navigation::kNavHome);
}

TEST_F(BurnTest, SoulsOfOneColourLeaveTheSlotsAndTicks) {
    open();
    pickSouls({"Rice Farmer", "Tea Granny"});
    tap("m_pIcon4");
    tap("SN_ui/liebiao/hero_lb_wenzi_hunpo.png");
    tick("Reed Archer");
    tap("m_pMenuSoul");
    // Finds a row of the list by the distance between the first two labels: 0 is the first, 1 the
    // second, and 2 lies one more distance on.
    const auto choose = [this](float row) {
        const Point first = stage.find("m_pFontSoul1")->convertToWorldSpaceAR({});
        const Point second = stage.find("m_pFontSoul2")->convertToWorldSpaceAR({});
        stage.tap(first.x + 20, first.y + row * (second.y - first.y));
    };
    tap("m_pBtnBurn");
    choose(2);
    tap("m_pBtnBurn");
    EXPECT_THAT(texts(), Contains("You have no souls of this colour that would recruit a warrior."));
    choose(1);
    tap("m_pBtnBurn");
    // The answer takes 15 of 20 souls and 30 of 40, so some of both are left. They must still
    // leave the slots and the ticks, and only Rice Farmer stays chosen. The second row is sent as
    // colour 2.
    answer("RefiningNew_onkeyRefine", R"({"delsouls":[{"wid":113,"num":15},{"wid":105,"num":30}]})");
    tap("OK");
    EXPECT_THAT(sent("RefiningNew_onkeyRefine"), ElementsAre(R"({"color":2})"));
    tap("m_pCloseButton");
    tap("Confirm");
    EXPECT_EQ(selected(), 1u);
    EXPECT_THAT(texts(), Contains("x500"));
}

TEST_F(BurnTest, TicksOutliveATurnOfTheTabsAndGoWithThePicker) {
    constexpr char kWarriors[] = "SN_ui/liebiao/hero_lb_wenzi_yingxiong.png",
                   kSouls[] = "SN_ui/liebiao/hero_lb_wenzi_hunpo.png";
    open();
    tap("m_pIcon1");
    tick("Moth Fairy");
    tap(kSouls);
    tap(kWarriors);
    tap("Confirm");
    EXPECT_EQ(selected(), 1u);
    tap("m_pIcon2");
    EXPECT_THAT(texts(), Not(Contains("Moth Fairy"))) << "she lies in a slot";
    tap(kSouls);
    tick("Rice Farmer");
    tap(kWarriors);
    tap(kSouls);
    tap("Confirm");
    EXPECT_EQ(selected(), 2u);
    tap("m_pIcon3");
    // This tick is never confirmed. Closing the picker with the back key drops it, so confirming
    // the reopened picker adds nothing to the two in the slots.
    tick("Tea Granny");
    pressBack();
    tap("m_pIcon3");
    tap("Confirm");
    EXPECT_EQ(selected(), 2u);
}

TEST_F(BurnTest, WhoeverLeavesRefinesNothing) {
    for (auto feature : {navigation::kNavBurn, navigation::kNavBurnPet}) {
        answer("RefiningNew_auto", R"({"wids":[{"105":1},{"113":2}]})");
        open(feature);
        tap("Fill");
        if (feature == navigation::kNavBurnPet) tap("m_pIcon1");
        // The request is not sent with the tap but some time after it. Leaving in between has to
        // call it off, and the three seconds give a forgotten one time to show up.
        tapQuickly("Refine");
        game()->NavigateTo(navigation::kNavHome);
        pass(3);
    }
    EXPECT_THAT(sent("RefiningNew_burned"), IsEmpty());
    EXPECT_THAT(sent("RefiningNew_burnedPet"), IsEmpty());
}

TEST_F(ShortBurnTest, PetsAreRefinedOnce) {
    open(navigation::kNavBurnPet);
    EXPECT_THAT(texts(), Not(Contains("Rebirth")));
    tap("Fill");
    // The eagle.
    tap("m_pIcon3");
    EXPECT_THAT(texts(), Contains("You will get"));
    tapQuickly("Refine");
    tapQuickly("Refine");
    pass(3);
    settle();
    EXPECT_THAT(sent("RefiningNew_burnedPet"), SizeIs(1));
    EXPECT_THAT(texts(), Not(Contains("You will get")));
    // The slots are empty again, so this opens the picker, where the eagle that was taken out
    // beforehand must still be on offer.
    tap("m_pIcon2");
    EXPECT_THAT(texts(), Contains("Dawn Eagle"));
}

// --- rebirth ---

struct RebirthTest : BurnTest {
    explicit RebirthTest(int height = usualHeight()) : BurnTest(height) {
        // Adds what a rebirth has to undo: levels on 105 and 106, and for 105 also a piece of
        // equipment and a training result.
        give(R"({"warriors":[{"wid":105,"lv":20},{"wid":106,"lv":30,"slv":3}],
            "jws":[{"id":5,"jwid":1301,"type":1,"lv":1,"wid":105}],
            "potBuffs":[{"wid":105,"type":1,"cost":5,"att":2,"def":2,"hp":8}]})");
        open(navigation::kNavRebirth);
        tap("OK");
    }
    void choose(const char* name) {
        tap("m_pSelectBtn");
        tick(name);
        tap("Confirm");
    }
    void promise(const char* rewards) {
        // Must be called before choose(), since the rewards are asked for when a warrior is
        // chosen.
        answer("RefiningNew_rebornDrop", eng::format(R"({"rewards":[%s]})", rewards));
    }
};
struct ShortRebirthTest : RebirthTest {
    ShortRebirthTest() : RebirthTest(960) {}
};

TEST_F(ShortRebirthTest, AWarriorIsRebornOnce) {
    tap("m_pBtnBurn");
    EXPECT_THAT(texts(), Contains("Choose somebody first."));
    tap("m_pSelectBtn");
    EXPECT_THAT(texts(), AllOf(Not(Contains("Ash Ronin")), Not(Contains("Moth Fairy")))) << "in use, and new";
    pressBack();
    promise(R"({"type":6,"num":4000},{"type":1,"itemId":2110,"num":7})");
    choose("Reed Archer");
    EXPECT_THAT(texts(), IsSupersetOf({"Reed Archer", "20", "x4000", "x7"}));
    answer("RefiningNew_reborn",
           R"({"drops":[{"type":6,"coin":4000},{"type":5,"warrior":{"wid":105,"lv":1,"uplv":0,"slv":1}}]})");
    tap("m_pBtnBurn");
    tapQuickly("OK");
    for (const char* button : {"m_pBtnBurn", "m_pSelectBtn"}) tapQuickly(button);
    pass(3);
    settle();
    EXPECT_THAT(sent("RefiningNew_reborn"), ElementsAre(R"({"wid":105})"));
    // The warrior in the answer replaces the one with the same wid, so there are still five and
    // not six.
    EXPECT_EQ(warriors()->getWarriors()->count(), 5u);
    EXPECT_EQ(warriors()->getWarriorCurInfoByWID(105)->getWarriorLv(), 1);
    EXPECT_FALSE(equips()->getJiwuCurInfoByID(5)->getWid());
    EXPECT_FALSE(warriors()->getWarriorPotBuff(warriors()->getWarriorCurInfoByWID(105)))
        << "the training was that of the former one";
    EXPECT_THAT(texts(), Contains("Choose a warrior who shall start anew."));
}

TEST_F(RebirthTest, NothingOfTheFormerWarriorIsLeft) {
    promise(R"({"type":6,"num":4000})");
    choose("Reed Archer");
    // With the second question refused, the first warrior's x4000 must not stay on show under the
    // second one's name, and no rebirth may be offered.
    refuse("RefiningNew_rebornDrop", "0001");
    choose("Gate Guard");
    EXPECT_THAT(texts(), AllOf(Contains("Gate Guard"), Not(Contains("x4000"))));
    tap("m_pBtnBurn");
    EXPECT_THAT(texts(), Not(Contains("OK"))) << "the button waits for what he would bring";

    promise(R"({"type":6,"num":4000})");
    choose("Reed Archer");
    tap("m_pBtnBurn");
    tapQuickly("OK");
    game()->NavigateTo(navigation::kNavHome);
    pass(3);
    EXPECT_THAT(sent("RefiningNew_reborn"), IsEmpty());
}

// --- against the server ---

struct RefiningJourneyTest : ServedGameTest {
    /// What the player has of each item, and his coins.
    static uint64_t held(uint32_t item) { return item ? itemsHeld(item) : player()->getCoins(); }
    // Works out from the shown gains what the player should hold afterwards, and does so before
    // refining, since burnGain is read by reference and may change. Then it confirms and compares
    // with what arrived.
    void refine() {
        const auto& gains = refinery()->burnGain;
        const bool isPet = game()->getCurrentFeature() == navigation::kNavBurnPet;
        // Gives the item for each place in burnGain, with 0 standing for coins. The order has to
        // match burnGain, which may not be longer than these eight.
        const uint32_t items[] = {0, 2110, 2111, 2112, 2113, isPet ? 10099u : 2005u, 2007, 10099};
        std::map<uint32_t, uint64_t> expected;
        for (size_t i = 0; i < gains.size(); ++i)
            if (gains[i]) expected[items[i]] = held(items[i]) + gains[i];
        // Without this the test would pass with no gains shown, as there would be nothing to
        // compare.
        EXPECT_THAT(expected, SizeIs(Ge(3u)));
        tap("Refine");
        if (stage.find("Cancel")) tap("OK");
        pass(3);
        settle();
        tap("OK");
        for (auto [item, count] : expected) EXPECT_EQ(held(item), count) << item;
    }
};

TEST_F(RefiningJourneyTest, WhatIsRefinedGivesWhatWasShownAndStaysGone) {
    logIn(kElderPeak);
    const size_t pets = warriors()->getPets()->count();
    const uint32_t souls = warriors()->getSoulCount(113);
    game()->NavigateTo(navigation::kNavBurn);
    settle();
    tap("Fill");
    EXPECT_EQ(refinery()->getBurnNum(), 5u);
    refine();
    // The one who was reborn, with all that he was raised with.
    tap("m_pIcon1");
    tick(stage, "Night Baron");
    tap("Confirm");
    refine();
    EXPECT_FALSE(warriors()->isWarriorExist(110));

    tap("Pets");
    tap("Fill");
    refine();

    // A result of his training waits.
    gameServer()->developWarrior(112, 1);
    settle();
    ASSERT_TRUE(warriors()->getWarriorPotBuff(warriors()->getWarriorCurInfoByWID(112)));
    game()->NavigateTo(navigation::kNavRebirth);
    settle();
    tap("OK");
    tap("m_pSelectBtn");
    tick(stage, "Red Ogre");
    tap("Confirm");
    const uint64_t points = player()->getPoints();
    tap("m_pBtnBurn");
    tap("OK");
    pass(3);
    settle();
    // Checks twice, the second time after a restart, so that the outcome must come from what the
    // server kept and not from what the client remembered.
    for (int time = 0; time < 2; ++time) {
        EXPECT_EQ(warriors()->getWarriorCurInfoByWID(112)->getWarriorLv(), 1);
        EXPECT_FALSE(warriors()->getWarriorPotBuff(warriors()->getWarriorCurInfoByWID(112)));
        EXPECT_EQ(player()->getPoints(), points - 50);
        EXPECT_FALSE(warriors()->isWarriorExist(110) || warriors()->isWarriorExist(111));
        EXPECT_LT(warriors()->getPets()->count(), pets);
        EXPECT_LE(warriors()->getSoulCount(113), souls);
        if (time == 0) restart();
    }
}

}  // namespace
