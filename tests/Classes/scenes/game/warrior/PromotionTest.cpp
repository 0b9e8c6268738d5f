/*
 * Drives the promotion page with taps on a staged screen, then checks the requests sent, the model
 * and the texts shown. The fixture gives the player ample silver, souls and items, so a test takes
 * away only what it wants to be lacking. Replies are set with answer or refuse before the tap that
 * needs them, and pass lets the effect play. One view serves a whole test, so opening it for
 * another warrior also shows whether anything of the former one stays behind.
 */
#include "scenes/game/warrior/Promotion.h"

#include "WarriorPageTest.h"
#include "scenes/game/warrior/WarriorSettle.h"

using namespace testing;

namespace {

/// Ash Ronin (101) can be promoted, Red Ogre (112) reborn; Night Baron (110) was reborn before.
struct PromotionTest : WarriorPageTest {
    explicit PromotionTest(int height = usualHeight()) : WarriorPageTest(height) {
        give(R"({"warriors":[{"wid":101,"lv":60,"uplv":2},{"wid":111,"lv":9},{"wid":112,"lv":60,"uplv":10},
            {"wid":110,"lv":60,"uplv":13,"isReincarnation":1}],
            "souls":[{"wid":101,"num":300},{"wid":110,"num":300}],
            "items":[{"itemId":2005,"num":900},{"itemId":2007,"num":900},{"itemId":10099,"num":900}],
            "user":{"coin":90000000}})");
        view->setDelegate(host());
    }
    void open(uint32_t wid) {
        view->setWarrior(own(wid));
        WarriorPageTest::open(view);
    }
    /// As fast as a finger can, while nothing has been answered yet.
    void tapTwice(const char* target) {
        // The place is looked up once, so the second tap hits the same spot even if the first one
        // has changed the page.
        const Point place = stage.find(target)->convertToWorldSpaceAR({});
        stage.tap(place.x, place.y);
        stage.tap(place.x, place.y);
        settle();
    }

    // Held by a Ref, so the same view can be opened again after it has left the screen.
    eng::Ref<PromotionView> view = eng::create<PromotionView>();
};
struct ShortPromotionTest : PromotionTest {
    ShortPromotionTest() : PromotionTest(960) {}
};

TEST_F(PromotionTest, IsMadeOnceHoweverOftenThePlayerTaps) {
    answer("Warrior_up", "{}");
    open(101);
    tapTwice("Confirm");
    // By now the page has settled but the celebration has yet to play, and this tap must not send
    // a second request either. Three taps raise the level once, from 2 to 3.
    tap("Confirm");
    EXPECT_THAT(sent("Warrior_up"), ElementsAre(R"({"wid":101})"));
    EXPECT_EQ(own(101)->getWarriorUpLv(), 3);
    pass(3);
    EXPECT_THAT(texts(), Contains("Tap to go on"));
    tap("Tap to go on");
    EXPECT_THAT(texts(), Not(Contains("Tap to go on")));

    // After a refusal the level stays at 3 and no celebration starts.
    refuse("Warrior_up", "8031");
    tap("Confirm");
    pass(3);
    EXPECT_THAT(texts(), Not(Contains("Tap to go on")));
    EXPECT_EQ(own(101)->getWarriorUpLv(), 3);
}

TEST_F(ShortPromotionTest, ThePageWorksForTheNextAfterTheLastStepAndAfterTheBackKey) {
    answer("Warrior_up", "{}");
    // From 19 the next step is the last: the page asks its host to close it, and the celebration
    // shows all the same.
    give(R"({"warriors":[{"wid":110,"lv":150,"uplv":19,"isReincarnation":1}]})");
    open(110);
    EXPECT_THAT(texts(), Contains("Spirit Feather"));
    tap("Confirm");
    EXPECT_THAT(asked(), ElementsAre("close 3"));
    EXPECT_THAT(texts(), Contains("Tap to go on"));
    tap("Tap to go on");

    open(101);
    tap("Confirm");
    // Turning to Red Ogre while Ash Ronin's effect plays must end that effect, or it would
    // celebrate on the wrong page.
    open(112);
    pass(3);
    EXPECT_THAT(texts(), AllOf(Contains("Rebirth"), Not(Contains("Tap to go on"))));
    EXPECT_TRUE(stage.find("SN_ui/kit/icon_star.png")) << "only the celebration has gone";
    open(101);
    tap("Confirm");
    pass(3);
    EXPECT_THAT(texts(), Contains("Tap to go on"));
    EXPECT_EQ(own(101)->getWarriorUpLv(), 4);
}

TEST_F(PromotionTest, TheRebirthIsAskedForAndCountsAnew) {
    answer("Warrior_reincarnation", "{}");
    open(110);
    // A reborn warrior's uplv of 13 is shown as 3, with 4 as the next step.
    EXPECT_THAT(texts(), AllOf(Contains("Promotion"), Contains("3"), Contains("4"), Not(Contains("13"))));
    open(112);
    EXPECT_THAT(texts(), AllOf(Contains("Rebirth"), Contains("10"), Contains("0")));
    tap("Confirm");
    // Rebirth asks first, and cancelling sends nothing.
    tap("m_pCancel");
    EXPECT_THAT(sent("Warrior_reincarnation"), IsEmpty());
    tap("Confirm");
    tap("m_pOK");
    pass(3);
    EXPECT_THAT(sent("Warrior_reincarnation"), ElementsAre(R"({"wid":112})"));
    EXPECT_THAT(texts(), Contains("Tap to go on"));
    tap("Tap to go on");
    EXPECT_THAT(texts(), AllOf(Contains("Promotion"), Contains("0"), Contains("1")));
}

TEST_F(PromotionTest, OnlyWhatRisesIsMarked) {
    open(101);
    EXPECT_TRUE(stage.find("m_pAttackArrow") && stage.find("m_pSpeedArrow"));
    // The open page takes in new data by itself, without another open.
    give(R"({"warriors":[{"wid":101,"lv":1,"uplv":2,"potential":0}]})");
    EXPECT_TRUE(stage.find("m_pAttackArrow"));
    EXPECT_FALSE(stage.find("m_pSpeedArrow")) << "he has no potential yet";
}

TEST_F(PromotionTest, TellsWhatIsMissing) {
    open(111);
    tap("Confirm");
    give(R"({"user":{"coin":0}})");
    open(101);
    tap("Confirm");
    EXPECT_THAT(texts(), Contains("Not enough silver. The campaign brings more."));
    // Silver is still at 0, so the lack of souls is told even when both are missing.
    give(R"({"souls":[{"wid":101,"num":1}]})");
    tap("Confirm");
    EXPECT_THAT(texts(), Contains("You do not have enough of this warrior's souls."));
    EXPECT_THAT(sent("Warrior_up"), IsEmpty());
    give(R"({"items":[{"itemId":2005,"num":901}]})");
    EXPECT_THAT(texts(), Contains(StartsWith("901/"))) << "what is bought meanwhile";
}

TEST_F(ShortPromotionTest, ARecruitIsPresentedAndHisDetailsCloseFirst) {
    auto page = eng::create<RecruitSettleView>();
    page->setDelegate(host());
    page->setWarrior(own(101));
    WarriorPageTest::open(page);
    EXPECT_THAT(texts(), IsSupersetOf({"Recruited", "Ash Ronin"}));
    tap("Details");
    EXPECT_THAT(texts(), Contains("Skills"));
    // The back key closes the details first; only the next one, further down, asks the host to
    // close the page.
    page->onBackKey();
    settle();
    EXPECT_THAT(texts(), AllOf(Contains("Recruited"), Not(Contains("Skills"))));
    tap("Details");
    // The details are still open when the next warrior comes, and must not stay over him.
    page->setWarrior(own(111));
    WarriorPageTest::open(page);
    EXPECT_THAT(texts(), AllOf(Contains("Rice Farmer"), Not(Contains("Skills"))));
    page->onBackKey();
    EXPECT_THAT(asked(), ElementsAre("close 8"));
}

}  // namespace
