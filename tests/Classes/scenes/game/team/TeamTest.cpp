/*
 * Checks runs through dungeon chapters with a friend's warrior: choosing the friend, healing
 * between battles, sweeping, paying for another run and the change of day. The served tests play
 * against a server with its own state and compare the game's counts with what the server script
 * returns. TeamTest sets the state with open(), where the Friend_dungeon answer stays in force for
 * later requests, so a test that wants another state must replace it before the tap that fetches
 * it. The tests of midnight move the server's clock.
 */
#include "managers/DataManager.h"
#include "model/friends/FriendsModel.h"
#include "model/item/ItemModel.h"
#include "model/user/UserModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/team/TeamFormationItem.h"
#include "support/ServedGameTest.h"

using namespace testing;
using friends::DungeonWarrior;

namespace {

friends::Dungeon* dungeon() {
    return friendsDungeon()->getDungeon();
}

// Taps the button in the row that shows the name. The height comes from the row, the name's
// parent, as 56 above its origin, while x is fixed at 532. A failed ASSERT leaves this helper and
// not the test that called it.
void tapButtonOf(Stage& stage, const std::string& name) {
    ASSERT_TRUE(stage.find(name)) << name;
    stage.tap(532, stage.find(name)->getParent()->convertToWorldSpace({}).y + 56);
}

// --- against the desktop's server ---

struct ServedTeamTest : ServedGameTest {
    explicit ServedTeamTest(int height = usualHeight()) : ServedGameTest({.height = height}) {
        logIn(kElderPeak);
    }

    void choose(const std::string& name) {
        tap("m_pAnimateAdd");
        tapButtonOf(stage, name);
        settle();
    }
    // Starts a battle and ends it through the game after one second, without waiting for it to be
    // played out. The battle's name must be known as soon as the battle is on.
    void fight(const char* button) {
        tap(button);
        ASSERT_TRUE(game()->isInBattle());
        EXPECT_NE(friendsDungeon()->getBattleName(), "") << "the enemy at hand";
        pass(1);
        game()->endBattle();
        settle();
    }
    std::string itemsOnServer(uint32_t id) {
        return onServer(eng::format("return require('owned').countItems(player, %u)", id));
    }
    static uint32_t healthLeft() {
        uint32_t sum = 0;
        for (auto* warrior : dungeon()->getWarriors()->each<DungeonWarrior>()) sum += warrior->getHP();
        return sum;
    }
};

TEST_F(ServedTeamTest, ARunIsFoughtWithAFriendAndAnItemAcrossARestart) {
    tap("SN_ui/home/team.png");
    tap("Dragon's Stair");
    tap("Fight");
    EXPECT_THAT(texts(), Contains("Choose a friend who comes along."));
    choose("Red Kite");
    fight("Fight");
    const uint32_t wounded = healthLeft();

    restart();
    tap("SN_ui/home/team.png");
    EXPECT_THAT(texts(), Contains("1/3"));
    EXPECT_EQ(healthLeft(), wounded);
    game()->NavigateTo(navigation::kNavTeam, true);
    settle();
    tap("m_pItem1");
    tap("Tide Singer");
    // The item on Tide Singer is already taken off the number shown, 5 - 1 = 4; after the battle
    // the game and the server both hold 4.
    EXPECT_THAT(texts(), Contains("x4"));
    fight("Next battle");
    EXPECT_EQ(itemsHeld(kTeamRecovery), 4);
    EXPECT_EQ(itemsOnServer(kTeamRecovery), "4");

    onServer("for _, place in ipairs(player.dungeon.run.band) do place.health = 1 end");
    fight("Next battle");
    EXPECT_THAT(texts(), Contains("Rewards"));
    tap("OK");
    EXPECT_THAT(texts(), Contains("Done today"));
    pressBack();
    EXPECT_EQ(game()->getCurrentFeature(), navigation::kNavHome);
    restart();
    tap("SN_ui/home/team.png");
    EXPECT_EQ(dungeon()->getMaxClear(), 3);
}

struct LowServedTeamTest : ServedTeamTest {
    LowServedTeamTest() : ServedTeamTest(960) {}
};

TEST_F(LowServedTeamTest, AnEarlyChapterIsSweptAndThenSweptAgainForJade) {
    const uint32_t points = player()->getPoints();
    tap("SN_ui/home/team.png");
    tap("Rewards");
    tap("OK");
    tap("Bandit Ford");
    tap("m_pBtnRule");
    tap("SN_ui/kit/close.png");
    choose("Red Kite");
    tap("Sweep");
    tap("OK");
    // The first sweep costs nothing, so the points are unchanged. The second shows its price of 50
    // and takes it from the game's count and the server's alike.
    EXPECT_EQ(player()->getPoints(), points);
    tap("Bandit Ford");
    choose("Stone Ox");
    EXPECT_THAT(texts(), Contains("50"));
    tap("Sweep");
    tap("OK");
    EXPECT_EQ(player()->getPoints(), points - 50);
    EXPECT_EQ(onServer("return player.user.point"), std::to_string(points - 50));
    tap("Dragon's Stair");
    choose("Silk Tiger");
    fight("Fight");
}

// --- against answers of the test ---

struct TeamTest : FeatureTest {
    /// A run of the second chapter, with the friend's Iron Monk.
    static std::string runWith(const std::string& monk) {
        // The argument is pasted in after "lv":9, so it must be bare members such as
        // "hp":0,"maxHp":1000, with no braces and no comma at its end.
        return R"({"friendDungeon":{"cd":2,"cr":1,"fid":7,"cList":[1],"warriors":[)"
               R"({"pos":1,"wid":101,"lv":9,"hp":80,"maxHp":100},{"pos":5,"wid":104,"lv":9,)" +
               monk + "}]}}";
    }
    void open(const std::string& state) {
        give(
            R"({"user":{"lv":10},"warriors":[{"wid":101,"lv":9}],"formations":[{"id":1,"pid":1,"wid":101,"pstatus":2},{"id":2,"pid":4},{"id":3,"pid":5}],)"
            R"("items":[{"itemId":9093,"num":1},{"itemId":9094,"num":3}]})");
        answer("Friend_dungeon", state);
        game()->NavigateTo(navigation::kNavTeam, true);
        settle();
    }
};

constexpr char kNoRun[] = R"({"friendDungeon":{"cd":0,"cr":0,"fid":0,"cList":[1],"tc":[2]}})";

TEST_F(TeamTest, ItemsAreUsedOnceAndOnlyWhenTheBattleIsFought) {
    open(runWith(R"("hp":0,"maxHp":1000)"));
    // m_pItem1 heals and m_pItem0 revives. Healing does nothing for a monk at 0 health, so he is
    // revived first; the heal after that counts, and the further tap on him does not, which leaves
    // one of each in the request.
    tap("m_pItem1");
    tap("Iron Monk");
    tap("m_pItem0");
    tap("Iron Monk");
    tap("m_pItem1");
    tap("Iron Monk");
    tap("Iron Monk");
    EXPECT_FLOAT_EQ(eng::as<DProgressBar>(stage.find("m_pPBHealth"))->getPercent(), 0.8f);
    tap("m_pItem0");
    EXPECT_THAT(texts(), Contains("You have no Phoenix Plume left."));
    // One item is set aside for the monk, so the number shown is the number held less one: 5 gives
    // x4, 1 gives x0.
    for (const auto& [held, left] : {std::pair(5, "x4"), {1, "x0"}}) {
        give(eng::format(R"({"items":[{"itemId":%d,"num":%d}]})", kTeamRevival, held));
        EXPECT_THAT(texts(), Contains(left));
    }

    refuse("Friend_go", "8010");
    // A refused battle uses nothing up: 1 and 3 are still held. The answered one below takes one
    // of each, down to 0 and 2.
    tap("Next battle");
    EXPECT_THAT(sent("Friend_go"), ElementsAre(HasSubstr(R"("buffs":[{"h":1,"pos":5,"r":1}])")));
    EXPECT_EQ(itemsHeld(kTeamRevival), 1);
    EXPECT_EQ(itemsHeld(kTeamRecovery), 3);
    answer("Friend_go", runWith(R"("hp":500,"maxHp":1000)"));
    tap("Next battle");
    EXPECT_EQ(itemsHeld(kTeamRevival), 0);
    EXPECT_EQ(itemsHeld(kTeamRecovery), 2);
}

TEST_F(TeamTest, TheLineUpNeverLocksThePlayerIn) {
    open(runWith(R"("hp":900,"maxHp":1000)"));
    pressBack();
    EXPECT_TRUE(stage.find("Next battle"));
    refuse("Friend_go", "4402");
    tap("Next battle");
    EXPECT_FALSE(dungeon()->getFriendWarrior());
    // Without the friend this tap fetches the state again instead of fighting; Friend_go is still
    // counted once at the end.
    tap("Next battle");
    EXPECT_TRUE(dungeon()->getFriendWarrior()) << "the server has told him again";

    // Midnight ends the run, and another battle would begin the next.
    setServerTime(kNoon + 12 * 3600 + 1);
    answer("Friend_dungeon", kNoRun);
    // The clock stands one second after midnight. The tap asks for the state, which now holds no
    // run, so no second Friend_go goes out.
    tap("Next battle");
    EXPECT_THAT(sent("Friend_go"), SizeIs(1));
    EXPECT_FALSE(stage.find("Next battle"));
    pressBack();
    EXPECT_EQ(game()->getCurrentFeature(), navigation::kNavHome);
}

TEST_F(TeamTest, TheBackKeyGoesBackOnePageAtATime) {
    open(kNoRun);
    answer("Friend_getFriends", R"({"friends":[{"fid":7,"name":"Mo","fw":{"wid":101}}]})");
    tap("Bandit Ford");
    tap("m_pBtnRule");
    pressBack();
    tap("m_pBtnRule");
    EXPECT_TRUE(stage.find("How it goes")) << "it opens again after the back key";
    pressBack();
    tap("m_pAnimateAdd");
    EXPECT_TRUE(stage.find("Who comes along?"));
    pressBack();
    EXPECT_TRUE(stage.find("Set out"));
    pressBack();
    EXPECT_TRUE(stage.find("Free today"));
}

TEST_F(TeamTest, TheListRestsAtThePlayersChapter) {
    open(R"({"friendDungeon":{"cList":[1,2,3,4,5,6]}})");
    EXPECT_THAT(texts(), AllOf(Contains("Moon Gate"), Not(Contains("Bandit Ford"))));
    // Two long drags bring Bandit Ford back into view. The same state given again afterwards must
    // not move the list from where the player left it.
    for (int i = 0; i < 2; ++i) {
        stage.drag({320, 300}, {320, 900}, 0.3f);
        settle();
    }
    tap("Bandit Ford");
    pressBack();
    give(R"({"friendDungeon":{"cList":[1,2,3,4,5,6]}})", "Friend_dungeon");
    settle();
    EXPECT_THAT(texts(), AllOf(Contains("Bandit Ford"), Not(Contains("Moon Gate"))));
}

TEST_F(TeamTest, APageKeepsTapsFromTheListBelow) {
    open(kNoRun);
    const Point button = stage.find("Rewards")->convertToWorldSpace({});
    tap("Bandit Ford");
    stage.tap(button.x, button.y);
    settle();
    EXPECT_TRUE(stage.find("Set out"));
    EXPECT_FALSE(stage.find("The chapter may bring these."));
}

TEST_F(TeamTest, WhoCanHelpBestStandsFirst) {
    open(R"({"friendDungeon":{"cList":[1],"ta":[1]}})");
    answer("Friend_getFriends", R"({"friends":[{"fid":1,"name":"Helped","fw":{"wid":102,"f":900}},)"
                                R"({"fid":2,"name":"Double","fw":{"wid":101,"f":800}},)"
                                R"({"fid":3,"name":"Strong","fw":{"wid":103,"f":700}},)"
                                R"({"fid":4,"name":"Fated","fw":{"wid":102,"f":1}},)"
                                R"({"fid":5,"name":"Has nobody in front","bw":{"wid":103}}]})");
    // Bandit Ford asks for a friend's front warrior (fw), so the friend who has just a bw is not
    // listed. Strength f alone does not order the rest: Fated leads with 1, and Helped comes last
    // with 900 because ta names friend 1.
    tap("Bandit Ford");
    tap("m_pAnimateAdd");
    EXPECT_FALSE(stage.find("Has nobody in front"));
    // y grows upwards and 1136 is a start above the rows, so every name must lie lower than the
    // one before.
    float above = 1136;
    for (const char* name : {"Fated", "Strong", "Double", "Helped"}) {
        ASSERT_TRUE(stage.find(name)) << name;
        const float y = stage.find(name)->convertToWorldSpace({}).y;
        EXPECT_LT(y, above) << name;
        above = y;
    }
    // Double offers warrior 101, who already stands in the player's line-up, so the tap chooses
    // nobody and the list stays open.
    tapButtonOf(stage, "Double");
    settle();
    EXPECT_TRUE(stage.find("Who comes along?"));
}

TEST_F(TeamTest, AFurtherRunOfTheDayIsPaidOrWaits) {
    const struct {
        int vip, resets;
        const char* text;
        const char* vipLevel;
    } cases[] = {
        {0, 0, "Done for today. Once more for", ""},
        {0, 1, "More runs a day from VIP level", "2"},
        {1, 1, "More runs a day from VIP level", "2"},
        {10, 99, "Come back tomorrow.", ""},
    };
    answer("Friend_getFriends", R"({"friends":[{"fid":7,"name":"Mo","bw":{"wid":104}}]})");
    for (const auto& [vip, resets, text, vipLevel] : cases) {
        models()->resetData();
        give(eng::format(R"({"user":{"vip":%d}})", vip));
        open(eng::format(R"({"friendDungeon":{"cList":[1],"tc":[2],"rt":%d}})", resets));
        tap("Ghost Reeds");
        EXPECT_THAT(texts(), Contains(text));
        if (*vipLevel) EXPECT_THAT(texts(), Contains(vipLevel));
    }
    // The page of the last case is still open: VIP 10 with 99 resets used, where no payment may be
    // sent.
    tap("m_pAnimateAdd");
    tapButtonOf(stage, "Mo");
    settle();
    tap("Fight");
    EXPECT_THAT(texts(), Contains("You cannot run this chapter again today."));
    EXPECT_THAT(sent("Friend_resetDungeon"), IsEmpty());
}

TEST_F(TeamTest, MidnightMakesADoneChapterFree) {
    give(R"({"user":{"vip":1}})");
    open(kNoRun);
    answer("Friend_getFriends", R"({"friends":[{"fid":7,"name":"Mo","bw":{"wid":104}}]})");
    tap("Ghost Reeds");
    EXPECT_THAT(texts(), Contains("Done for today. Once more for"));
    tap("m_pAnimateAdd");
    tapButtonOf(stage, "Mo");
    settle();
    setServerTime(kNoon + 12 * 3600 + 1);
    answer("Friend_dungeon", R"({"friendDungeon":{"cd":0,"cr":0,"fid":0,"cList":[1]}})");
    tap("Fight");
    EXPECT_THAT(sent("Friend_resetDungeon"), IsEmpty());
    tap("Ghost Reeds");
    EXPECT_THAT(texts(), Contains("The first run of the day is free."));
}

TEST_F(TeamTest, APaidRunStaysPaidWhenItsBattleIsRefused) {
    give(R"({"user":{"vip":1}})");
    open(R"({"friendDungeon":{"cList":[1],"tc":[2],"rt":1}})");
    answer("Friend_getFriends", R"({"friends":[{"fid":7,"name":"Mo","bw":{"wid":104}}]})");
    tap("Ghost Reeds");
    EXPECT_THAT(texts(), Contains("More runs a day from VIP level"));
    player()->raiseVipLevel(2);
    EXPECT_THAT(texts(), Contains("Done for today. Once more for"));
    tap("m_pAnimateAdd");
    tapButtonOf(stage, "Mo");
    settle();
    const uint32_t resets = friendsDungeon()->getResetRest();
    refuse("Friend_go", "8010");
    tap("Fight");
    // The reset goes through before the battle is refused. It stays paid, so the chapter now
    // offers a free run and one reset fewer is left.
    EXPECT_THAT(sent("Friend_resetDungeon"), SizeIs(1));
    EXPECT_THAT(texts(), Contains("The first run of the day is free."));
    EXPECT_EQ(friendsDungeon()->getResetRest(), resets - 1);
}

}  // namespace
