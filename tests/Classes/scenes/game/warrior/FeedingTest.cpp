// Feeding items to warriors and pets.
#include "WarriorPageTest.h"
#include "model/ConfigModel.h"
#include "model/burn/BurnModel.h"
#include "model/item/ItemModel.h"
#include "model/user/UserModel.h"
#include "scenes/game/warrior/PetInfoView.h"
#include "scenes/game/warrior/PetUpgradeView.h"
#include "scenes/game/warrior/WarriorUpgradeView.h"

using namespace testing;

namespace {

// The ids are also part of the icons' names, by which hold() finds them: "icons/item_2110.png".
enum Item : uint32_t { kPage = 2110, kBook = 2112, kCanon = 2113, kBerries = 2114 };

/// A player of level 20, whose band stops at level 60.
struct FeedingTest : WarriorPageTest {
    using WarriorPageTest::WarriorPageTest;
    // The player's coins belong to it, because feeding pays with them and a refusal has to give
    // them back.
    static std::tuple<int, uint32_t, uint64_t> state(const warrior::UnitCurInfo* unit) {
        return {unit->getWarriorLv(), unit->getWarriorExp(), player()->getCoins()};
    }
    void hold(uint32_t item, float seconds) {
        Node* icon = stage.find(eng::format("icons/item_%u.png", item));
        ASSERT_TRUE(icon);
        // The place is kept because the icon may be gone when the finger is lifted, for instance
        // with its page. With 0 seconds the finger just goes down, and the test moves the time
        // itself.
        m_finger = icon->convertToWorldSpaceAR({});
        stage.press(m_finger.x, m_finger.y);
        stage.step(seconds);
    }
    void letGo() {
        stage.release(m_finger.x, m_finger.y);
        settle();
    }
    Point m_finger;
};

// Warrior 101 starts with no experience towards his next level. Five pages and three canons are
// few enough for a hold to use them up.
struct WarriorUpgradeTest : FeedingTest {
    WarriorUpgradeTest() {
        give(R"({"warriors":[{"wid":101,"lv":10,"exp":0},{"wid":103,"lv":10}],
            "items":[{"itemId":2110,"num":5},{"itemId":2113,"num":3}]})");
        page->setDelegate(host());
        show(101);
    }
    // The same page serves one warrior after another, so nothing of the former may remain on it.
    void show(uint32_t wid) {
        page->setWarrior(own(wid));
        open(page);
    }
    eng::Ref<WarriorUpgradeView> page = eng::create<WarriorUpgradeView>();
};

TEST_F(WarriorUpgradeTest, AHoldSendsOneRequestHoweverItEnds) {
    hold(kPage, 5);
    settle();
    EXPECT_THAT(sent("Warrior_enhance"), ElementsAre(R"({"iid":2110,"num":5,"wid":101})"))
        << "the last item ends it";
    // Five pages at 50 silver each have been paid from 5000.
    EXPECT_EQ(player()->getCoins(), 4750u);
    stage.step(3);
    letGo();
    EXPECT_THAT(sent("Warrior_enhance"), SizeIs(1)) << "the finger that stays down counts for nothing";

    // Removing the page ends the hold like lifting the finger: the two pages fed so far are sent,
    // and the later release adds no request.
    hold(kPage, 1.1f);
    page->removeFromParent();
    settle();
    letGo();
    EXPECT_THAT(sent("Warrior_enhance"), ElementsAre(_, R"({"iid":2110,"num":2,"wid":101})"));
}

TEST_F(WarriorUpgradeTest, ARefusalLeavesEverythingAsItWas) {
    give(R"({"user":{"coin":100000}})");
    const auto before = state(own(101));
    const uint32_t potential = own(101)->getPotential();
    refuse("Warrior_enhance", "8040");
    hold(kCanon, 1.3f);
    EXPECT_GT(own(101)->getWarriorLv(), 10) << "he grows under the finger";
    // Three canons at 5000 each, taken off before the server has been asked. The request goes out
    // only at the release, and its refusal must undo level, coins, potential and items together.
    EXPECT_EQ(player()->getCoins(), 85000u);
    EXPECT_GT(own(101)->getPotential(), potential);
    letGo();
    EXPECT_EQ(state(own(101)), before);
    EXPECT_EQ(own(101)->getPotential(), potential);
    EXPECT_THAT(texts(), Contains("3")) << "the items are all there";

    answerSlowly("Warrior_enhance", "null", "8040");
    stage.tap("icons/item_2113.png");
    // The second tap falls while the first request is still under way and has to be ignored, hence
    // one request for one item.
    stage.tap("icons/item_2113.png");
    settle();
    EXPECT_THAT(sent("Warrior_enhance"), ElementsAre(_, R"({"iid":2113,"num":1,"wid":101})"));
    EXPECT_EQ(state(own(101)), before);
}

TEST_F(WarriorUpgradeTest, AHoldStopsAboveTheLimitAndWithoutCoins) {
    // One coin less than a canon costs, so the hold cannot feed even the first.
    give(R"({"user":{"coin":4999},"items":[{"itemId":2113,"num":500}]})");
    hold(kCanon, 2);
    letGo();
    EXPECT_THAT(sent("Warrior_enhance"), IsEmpty());

    give(R"({"user":{"coin":9000000}})");
    hold(kCanon, 20);
    // The finger is still down: reaching the limit sends the request by itself. Later holds find
    // the warrior above the limit and send nothing.
    EXPECT_THAT(server().sent("Warrior_enhance"), SizeIs(1));
    EXPECT_EQ(own(101)->getWarriorLv(), 61) << "one above three times the player's level";
    letGo();
    hold(kCanon, 2);
    letGo();
    EXPECT_THAT(sent("Warrior_enhance"), SizeIs(1));
}

TEST_F(WarriorUpgradeTest, AHoldStopsAtTheGamesLastLevel) {
    models()->getConfigModel()->setConfigByKey("USER_LEVEL_MAX", "20");
    const int experience = warriors()->getWarriorAddExp(60, own(101)->getBaseInfo()->getRealGrade());
    // One point short of level 60, so a single page is enough to reach it. With the highest player
    // level at 20 the game ends at three times that, and the hold must stop there, though four
    // pages are left.
    give(eng::format(R"({"warriors":[{"wid":101,"lv":59,"exp":%d}]})", experience - 1));
    hold(kPage, 5);
    letGo();
    EXPECT_THAT(sent("Warrior_enhance"), ElementsAre(R"({"iid":2110,"num":1,"wid":101})"));
}

TEST_F(WarriorUpgradeTest, TheSilverOfAHoldStaysSpentUntilItsEnd) {
    answer("User_get", R"({"user":{"coin":5000}})");
    // The player is read anew every 200 seconds. The hold begins at 198 and the next three seconds
    // pass that mark; an answer then would put the coins back to 5000 although some are spent and
    // not yet reported.
    pass(198);
    hold(kPage, 0);
    pass(3);
    EXPECT_LT(player()->getCoins(), 5000u);
    letGo();
    EXPECT_THAT(sent("User_get"), IsEmpty());
    pass(200);
    EXPECT_THAT(sent("User_get"), SizeIs(1)) << "it is only put off";
}

TEST_F(WarriorUpgradeTest, AfterTwoHundredItemsAHoldCountsFaster) {
    constexpr uint64_t kPrice = 50;
    give(R"({"user":{"coin":900000},"items":[{"itemId":2110,"num":900}]})");
    hold(kPage, 0);
    uint64_t items = 0, step = 0;
    for (int frame = 0; step <= 1 && frame < 2000; ++frame) {
        // Adds the step of the frame before, so the first faster one ends the loop uncounted: 201
        // items go singly, then three in a frame. The limit of 2000 frames ends a hold that never
        // speeds up.
        items += step;
        const uint64_t coins = player()->getCoins();
        stage.step(1 / 60.f);
        // The items of a frame are not visible, but the silver is: 150 coins less mean three of
        // them.
        step = (coins - player()->getCoins()) / kPrice;
    }
    letGo();
    EXPECT_EQ(items, 201u);
    EXPECT_EQ(step, 3u);
}

TEST_F(WarriorUpgradeTest, ACriticalShowsAndThePageStaysTrue) {
    answer("Warrior_enhance", R"({"criType":2,"warrior":{"wid":101,"lv":12,"exp":900}})");
    stage.tap("icons/item_2110.png");
    pass(0.3);
    EXPECT_TRUE(stage.find("m_pAnimationNode")->getChildrenCount());
    settle();
    pass(3);
    // The node may be gone or just empty; both mean that the show is over.
    EXPECT_FALSE(stage.find("m_pAnimationNode") && stage.find("m_pAnimationNode")->getChildrenCount());
    EXPECT_THAT(texts(), Contains("12"));
    show(103);
    EXPECT_THAT(texts(), AllOf(Contains("Old Crane"), Not(Contains("Ash Ronin"))));
    // Changes the warrior while the page shows another one. When it returns to him it has to show
    // the new values.
    give(R"({"warriors":[{"wid":101,"lv":12,"uplv":4}]})");
    show(101);
    EXPECT_THAT(texts(), IsSupersetOf({"Ash Ronin", "12", "4"}));
    tap("m_pReturnButton");
    EXPECT_THAT(asked(), ElementsAre("close 12"));
}

struct PetUpgradeTest : FeedingTest {
    explicit PetUpgradeTest(int height = usualHeight()) : FeedingTest(height) {
        // The pets are known by "id", which tells two of a kind apart and goes into the requests;
        // "petId" is the kind. Pet 7 is the one fed, the others are its food.
        give(
            R"({"pets":[{"id":7,"petId":302,"petLv":5},{"id":8,"petId":301,"petLv":3},{"id":9,"petId":303,"petLv":1},
            {"id":10,"petId":304,"petLv":1}],"items":[{"itemId":2114,"num":5}]})");
        page->setDelegate(host());
        show(7);
    }
    static warrior::PetCurInfo* pet(uint32_t id) { return warriors()->getPetCurInfoByNID(id); }
    void show(uint32_t id) {
        page->setWarrior(pet(id));
        open(page);
    }
    eng::Ref<PetUpgradeView> page = eng::create<PetUpgradeView>();
};

// On this short screen the list of others comes up over the page, so the back key has two things
// to close.
struct ShortPetUpgradeTest : PetUpgradeTest {
    ShortPetUpgradeTest() : PetUpgradeTest(960) {}
};

TEST_F(ShortPetUpgradeTest, TheListOfOthersGoesBeforeThePageAndWithIt) {
    tap("m_pIcon2");
    EXPECT_THAT(texts(), AllOf(Contains("Dawn Eagle"), Contains("Snow Fox").Times(1)))
        << "it is not offered to itself";
    // The first back key closes only the list. Without that order the page would go too, and the
    // fox with it.
    page->onBackKey();
    settle();
    EXPECT_THAT(texts(), AllOf(Contains("Snow Fox"), Not(Contains("Dawn Eagle"))));

    tap("m_pIcon2");
    for (const char* name : {"Dawn Eagle", "Tiger Cub"}) {
        stage.tap(558, stage.find(name)->convertToWorldSpaceAR({}).y - 36);
        settle();
    }
    tap("Confirm");
    // The selection is shared with the refinery and kept by type, since numbers of pets and
    // warriors may coincide.
    for (uint32_t fed : {8, 10}) EXPECT_TRUE(refinery()->isSelected(fed, BurnModel::kBurnTypePet)) << fed;

    tap("m_pIcon4");
    EXPECT_THAT(texts(), Contains("Choose a companion"));
    // Another pet makes the open list pointless, so it has to close; the next back key then
    // reaches the page.
    show(9);
    EXPECT_THAT(texts(), Not(Contains("Choose a companion")));
    page->onBackKey();
    EXPECT_THAT(asked(), ElementsAre("close 15"));
}

TEST_F(PetUpgradeTest, FiveItemsAreOneRequestAndARefusalUndoesThem) {
    const auto before = state(pet(7));
    refuse("Pet_enhance", "8040");
    hold(kBerries, 5);
    settle();
    letGo();
    EXPECT_THAT(sent("Pet_enhance"), ElementsAre(R"({"itemId":2114,"num":5,"petId":7})"));
    EXPECT_EQ(state(pet(7)), before);
    tap("m_pCloseButton");
    EXPECT_THAT(asked(), ElementsAre("close 15"));
}

TEST_F(PetUpgradeTest, OtherPetsWakeItsSecondTalent) {
    tap("Feed");
    EXPECT_THAT(texts(), Contains("Choose somebody first."));
    EXPECT_THAT(sent("Pet_up"), IsEmpty());

    tap("Choose");
    EXPECT_TRUE(stage.find("Dawn Eagle") || refinery()->isSelected(10, BurnModel::kBurnTypePet));
    EXPECT_FALSE(refinery()->isSelected(7, BurnModel::kBurnTypePet)) << "it does not eat itself";
    // Choosing the pet itself directly must fail as well, not only be missing from the suggestion.
    page->setSelectedWarrior(pet(7));
    EXPECT_FALSE(refinery()->isSelected(7, BurnModel::kBurnTypePet));
    tap("icons/pet_head/304.png");
    EXPECT_FALSE(refinery()->isSelected(10, BurnModel::kBurnTypePet)) << "a tap empties its slot";

    refuse("Pet_up", "8031");
    tap("Feed");
    // Food disappears only with the server's consent. After the refusal both pets are still there,
    // and the same choice can be sent again.
    EXPECT_TRUE(pet(8) && pet(9));
    answer("Pet_up", R"({"pet":{"id":7,"petUpExp":100}})");
    tap("Feed");
    // Both requests, the refused and the accepted one, name the same two pets; the third was taken
    // out of its slot.
    EXPECT_THAT(sent("Pet_up"), Each(R"({"petId":7,"upPetIds":[8,9]})"));
    EXPECT_FALSE(pet(8) || pet(9));
    EXPECT_THAT(texts(), Contains("100/100"));
    // At 100 of 100 there is nothing more to feed, so neither button may lead to another request.
    tap("Feed");
    tap("Choose");
    EXPECT_THAT(sent("Pet_up"), SizeIs(2));

    show(10);
    EXPECT_THAT(texts(), AllOf(Contains("Dawn Eagle"), Not(Contains("100/100"))));
}

TEST_F(PetUpgradeTest, AQuestionThatOutlivesThePageFeedsNobody) {
    // Pet 10 is fed only after a question, unlike 8 and 9 above. The question outlives the page,
    // and its "OK" must then do nothing.
    page->setSelectedWarrior(pet(10));
    tap("Feed");
    page->removeFromParent();
    tap("OK");
    EXPECT_THAT(sent("Pet_up"), IsEmpty());
}

TEST_F(PetUpgradeTest, ItsDetailsLeadThere) {
    // Level 60 is three times the player's 20, so the button refuses; pet 7 at level 5 is let
    // through.
    give(R"({"pets":[{"id":8,"petLv":60}]})");
    auto details = PetInfoView::create(PetInfoView::kTypeOperate);
    details->setDelegate(host());
    details->setWarrior(pet(8));
    open(details);
    tap("Level up");
    EXPECT_THAT(asked(), IsEmpty()) << "it has three times the player's level";
    details->setWarrior(pet(7));
    tap("Level up");
    tap("m_pCloseButton");
    EXPECT_THAT(asked(), ElementsAre("show 12", "close 15"));
    auto stranger = PetInfoView::create(PetInfoView::kTypeCloseOnly);
    // A kind of pet instead of an owned one: it has no level to raise, so the page offers no such
    // button.
    stranger->setWarrior(warriors()->getPetBaseByWID(304));
    open(stranger);
    EXPECT_THAT(texts(), AllOf(Contains("Dawn Eagle"), Not(Contains("Level up"))));
}

}  // namespace
