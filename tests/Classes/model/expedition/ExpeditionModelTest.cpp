/*
 * Checks how the expedition model merges whole and partial server states about stages, enemies and
 * the player's wounded warriors. Tests send JSON through give or answer and compare the result as
 * short text lines. An answer to init or reset describes the whole state, whereas other records
 * change only what they name.
 */
#include "model/expedition/ExpeditionModel.h"

#include "core/EventCenter.h"
#include "core/Format.h"
#include "core/Values.h"
#include "support/ModelTest.h"

using namespace expedition;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

namespace {

struct ExpeditionModelTest : ModelTest {
    // Lines keep the model's order, so tests can check sorting too. The stage must be known,
    // because its record is used without a null check.
    static std::vector<std::string> enemiesOf(uint32_t stage) {
        std::vector<std::string> lines;
        for (auto* enemy :
             expeditionModel()->getExpeditonMatchInfoByID(stage)->getWarriorInfos()->each<ExWarriorInfo>())
            lines.push_back(eng::format("%u: %u at %u", enemy->getPosId(), enemy->getWid(), enemy->getHp()));
        return lines;
    }
    // The model fills an array that the caller supplies; without a role every eligible warrior is
    // asked for.
    static std::vector<std::string> eligible(warrior::WarriorLocationType role = warrior::kLocationTypeAny) {
        auto* warriors = eng::Array::create();
        expeditionModel()->getWarriorsByWarriorLocationType(role, warriors);
        std::vector<std::string> lines;
        for (auto* one : warriors->each<ExMyWarriorInfo>())
            lines.push_back(eng::format("%u %s at %u, revived %u", one->getWid(),
                                        one->getState() ? "fallen" : "alive", one->getRestHp(),
                                        one->getRelive()));
        return lines;
    }
};

TEST_F(ExpeditionModelTest, WhoeverIsNotNamedInTheWholeStateIsWell) {
    give(R"({"warriors":[{"wid":101,"lv":60},{"wid":102,"lv":60}]})");
    answer("ConsciousExpedition_init",
           R"({"cems":[{"matchId":1}],"cews":[{"wid":101,"hp_percent":0,"state":true}]})");
    // This partial record names only 102, so 101 must stay fallen. After the reset below, an init
    // answer with no wounds makes both well again.
    give(R"({"cews":[{"wid":102,"hp_percent":50,"state":false}]})");
    EXPECT_THAT(eligible(), UnorderedElementsAre("101 fallen at 0, revived 0", "102 alive at 50, revived 0"));
    models()->resetData();
    answer("ConsciousExpedition_init", R"({"cems":[{"matchId":1}],"cews":[]})");
    EXPECT_THAT(eligible(),
                UnorderedElementsAre("101 alive at 100, revived 0", "102 alive at 100, revived 0"));
}

TEST_F(ExpeditionModelTest, AsksOnceAndKeepsEachStageOnceUntilAReset) {
    expeditionModel();
    // The first access to the model sends the request. The last check of this test finds no second
    // one.
    EXPECT_THAT(sent(), ElementsAre("ConsciousExpedition_init {}"));
    answer("ConsciousExpedition_init", "{}");
    EXPECT_EQ(expeditionModel()->getMatchId(), 0u);

    // Places come as text keys and are sorted as numbers, 2 before 10. The empty place 3 and the
    // entry at 19 give no enemy, and a missing hp_percent counts as 0.
    give(R"({"ce":{"matchId":2,"exchangeNum":40},"cems":[{"matchId":2},{"matchId":1,"name":"Ford",
        "formation":{"10":{"wid":202},"2":{"wid":201,"hp_percent":80},"3":[],"19":{"wid":203}}}]})");
    // An empty formation leaves the known enemies alone, and an absent exchangeNum keeps its 40.
    // The formation in the battle answer is not empty and replaces the enemies as a whole.
    give(R"({"ce":{"resetNum":1},"cems":[{"matchId":1,"award":1,"formation":[]}]})");
    EXPECT_THAT(enemiesOf(1), ElementsAre("2: 201 at 80", "10: 202 at 0"));
    EXPECT_EQ(expeditionModel()->getExchangeNum(), 40u);
    answer("ConsciousExpedition_battle",
           R"({"cems":[{"matchId":1,"formation":{"5":{"wid":204,"hp_percent":7}}}]})");
    EXPECT_EQ(posted<eng::Integer>("start battle")->get(), 3);
    EXPECT_THAT(enemiesOf(1), ElementsAre("5: 204 at 7"));
    EXPECT_EQ(expeditionModel()->getExpeditonMatchInfoByID(1)->getName(), "Ford");
    EXPECT_TRUE(expeditionModel()->getExpeditonMatchInfoByID(1)->getReward());

    // A reset starts the stages afresh: stage 1 loses its award mark although the answer does not
    // mention it, and stage 2, not named, is gone.
    answer("ConsciousExpedition_reset", R"({"cems":[{"matchId":1}]})");
    EXPECT_FALSE(expeditionModel()->getExpeditonMatchInfoByID(1)->getReward());
    EXPECT_EQ(expeditionModel()->getExpeditonMatchInfoByID(2), nullptr);
    EXPECT_THAT(sent(), IsEmpty());
}

TEST_F(ExpeditionModelTest, WarriorsOfLevelSixtyCarryTheirWounds) {
    give(
        R"({"user":{"lv":60},"warriors":[{"wid":101,"lv":60},{"wid":102,"lv":59},{"wid":103,"lv":60},{"wid":104,"lv":60}]})");
    // Warrior 104 is named without health, which counts as 0 and makes him fallen even without a
    // state. Warrior 102 is missing from the results because level 59 is too low.
    give(
        R"({"cews":[{"wid":101,"hp_percent":35,"state":0},{"wid":104}],"ce":{"reliveInfo":[{"wid":104,"num":1}]}})");
    // The number of revivals replaces the old one, giving 2 and not 1 + 2. Warrior 101 stays alive
    // though his state is not repeated.
    give(R"({"cews":[{"wid":101,"hp_percent":20}],"ce":{"reliveInfo":[{"wid":104,"num":2}]}})");
    EXPECT_THAT(eligible(), UnorderedElementsAre("101 alive at 20, revived 0", "103 alive at 100, revived 0",
                                                 "104 fallen at 0, revived 2"));
    // Reviving restores full health here but does not raise the count, which stays at 2 as the
    // server sent it.
    expeditionModel()->setWarriorRelive(104);
    EXPECT_THAT(eligible(warrior::kLocationTypeT), ElementsAre("104 alive at 100, revived 2"));
    expeditionModel()->setAllBattleWarriorRelive();
    EXPECT_THAT(eligible(), testing::Contains("101 alive at 100, revived 0"));
}

TEST_F(ExpeditionModelTest, AWarriorJoinsTheLineUpOnce) {
    struct Board : eng::Object {
        int joined = 0;
        void onJoin(eng::Object*) { ++joined; }
    };
    eng::Ref<Board> board = eng::make<Board>();
    eng::EventCenter::shared().add(board.get(), &Board::onJoin, "update expedition battleList");
    // The second 101 is a new object with the same wid, so joining goes by wid and not by pointer.
    // The repeat neither adds an entry nor posts the event.
    for (uint32_t id : {101, 103, 101}) {
        auto* warrior = eng::create<ExMyWarriorInfo>();
        warrior->setWid(id);
        expeditionModel()->setBattleWarrior(warrior);
    }
    EXPECT_EQ(board->joined, 2);
    EXPECT_EQ(expeditionModel()->getBattleWarriorAry()->count(), 2u);
}

TEST_F(ExpeditionModelTest, AllowancesGoByTheSecondColumn) {
    table("data/shijieshilian/shijievip", "id|vip|revives|resets\n1|0|3|1\n2|4|5|2\n3|4|6|7\n");
    // Rows are found by the vip column, not by id. Of the two rows for vip 4 the later one counts,
    // giving 7 and not 2, and vip 1 has no row although id 1 exists.
    EXPECT_EQ(expeditionModel()->getExpeditionVipReliveCount(0), 3u);
    EXPECT_EQ(expeditionModel()->getExpeditionVipResetCount(4), 7u);
    EXPECT_EQ(expeditionModel()->getExpeditionVipResetCount(1), 0u);
}

}  // namespace
