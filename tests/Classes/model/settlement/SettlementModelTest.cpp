/*
 * Checks what the settlement model draws from a finished fight: whether an arena result is a new
 * best rank, and who won a cup match. The arena result is written to the arena model, while the
 * winner is kept here and read back through getSettlementInfoMatch().
 */
#include "model/settlement/SettlementModel.h"

#include "model/match/MatchInfo.h"
#include "model/pvp/PvpModel.h"
#include "support/ModelTest.h"

namespace {

class SettlementModelTest : public ModelTest {
protected:
    static SettlementModel* model() { return models()->getSettlementModel(); }
    // Reads through the match unchecked, so it may be called only once a winner is set.
    static auto winner() {
        auto* match = model()->getSettlementInfoMatch();
        return std::tuple(match->getUserName(), match->getUserLevel(), match->getAvatarID(),
                          match->getRank());
    }
};

TEST_F(SettlementModelTest, OnlyARewardMakesANewBestRank) {
    arena()->getChallengeInfo()->setBestRank(40);
    give(R"({"pvpSettlement":{"bRank":31,"rewardyb":0}})");
    give(R"({"pvpSettlement":{"bRank":40,"rewardyb":5}})");
    // Rank 31 came without a reward, and 40 only equals the best rank, so neither counts. The old
    // best of 40 checked below shows that the first message did not store its 31 either.
    EXPECT_FALSE(arena()->getBestEver());
    give(R"({"pvpSettlement":{"bRank":31,"rewardyb":18}})");
    EXPECT_EQ(std::tuple(arena()->getBestEver(), arena()->getOldBest(), arena()->getNewBest(),
                         arena()->getBestRewardPoint()),
              std::tuple(true, 40u, 31u, 18u));
}

TEST_F(SettlementModelTest, ACupMatchNamesItsWinner) {
    give(R"({"user":{"name":"Ash","lv":30},"warriors":[{"wid":101,"lv":1}],
             "formations":[{"id":1,"pid":1,"wid":101,"pstatus":2}]})");
    Json::Value lost = parseJson(R"({"finalNum":5,"oppDisp":{"name":"Bo","lv":28,"lid":102,"ldid":7}})");
    auto* own = createRecord<match::MatchInfo>(JsonView(lost));
    model()->setSettlementInfoMatch(own);
    // The record has no win, so the opponent is the winner. His ldid 7 gives the avatar 7000 and
    // goes before the lid 102; Cy below has no ldid and shows the lid 104 itself.
    EXPECT_EQ(winner(), std::tuple("Bo", 28u, 7000u, 2u));
    own->win = true;
    model()->setSettlementInfoMatch(own);
    // For the player's own win, name and level come from the user data and the avatar from the
    // warrior in the formation.
    EXPECT_EQ(winner(), std::tuple("Ash", 30u, 101u, 2u));

    auto* pairing = eng::create<match::VSInfo>();
    model()->setSettlementInfoMatch(pairing);
    // A pairing without a winner also clears the one set before, so Ash is not shown for it.
    EXPECT_FALSE(model()->getSettlementInfoMatch()) << "nobody has won yet";
    Json::Value fought = parseJson(R"({"finalNum":8,"winner":2,"disp2":{"name":"Cy","lv":9,"lid":104}})");
    pairing->parse(fought);
    model()->setSettlementInfoMatch(pairing);
    EXPECT_EQ(winner(), std::tuple("Cy", 9u, 104u, 4u));
}

}  // namespace
