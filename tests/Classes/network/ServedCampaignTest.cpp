// The campaign's models against the rules and battles of the desktop's servers.
#include <array>
#include <functional>
#include <map>
#include <set>

#include "managers/DataManager.h"
#include "managers/Shortcuts.h"
#include "model/ConfigModel.h"
#include "model/battle/BattleModel.h"
#include "model/item/ItemModel.h"
#include "model/pve/PveModel.h"
#include "model/settlement/SettlementModel.h"
#include "model/user/UserModel.h"
#include "model/warrior/WarriorModel.h"
#include "network/HttpClient.h"
#include "support/BattleTest.h"
#include "support/ServedGameTest.h"

using namespace settlement;
using testing::AllOf;
using testing::Contains;
using testing::Ge;
using testing::IsSupersetOf;
using testing::Le;

namespace {

// Drives the campaign through the client's own requests and reads the outcome from its models.
// Requests are answered only while settle() runs, so a helper settles before anything is read.
// Where a test needs a special situation, it changes the player on the server with Lua and then
// has the client load that state.
struct ServedCampaignTest : ServedGameTest {
    static PveModel* campaign() { return models()->getPveModel(); }
    static pve::MapInfo* map(uint32_t mid) { return campaign()->getMapInfo(mid); }
    static pve::ChapterInfo* chapter(uint32_t cid) { return campaign()->getChapterInfo(cid); }
    static SettlementInfoPve* result() { return models()->getSettlementModel()->getSettlementInfoPve(); }
    static battle::BattleInfo* record() { return battles()->getBattleInfo(); }
    static int heroLevel(uint32_t wid) { return warriors()->getWarriorCurInfoByWID(wid)->getWarriorLv(); }

    /// A new player who has chosen his first warrior.
    void begin(uint32_t leader = 101) {
        logIn(kSpringValley);
        // The warriors are cleared first, so the chosen leader is the only one. The client knows
        // nothing of this change until comeBack() loads it.
        onServer("player.warriors = {} require('beginnings').chooseLeader(player, " + std::to_string(leader) +
                 ") player.lastStep = 99999");
        comeBack();
    }
    // Checks made after this compare with what the server has kept, not with what the client
    // remembers.
    void comeBack() {
        restart();
        askForCampaign();
    }
    void askForCampaign() {
        campaign()->getChapters();
        campaign()->getElites();
        // The lists of unlocked chapters come from these answers, so the maps can be asked for
        // only after them.
        settle();
        for (auto* open : {campaign()->getUnlockedChapters(), campaign()->getUnlockedActivityChapters()})
            for (auto* chapter : open->each<pve::ChapterInfo>()) campaign()->getMaps(chapter->cid);
        settle();
    }
    void step(uint32_t mid) {
        // Activity maps need fight type 2 and have a last shown map of their own; chapters and
        // elites use type 0.
        bool isActivity = campaign()->isActivityChapter(map(mid)->chapter);
        campaign()->setFightType(pve::PveFightType(isActivity ? 2 : 0));
        isActivity ? campaign()->setLastShowActivityMapID(int(mid)) : campaign()->setLastShowMapID(int(mid));
        gameServer()->enterMap(mid);
        settle();
    }
    /// Up to the map's last battle.
    void play(uint32_t mid) {
        // Each step before the last must raise the map's count by one, or the loop would never
        // end. An earlier failure in the test also ends it. The step after the loop is the battle,
        // whose outcome is left to the caller, as it may be lost.
        while (!map(mid)->isNextStepLast() && !HasFailure()) {
            uint32_t times = map(mid)->times;
            step(mid);
            ASSERT_EQ(map(mid)->times, times + 1);
        }
        step(mid);
    }
    void sweep(uint32_t mid) {
        gameServer()->pve_rush(mid, {}, true, map(mid)->isElite);
        settle();
    }
    /// Has the server place an encounter of that type on the next walk.
    eng::Ref<WonderInfo> meet(WonderType type) {
        // The table gives each type its place in the server's sequence, and Lua counts from 1.
        // Type 3 has place 6, so walks becomes 2 * 6 - 1 = 11, one short of 12.
        onServer("player.walks = 2 * ({ 1, 4, 6, 3, 5, 7, 2 })[" + std::to_string(type) + "] - 1");
        // A map standing before its battle would answer with a fight, so that is fought first and
        // the next step is a walk.
        if (map(1004)->isNextStepLast()) step(1004);
        step(1004);
        return result()->wonders->at<WonderInfo>(0);
    }

    /// Taps through the dialogs.
    void watchToTheSettlement() {
        BattleTest::awaitLoading(stage);
        // Gives up after 90 rounds without a failure of its own; the caller's checks then show
        // that the settlement is missing.
        for (int second = 0; second < 90 && !stage.find("Continue"); ++second) {
            if (stage.find("Tap to go on")) tap("m_pNextDialogButton");
            pass(1);
        }
    }

    static std::vector<int64_t> amounts() {
        return {player()->getUserLv(),  player()->getUserExp(), int64_t(player()->getCoins()),
                player()->getPoints(),  player()->getPower(),   player()->getEndurance(),
                player()->getVipLevel()};
    }
    /// The game has worked out the same as the server.
    void expectAgreement() {
        // Read before the request, because the answer overwrites the same model. A sum the client
        // got wrong would otherwise be corrected before it could be compared.
        auto own = amounts();
        gameServer()->getUserInfo();
        settle();
        EXPECT_EQ(own, amounts());
    }
};

/// What comes of a record when its results are added up.
struct Replay {
    // Goes through the record in order, keeping the hit points of each unit. A unit id the record
    // does not list makes at() throw, as does an action or result type outside the names given
    // here.
    explicit Replay(const battle::BattleInfo& record) {
        std::map<int, int64_t> hp, full;
        // Both maps start from the same value, so the points at the start are also the limit for
        // healing.
        for (auto* unit : record.units->each<battle::BattleUnit>()) hp[unit->id] = full[unit->id] = unit->hp;
        for (auto* action : record.actions->each<battle::Action>()) {
            EXPECT_GT(hp.at(action->actor), 0) << "the dead do not act";
            // Buff ticks are recorded as actions of the unit too, but are no turns. Unit 1 is the
            // one counted.
            heroTurns += action->actor == 1 && action->type != battle::kActionBuff;
            // Types count from 1 and the array from 0, so type 2 is "skill".
            seen.insert(std::array{"attack", "skill", "buff tick"}.at(action->type - 1));
            if (auto* skill = dynamic_cast<battle::ActionSkill*>(action); skill && !skill->coactors.empty())
                seen.insert("joint skill");
            for (auto* result : action->results->each<battle::Result>()) {
                int64_t& left = hp.at(result->actor);
                EXPECT_GT(left, 0) << "the dead are left alone";
                seen.insert(std::array{"damage", "buff", "end of buff", "heal"}.at(result->type - 1));
                // With 90 of 100 left, healing 30 gives 100 and not 120.
                if (auto* heal = dynamic_cast<battle::ResultHeal*>(result))
                    left = std::min(left + heal->heal, full[result->actor]);
                if (auto* damage = dynamic_cast<battle::ResultDamage*>(result)) {
                    // May fall below zero. Whatever is not above zero counts as dead, in the
                    // checks above and in the sum below.
                    left -= damage->damage;
                    if (damage->is_critical) seen.insert("critical");
                    if (damage->is_dodge) seen.insert("miss");
                }
            }
        }
        // A side is standing if at least one of its units is alive, so a decided battle leaves
        // exactly one side in the set.
        for (auto* unit : record.units->each<battle::BattleUnit>())
            if (hp[unit->id] > 0) standing.insert(unit->force->id);
    }
    int heroTurns = 0;
    std::set<int> standing;
    std::set<std::string> seen;
};

struct FirstChapterTest : ServedCampaignTest, testing::WithParamInterface<uint32_t> {};
INSTANTIATE_TEST_SUITE_P(Leaders, FirstChapterTest, testing::Values(101, 102));

// Plays the five maps in order with either leader. Winning each one has to unlock the next, which
// is checked before it is entered.
TEST_P(FirstChapterTest, IsWonInShortFightsAndOpensSweeps) {
    begin(GetParam());
    for (uint32_t mid = 1001; mid <= 1005; ++mid) {
        SCOPED_TRACE(mid);
        ASSERT_TRUE(map(mid)->isUnlocked);
        play(mid);
        ASSERT_TRUE(result()->battle && result()->won && record()->isWon());
        // The winner is worked out from the blows alone, independently of the flags in the record
        // and the settlement.
        Replay replay(*record());
        EXPECT_THAT(replay.heroTurns, AllOf(Ge(3), Le(7)));
        EXPECT_EQ(replay.standing, std::set<int>{battle::kForceLeft});
        EXPECT_EQ(record()->map, mid);
        EXPECT_EQ(record()->grade, result()->grade);
        EXPECT_EQ(map(mid)->score, result()->grade);
        expectAgreement();
    }
    EXPECT_EQ(player()->getUserLv(), 6);
    // Sweeping is tied to this level, so the sweep below depends on it.
    EXPECT_GE(player()->getVipLevel(), configUnsigned("PVE_RUSH_MIN_VIPLEV"));
    EXPECT_EQ(itemsHeld(2003), 1);

    sweep(1002);
    // 108 in all. The sweep also starts a rest of 600 seconds.
    EXPECT_EQ(result()->exp, 3 * 2 * 18);
    EXPECT_EQ(player()->getRushCD(), 600);
    expectAgreement();
    // Noted before the restart, to be compared with what the server sends afterwards.
    int level = heroLevel(GetParam()), stars = map(1005)->score;

    comeBack();
    EXPECT_EQ(heroLevel(GetParam()), level);
    EXPECT_EQ(map(1005)->score, stars);
    EXPECT_EQ(map(1002)->todayTimes, 6);
    EXPECT_TRUE(chapter(1)->canGetPrestigeReward());
    EXPECT_TRUE(map(1006)->isUnlocked && map(3001)->isEliteLoaded);
    // One condition for three things: it holds only if none of them is open yet.
    EXPECT_FALSE(map(1007)->isUnlocked || chapter(3)->isUnlocked || map(3002)->isEliteLoaded);
}

TEST_F(ServedCampaignTest, ABattleIsWatchedFromItsRequestToItsRewards) {
    begin();
    play(1001);
    // The battle is already decided and its record is in the model. This notification makes the
    // game show it, as play() talks only to the server.
    postToGame("start battle", eng::Integer::create(battle::kSkipAlways));
    watchToTheSettlement();
    EXPECT_THAT(texts(), IsSupersetOf({"Toll Road", "Ash Ronin", "100", "26"}));

    tap("Replay");
    // The settlement has to be gone first, or the second watch would end at once on the old
    // button.
    EXPECT_FALSE(stage.find("Continue"));
    watchToTheSettlement();
    pressBack();
    EXPECT_FALSE(game()->isInBattle());
    EXPECT_THAT(texts(), Contains("Woodcutter's Axe"));
}

TEST_F(ServedCampaignTest, TheWeakLoseTheirPowerAndGainNothing) {
    begin();
    onServer("require('campaign').winUpTo(player, 1012)");
    comeBack();
    play(1013);
    // Noted after play(), which has already lost once. The difference below is therefore the price
    // of a single defeat.
    int64_t power = player()->getPower(), coins = int64_t(player()->getCoins());
    step(1013);
    EXPECT_TRUE(result()->battle);
    EXPECT_FALSE(result()->won || record()->isWon() || map(1013)->isWon());
    EXPECT_EQ(Replay(*record()).standing, std::set<int>{battle::kForceRight});
    // A defeat leaves the player before the same battle, which is why step() could simply repeat
    // it.
    EXPECT_TRUE(map(1013)->isNextStepLast());
    EXPECT_EQ(player()->getPower(), power - 4);
    EXPECT_EQ(player()->getCoins(), coins);
    expectAgreement();

    // Map 1014 comes after the one that was not won, so the server refuses it.
    step(1014);
    EXPECT_THAT(texts(), Contains("That cannot be done now."));
}

TEST_F(ServedCampaignTest, FullLineUpsShowEveryKindOfBlow) {
    logIn(kElderPeak);
    // Without equipment the level set below decides how strong the warriors are.
    onServer("require('campaign').winUpTo(player, 1015) player.equips = {}");
    askForCampaign();
    std::set<std::string> seen;
    // No single battle has to contain every kind of blow. Three strengths give battles of
    // different course, and what they show is collected.
    for (std::string level : {"5", "20", "30"}) {
        onServer("for _, warrior in ipairs(player.warriors) do warrior.lv = " + level + " end");
        step(3003);
        Replay replay(*record());
        // The recorded result must agree with who is left alive, whichever way the battle goes.
        EXPECT_EQ(record()->isWon(), !replay.standing.contains(battle::kForceRight));
        EXPECT_EQ(record()->isWon(), result()->won);
        seen.merge(replay.seen);
    }
    EXPECT_THAT(seen, IsSupersetOf({"attack", "skill", "joint skill", "buff", "buff tick", "end of buff",
                                    "heal", "critical", "miss"}));
}

TEST_F(ServedCampaignTest, SweepsRestAndJadeBuysTimeAndPower) {
    logIn(kElderPeak);
    askForCampaign();
    EXPECT_TRUE(map(1013)->isWon() && map(1014)->isUnlocked && !map(1014)->isWon());
    sweep(1010);
    // Five walks at 4 each leave 89.
    EXPECT_EQ(player()->getPower(), 109 - 5 * 4);
    // Refused because of the rest, so it costs nothing, as the sum of power further down confirms.
    sweep(1010);
    EXPECT_THAT(texts(), Contains("Your band is still resting from its last sweep."));
    // Four requests, but the day's limit for this map is three; the last is refused.
    for (int i = 0; i < 4; ++i) sweep(3001);
    EXPECT_EQ(map(3001)->todayTimes, 3);
    EXPECT_THAT(texts(), Contains("You have explored this map enough for today."));

    // Lets part of the rest run out before the remainder is bought off.
    pass(130);
    gameServer()->pve_rush_clearcd();
    gameServer()->pve_onceMore(3001);
    gameServer()->buyPow(2);
    settle();
    // 8 for ending the rest, 50 for opening map 3001 again and 50 for each of two portions of
    // power: 19842 remain.
    EXPECT_EQ(player()->getPoints(), 20000 - 8 - 50 - 2 * 50);
    // 109 - 20 for the first sweep - 18 for three elite walks + 40 bought = 111.
    EXPECT_EQ(player()->getPower(), 109 - 20 - 3 * 6 + 2 * 20);
    EXPECT_EQ(player()->getRemainBuyPowTimes(), 3);
    EXPECT_EQ(map(3001)->todayTimes, 0);
    // Possible again only because the rest was bought off. With the first sweep it makes ten walks
    // today.
    sweep(1010);
    EXPECT_EQ(map(1010)->todayTimes, 10);
    expectAgreement();

    // A day later the daily count starts from 0, while the count of all walks stays at 15.
    setServerTime(kNoon + 86400);
    comeBack();
    EXPECT_EQ(map(1010)->todayTimes, 0);
    EXPECT_EQ(map(1010)->times, 15);
}

TEST_F(ServedCampaignTest, AwardsAreGivenOnce) {
    logIn(kElderPeak);
    askForCampaign();
    ASSERT_TRUE(campaign()->isActivityShow());
    for (uint32_t mid : {5001, 5002, 5003}) play(mid);
    EXPECT_TRUE(campaign()->isCanGetActivityAward());
    int64_t power = player()->getPower();
    // The second round sends the same requests again and must add nothing. Within each round, one
    // box and one grade award are also asked for too early.
    for (int i = 0; i < 2; ++i) {
        gameServer()->getPveActivityAward();
        // The third chapter is not that far, and the second lacks stars.
        for (uint32_t cid : {1, 3}) gameServer()->collectChapterBox(cid, 4);
        for (uint32_t cid : {1, 2}) gameServer()->getGradeAward(cid);
        settle();
    }
    expectAgreement();
    comeBack();
    // Each award appears once in the sum, though it was requested twice.
    EXPECT_EQ(player()->getPoints(), 20000 + 100 + 50);
    EXPECT_EQ(player()->getPower(), power + 20);
    // Box 4 sets the fourth bit, 1 << 3.
    EXPECT_EQ(chapter(1)->awardFlags, 0b1000);
    EXPECT_FALSE(chapter(1)->canGetAllStarReward() || campaign()->isCanGetActivityAward());
}

TEST_F(ServedCampaignTest, EachEncounterIsSettledOnce) {
    logIn(kElderPeak);
    askForCampaign();
    auto* client = gameServer();
    // `points` is what the choice costs, and `drops` is by how much the number of items and souls
    // grows.
    struct Choice {
        WonderType type;
        std::function<void(unsigned)> send;
        int points, drops;
    };
    const Choice choices[] = {
        {kWonderSuperior, [&](unsigned id) { client->wonderSuperior(id, 1); }, 10, 0},
        {kWonderTreasure, [&](unsigned id) { client->wonderTreasure(id, 0); }, 0, 1},
        {kWonderTreasure, [&](unsigned id) { client->wonderTreasure(id, 1); }, 10, 2},
        {kWonderWarrior, [&](unsigned id) { client->wonderWarrior(id, 1); }, 60, 15},
        {kWonderWarrior, [&](unsigned id) { client->wonderWarrior(id, 0); }, 0, 1},
        {kWonderTrader, [&](unsigned id) { client->wonderTrader(id, 0); }, 0, 0},
        {kWonderBox, [&](unsigned id) { client->wonderBox(id, 0); }, 0, 1},
        {kWonderBox, [&](unsigned id) { client->wonderBox(id, 1); }, 20, 3},
        {kWonderFight, [&](unsigned id) { client->wonderFight(id, 1); }, 0, 0},
        {kWonderFight, [&](unsigned id) { client->wonderFight(id, 0); }, 0, 2},
    };
    auto countThings = [&] {
        // Adds up the sizes of the stacks, since a gain may enlarge an existing stack without
        // adding a new one.
        return std::stoi(onServer(R"(local count = 0
            for _, stacks in ipairs({ player.items, player.souls }) do
                for _, stack in ipairs(stacks) do count = count + stack.num end
            end
            return count)"));
    };
    for (const Choice& choice : choices) {
        SCOPED_TRACE(&choice - choices);
        auto wonder = meet(choice.type);
        ASSERT_TRUE(wonder && wonder->type == choice.type && wonder->end > serverTime());
        // Counted after the walk that led to the encounter, so what the walk itself brought is not
        // taken for a drop.
        int64_t points = player()->getPoints(), things = countThings();
        // Both requests leave before any answer arrives. The second must neither be charged nor
        // bring anything.
        choice.send(wonder->id);
        choice.send(wonder->id);
        settle();
        EXPECT_EQ(player()->getPoints(), points - choice.points);
        EXPECT_EQ(countThings(), things + choice.drops);
        expectAgreement();
    }
    // Stands apart from the list because it is checked by the endurance left on the server.
    client->wonderFightBoss(meet(kWonderBoss)->id);
    settle();
    EXPECT_EQ(onServer("return player.user.endurance"), "28");
}

}  // namespace
