/*
 * Plays the world boss game through its screen and checks the timing, the hits, the report of the
 * damage and the way back out. OnTheScreen holds the steps in common: open() goes to the screen,
 * start() waits out the ready count, and hit() needs a target that is already there. One fixture
 * works on canned answers, the other on a served game where the result must survive a restart. In
 * both, worldBossModel() is the state that the screen writes and the tests read.
 */
#include "scenes/game/pvp/WorldBoss.h"

#include "model/formation/FormationModel.h"
#include "model/user/UserModel.h"
#include "model/worldboss/WorldBossModel.h"
#include "scenes/game/Game.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

/// What both tests do on the screen.
template <class Base>
struct OnTheScreen : Base {
    using Base::Base;

    void open() {
        game()->NavigateTo(navigation::kNavWorldBoss, true);
        // The base is a template parameter, so its members are found only through this->; a bare
        // settle() would not compile.
        this->settle();
    }
    void start() {
        this->tap("m_pStartBtn");
        // Three seconds is the whole ready count, so the first target is on the screen when this
        // returns.
        this->pass(3);
    }
    size_t targets() const { return this->stage.find("m_pCoinBox")->getChildrenCount(); }
    /// Taps on the middle of the latest target.
    void hit() {
        eng::Node* target = this->stage.find("m_pCoinBox")->getChildren().last();
        const Size size = target->getContentSize();
        const Point middle = target->convertToWorldSpace({size.width / 2, size.height / 2});
        this->stage.tap(middle.x, middle.y);
    }
};

struct WorldBossTest : OnTheScreen<FeatureTest> {
    WorldBossTest() {
        give(R"({"user":{"lv":50}})");
        answer("WorldBoss_start", R"({"fight":1000})");
    }
};

// The times add up from the tap: the count runs out at 3.0 s, the second target is there at 3.45 s
// and the first has gone by 3.55 s. The game still runs at 13.95 s and is over at 14.05 s, which
// is 3 + 11.
TEST_F(WorldBossTest, AGameEndsElevenSecondsAfterTheReadyCount) {
    open();
    tap("m_pStartBtn");
    EXPECT_THAT(texts(), Contains("3"));
    pass(2.9);
    EXPECT_THAT(texts(), Contains("1"));
    pass(0.1);
    EXPECT_THAT(texts(), Contains("10"));
    EXPECT_EQ(targets(), 1u);
    pass(0.45);
    EXPECT_EQ(targets(), 2u);
    pass(0.1);
    EXPECT_EQ(targets(), 1u) << "the first is gone";
    pass(10.4);
    EXPECT_TRUE(worldBossModel()->getIsFighting());
    pass(0.1);
    EXPECT_FALSE(worldBossModel()->getIsFighting());
    EXPECT_THAT(texts(), Contains("Take the reward"));
}

TEST_F(WorldBossTest, EachTargetIsHitOnceAndARefusedReportGoesAgain) {
    open();
    start();
    hit();
    hit();
    EXPECT_EQ(worldBossModel()->getHurtArr()->count(), 1u);
    // With the force of 1000 from the start answer, a single hit does 540 to 654. The second tap
    // on the same target adds nothing.
    EXPECT_THAT(worldBossModel()->getDamages(), AllOf(Ge(540u), Le(654u)));
    EXPECT_THAT(texts(), Contains(std::to_string(worldBossModel()->getDamages())));

    // With the 3 seconds in start() this makes 15, past the end at 14.
    pass(12);
    refuse("WorldBoss_play", "8010");
    tap("Take the reward");
    answerSlowly("WorldBoss_play");
    answer("WorldBoss_get", R"({"worldBoss":{"playNum":1,"raidNum":1,"damages":600}})");
    // Both taps come while the answer is still held back, yet they send one report. With the
    // refused one before, that makes two.
    stage.tap("Take the reward");
    stage.tap("Take the reward");
    settle();
    ASSERT_THAT(sent("WorldBoss_play"), SizeIs(2));
    // The repeated report must carry the same hits as the refused one, so a refusal may not clear
    // or change them.
    EXPECT_EQ(sent("WorldBoss_play")[0], sent("WorldBoss_play")[1]);
    // One game of three is played, so "2" are left.
    EXPECT_THAT(texts(), IsSupersetOf({"Attack", "2", "600"}));
    EXPECT_THAT(worldBossModel()->getHurtArr()->count(), 0u);
}

TEST_F(WorldBossTest, AReportThatWasLostGoesAgain) {
    open();
    start();
    pass(12);
    lose("WorldBoss_play");
    tap("Take the reward");
    answer("WorldBoss_play", "{}");
    tap("OK");
    EXPECT_THAT(sent("WorldBoss_play"), SizeIs(2));
}

TEST_F(WorldBossTest, WithoutAGameLeftNothingIsSent) {
    answer("WorldBoss_get", R"({"worldBoss":{"playNum":3}})");
    open();
    tap("Attack");
    EXPECT_THAT(texts(), Contains("The dragon sleeps until tomorrow."));
    EXPECT_THAT(sent("WorldBoss_start"), IsEmpty());
}

TEST_F(WorldBossTest, LeavingAGameEndsIt) {
    // One second falls within the ready count and five within the game itself. Both count as
    // fighting, and leaving must stop the timers of either.
    for (double seconds : {1, 5}) {
        open();
        // A weak reference does not keep the screen alive, so it turns empty once nothing else
        // holds the node.
        const eng::WeakRef<eng::Node> screen = game()->getFocusLayer();
        tap("m_pStartBtn");
        pass(seconds);
        EXPECT_TRUE(worldBossModel()->getIsFighting());
        game()->NavigateTo(navigation::kNavHome);
        pass(0.1);
        EXPECT_FALSE(worldBossModel()->getIsFighting());
        EXPECT_FALSE(screen) << "a timer holds it";
    }
}

TEST_F(WorldBossTest, ANewDayForgetsTheForceOfAFormerGame) {
    open();
    start();
    // Data fetched in the middle of a game must not take away the force that its hits are reckoned
    // with. Only the second fetch, after the reward, clears the 1000 from the screen.
    game()->fetchAnew();
    settle();
    hit();
    EXPECT_GE(worldBossModel()->getDamages(), 540u) << "the game goes on with it";
    pass(12);
    tap("Take the reward");
    EXPECT_THAT(texts(), Contains("1000"));
    game()->fetchAnew();
    settle();
    EXPECT_THAT(texts(), Not(Contains("1000")));
}

struct ServedWorldBossTest : OnTheScreen<ServedGameTest> {
    ServedWorldBossTest() : OnTheScreen(Setup{.height = 960}) {}
};

TEST_F(ServedWorldBossTest, TheDamageIsPaidAndRanked) {
    logIn(kElderPeak);
    const uint64_t coins = player()->getCoins();
    open();
    tap("m_pBook");
    tap("OK");
    start();
    hit();
    pass(12);
    const std::string damage = std::to_string(worldBossModel()->getDamages());
    tap("Take the reward");
    tap("OK");
    EXPECT_GT(player()->getCoins(), coins);

    restart();
    open();
    const std::string force = std::to_string(lineUp()->getFormationTotalForce());
    // The type is named because literals and std::string stand side by side in the list, from
    // which it could not be deduced.
    EXPECT_THAT(texts(), IsSupersetOf<std::string>({"2", "1", damage, force}));
    tap("Ranking");
    EXPECT_THAT(texts(), Contains("Most damage today"));
    const eng::Array* ranking = worldBossModel()->getMemberRank();
    auto isOwn = [](auto* entry) { return entry->getName() == player()->getUserName(); };
    const auto* own = ranking->find<worldBoss::WorldBossInfo>(isOwn);
    // An assertion that stops the test, since the entry is dereferenced below.
    ASSERT_TRUE(own);
    EXPECT_EQ(std::to_string(own->getDamages()), damage);
    EXPECT_EQ(std::to_string(own->getFight()), force) << "the server reckons as the game does";
    EXPECT_GT(own->getRank(), 1);
    tap("Close");
    EXPECT_THAT(texts(), Not(Contains("Most damage today")));
}

}  // namespace
