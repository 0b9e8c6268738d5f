/*
 * Checks the daily tasks and the chests that their points open. Prepared data decide which tiers
 * are reached or already taken; a tap on a chest then either sends a request for the reward or
 * only shows what is inside. The tests also follow tasks to the places where they are done and
 * merge later changes into the list. The served test earns its points with real deeds, and moves
 * the clock on by a day to see them reset.
 */
#include "scenes/game/activeness/Activeness.h"

#include "core/Format.h"
#include "managers/DataManager.h"
#include "model/activeness/ActivenessModel.h"
#include "model/item/ItemModel.h"
#include "model/lottery/CardInfo.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "scenes/game/activeness/ActivenessBox.h"
#include "support/ServedGameTest.h"

using namespace testing;
using namespace navigation;

namespace {

struct ActivenessTest : FeatureTest {
    /// The tiers take 20, 40, 60 and 80 points.
    Activeness* open(const char* activeness) {
        // The text is pasted in as JSON, so it must be a complete object. The state goes in before
        // the page is opened.
        give(R"({"user":{"lv":30},"activeness":)" + std::string(activeness) + "}");
        game()->NavigateTo(kNavActiveness, true);
        settle();
        return eng::as<Activeness>(game()->getFocusLayer());
    }
    void tapChest(int tier) { tap(eng::format("SN_ui/activeness/chest%d.png", tier)); }
    static uint32_t dumplings() { return models()->getItemModel()->getItemNum(2001); }
};

TEST_F(ActivenessTest, OnlyAReachedTierIsCollectedAndTheOthersShowWhatTheyHold) {
    // With 45 points the tiers of 20 and 40 are reached, and 20 is taken already. Only chest 1,
    // the tier of 40, can be collected.
    open(R"({"point":45,"rewards":[20]})");
    answer("Activeness_getReward",
           R"({"actvns_reward":[],"drops":[{"type":1,"item":{"itemId":2001,"num":1}}]})");
    EXPECT_THAT(texts(), IsSupersetOf({"45", "20", "40", "60", "80"}));
    // Only the first element names its type, and the others take it over.
    for (auto [tier, reward] : {std::pair{0, "Silver"}, {2, "Village Token"}, {3, "Promotion Stone"}}) {
        tapChest(tier);
        EXPECT_THAT(texts(), Contains(reward));
        EXPECT_TRUE(stage.find("m_pConfirmButton")) << tier;
        pressBack();
        EXPECT_FALSE(stage.find("m_pConfirmButton")) << tier;
    }
    EXPECT_THAT(sent("Activeness_getReward"), IsEmpty());

    tapChest(1);
    EXPECT_THAT(sent("Activeness_getReward"), ElementsAre(R"({"point":40})"));
    game()->closePopup();
    EXPECT_EQ(dumplings(), 1u);
    // The tier counts as taken now, so the second tap shows the contents and sends no further
    // request.
    tapChest(1);
    EXPECT_THAT(sent("Activeness_getReward"), SizeIs(1));
    // The first press closes the popup and leaves the page in place; the second leaves the page.
    pressBack();
    EXPECT_EQ(game()->getCurrentFeature(), kNavActiveness);
    pressBack();
    EXPECT_EQ(game()->getCurrentFeature(), kNavHome);
}

TEST_F(ActivenessTest, ATaskLeadsToWhereItIsDone) {
    // Progress is shown as it comes, even beyond the goal, as in 7/5. A task that is not in the
    // list stands at 0.
    open(R"({"point":10,"list":[{"id":9,"times":1},{"id":1,"times":7},{"id":5,"times":2}]})");
    EXPECT_THAT(texts(), IsSupersetOf({"Sign in for the day", "1/1", "7/5", "0/1", "2/3"}));
    // With changeOnly the list is merged: task 5 goes to 3/3, while task 1 keeps its 7/5.
    give(R"({"activeness":{"changeOnly":1,"point":20,"list":[{"id":5,"times":3}]}})");
    settle();
    EXPECT_THAT(texts(), AllOf(Contains("3/3"), Contains("7/5"), Not(Contains("2/3"))));

    tapInRow("Sign in for the day", "Done");
    EXPECT_FALSE(game()->getTopPopup()) << "it is done";
    // Without changeOnly the empty list replaces the old one, so the sign-in is open again and its
    // button says Go.
    give(R"({"activeness":{"list":[]}})");
    settle();
    tapInRow("Sign in for the day", "Go");
    EXPECT_TRUE(game()->getTopPopup()) << "the sign-in stands over the tasks";
    EXPECT_EQ(game()->getCurrentFeature(), kNavActiveness);
    game()->closePopup();
    settle();
    tapInRow("Win battles of the campaign", "Go");
    EXPECT_EQ(game()->getCurrentFeature(), kNavPve);
}

TEST_F(ActivenessTest, AChestOpensThePopupInWhichItIsCollected) {
    // 39 is one point short of the tier, so the chest can be opened but not collected.
    Activeness* screen = open(R"({"point":39})");
    auto box = eng::make<ActivenessBox>();
    addLayout(box, "ui/ccb/activeness/box");
    box->setPosition(20, 300);
    screen->addChild(box, 1);
    settle();
    tap("SN_ui/activeness/box_shut.png");
    EXPECT_FALSE(game()->getTopPopup()) << "it has nothing to show yet";
    box->setDelegate(screen);
    box->setAwardInfo(dailyTasks()->getAwardInfo(40));
    tap("SN_ui/activeness/box_shut.png");
    EXPECT_THAT(texts(), Contains("Power Dumpling"));
    // The button is there, but below 40 points it must send nothing.
    tap("m_pButtonContainer");
    EXPECT_THAT(sent("Activeness_getReward"), IsEmpty());
    pressBack();
    EXPECT_THAT(texts(), Not(Contains("Power Dumpling")));

    tap("SN_ui/activeness/box_shut.png");
    // The last point arrives while the popup is open. The same button now collects, closes the
    // popup and leaves an open chest behind.
    give(R"({"activeness":{"point":40}})");
    answer("Activeness_getReward", R"({"actvns_reward":[]})");
    tap("m_pButtonContainer");
    EXPECT_THAT(sent("Activeness_getReward"), ElementsAre(R"({"point":40})"));
    EXPECT_THAT(texts(), Not(Contains("Power Dumpling")));
    tap("SN_ui/activeness/box_open.png");
    EXPECT_THAT(texts(), Contains("You have taken this."));
    EXPECT_FALSE(stage.find("m_pButtonContainer"));
    EXPECT_FALSE(ActivenessAwardView::create(nullptr));
}

struct ServedActivenessTest : ServedGameTest {
    ServedActivenessTest() : ServedGameTest({.height = 960}) {}
    static int points() { return int(dailyTasks()->getPoint()); }
};

TEST_F(ServedActivenessTest, DeedsCountForTheDayAndATierPaysOnce) {
    logIn(kElderPeak);
    gameServer()->pve_rush(3001, {}, true, 1);
    gameServer()->drawCard(card::CardType::Fine, true);
    settle();
    game()->NavigateTo(kNavActiveness);
    settle();
    EXPECT_EQ(points(), 30);
    EXPECT_THAT(texts(), IsSupersetOf({"30", "1/5", "1/1"}));

    const uint64_t coins = player()->getCoins();
    // With 30 points only the tier of 20 is reached. Asking for it twice, for 40 and for 0, which
    // is no tier, must bring its 2000 coins just once.
    for (unsigned tier : {20, 20, 40, 0}) gameServer()->getActivenessAward(tier);
    settle();
    EXPECT_EQ(player()->getCoins(), coins + 2000);
    restart();
    EXPECT_EQ(player()->getCoins(), coins + 2000);
    EXPECT_EQ(points(), 30);
    EXPECT_FALSE(dailyTasks()->hasAwardDrawable());

    // The next day clears both the points and the mark that the tier was taken.
    setServerTime(kNoon + 86400);
    restart();
    EXPECT_EQ(points(), 0);
    EXPECT_FALSE(dailyTasks()->isAwardDrawn(20));
}

}  // namespace
