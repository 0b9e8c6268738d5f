/*
 * Loads the line-up of another player and checks what his record answers about warriors,
 * equipment, pets, fates and skills. Records are kept by uid and by rank, and the request behind
 * an answer decides which one it fills. Each stays apart from the player's own data, even where
 * ids are equal. A second answer for the same player refreshes a record, while another player at
 * the same rank clears it. Robots use the same kind of record, but get their values from a table,
 * a level and a rank.
 */
#include "model/otherformation/OtherFormationModel.h"

#include "model/ConfigModel.h"
#include "model/matrix/MatrixModel.h"
#include "model/rank/RankModel.h"
#include "support/FewWarriorsTest.h"

using namespace otherFormation;
using namespace testing;

namespace {

// Holds some entries that have to be left out: a place without a warrior, warrior and pet 999, and
// equipment 77, none of which has a row in the tables. Equipment 1 is worn by the pet and 2 by the
// warrior of the same place.
constexpr char kRival[] = R"({"otherFormation":{"uid":7,
    "formations":[{"id":15,"wid":101,"pid":5,"pstatus":2},{"id":12,"pid":2},{"id":11,"wid":102,"pid":1,"petid":4}],
    "warriors":[{"wid":101,"lv":30,"uplv":4,"dressId":5},{"wid":102,"uplv":2},{"wid":999}],
    "natures":[{"wid":101,"hp":900,"fight":500},{"wid":102,"fight":40},{"wid":999,"fight":1}],
    "equips":[{"id":1,"eid":1,"pid":15,"object":2},{"id":2,"eid":2,"pid":15,"object":1},{"id":3,"eid":50001},
              {"id":4,"eid":77,"pid":15,"object":1}],
    "jws":[{"id":1,"wid":101,"type":2}],
    "alchemyPills":[{"id":1,"aid":3001,"pid":15,"pos":1},{"id":2,"aid":3001,"pid":15,"pos":2}],
    "gem":[{"posId":15,"gemId1":8},{"posId":15,"gemId3":9}],
    "riravu":{"total_attack":129,"total_defense":9,"total_hp":1000,"masters":{"1":103,"5":105},"uplv":{"103":6}},
    "petRiravus":[{"id":1,"warriorId":104,"posId":11,"type":3,"uplv":1}],
    "pets":[{"id":4,"petId":301,"petLv":8},{"id":5,"petId":999}],
    "superWeapon":{"level":6},"magicEquip":{"id":3,"eid":50001,"lv":9}}})";

struct OtherFormationModelTest : FewWarriorsTest {
    OtherFormationModelTest() {
        table("data/equip/equips", "id|type\n1|1\n2|1\n");
        table("data/pet/pet", "id|name\n301|Cub\n");
        table("data/MagicArray/MagicArray", "id|grade|name\n50001|1|Wedge\n");
        // The w columns name the warriors: 101, none, 999 and 104.
        table("data/pvp/pvp_robot_formation",
              "id|a|w|a|w|a|w|a|w|a|w|a|w|a|w|a|name\n1||101||0||999||104||||||||Watch\n");
    }
    static OtherFormationModel* others() { return models()->getOtherFormationModel(); }
    static FormationInfo* rival() { return others()->getForamtionInfoByUid(7); }
};

TEST_F(OtherFormationModelTest, AnAnswerFillsTheRecordThatScreensWatch) {
    // Asking for the record creates it, so a screen can listen before any data has arrived.
    listen(rival(), "update otherformation");
    give(kRival);
    EXPECT_THAT(posts(), ElementsAre("update otherformation"));
    // Of three places the empty one is dropped, and the others are sorted by pid, which puts the
    // one with pet 4 first.
    EXPECT_EQ(rival()->getPositions().count(), 2u);
    EXPECT_EQ(rival()->getPositionInfoByIndex(0)->getPetId(), 4u);
    // 500 + 40; the 1 of the unknown warrior is not added.
    EXPECT_EQ(rival()->getFormationTotalForce(), 540u);
    auto* leader = rival()->getWarriorPropInfoByWid(rival()->getFormationLeader());
    EXPECT_EQ(std::tuple(leader->getWarriorLv(), leader->getHp(), leader->getAvatarId()),
              std::tuple(30, 900u, 5000u));
    EXPECT_EQ(
        rival()->getEquipInfoByPidAndType(15, equip::kEquipTypeWeapon, equip::kEquipToTypeHero)->getId(), 2u);
    EXPECT_EQ(rival()->getAlchemyInfoByPidAndPos(15, 1)->getId(), 1u);
    // The two gem entries for place 15 are merged, and the slot that neither names stays 0.
    EXPECT_THAT(rival()->getGemStoreFormationInfoByFormationId(15)->getGemIds(), ElementsAre(8, 0, 9));
    EXPECT_EQ(rival()->getRiravuPosInfoByWid(103)->iUpLevel, 6u);
    EXPECT_FALSE(rival()->isWarriorInFormation(105) || rival()->getPetPropInfoByNid(5));
    uint32_t attack, defence, hp;
    // A tenth of each total, rounded down: 129 gives 12, 9 gives 0 and 1000 gives 100.
    rival()->calcRiravuPropertyAdd(attack, defence, hp);
    EXPECT_EQ(std::tuple(attack, defence, hp), std::tuple(12u, 0u, 100u));
    EXPECT_TRUE(battleArrays()->getMatrixDic()->empty()) << "the rival's array is not the player's";

    // A record lasts one hour, and the last second of it still counts.
    setServerTime(kNoon + 3600);
    EXPECT_FALSE(rival()->isTimeOut());
    setServerTime(kNoon + 3601);
    EXPECT_TRUE(rival()->isTimeOut());

    // Values of the wrong kind read as empty and clear the line-up, though the answer still makes
    // the record fresh. Pets, their places and the battle array were not mentioned and stay,
    // because the uid is the same.
    give(R"({"otherFormation":{"uid":7,"formations":5,"riravu":"x"}})");
    EXPECT_FALSE(rival()->isTimeOut() || rival()->getPositionInfoByIndex(0) || rival()->getEquipInfoById(2) ||
                 rival()->isWarriorInFormation(101) || rival()->isWarriorInFormation(103));
    EXPECT_TRUE(rival()->getPetPropInfoByNid(4) && rival()->getJiwuEquipedByWidAndType(101, 2) &&
                rival()->getPetGundomPosInfoByPosType(11, 3) && rival()->getSwordInfo());
}

TEST_F(OtherFormationModelTest, TheBattleArrayComesWithARankOrByItself) {
    // The player's own array has the same id 3 as the rival's, but level 5 instead of 9; the end
    // of the test checks that it was not overwritten.
    give(R"({"equip":{"id":3,"eid":50001,"lv":5}})");
    // This request has a rank, so only the record of rank 3 is filled and the one by uid stays
    // unsynced.
    answer("Rank_any", kRival, R"({"rankId":3})");
    EXPECT_EQ(others()->getForamtionInfoByRank(3)->getMatrixId(), 50001u);
    EXPECT_FALSE(rival()->isSynced);

    give(kRival);
    listen(rival(), "update otherformation matrix");
    // An answer that names the player but brings no magicEquip means that he has no array, so the
    // old one is removed.
    answer("MagicArray_getMagicArray", R"({"magicArray":{"userId":7}})", R"({"uid":7})");
    EXPECT_EQ(rival()->getMatrixInfo(), nullptr);
    answer("MagicArray_getMagicArray", R"({"magicArray":{"userId":7},"magicEquip":{"eid":50001}})",
           R"({"uid":7})");
    EXPECT_NE(rival()->getMatrixInfo(), nullptr);
    EXPECT_THAT(posts(), SizeIs(1));

    auto* own = battleArrays()->getMatrixDic();
    EXPECT_EQ(own->count(), 1u);
    EXPECT_EQ(own->get<matrix::MatrixInfo>(3)->getLevel(), 5u) << "the player's has the same id";
}

TEST_F(OtherFormationModelTest, APlaceShowsWhoHasItNow) {
    // The Ref keeps a record alive after the model has replaced it, as an open page would.
    auto lookAt = [](uint32_t rank) { return eng::Ref(others()->getForamtionInfoByRank(rank)); };
    answer("Rank_globalRankFormation", kRival, R"({"rankId":3})");
    const auto former = lookAt(3), awaited = lookAt(4);
    models()->getRankModel()->getRankInfo();
    // The new list no longer has player 7 at rank 3, so that rank gets a new, empty record. Rank 4
    // was never filled and keeps its object, or the page waiting for it would miss the answer.
    answer("Rank_lists", R"({"list_global":[{"userId":8}]})");
    EXPECT_FALSE(lookAt(3)->isFresh());
    EXPECT_TRUE(former->isFresh()) << "an open page keeps showing him";
    EXPECT_EQ(lookAt(4), awaited) << "a page waits for this one";
}

TEST_F(OtherFormationModelTest, AnotherHolderHasNothingOfTheFormerOne) {
    answer("Rank_globalRankFormation", kRival, R"({"rankId":3})");
    auto* holder = others()->getForamtionInfoByRank(3);
    EXPECT_TRUE(holder->getMatrixInfo() && holder->getSwordInfo() && holder->getPetPropInfoByNid(4));
    // The same object now serves player 8. Parts that his answer does not mention must go, unlike
    // in an update for the same uid.
    answer("Rank_globalRankFormation", R"({"otherFormation":{"uid":8}})", R"({"rankId":3})");
    EXPECT_FALSE(holder->getMatrixId() || holder->getMatrixInfo() || holder->getSwordInfo() ||
                 holder->getPetPropInfoByNid(4) || holder->getJiwuEquipedByWidAndType(101, 2) ||
                 holder->getPetGundomPosInfoByPosType(11, 3));
}

TEST_F(OtherFormationModelTest, FatesCountEverybodyAndJointSkillsOnlyFighters) {
    give(kRival);
    auto isActive = [](uint32_t kind, uint32_t equipId, std::initializer_list<int> partners) {
        auto* fate = eng::create<warrior::FateInfo>();
        fate->fateType = kind;
        fate->warriorId = 101;
        fate->equipId = equipId;
        for (int id : partners) fate->partnerIds->add(eng::Integer::create(id));
        return rival()->checkFateActivated(fate);
    };
    // 102 stands in the line-up, 103 is a master and 104 belongs to the pet's places; all three
    // count as partners. 105 is found nowhere and breaks the fate.
    EXPECT_TRUE(isActive(1, 0, {102, 103, 104}));
    EXPECT_FALSE(isActive(1, 0, {102, 105}));
    EXPECT_TRUE(isActive(2, 2, {}));
    EXPECT_FALSE(isActive(2, 1, {})) << "the pet wears it";
    EXPECT_FALSE(isActive(3, 2, {}));

    auto levelOf = [](uint32_t a, uint32_t b, uint32_t c) {
        auto* joint = eng::create<skill::Skill>();
        std::tie(joint->wid1, joint->wid2, joint->wid3) = std::tuple(a, b, c);
        return rival()->getSpecialSkillLv(joint);
    };
    models()->getConfigModel()->setConfigByKey("SKILL_SPECIAL_MAXWARRIOR", "9");
    // The lowest uplv decides, 2 out of 4 and 2, and a wid of 0 is skipped. Without any warrior
    // there is no skill, which is -1.
    EXPECT_EQ(levelOf(101, 0, 102), 2);
    // 103 helps from outside the line-up, which is enough for a fate but not for a joint skill.
    EXPECT_EQ(levelOf(101, 102, 103), -1);
    EXPECT_EQ(levelOf(0, 0, 0), -1);
    models()->getConfigModel()->setConfigByKey("SKILL_SPECIAL_MAXWARRIOR", "1");
    // With a limit of 1 the first warrior alone decides: his uplv is 4, and neither the 2 of 102
    // nor the absent 103 matters.
    EXPECT_EQ(levelOf(101, 102, 103), 4);
}

TEST_F(OtherFormationModelTest, RobotsGrowWithLevelAndRankAndIgnoreThePlayersDresses) {
    // The player owns this dress for warrior 101. Its 9999 hp would be plain to see in the robot's
    // values if they were mixed up.
    table("data/dress/dress", "id|a|warrior|a|a|a|a|a|a|a|a|changes|grade|hp\n1||101|||||||||1|5|9999\n");
    recruit({101});
    give(R"({"dresses":[{"id":1}]})");
    EXPECT_EQ(others()->getRobotFormationByFid(1)->getName(), "Watch");

    auto* robot = others()->getRobotFormationInfoByFid(1, 2, 200);
    // The place with 0 and the one with the unknown 999 are dropped.
    EXPECT_EQ(robot->getPositions().count(), 2u);
    auto* ash = robot->getWarriorPropInfoByWid(101);
    EXPECT_EQ(std::tuple(ash->getWarriorLv(), ash->getWarriorExp(), ash->getHp(), ash->getAttack(),
                         ash->getDefence()),
              std::tuple(18, 12u, 1170u, 134u, 67u));
    // 0.51 x 134 + 0.15 x 1170 + 1.71 x 67 + 0.1 x 20
    EXPECT_EQ(ash->getFight(), 360u);

    // One rank further down halves the level from 18 to 9, which takes 90 hp off. The record is
    // filled again in place, so the pointer from before shows the new values.
    others()->getRobotFormationInfoByFid(1, 2, 201);
    EXPECT_EQ(std::tuple(ash->getWarriorLv(), ash->getHp()), std::tuple(9, 1080u));
    EXPECT_FALSE(robot->isTimeOut());
    // Robot 2 has no row, yet a record comes back, with a force of 0.
    EXPECT_EQ(others()->getRobotFormationInfoByFid(2, 2, 1)->getFormationTotalForce(), 0u);
}

}  // namespace
