/*
 * Tests the page of a battle array, on its own with prepared data, inside the game on a short
 * screen, and on a real server. The page is given either an array the player owns, a mere kind,
 * another player's array or none, and this decides which actions it offers. Strengthening,
 * advancing and robbing send requests, and their answers change the items and arrays of the shared
 * model, which the open page follows. The served tests check with a restart that the server has
 * kept the outcome.
 */
#include "model/item/ItemModel.h"
#include "model/matrix/MatrixModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/matrix/Matrix.h"
#include "support/BattleTest.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

struct MatrixTest : FeatureTest {
    /// A Long Snake is in use; a Goose Wing is not.
    void SetUp() override {
        // Array 7 is the one in use, as magicId names it, and array 8 is merely owned. The screen
        // below is created before this data arrives, since members are built ahead of SetUp, so
        // each test has to hand it an array before showing it.
        give(R"({"user":{"lv":50},"items":[{"itemId":60001,"num":4},{"itemId":60002,"num":2},
                {"itemId":60003,"num":4},{"itemId":10244,"num":4}],
            "equips":[{"id":7,"eid":50002,"lv":1,"m_attr":1,"m_attrelem":[1,1,2,3,3]},
                {"id":8,"eid":50001,"lv":3,"refining":5,"m_attr":2,"m_attrelem":[2,2,1,3,3]}],
            "magicArray":{"magicId":7}})");
    }
    static matrix::MatrixInfo* owned(int id) {
        // Looks an array up by its own id, 7 or 8, not by the eid of its kind.
        return battleArrays()->getMatrixDic()->get<matrix::MatrixInfo>(id);
    }

    eng::Ref<Matrix> screen = eng::create<Matrix>();
};

}  // namespace

TEST_F(MatrixTest, StonesStrengthenItAndFlagsAdvanceIt) {
    screen->setMatrixInfo(owned(7));
    show(screen);
    EXPECT_THAT(texts(), IsSupersetOf({"Long Snake Array", "In use", "40", "10", "160", "2.00%"}));

    tap("Strengthen");
    // The first number is what he holds, the second what is needed. Three more of the second stone
    // turn 2/2 into 5/2.
    EXPECT_THAT(texts(), IsSupersetOf({"4/4", "2/2"}));
    give(R"({"items_change":[{"itemId":60002,"num":3}]})");
    EXPECT_THAT(texts(), Contains("5/2")) << "some came while the page is open";
    answer("MagicArray_strengthenMagicArray",
           R"({"equip":{"id":7,"eid":50002,"lv":2,"m_attr":1,"m_attrelem":[1,1,2,3,3]},
            "items_change":[{"itemId":60001,"num":1}]})");
    tap("m_pBtnConfirm");
    // The second level adds a tenth: 40 becomes 44, 10 becomes 11 and 160 becomes 176.
    EXPECT_THAT(texts(), IsSupersetOf({"44", "11", "176"}));
    tap("m_pBtnConfirm");
    EXPECT_THAT(sent("MagicArray_strengthenMagicArray"), ElementsAre(R"({"id":7})"))
        << "too few stones are left";

    tap("m_pBtnBack");
    tap("Advance");
    EXPECT_THAT(texts(), IsSupersetOf({"4/4", "2.00%", "2.50%"}));
    refuse("MagicArray_advancedMagicArray", "9999");
    tap("m_pBtnConfirm");
    // The refused step must leave the old value, not the 2.50% that was offered.
    EXPECT_THAT(texts(), Contains("2.00%"));
}

TEST_F(MatrixTest, AKindAndAnothersArrayCanOnlyBeLookedAt) {
    screen->setMatrixInfo(owned(8));
    show(screen);
    tap("Use");
    EXPECT_THAT(sent("MagicArray_useMagicArray"), ElementsAre(R"({"id":8})"));
    EXPECT_THAT(texts(), Contains("The first skill is awake"));
    // The array has refining 5, and the first skill wakes at +5, so this is the lowest rank at
    // which the lock must be gone.
    EXPECT_FALSE(stage.find("m_pUnForce")) << "it wakes at this very rank";

    // Now the page shows the kind and not the player's own array, so it starts from level 1 and +0
    // and offers nothing to do.
    screen->setMatrixBaseInfo(owned(7)->getBaseInfo());
    EXPECT_THAT(texts(), AllOf(IsSupersetOf({"Long Snake Array", "Not yours yet", "1", "+0",
                                             "The first skill wakes at rank +5"}),
                               Not(Contains("Use"))));
    EXPECT_TRUE(stage.find("m_pUnForce"));
    battleArrays()->postNotification("matrix_get");
    EXPECT_THAT(texts(), Contains("Long Snake Array")) << "it stays when the array in use is told anew";

    eng::Ref<Matrix> others = eng::create<Matrix>();
    others->setCreateType(kMatrixOfOther);
    others->setMatrixInfo(owned(8));
    show(others);
    // The news about the player's own array must not replace the one of the other player.
    battleArrays()->postNotification("matrix_get");
    EXPECT_THAT(texts(), AllOf(Contains("Goose Wing Array"), Not(Contains("Use")), Not(Contains("Advance"))));

    eng::Ref<Matrix> none = eng::create<Matrix>();
    // Without an array the page shows a message instead, and a tap on the skill box must not open
    // a skill that doesn't exist.
    none->setMatrixInfo(nullptr);
    show(none);
    tap("m_pSkillBox");
    EXPECT_THAT(texts(), AllOf(Contains("No battle array is in use."), Not(Contains("Array skill"))));
}

TEST_F(MatrixTest, StonesAreRobbedAFewTimesADay) {
    // The number told is of robberies already done today. Five done leave 0 on the page, and none
    // done leave 5.
    auto tellHolders = [this](int robberies) {
        answer("MagicArray_getList",
               eng::format(
                   R"({"info":{"refresh_ts":1,"db_list":[{"rank":3,"level":41,"name":"Old Fox","lid":101},
                   {"rank":5,"level":40,"name":"Grey Heron","lid":101}]},"num":%d})",
                   robberies));
    };
    // The name must be on the stage, as the node is used without a check. A greater y is higher
    // up.
    auto heightOf = [this](const char* name) { return stage.find(name)->convertToWorldSpaceAR({}).y; };
    tellHolders(5);
    screen->setMatrixInfo(owned(7));
    show(screen);
    tap("Rob");
    EXPECT_THAT(texts(), IsSupersetOf({"Old Fox", "Lv.41", "0"}));
    EXPECT_LT(heightOf("Old Fox"), heightOf("Grey Heron")) << "the first stands lowest";
    // The open page follows the stock here too: 2 held and 15 more make 17.
    give(R"({"items_change":[{"itemId":60002,"num":15}]})");
    EXPECT_THAT(texts(), Contains("17"));
    tap("m_pFight");
    // With no robbery left, the tap must not reach the server.
    EXPECT_THAT(sent("MagicArray_challenge"), IsEmpty());

    tellHolders(0);
    // The list is asked for again, and by now the answer tells of no robberies.
    game()->fetchAnew();
    settle();
    EXPECT_THAT(texts(), AllOf(Contains("5"), Contains("Old Fox"))) << "a new day";
    tap("m_pFight");
    EXPECT_THAT(sent("MagicArray_challenge"), SizeIs(1));
}

namespace {

struct ShortMatrixTest : FeatureTest {
    // On a screen of this height the buttons lie closer together, and a tap fails to do its work
    // if one of them is out of reach.
    ShortMatrixTest() : FeatureTest({.height = 960}) {}
};

}  // namespace

TEST_F(ShortMatrixTest, TheRulesAndEveryPageAreInReach) {
    give(R"({"user":{"lv":50},"equips":[{"id":7,"eid":50002,"lv":1,"m_attr":1,"m_attrelem":[1,1,2,3,3]}],
        "magicArray":{"magicId":7}})");
    game()->NavigateTo(navigation::kNavMatrix, true);
    settle();
    tap("m_pMenuBook");
    tap("m_pDBtnClose");
    tap("icons/skill_26.png");
    EXPECT_THAT(texts(), Contains("The array opens the battle with a charge at the front row."));
    tap("m_pCloseButton");
    for (const char* page : {"Strengthen", "Advance", "Rob"}) {
        tap(page);
        tap("Back");
    }
    EXPECT_THAT(texts(), Contains("In use"));
}

TEST_F(ShortMatrixTest, ItStaysThatOfTheLineUpWhenItIsOpenedAnew) {
    give(R"({"user":{"lv":50},"equips":[{"id":7,"eid":50002,"lv":1,"m_attr":1,"m_attrelem":[1,1,2,3,3]}],
        "magicArray":{"magicId":7}})");
    // The last argument opens the page as that of the line-up, where another array can be chosen.
    game()->NavigateTo(navigation::kNavMatrix, true, eng::Bool::create(true));
    settle();
    // A weak reference doesn't keep the old page alive, so that it turns empty once the page has
    // been replaced. That proves the page was really built anew.
    const eng::WeakRef<eng::Node> before = game()->getFocusLayer();
    // An answer was lost.
    postToGame("player outdated");
    settle();
    EXPECT_FALSE(before);
    EXPECT_THAT(texts(), Contains("Choose another"));
    tap("m_pCloseButton");
    // Closing leads back to the line-up, so the new page has kept the argument it was first opened
    // with.
    EXPECT_EQ(game()->getCurrentFeature(), navigation::kNavFormation);
}

namespace {

struct MatrixJourneyTest : ServedGameTest {
    static const matrix::MatrixInfo& inUse() { return *battleArrays()->getCurrentMatrix(); }
    void watch() {
        BattleTest::awaitLoading(stage);
        pass(3);
        tap("Skip");
        // Waits at most 90 seconds for the battle to end, so a battle that gets stuck can't hang
        // the run.
        for (int second = 0; second < 90 && game()->isInBattle(); ++second) pass(1);
        pass(2);
    }
};

}  // namespace

TEST_F(MatrixJourneyTest, ARefinedArrayGivesMostOfWhatWasSpent) {
    logIn(kElderPeak);
    // Nine stones for each of its five slots, three of them for attack, and six flags.
    EXPECT_EQ(onServer(R"(local array = require("owned").addEquip(player, 50003, 3)
                  array.refining = 1
                  local smelt, gains = require("modules.MagicArray").refineryMagicArray, {}
                  for i, drop in ipairs(smelt(player, { costId = { array.id } }).drops) do gains[i] = drop.item.num end
                  return table.concat(gains, " "))"),
              "21 7 7 4");
}

TEST_F(MatrixJourneyTest, AnotherArrayIsChosenAndGrowsFromWhatWasRobbed) {
    logIn(kElderPeak);
    // Strong warriors let him win the robbery further down. They are changed on the server, so the
    // restart is needed for the game to load them.
    onServer("for _, warrior in ipairs(player.warriors) do warrior.lv = 100 end");
    restart();
    game()->NavigateTo(navigation::kNavFormation);
    settle();
    for (int i = 0; i < 2; ++i) stage.drag({400, 1066}, {50, 1066}, 0.2f);
    settle();
    tap("Array");
    // Kept to tell the arrays apart, as the choice below must change which one is in use.
    const uint32_t former = inUse().getId();
    tap("Choose another");
    tap("Use");
    tap("m_pConfirmButton");
    EXPECT_NE(inUse().getId(), former);
    EXPECT_THAT(texts(), IsSupersetOf({inUse().getBaseInfo()->getMatrixName(), std::string("In use")}));

    tap("m_pRightButton");
    const uint32_t stones = itemsHeld(60001);
    tap("Rob");
    watch();
    EXPECT_GT(itemsHeld(60001), stones);
    while (game()->getTopPopup()) pressBack();
    EXPECT_THAT(texts(), Contains("Raids left today"));
    EXPECT_EQ(battleArrays()->getChallengeTimes(), 1u);

    tap("Back");
    tap("m_pLeftButton");
    tap("m_pBtnConfirm");
    tap("m_pBtnBack");
    tap("m_pMiddleButton");
    tap("m_pBtnConfirm");
    pass(3);
    stage.tap(320, 568);
    settle();
    tap("m_pCloseButton");
    EXPECT_EQ(game()->getCurrentFeature(), navigation::kNavFormation);
    // What follows is read after a new login, so the choice, the strengthening to level 2 and the
    // one advance must all have been stored.
    restart();
    EXPECT_NE(inUse().getId(), former);
    EXPECT_EQ(inUse().getLevel(), 2u);
    EXPECT_EQ(inUse().getUpLevel(), 1u);
}
