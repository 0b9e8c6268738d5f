/*
 * Checks when the ranking boards are requested and how answers are merged into them. A timer sends
 * the request, getRankInfo() asks for it directly, and each answer replaces only the boards it
 * names.
 */
#include "model/rank/RankModel.h"

#include "support/ModelTest.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct RankModelTest : ModelTest {};

TEST_F(RankModelTest, BoardsAreFetchedEachHalfHourAndKeepWhatAnAnswerLacks) {
    RankModel* boards = models()->getRankModel();
    listen(boards, "rank list update");
    pass(1);
    // 1798 seconds have passed here, just short of the half hour; the next 4 cross 1800 and send
    // one request.
    pass(1797);
    EXPECT_THAT(sent(), IsEmpty());
    pass(4);
    EXPECT_THAT(sent(), ElementsAre("Rank_lists {}"));
    answer("Rank_lists", R"({"list_fight":[{"rank":7,"num":50,"fight":12000}],"list_level":[{}],
                             "list_global":[{"rank":7},{"rank":3,"serverId":2}]})");
    // Global entries are numbered by their position, so the second one has rank 2 although the
    // answer says 3.
    EXPECT_EQ(boards->getGlobalInfoList()->at<rank::UserRankInfo>(1)->getRank(), 2u);

    boards->getRankInfo();
    refuse("Rank_lists", "1707");
    // The one event belongs to the first answer; the refusal announces nothing.
    EXPECT_EQ(posts().size(), 1u);
    boards->getRankInfo();
    answer("Rank_lists", R"({"user_level":{"num":30},"list_level":[]})");
    EXPECT_EQ(boards->getMyLevelInfo()->getNum(), 30u);
    // An empty list clears the board, while the fight board, which this answer leaves out, keeps
    // its entry. There the fight value 12000 takes the place of the num 50.
    EXPECT_TRUE(boards->getLevelInfoList()->empty());
    auto* strongest = boards->getFightInfoList()->at<rank::UserRankInfo>(0);
    EXPECT_EQ(strongest->getRank(), 7u);
    EXPECT_EQ(strongest->getNum(), 12000u);
}

}  // namespace
