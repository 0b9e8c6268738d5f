/*
 * Feeds the battle model binary and JSON records and checks the battle it builds, then covers
 * settlements, skill presentations and battle speed. parseInfo leaves its result in the model, and
 * info() fetches it anew on each call, so a check speaks of the battle held at that moment.
 * Damaged records are tried exhaustively, by cutting at each length and by flipping each bit,
 * because a record must be read whole or not at all.
 */
#include "model/battle/BattleModel.h"

#include "files/Files.h"
#include "files/Settings.h"
#include "model/settlement/SettlementModel.h"
#include "model/user/UserModel.h"
#include "support/BattleRecord.h"
#include "support/ModelTest.h"

using namespace battle;
using testing::ElementsAre;

namespace {

class BattleModelTest : public ModelTest {
protected:
    BattleModelTest() {
        auto skill = [](const std::string& id, const std::string& resource) {
            return id + "|S" + id + std::string(14, '|') + resource + "\n";
        };
        // A row has nineteen columns like the header. The last one is the resource, and the 1 or 0
        // three columns before it tells whether that resource is used: skills 11 and 12 share
        // resource 11, while 13 falls back to 0.
        table("data/skill/skill", "id" + std::string(18, '|') + "\n" + skill("11", "1|||11") +
                                      skill("12", "1|||11") + skill("13", "0|||13"));
    }

    static BattleInfo* info() { return battles()->getBattleInfo(); }
    template <class T>
    static T* result(size_t action, size_t index) {
        return info()->actions->at<Action>(action)->results->at<T>(index);
    }

    /// Has every kind of action and result.
    static BattleRecord everything() {
        BattleRecord record;
        // The reader turns scene 0 into 1, which the test of the whole record checks.
        record.scene = 0;
        record.map = 1001;
        record.force({.id = 1, .name = "100%s", .speed = 110, .userId = 77, .level = 9});
        record.unit({.id = 1, .sid = 101, .position = 2, .maxHp = 900, .hp = 450, .fightFactor = 15'000});
        record.unit({.id = 2, .sid = 102, .position = 3, .dressId = 7, .isLife = true});
        record.force({.id = 2, .isMob = true});
        record.unit({.id = 3, .sid = 201, .position = 11, .isBoss = true});
        record.unit({.id = 4, .sid = 202, .position = 0, .isShown = false});
        record.attack(1)
            .damage(3, 70'000, BattleRecord::kCritical | BattleRecord::kBlock)
            .result(0)
            .shrugOff(3);
        record.skill(1, 12, 11, 2, {2, 1}).addBuff(3, 1).removeBuff(3, 999).heal(1, 30, true);
        record.buffTick(3, 2).hide(3).show(4).dialog(4, 1).revive(3, 55);
        record.action(77).skill(3, 13).skill(3, 999);
        return record;
    }

    // The counter gives each call a file of its own, so several texts in one test do not overwrite
    // each other. Returns the path that parseSkill takes.
    static std::string presentation(const std::string& text) {
        static int files = 0;
        std::string path = eng::Files::shared().writablePath() + std::to_string(++files) + ".json";
        eng::Files::shared().writeFile(path, text);
        return path;
    }
};

TEST_F(BattleModelTest, ReadsTheServersRecord) {
    battles()->parseInfo(everything().bytes());
    ASSERT_TRUE(info());
    EXPECT_EQ(std::tuple(info()->scene, info()->grade, info()->isWon()), std::tuple(1u, 3, true));
    auto* left = info()->forces->at<BattleForce>(0);
    EXPECT_EQ(std::tuple(left->name, left->speed, left->user_id, left->level),
              std::tuple("100%s", 110u, 77u, 9));
    auto* hero = info()->units->at<BattleUnit>(0);
    EXPECT_EQ(std::tuple(hero->maxHp, hero->hp, hero->position, hero->fight_factor),
              std::tuple(900u, 450u, 2, 1.5f));
    EXPECT_TRUE(info()->units->at<BattleUnit>(1)->is_life);
    auto* boss = info()->units->at<BattleUnit>(2);
    EXPECT_TRUE(boss->is_boss && boss->force->is_mob);

    auto* hit = result<ResultDamage>(0, 0);
    EXPECT_EQ(std::tuple(hit->actor, hit->damage, hit->is_critical, hit->is_dodge, hit->is_block),
              std::tuple(3, 70'000u, true, false, true));
    EXPECT_EQ(result<Result>(0, 1)->actor, 0) << "an unknown result is its type alone";
    EXPECT_EQ(result<ResultMortalBlowNoEffect>(0, 2)->actor, 3);
    auto* skill = info()->actions->at<ActionSkill>(1);
    EXPECT_EQ(std::tuple(skill->skill_id, skill->position, skill->positionMode), std::tuple(12u, 11, 2u));
    EXPECT_THAT(skill->coactors, ElementsAre(2));
    EXPECT_EQ(result<ResultHeal>(1, 2)->heal, 30u);
    EXPECT_EQ(result<ResultHeal>(1, 2)->action.get(), skill);
    EXPECT_EQ(result<ResultRevive>(2, 3)->reviveHp, 55u);
    EXPECT_EQ(battles()->getUnitDialog(result<ResultDialog>(2, 2)->dialog_id)->count(), 1u);
    EXPECT_EQ(battles()->getBattleDialog()->at<BattleDialogInfo>(0)->getContent(),
              "This road has a toll, stranger.\nAll that you carry.");

    // The coactors were sent as 2 and 1, but 1 is the actor and is taken out, so one partner is
    // left. With 2, 1 and 3 two would remain, which makes a combo of three.
    EXPECT_TRUE(info()->hasTwoUnitCombo && !info()->hasThreeUnitCombo);
    // Unit 102 wears dress 7 and so appears as 7 * 1000. Unit 202 is not shown and is left out.
    EXPECT_THAT(info()->unitIds, ElementsAre(101, 201, 7000));
    EXPECT_THAT(info()->skillResourceIds, ElementsAre(0, 11));
    EXPECT_EQ(info()->actions->at<ActionSkill>(4)->skill_id, 0u) << "it has no resource";
    EXPECT_THAT(info()->buffIds, ElementsAre(0, 1, 2));
}

TEST_F(BattleModelTest, OnlyTheRightSideUsesMirroredFigures) {
    table("data/warrior/warrior_base_info",
          "id" + std::string(22, '|') + "\n101|Ash||3|3" + std::string(12, '|') + "101|||1||901|0\n");
    // The record is kept and extended for the second parse. At first 101 fights for force 2 alone
    // and needs just its mirrored figure, 901; later it also stands in force 1. Unit 5 is not in
    // the table and becomes 0.
    BattleRecord record;
    battles()->parseInfo(record.force({.id = 2}).unit({.sid = 101}).bytes());
    EXPECT_THAT(info()->flippedUnitIds, ElementsAre(901));
    EXPECT_FALSE(info()->isUnitInBattle(101));
    battles()->parseInfo(record.force({.id = 1}).unit({.sid = 101}).unit({.sid = 5}).bytes());
    EXPECT_THAT(info()->unitIds, ElementsAre(0, 101));
}

TEST_F(BattleModelTest, TheTwoFormsDiffer) {
    BattleRecord lost;
    lost.winner = 2;
    battles()->parseInfo(lost.bytes());
    EXPECT_EQ(info()->grade, 0);

    // This form keeps the grade it is sent even when the battle is lost, and takes maxHp from hp.
    // Its fight factor counts in thousandths, 1500 for 1.5, where the binary form has 15000, and
    // the position mode is worked out from position 131.
    battles()->parseInfo(parseJson(R"({"scene":2,"grade":3,"winner":2,
        "forces":[{"id":1,"units":[{"id":1,"sid":101,"position":1,"hp":80,"fight_factor":1500}]}],
        "actions":[{"type":2,"actor":1,"skill_id":11,"position":131,"coactors":[2,1,3],
                    "results":[{"type":1,"actor":2,"damage":9,"is_dodge":true},{"type":42,"actor":2}]}]})"));
    EXPECT_EQ(info()->grade, 3);
    auto* unit = info()->units->at<BattleUnit>(0);
    EXPECT_EQ(std::tuple(unit->maxHp, unit->hp, unit->fight_factor, unit->is_show),
              std::tuple(80u, 80u, 1.5f, true));
    auto* skill = info()->actions->at<ActionSkill>(0);
    EXPECT_EQ(std::tuple(skill->position, skill->positionMode), std::tuple(131, 2u));
    EXPECT_TRUE(info()->hasThreeUnitCombo);
    EXPECT_TRUE(result<ResultDamage>(0, 0)->is_dodge);
    EXPECT_EQ(result<Result>(0, 1)->actor, 2);
}

TEST_F(BattleModelTest, ARecordThatIsCutLeavesNone) {
    const auto whole = everything().bytes();
    for (size_t length = 0; length < whole.size(); ++length) {
        eng::ReleasePool pool;
        // A valid record comes first, so that a battle is there to lose. Up to 8 bytes are ignored
        // and leave it in place, while a longer piece that breaks off clears it.
        battles()->parseInfo(BattleRecord().bytes());
        battles()->parseInfo(std::vector(whole.begin(), whole.begin() + length));
        EXPECT_EQ(info() != nullptr, length <= 8) << length << " bytes; up to 8 are no record at all";
    }
    auto longer = whole;
    longer.push_back(1);
    battles()->parseInfo(longer);
    EXPECT_EQ(info()->actions->count(), 6u);
}

TEST_F(BattleModelTest, AnyFlippedBitLeavesNoneOrOneThatTheTablesKnow) {
    const auto whole = everything().bytes();
    for (size_t bit = 0; bit < whole.size() * 8; ++bit) {
        eng::ReleasePool pool;
        auto damaged = whole;
        // The remainder is taken before the shift: bit 10 is bit 2 of byte 1.
        damaged[bit / 8] ^= 1 << bit % 8;
        battles()->parseInfo(damaged);
        if (!info()) continue;
        EXPECT_NE(info()->scene, 0u) << bit;
        EXPECT_THAT(info()->skillResourceIds, testing::IsSubsetOf({0, 11})) << bit;
    }
}

TEST_F(BattleModelTest, ANewBattleStartsWithPlainFlags) {
    give(R"({"user":{"lv":5,"endurance":10}})");
    answer("Any_fight", R"({"pvpSettlement":{"endurance":-2,"targetName":"Bo"},"isShowFateAnimation":true})",
           R"({"tid":9})");
    auto* settled = eng::as<settlement::SettlementInfoPvp>(battles()->getSettlementInfo());
    ASSERT_TRUE(settled);
    EXPECT_EQ(std::tuple(settled->tid, settled->targetName, settled->win), std::tuple(9u, "Bo", true));
    EXPECT_EQ(player()->getEndurance(), 8);
    battles()->setBattleType(kBattleArena);
    battles()->setIsShowResult(false);

    // An empty object is no battle and leaves the settlement alone. A real record clears it and
    // sets the battle type and the result flag back.
    battles()->parseInfo(parseJson("{}"));
    EXPECT_TRUE(battles()->getSettlementInfo());
    battles()->parseInfo(BattleRecord().bytes());
    EXPECT_FALSE(battles()->getSettlementInfo());
    EXPECT_EQ(battles()->getBattleType(), kBattleNormal);
    EXPECT_TRUE(battles()->getIsShowResult() && battles()->getShowFateAni());
}

TEST_F(BattleModelTest, SkillsOfOneResourceShareTheirPresentation) {
    battles()->parseSkill(11, "battle/skill/none.json");
    EXPECT_FALSE(battles()->getSkill(11));
    // The id given to parseSkill wins over the sid of 5 in the file. Delays are in milliseconds
    // and percent in hundredths, so 300 becomes 0.3 and 40 becomes 0.4. The file read next for the
    // same id changes nothing.
    battles()->parseSkill(11, presentation(R"({"sid":5,"skill_delay":-1000,"unit_effect_num":2,
        "dmg_delay":[{"percent":40,"delay":300},{}]})"));
    battles()->parseSkill(11, presentation(R"({"visible":false})"));
    Skill* shared = battles()->getSkill(12);
    ASSERT_TRUE(shared);
    EXPECT_EQ(std::tuple(shared->sid, shared->visible, shared->skill_delay), std::tuple(11u, true, -1.0f));
    EXPECT_EQ(shared->getSkillInfo()->name, "S11");
    EXPECT_FLOAT_EQ(shared->dmg_delay->at<DmgDelay>(0)->percent, 0.4f);
    EXPECT_FLOAT_EQ(shared->dmg_delay->at<DmgDelay>(0)->delay, 0.3f);
    EXPECT_FLOAT_EQ(shared->dmg_delay->at<DmgDelay>(1)->percent, 1);
    // With two unit effects the index runs 0, 1 and then starts again.
    for (unsigned movement : {0, 1, 0}) EXPECT_EQ(shared->nextUnitEffect(), movement);

    battles()->parseSkill(0, presentation("[1]"));
    EXPECT_EQ(battles()->getSkill(13)->getSkillInfo()->sid, 0u);
    EXPECT_FALSE(battles()->getSkill(999));
}

TEST_F(BattleModelTest, SpeedTakesAMonthCardAndIsKeptForEachServer) {
    // A refused request is not remembered: when the card arrives, the speed is still off and must
    // be set again.
    battles()->setSpeedUp(true);
    EXPECT_THAT(tips(), ElementsAre("Faster battles come with the month card or a Courier's Pass."));
    player()->setMonthCard(true);
    EXPECT_FALSE(battles()->getSpeedUp());
    battles()->setSpeedUp(true);
    EXPECT_EQ(battles()->getBattleSpeed(), 2);
    player()->setMonthCard(false);
    EXPECT_EQ(battles()->getBattleSpeed(), 1);

    table("data/game/game_config", "key|value\n");
    // Purging the models shows what was saved. The same server comes first because the second
    // round changes KEY_SERVERID, and the setting of one server must not apply to another.
    for (bool isSameServer : {true, false}) {
        DataManager::purgeSharedDataManager();
        if (!isSameServer) eng::Settings::shared().setInt("KEY_SERVERID", 2);
        player()->setMonthCard(true);
        EXPECT_EQ(battles()->getSpeedUp(), isSameServer);
        EXPECT_EQ(battles()->getBattleSpeed(), 1) << "without its constant a battle still runs";
    }
}

}  // namespace
