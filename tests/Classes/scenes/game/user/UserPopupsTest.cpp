/*
 * Checks the page of the player's details and the page of a new level, both through the texts on
 * the stage and the messages they post. Time is moved by hand, so the countdowns can be given to
 * the second. A listener has to exist before the tap whose message it counts.
 */
#include "model/user/UserModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/user/UserDetail.h"
#include "scenes/game/user/UserLevelup.h"
#include "support/FeatureTest.h"

using namespace testing;

namespace {

struct Listener : eng::Object {
    explicit Listener(std::string_view name) { gameCenter()->addObserver(this, &Listener::hear, name); }
    void hear(Object* posted) {
        ++heard;
        // Some messages carry no number; they are counted and leave the last number as it was.
        if (auto integer = eng::as<eng::Integer>(posted)) number = integer->get();
    }
    int heard = 0, number = 0;
};

struct UserDetailTest : FeatureTest {};

TEST_F(UserDetailTest, CountsDownAndAddsThePointThatIsDueOnce) {
    // Endurance takes 900 seconds a point, up to 20; power is full.
    give(eng::format(R"({"user":{"lv":1,"pow":60,"up_ts":%u,"endurance":17,"endu_up_ts":%u}})", kNoon,
                     kNoon - 897));
    show(eng::create<UserDetail>());
    // The point begun 897 seconds ago needs 3 more, and the two after it 900 each: 1803 seconds,
    // or 00:30:03, until 20 is reached. Power is full, so both of its clocks stand at zero.
    EXPECT_THAT(texts(), AllOf(IsSupersetOf({"17", "00:00:03", "00:30:03"}), Contains("00:00:00").Times(2)));
    pass(5.5);
    // The point came after 3 seconds, and two whole seconds of the next 900 are gone: 898 are
    // left, or 00:14:58.
    EXPECT_THAT(texts(), IsSupersetOf({"18", "00:14:58", "00:29:58"}));
}

TEST_F(UserDetailTest, AsksForThePrivilegesOnceAndShowsTheirTime) {
    answer("User_privileges",
           eng::format(R"({"privileges":[{"id":1,"endTs":%u}]})", kNoon + 26 * 3600 + 200));
    show(eng::create<UserDetail>());
    // 26 hours and 200 seconds are one day, two hours and three minutes. The 20 seconds over are
    // not shown, so 61 seconds later the minutes read 02.
    EXPECT_THAT(texts(), IsSupersetOf({"Sweeps and fast battles", "01    02    03"}));
    pass(61);
    EXPECT_THAT(texts(), Contains("01    02    02"));
    pressBack();
    show(eng::create<UserDetail>());
    EXPECT_THAT(sent("User_privileges"), SizeIs(1));
}

TEST_F(UserDetailTest, RenamingNeedsAScroll) {
    give(R"({"items":[{"itemId":2008,"num":0}]})");
    // The reference keeps the page alive after the tap, so that it can still be asked whether it
    // is open.
    eng::Ref<UserDetail> detail = eng::create<UserDetail>();
    show(detail);
    eng::Ref<Listener> shortage = eng::make<Listener>("not enough items");
    tap("Rename");
    EXPECT_FALSE(detail->isOpening());
    EXPECT_EQ(shortage->number, 2008);
}

struct UserLevelupTest : FeatureTest {
    void reach(int level) {
        give(eng::format(R"({"user":{"lv":%d}})", level));
        settle();
    }
    eng::Ref<Listener> closings = eng::make<Listener>("hide levelup");
};

TEST_F(UserLevelupTest, ShowsTheAwardAndTellsWhenAPlaceOpens) {
    reach(4);
    reach(5);
    EXPECT_THAT(texts(), AllOf(IsSupersetOf({"5", "20", "2500", "64", "21", "3"}),
                               Not(Contains(HasSubstr("new place")))));
    tap("Onward");
    EXPECT_EQ(closings->heard, 1);

    reach(6);
    EXPECT_THAT(texts(), Contains(HasSubstr("new place")));
    // This page has to wait behind the one about the level. "Fill it" closes the latter, changes
    // the feature, and must not lose the waiting one.
    show(eng::create<UserDetail>());
    tap("Fill it");
    EXPECT_EQ(closings->heard, 2);
    EXPECT_TRUE(eng::as<UserDetail>(game()->getTopPopup())) << "the next one comes up";
    EXPECT_EQ(game()->getCurrentFeature(), navigation::kNavChangeFormation);
}

// A battle takes the page off the stage and endBattle() brings it back. That must neither double
// it nor count as closing, so the message is heard only once, after the back key.
TEST_F(UserLevelupTest, ComesBackFromABattleAsItWas) {
    reach(1);
    reach(2);
    game()->showBattle(Node::create());
    game()->endBattle();
    settle();
    EXPECT_THAT(texts(), Contains("Onward").Times(1));
    pressBack();
    EXPECT_EQ(closings->heard, 1);
    EXPECT_FALSE(game()->getTopPopup());
}

TEST_F(UserLevelupTest, ALevelWithoutAnAwardIsReportedAndCanBeClosed) {
    reach(61);
    show(eng::create<UserLevelup>());
    EXPECT_THAT(texts(), Contains("升级奖励信息配置错误"));
    tap("Onward");
    EXPECT_FALSE(game()->getTopPopup());
}

}  // namespace
