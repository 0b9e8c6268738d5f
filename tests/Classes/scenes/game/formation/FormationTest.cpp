/*
 * Tests the board on which warriors change places and the pages that fill a position with a
 * warrior, a pet, equipment or pills. Most tests give a small line-up and compare the requests
 * that drags and taps cause; one plays on the desktop's server and checks that an exchange
 * outlives a restart. The number of a place on the board and the id of the position standing there
 * are different things, and requests carry the id. The lists learn from the last page which
 * request a choice has to send.
 */
#include "scenes/game/formation/Formation.h"

#include "model/formation/FormationModel.h"
#include "model/warrior/WarriorModel.h"
#include "scenes/game/Game.h"
#include "support/ServedGameTest.h"

using namespace testing;
using navigation::kNavChangeFormation, navigation::kNavFormation;

namespace {

// Adds the board's helpers to either kind of fixture. The base depends on the parameter, so its
// members must be reached through this.
template <class Test>
struct OnBoard : Test {
    OnBoard() : Test({.height = 960}) {}
    Point middle(int place) {
        auto item = static_cast<ChangeFormationItem*>(this->stage.find("m_pWarrior" + std::to_string(place)));
        return item->place().center();
    }
};

struct BoardTest : OnBoard<FeatureTest> {
    /// The leader and a warrior stand in the first two of three open places.
    void open() {
        std::string positions;
        // A position's id is 100 plus its pid, and the first two hold the warrior of the same
        // number. The board's places 1, 2 and 3 thus begin with positions 101, 104 and 105.
        for (int place : {1, 4, 5, 8, 9, 12, 13, 16, 17})
            positions += eng::format(R"(%s{"id":%d,"wid":%d,"pid":%d,"pstatus":%d})", place > 1 ? "," : "",
                                     100 + place, place < 5 ? 100 + place : 0, place, place == 1 ? 2 : 1);
        give(eng::format(R"({"user":{"lv":3},"warriors":[{"wid":101,"lv":10},{"wid":104,"lv":5},
            {"wid":106,"lv":7}],"formations":[%s]})",
                         positions));
        game()->NavigateTo(kNavChangeFormation);
        settle();
    }
    void drag(int from, int to) {
        stage.drag(middle(from), middle(to), 0.3f);
        settle();
    }
};

struct ServedBoardTest : OnBoard<ServedGameTest> {
    /// In the order of the board.
    static std::vector<uint32_t> warriors() {
        std::vector<uint32_t> ids;
        for (auto* position : lineUp()->getPositionsArray()->each<formation::PositionInfo>())
            ids.push_back(position->iWarriorId);
        return ids;
    }
};

}  // namespace

TEST_F(BoardTest, APlaceIsFilledByATapAndChangedByADrag) {
    open();
    EXPECT_THAT(texts(), Contains("6 is the level that opens this place"));
    drag(1, 3);
    EXPECT_THAT(texts(), Contains("The leader's place cannot stay empty."));
    // Place 5 is locked, and place 3 has nobody to drag.
    drag(2, 5);
    drag(3, 2);
    EXPECT_THAT(sent("Formation_change"), IsEmpty()) << "locked places and empty ones stay where they are";
    // Positions move with their ids: after this drag place 3 holds 104 and place 2 the empty 105.
    // The leader may now go to place 3, as somebody takes his, and the request pairs 101 with 104.
    drag(2, 3);
    drag(1, 3);
    EXPECT_THAT(sent("Formation_change"),
                ElementsAre(R"({"id1":104,"id2":105})", R"({"id1":101,"id2":104})"));

    stage.tap(middle(2).x, middle(2).y);
    settle();
    EXPECT_THAT(texts(), Contains("Choose a companion"));
    // The level changes while the list covers the board. The refused choice brings no new data, so
    // the 77 can only come from here.
    give(R"({"warriors":[{"wid":104,"lv":77}]})");
    refuse("Formation_join", "8031");
    tap("Choose");
    EXPECT_THAT(sent("Formation_join"), ElementsAre(R"({"id":105,"wid":106})"));
    EXPECT_THAT(texts(), Contains("77")) << "he has grown behind the list";
}

TEST_F(ServedBoardTest, WhoeverIsDraggedStaysInHisNewPlace) {
    logIn(kElderPeak);
    game()->NavigateTo(kNavChangeFormation);
    settle();
    const std::vector<uint32_t> before = warriors();
    stage.drag(middle(2), middle(9), 0.3f);
    settle();
    std::vector<uint32_t> after = before;
    // Places 2 and 9 count from one, the indices from zero.
    std::swap(after[1], after[8]);
    EXPECT_EQ(warriors(), after);
    tap("m_pBackButton");
    tap("Arrange");
    EXPECT_TRUE(stage.find("m_pWarrior1")) << "the line-up leads back to the board";
    restart();
    EXPECT_EQ(warriors(), after);
}

TEST_F(BoardTest, WhatIsChosenGoesToThePositionThatIsShown) {
    open();
    give(R"({"equips":[{"id":9,"eid":1001,"lv":1}],"alchemyPills":[{"id":7,"aid":3001}],"user":{"lv":50}})");
    game()->NavigateTo(kNavFormation);
    settle();
    // The heads are 95 wide and begin at 2, so 144.5 is the middle of the second one, position
    // 104. The requests below must name it and not the leader's.
    stage.tap(2 + 95 * 1.5f, 890);
    settle();
    tap("m_pEquipBox1");
    tap("Wear");
    EXPECT_THAT(sent("Formation_equip"), ElementsAre(R"({"eid":9,"fid":104,"object":1})"));
    EXPECT_THAT(texts(), Contains("Iron Monk")) << "his page is shown again";
    tap("Pills");
    pass(1.1);
    settle();
    tap("m_pAlchemyBox2");
    tap("Plain Tiger Pill");
    tap("Confirm");
    EXPECT_THAT(sent("Alchemy_equipAlchemyPill"), ElementsAre(R"({"aid":7,"fid":104,"pos":2})"));
}

TEST_F(BoardTest, OneListFillsEveryKindOfPlace) {
    open();
    give(R"({"pets":[{"id":4,"petId":301,"petLv":8}]})");
    auto root = static_cast<Formation*>(game()->getFocusLayer());
    // A position of its own, outside the line-up, whose id 7 is easy to recognise in each request.
    auto place = eng::create<formation::PositionInfo>();
    place->iId = 7;
    const std::tuple<LastPage, const char*, const char*> cases[] = {
        {kLastPageChangeFormation, "Formation_join", R"({"id":7,"wid":106})"},
        {kLastPageFormation, "Formation_join", R"({"id":7,"wid":106})"},
        {kLastPagePartner, "Formation_joinMaster", R"({"pos":7,"wid":106})"},
        {kLastPagePetRiravu, "Pet_riravu", R"({"id":7,"wid":106})"},
    };
    for (auto& [page, request, parameters] : cases) {
        // The list is first opened and closed under the previous page. A list that kept its old
        // purpose would then send the wrong request.
        root->showInfoView(kFormationSelectView, nullptr, place);
        pressBack();
        EXPECT_FALSE(stage.find("Choose a companion"));
        root->setLastPage(page);
        root->showInfoView(kFormationSelectView, nullptr, place);
        settle();
        // Two of the cases share Formation_join, so the new request is told by the growth of the
        // count.
        const size_t before = sent(request).size();
        tap("Choose");
        ASSERT_THAT(sent(request), SizeIs(before + 1));
        EXPECT_EQ(sent(request).back(), parameters);
    }
    root->setLastPage(kLastPageFormation);
    root->showPetInfoView(kPetSelectView, nullptr, place);
    settle();
    EXPECT_THAT(texts(), Contains("Choose a pet"));
    tap("Choose");
    EXPECT_THAT(sent("Formation_petJoin"), ElementsAre(R"({"petId":4,"posId":7})"));
}
