/*
 * Looks at the line-ups of other players and counts the requests this takes. The view needs two
 * answers, one for the line-up and one for the array, and both can be kept from an earlier visit,
 * so the tests open it repeatedly and compare how often each was sent. FriendFormationTest works
 * with prepared answers about player 7, and ServedFriendFormationTest walks through a rival's
 * pages in the served game.
 */
#include "scenes/game/friend/FriendFormation.h"

#include "support/ServedGameTest.h"

using namespace testing;

namespace {

// The caller gets a plain pointer. A test that still uses the view after it may have left the
// stage holds it in an eng::Ref.
FriendFormation* look(uint32_t userId) {
    auto view = eng::create<FriendFormation>();
    view->setInfo(userId, false, nullptr);
    return view;
}

struct FriendFormationTest : FeatureTest {
    FriendFormationTest() {
        // Player 7 has one warrior, 101, with a force of 500, and one partner, 103. There is no
        // sword in the answer, which a later test relies on.
        answer(kRequest, R"({"otherFormation":{"uid":7,"formations":[{"id":1,"wid":101,"pid":1,"pstatus":2}],
                             "warriors":[{"wid":101,"lv":30}],"natures":[{"wid":101,"fight":500}],
                             "riravu":{"masters":{"1":103}}}})");
        answer("MagicArray_getMagicArray",
               R"({"magicArray":{"userId":7},"magicEquip":{"id":3,"eid":50001,"lv":9}})");
    }
    static constexpr char kRequest[] = "Formation_getOtherFormation";
};

struct ServedFriendFormationTest : ServedGameTest {
    ServedFriendFormationTest() : ServedGameTest({.height = 960}) {}
};

}  // namespace

TEST_F(FriendFormationTest, ALineUpIsAskedForOnceAnHour) {
    // The requests add up over the three visits. The answer from age 0 still serves at exactly
    // 3600 seconds, and at 3601 both the line-up and the array are asked for again.
    for (unsigned age : {0, 3600, 3601}) {
        setServerTime(kNoon + age);
        auto view = look(7);
        show(view);
        EXPECT_THAT(texts(), IsSupersetOf({"Ash Ronin", "500"}));
        view->close();
        EXPECT_THAT(sent(kRequest), SizeIs(age > 3600 ? 2 : 1));
        EXPECT_THAT(sent("MagicArray_getMagicArray"), SizeIs(age > 3600 ? 2 : 1));
    }
    // A line-up found by rank has a request of its own, so the count of the other one stays at 2.
    auto byRank = eng::create<FriendFormation>();
    byRank->setRank(3);
    show(byRank);
    EXPECT_THAT(sent("Rank_globalRankFormation"), ElementsAre(R"({"rankId":3})"));
    EXPECT_THAT(sent(kRequest), SizeIs(2));
}

TEST_F(FriendFormationTest, ThePlayersOwnIsAskedForEachTime) {
    // Makes player 7 the viewer. The force changes from 500 to 600 between the visits, so a kept
    // answer would show the old number.
    give(R"({"user":{"uid":7}})");
    for (const char* force : {"500", "600"}) {
        answer(kRequest, eng::format(R"({"otherFormation":{"uid":7,"formations":[{"id":1,"wid":101,"pid":1}],
                                         "warriors":[{"wid":101}],"natures":[{"wid":101,"fight":%s}]}})",
                                     force));
        auto view = look(7);
        show(view);
        EXPECT_THAT(texts(), Contains(force));
        view->close();
    }
    // The same holds for a rank that turns out to be the player's own: two visits, two requests.
    answer("Rank_globalRankFormation", R"({"otherFormation":{"uid":7}})");
    for (int visit = 0; visit < 2; ++visit) {
        auto byRank = eng::create<FriendFormation>();
        byRank->setRank(3);
        show(byRank);
        byRank->close();
    }
    EXPECT_THAT(sent("Rank_globalRankFormation"), SizeIs(2));
}

TEST_F(FriendFormationTest, ABattleTellsALineUpWithoutItsArray) {
    // The line-up reaches the model without a request, as it does from a battle, and brings no
    // array. Only the array is then asked for, and the second visit uses what the first one
    // fetched.
    give(R"({"otherFormation":{"uid":7,"formations":[{"id":1,"wid":101,"pid":1,"pstatus":2}]}})");
    for (int visit = 0; visit < 2; ++visit) {
        show(look(7));
        tap("Array");
        EXPECT_THAT(texts(), Contains("Goose Wing Array"));
    }
    EXPECT_THAT(sent(kRequest), IsEmpty());
    EXPECT_THAT(sent("MagicArray_getMagicArray"), ElementsAre(R"({"uid":7})"));
}

TEST_F(FriendFormationTest, NoTapAsksTheServerForAnything) {
    show(look(7));
    // Counted after the view has opened, so that its own requests are left out.
    const size_t requests = server().targets().size();
    for (const char* target : {"m_pEquipBox1", "m_pJiwuBox1", "m_pSkillBox", "m_pWarriorInfoContainer",
                               "m_pFateMenu", "m_pHorn", "Sword"})
        tap(target);
    EXPECT_THAT(texts(), Contains("This player has no sword yet."));
    // Old Crane is warrior 103, the only partner in the answer. The name must go again when the
    // pets are shown.
    tap("Partners");
    EXPECT_THAT(texts(), Contains(HasSubstr("Old Crane")));
    tap("Pets");
    EXPECT_THAT(texts(), Not(Contains(HasSubstr("Old Crane"))));
    tap("m_pPetEquipBox1");
    tap("Array");
    EXPECT_THAT(texts(), Contains("Goose Wing Array"));
    tap("m_pCloseButton");
    tap("m_pCloseButton");
    EXPECT_THAT(texts(), Not(Contains("Total")));
    EXPECT_EQ(server().targets().size(), requests);
}

TEST_F(FriendFormationTest, ARefusalLeavesNothingBehind) {
    refuse(kRequest, "8010");
    // The refusal takes the view off the stage, so this reference keeps it alive for getParent().
    eng::Ref<FriendFormation> view = look(7);
    show(view);
    EXPECT_FALSE(view->getParent());
}

TEST_F(ServedFriendFormationTest, ARivalIsOnlyLookedAt) {
    logIn(kElderPeak);
    eng::Ref<FriendFormation> view = look(2);
    show(view);
    tap("Pills");
    // Lets the slots finish moving before the next tab is tapped.
    pass(1.1);
    settle();
    tap("Pets");
    tap("Warriors");
    // Draws the bar to the left until its last cells, the sword among them, can be tapped.
    stage.drag({400, 890}, {50, 890}, 0.2f);
    settle();
    tap("Sword");
    EXPECT_FALSE(stage.find("Level up")) << "that is for its owner";
    tap("m_pCloseButton");
    EXPECT_FALSE(view->getParent());
}
