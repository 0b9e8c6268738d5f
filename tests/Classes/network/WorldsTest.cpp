// The game against the desktop's servers: both worlds, and the rules that all modules share.
#include "managers/DataManager.h"
#include "managers/Shortcuts.h"
#include "model/alchemy/AlchemyModel.h"
#include "model/avatar/AvatarModel.h"
#include "model/equip/EquipModel.h"
#include "model/formation/FormationModel.h"
#include "model/item/ItemModel.h"
#include "model/mall/MallModel.h"
#include "model/user/UserModel.h"
#include "model/warrior/WarriorModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "support/ServedGameTest.h"

using testing::Contains;

namespace {

struct WorldsTest : ServedGameTest {
    /// The server runs this as an action, with the shared rules at hand, and the game takes the answer.
    void act(const std::string& script) {
        // The script takes the place of the handler for random names and so runs like any request,
        // with the player at hand and with data as the answer that the game applies. The call of
        // randUserName() below sets it off, so nothing in the script happens before that.
        servers().rules().run(R"(
            local pay, rewards, experience = require "pay", require "rewards", require "experience"
            require("modules.User").randName = function(player)
                local data = {}
                )" + script + R"(
                return data
            end)");
        gameServer()->randUserName();
        settle();
    }
    void refresh() {
        gameServer()->getUserInfo();
        settle();
    }
    /// Level, coins, points, power and endurance.
    static std::vector<int64_t> amounts() {
        return {player()->getUserLv(), int64_t(player()->getCoins()), player()->getPoints(),
                player()->getPower(), player()->getEndurance()};
    }
    /// The game has worked out the same as the server.
    void expectAmounts(const std::vector<int64_t>& expected) {
        // The order matters: refresh() replaces the game's amounts with the server's, so what the
        // game worked out by itself has to be compared first.
        EXPECT_EQ(amounts(), expected);
        refresh();
        EXPECT_EQ(amounts(), expected) << "on the server";
    }
};

}  // namespace

TEST_F(WorldsTest, ANewcomerArrivesOnSpringValley) {
    logIn(kSpringValley);
    EXPECT_TRUE(game()->isRunning());
    expectAmounts({1, 5000, 100, 60, 20});
    EXPECT_EQ(player()->getVipLevel(), 0);
    EXPECT_EQ(onServer("return player.lastStep"), "1400");
    // Set back below 510, so that the two steps that follow count as progress.
    onServer("player.lastStep = 500");

    gameServer()->finishRookie(510, 101u);
    // An ampersand separates the fields of a query string, so the name only comes back whole if it
    // was escaped on its way.
    gameServer()->finishRookie(1000, "Plum & Ash");
    settle();
    restart();
    EXPECT_EQ(player()->getUserName(), "Plum & Ash");
    EXPECT_EQ(warriors()->getWarriors()->count(), 1u);
    EXPECT_EQ(lineUp()->getFormationLeader(), 101u);
    EXPECT_EQ(onServer("return player.lastStep"), "1000");
}

TEST_F(WorldsTest, AVeteranArrivesOnElderPeak) {
    logIn(kElderPeak);
    EXPECT_TRUE(game()->isRunning());
    EXPECT_EQ(player()->getUserLv(), 50);
    EXPECT_EQ(warriors()->getWarriors()->count(), 14u);
    EXPECT_EQ(warriors()->getPets()->count(), 4u);
    EXPECT_EQ(warriors()->getSouls()->count(), 16u);
    EXPECT_EQ(itemsHeld(2005), 200u);
    for (uint32_t id = 1; id <= 9; ++id) {
        auto position = lineUp()->getPositionInfoById(id);
        // ASSERT, because the next line reads through the position.
        ASSERT_TRUE(position && position->isManned());
        EXPECT_EQ(equips()->getEquipedsById(position->iId, equip::kEquipToTypeHero)->count(), 4u);
    }
    EXPECT_EQ(equips()->getJiwuEquipedByWid(101)->count(), 4u);
    EXPECT_TRUE(models()->getAvatarModel()->getAvatarInfoById(501));
    EXPECT_TRUE(models()->getUserModel()->checkPrivilegeType(user_zelk::kPrivilegeBattleSpeed));
    for (uint32_t dress : {501, 502, 503}) EXPECT_TRUE(shop()->getProductById(dress));
}

TEST_F(WorldsTest, CostsAndRewardsCountOnceInAnyOrder) {
    logIn(kSpringValley);
    act(R"(rewards.give(player, data, rewards.coins, nil, 300)
           pay(player, data, { coins = 1000, points = 10, power = 6, endurance = 2, items = { [2001] = 2 } })
           rewards.give(player, data, rewards.points, nil, 7)
           rewards.give(player, data, rewards.power, nil, 1)
           rewards.give(player, data, rewards.item, 2001, 5))");
    // Coins 5000 + 300 - 1000 = 4300, points 100 - 10 + 7 = 97, power 60 - 6 + 1 = 55, endurance
    // 20 - 2 = 18. The gain and the price of one answer have to be added up and neither may
    // replace the other.
    expectAmounts({1, 4300, 97, 55, 18});
    EXPECT_EQ(itemsHeld(2001), 5u);

    // One coin could be paid, but 98 points are more than the 97 he has. A price is paid as a
    // whole or not at all, so the coins stay at 4300.
    act("pay(player, data, { coins = 1, points = 98 })");
    EXPECT_THAT(texts(), Contains("You do not have enough jade."));
    expectAmounts({1, 4300, 97, 55, 18});

    // Level 2 brings 1,000 coins and 5 points, and fills up to 61 and 20.
    act("experience.gain(player, data, 75) pay(player, data, { coins = 300 })");
    // The price is taken in the same answer as the level's gift: 4300 + 1000 - 300 = 5000 coins
    // and 97 + 5 = 102 points.
    expectAmounts({2, 5000, 102, 61, 20});
}

TEST_F(WorldsTest, RewardsOfEveryKindStay) {
    logIn(kSpringValley);
    // pairs() keeps no fixed order, so the outcome must not depend on which reward is given first.
    act(R"(for kind, id in pairs { warrior = 105, soul = 106, pet = 301, equip = 1002, jiwu = 1301, dress = 503,
                                   pill = 3001, chi = 0, vip = 0, arenaScore = 0, ling = 0 } do
               rewards.give(player, data, rewards[kind], id, 2)
           end)");
    for (bool isRestarted : {false, true}) {
        if (isRestarted) restart();
        SCOPED_TRACE(isRestarted);
        EXPECT_TRUE(warriors()->getWarriorCurInfoByWID(105));
        // Warrior 105 is given twice. The first makes him a warrior, the second becomes souls,
        // which make two entries together with those of 106.
        EXPECT_EQ(warriors()->getSouls()->count(), 2u) << "the second archer came as souls";
        EXPECT_EQ(warriors()->getPets()->count(), 2u);
        EXPECT_EQ(equips()->getEquipList()->count(), 2u);
        EXPECT_EQ(equips()->getJiwuList()->count(), 2u);
        EXPECT_EQ(pills()->getAlchemyList()->count(), 2u);
        EXPECT_TRUE(models()->getAvatarModel()->getAvatarInfoById(503));
        EXPECT_EQ(player()->getVipLevel(), 2);
    }
}

TEST_F(WorldsTest, TimeBringsStaminaAndANewDay) {
    logIn(kSpringValley);
    act("pay(player, data, { power = 10, endurance = 10 }) player.today.tries = 3");
    // Power grows by one in 300 seconds and endurance by one in 900, from 50 and 10. After 899
    // seconds that is 2 and 0. The refresh at that moment must not lose the time already passed,
    // or the next second could not bring the third power and the first endurance. At 43199 both
    // have stopped at their limits, 60 and 20.
    for (auto [seconds, power, endurance] : {std::tuple{899, 52, 10}, {900, 53, 11}, {43199, 60, 20}}) {
        setServerTime(kNoon + seconds);
        refresh();
        EXPECT_EQ(amounts(), (std::vector<int64_t>{1, 5000, 100, power, endurance})) << seconds;
    }
    EXPECT_EQ(onServer("return player.today.tries"), "3");
    // Twelve hours after noon a new day begins: the tries of the day are gone, and daysPlayed has
    // risen to 2.
    ServerClock::hold(kNoon + 43200);
    EXPECT_EQ(onServer("return tostring(player.today.tries) .. player.daysPlayed"), "nil2");
}

TEST_F(WorldsTest, APurchaseIsCreditedOnce) {
    logIn(kSpringValley);
    gameServer()->getChargeOrder("getOrder", 0, "30");
    settle();
    // The result is asked for twice for a single order. A second credit would lift the points
    // above 100 + 300 + 300 = 700.
    for (int time = 0; time < 2; ++time) {
        gameServer()->getChargeResult();
        settle();
    }
    // 300, and as many again for a first purchase.
    expectAmounts({1, 5000, 700, 60, 20});
    EXPECT_EQ(player()->getVipLevel(), 2);
}
