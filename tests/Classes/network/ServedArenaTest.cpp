// The arena's rules on the desktop's servers.
#include "scenes/game/Game.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

struct ServedArenaTest : ServedGameTest {
    void logInAtRank14() {
        logIn(kElderPeak);
        onServer("require('arena').enter(player, 14)");
    }
    /// Runs Lua with `challenge(rank, ownRank)`, which gives the answer's data or the code of its refusal.
    /// The player wins each fight, and has all that it costs.
    std::string inArena(const std::string& script) {
        // The locals come before the script, so each test can use `arena` and `Challenge` as well
        // as `challenge`. Endurance is set back to 2 before every fight, so a script may fight as
        // often as it likes. A refusal is an error with a `code`, which becomes the result. An
        // ordinary Lua error is a string without one and is raised again, so a broken script
        // cannot pass for a refusal.
        return onServer(R"(local arena, Challenge = require "arena", require "modules.Challenge"
            for _, warrior in ipairs(player.warriors) do warrior.lv = 200 end
            local function challenge(rank, ownRank)
                player.user.endurance = 2
                local done, data = pcall(Challenge.challenge, player, {
                    tid = arena.holderOf(player, rank), tRank = rank, sRank = ownRank or player.arena.rank,
                })
                return done and data or data.code or error(data)
            end
            )" + script);
    }
};

TEST_F(ServedArenaTest, WhoeverIsBeatenTakesThePlayersRank) {
    logInAtRank14();
    // Each entry reads rank after the fight, reward, endurance. Every victory starts from the rank
    // won just before: 14 to 6, 6 to 5, 5 to 1.
    EXPECT_EQ(inArena(R"(
                  local steps = {}
                  for _, rank in ipairs { 6, 5, 1 } do
                      local result = challenge(rank).pvpSettlement
                      table.insert(steps, player.arena.rank .. ":" .. result.rewardyb .. ":" .. result.endurance)
                  end
                  return table.concat(steps, " "))"),
              "6:85:-2 5:19:-2 1:161:-2");
    // 0 stands for the player. The three swaps can be followed here: 6 went to rank 14, 5 to the
    // player's next place at rank 6, and 1 to rank 5. Everyone else has stayed.
    EXPECT_EQ(inArena(R"(local holders = {}
                  for rank = 1, 16 do holders[rank] = arena.holderOf(player, rank) end
                  return table.concat(holders, " "))"),
              "0 2 3 4 1 5 7 8 9 10 11 12 13 6 14 15");
}

TEST_F(ServedArenaTest, RanksThatHaveChangedAreRefused) {
    logInAtRank14();
    // The request claims rank 13 while the player holds 14, so it rests on an outdated list.
    EXPECT_EQ(inArena("return challenge(10, 13)"), "1702");
    EXPECT_EQ(inArena("return challenge(11)"), "1702") << "not offered";
    // The day's limit is tried from both sides: after 18 fights the next is refused, after 17 one
    // more goes through.
    EXPECT_EQ(inArena("player.today.arenaFights = 18 return challenge(10)"), "8020");
    EXPECT_EQ(inArena("player.today.arenaFights = 17 return challenge(17).challenge.rct"), "0");
    EXPECT_EQ(inArena("return player.arena.rank"), "14") << "a worse rank is not taken";
}

TEST_F(ServedArenaTest, TheFiveBestMayFaceTheBoss) {
    logInAtRank14();
    // Rank 6 is just outside the best five. At rank 4 two fights are granted and the third is
    // refused with the same code.
    EXPECT_EQ(inArena(R"(
                  local fights = {}
                  for _, rank in ipairs { 6, 4, 4, 4 } do
                      player.arena.rank = rank
                      local done, data = pcall(Challenge.challengeBoss, player, { rank = rank })
                      table.insert(fights, done and data.pvpSettlement.targetName or data.code or error(data))
                  end
                  return table.concat(fights, ", "))"),
              "8020, River Dragon, River Dragon, 8020");
    // Only the two fights that took place count, not the refusals.
    EXPECT_EQ(onServer("return player.arenaScore .. ' ' .. player.today.arenaFights"), "2620 2");
}

TEST_F(ServedArenaTest, TheShopSellsWhatItHasShownAlsoWhenItsTimeIsOver) {
    logInAtRank14();
    // The odd number 77 marks the offer, so that the purchase below can be recognised as the old
    // one.
    onServer(R"(require("arena_shop").tell(player, {})
        player.arenaScore, player.arenaShop.offers[1].num = 5000, 77)");
    setServerTime(kNoon + 3 * 3600);
    // The id is read before anything is bought, so both purchases ask for the same old offer.
    const std::string buy =
        "return require('arena_shop').buy(player, " + onServer("return player.arenaShop.offers[1].cId") + ")";
    EXPECT_EQ(onServer(buy + ".drops[1].soul.num"), "77");
    // The purchase was served from the old goods, and the new ones were drawn at that moment.
    EXPECT_EQ(onServer("return player.arenaShop.drawnAt"), std::to_string(kNoon + 3 * 3600));
    EXPECT_EQ(onServer("return pcall(function() " + buy + " end)"), "false") << "the new goods are others";
}

TEST_F(ServedArenaTest, FightsAndRanksAreAchievements) {
    logInAtRank14();
    const char* tasks = R"(
        local told = {}
        for _, task in ipairs(require "tasks".open(player)) do
            if task.category == 3 then table.insert(told, task.progress .. ":" .. task.state) end
        end
        return table.concat(told, " "))";
    // Each entry is progress and state. Before any fight the count is 0 and the rank 14, both in
    // state 1.
    EXPECT_EQ(inArena(tasks), "0:1 14:1");
    // One fight raises the count to 1, and reaching rank 10 moves the second task to state 2.
    EXPECT_EQ(inArena(std::string("challenge(10)") + tasks), "1:1 10:2");
}

TEST_F(ServedArenaTest, EachEveningPaysForTheRank) {
    logInAtRank14();
    const char* countMails = R"(local count = 0
        for _, letter in ipairs(player.mails) do count = count + (letter.mail_type == 4 and 1 or 0) end
        return count)";
    // Nine and a half hours after kNoon.
    const unsigned payout = kNoon + 9 * 3600 + 1800;
    // One second early pays nothing, the exact moment pays once, and two days later the missed
    // evenings are made up for. The totals also show that an evening already paid is not paid
    // again.
    for (auto [time, mails] : {std::pair{payout - 1, "0"}, {payout, "1"}, {payout + 2 * 86400, "3"}}) {
        setServerTime(time);
        EXPECT_EQ(inArena(std::string("arena.payOut(player) ") + countMails), mails);
    }
    // Three payments of 1330 make 3990, on top of the 2500 held before.
    EXPECT_EQ(onServer("return player.arenaScore"), "6490");
    game()->NavigateTo(navigation::kNavMail);
    settle();
    tap("SN_ui/youjian/youjian_btn_txt_shijian.png");
    EXPECT_THAT(texts(),
                Contains("You held rank 14 in the arena today. 1330 arena points are yours.").Times(3));
}

}  // namespace
