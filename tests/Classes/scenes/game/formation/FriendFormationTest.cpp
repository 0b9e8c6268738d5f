#include "scenes/game/friend/FriendFormation.h"

#include "managers/DataManager.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

FriendFormation* look(uint32_t userId) {
    auto view = eng::create<FriendFormation>();
    view->setInfo(userId, false, nullptr);
    return view;
}

struct FriendFormationTest : FeatureTest {
    FriendFormationTest() {
        answer(kRequest, R"({"otherFormation":{"uid":7,"formations":[{"id":1,"wid":101,"pid":1,"pstatus":2}],
                             "warriors":[{"wid":101,"lv":30,"uplv":13}],"natures":[{"wid":101,"fight":500}]}})");
    }
    static constexpr char kRequest[] = "Formation_getOtherFormation";
};

struct ServedFriendFormationTest : ServedGameTest {
    ServedFriendFormationTest() : ServedGameTest({.height = 960}) {}
};

}  // namespace

TEST_F(FriendFormationTest, ALineUpIsAskedForOnceAnHour) {
    for (unsigned age : {0, 3600, 3601}) {
        setServerTime(kNoon + age);
        auto view = look(7);
        show(view);
        EXPECT_THAT(texts(), IsSupersetOf({"Ash Ronin", "500"}));
        view->close();
        EXPECT_THAT(sent(kRequest), SizeIs(age > 3600 ? 2 : 1));
        EXPECT_THAT(sent("MagicArray_getMagicArray"), SizeIs(age > 3600 ? 2 : 1));
    }
    auto byRank = eng::create<FriendFormation>();
    byRank->setRank(3);
    show(byRank);
    EXPECT_THAT(sent("Rank_globalRankFormation"), ElementsAre(R"({"rankId":3})"));
    EXPECT_THAT(sent(kRequest), SizeIs(2));
}

TEST_F(FriendFormationTest, ARefusalLeavesNothingBehind) {
    refuse(kRequest, "8010");
    eng::Ref<FriendFormation> view = look(7);
    show(view);
    EXPECT_FALSE(view->getParent());
}

TEST_F(ServedFriendFormationTest, ARivalIsOnlyLookedAt) {
    logIn(kElderPeak);
    auto view = look(2);
    show(view);
    tap("Pills");
    pass(1.1);
    settle();
    tap("Pets");
    tap("Warriors");
    view->close();
}
