/*
 * Checks how warriors and pets grow: levels from experience, potential from levels, promotion,
 * reincarnation, training results and the handing on of growth. Most tests load owned records with
 * give, then either call the model or play a server answer, and read the recomputed properties
 * afterwards. The third argument of answer holds the request that is being answered, which tells
 * the model whom the result concerns. Steps within a test share the same records, so their order
 * matters.
 */
#include "WarriorTest.h"
#include "common/LogCatcher.h"

using namespace testing;
using namespace warrior;

namespace {

using WarriorGrowthTest = WarriorTest;

TEST_F(WarriorGrowthTest, LevelsAreFoundByTheTotalOfExperience) {
    struct Case {
        int exp, grade, from, level;
    };
    // With grade 2, level 2 begins at 100 in total, while the same 100 reaches level 5 with grade
    // 1. The result never falls below the starting level, stops at level 6 for grade 2, and stays
    // at the start where a grade has no rows.
    for (auto [exp, grade, from, level] : {Case{99, 2, 1, 1},
                                           {100, 2, 1, 2},
                                           {100, 1, 1, 5},
                                           {0, 2, 4, 4},
                                           {-5, 1, 1, 1},
                                           {99999, 2, 1, 6},
                                           {99999, 2, 6, 6},
                                           {99999, 2, 70, 70},
                                           {99999, 3, 2, 2},
                                           {99999, 0, 2, 2}})
        EXPECT_EQ(warriors()->getWarriorLevelByExp(exp, grade, from), level)
            << exp << " " << grade << " " << from;
    EXPECT_EQ(warriors()->getWarriorUpExp(3, 2), 300);
    // Level 4 of grade 1 begins at 60, so 15 of the 75 belong to the current level.
    EXPECT_EQ(warriors()->getPetCurExpByGetExp(75, 4, 1), 15);

    LogCatcher log;
    // Levels outside the table give 0 and leave one log line each.
    EXPECT_EQ(warriors()->getWarriorUpExp(0, 1), 0);
    EXPECT_EQ(warriors()->getPetAddExp(7, 1), 0);
    EXPECT_THAT(log.take(), ElementsAre(HasSubstr("getWarriorUpExp"), HasSubstr("getPetAddExp")));
}

TEST_F(WarriorGrowthTest, ExperienceRaisesTheLevelUpToTheHighest) {
    give(R"({"user":{"lv":1},"warrior":{"wid":1},"pet":{"id":1,"petId":8}})");
    WarriorCurInfo* warrior = owned(1);
    listen(warrior, "update warriorInfo");
    // Set to true beforehand, so the false afterwards must have been written by the call.
    bool rose = true;
    warrior->addExp(-3, 0, &rose);
    EXPECT_FALSE(rose);
    EXPECT_EQ(warrior->getNextLv(), 2u);

    // The total of 350 lies past the 300 of level 3, and two levels add 200 to the 1000 hit
    // points. The event waits for the half second.
    warrior->addExp(350, 0.5f, &rose);
    EXPECT_TRUE(rose);
    EXPECT_EQ(warrior->getHp(), 1200u);
    EXPECT_EQ(warrior->getPotential(), 1u);
    EXPECT_EQ(warrior->getNextLv(), 3u) << "three times the player's level";
    EXPECT_THAT(posts(), IsEmpty());
    pass(0.6);
    EXPECT_THAT(posts(), SizeIs(1));

    // The saved growth holds level, experience and potential; restoring it must recompute the hit
    // points as well. Both the gain and the restoring post an event.
    auto former = warrior->getGrowth();
    warrior->addExp(1000);
    EXPECT_GT(warrior->getPotential(), 1u);
    warrior->restoreGrowth(former);
    EXPECT_EQ(std::tuple(warrior->getWarriorLv(), warrior->getWarriorExp(), warrior->getPotential()),
              std::tuple(3, 350u, 1u));
    EXPECT_EQ(warrior->getHp(), 1200u);
    EXPECT_THAT(posts(), SizeIs(2));

    // Experience stops at 1500, where level 6 begins. The player is still at level 1, so three
    // times that level limits getNextLv but not addExp.
    warrior->addExp(INT32_MAX);
    EXPECT_EQ(warrior->getWarriorLv(), 6);
    EXPECT_EQ(warrior->getWarriorExp(), 1500u);
    warrior->addExp(10, 0, &rose);
    EXPECT_TRUE(rose) << "at the highest level the flag is left alone";
    EXPECT_THAT(posts(), SizeIs(1));

    PetCurInfo* pet = warriors()->getPetCurInfoByNID(1);
    // 100 experience gives level 2 under grade 2; grade 1 would have given level 5.
    pet->addExp(100);
    EXPECT_EQ(pet->getWarriorLv(), 2) << "by its colour grade";
    EXPECT_EQ(pet->getHp(), 100u);
}

TEST_F(WarriorGrowthTest, PotentialFollowsACurveAndThenALine) {
    // The growth is 100 / 8 + 20 + 10 = 42.5, of which half is withheld. 1.05 to the 10th is 1.62889.
    struct Case {
        int level, upLevel, potential;
    };
    // Without promotion only half counts, 23 at level 31. Promotion levels 1, 9 and -1 all give
    // the full 46, so the amount does not grow with them. The largest level must stop at INT32_MAX
    // instead of overflowing.
    for (auto [level, upLevel, potential] : {Case{1, 0, 0},
                                             {31, 0, 23},
                                             {31, 1, 46},
                                             {31, 9, 46},
                                             {31, -1, 46},
                                             {180, 0, 644},
                                             {181, 0, 651},
                                             {190, 1, 1359},
                                             {INT32_MAX, 0, INT32_MAX}})
        EXPECT_EQ(warriors()->getWarriorPotentialByLevel(level, upLevel, warriors()->getWarriorBaseByWID(1)),
                  potential)
            << level << " " << upLevel;
    EXPECT_EQ(warriors()->getWarriorPotentialByLevel(31, 0, warriors()->getWarriorBaseByWID(5)), 0)
        << "no grade row";

    give(R"({"warrior":{"wid":1,"lv":31,"potential":20}})");
    // 23 in all less the 20 unspent leaves 3 spent. The next promotion raises the total to 46, of
    // which 43 are then free.
    EXPECT_EQ(owned(1)->getCostedPotential(), 3u);
    EXPECT_EQ(owned(1)->getWarriorNextUpLevelPotential(), 43u);
    // More unspent potential than the total of 23 must not wrap the difference; the whole 23 is
    // reported.
    give(R"({"warrior":{"wid":1,"potential":500}})");
    EXPECT_EQ(owned(1)->getCostedPotential(), 23u);
}

TEST_F(WarriorGrowthTest, APromotionNamesTheFirstThingThatIsMissing) {
    EXPECT_EQ(warriors()->canWarriorUpNow(nullptr), kUpNoWarrior);
    // Each entry adds to the former ones. The first is one short everywhere: level 1 of 2, 2 of 3
    // souls, 29 of 30 items and 299 of 300 coins. Filling one gap at a time shows the order in
    // which they are checked.
    const std::pair<const char*, UpState> steps[] = {
        {R"({"warrior":{"wid":1},"soul":{"wid":1,"num":2},"item":{"itemId":2005,"num":29},"user":{"coin":299}})",
         kUpLevelTooLow},
        {R"({"warrior":{"wid":1,"lv":2}})", kUpLacksSouls},
        {R"({"soul":{"wid":1,"num":3}})", kUpLacksItems},
        {R"({"item":{"itemId":2005,"num":30}})", kUpLacksCoins},
        {R"({"user":{"coin":300}})", kUpReady},
    };
    for (auto [data, state] : steps) {
        give(data);
        EXPECT_EQ(warriors()->canWarriorUpNow(owned(1)), state) << data;
    }

    answer("Warrior_up", "{}", R"({"wid":1})");
    // The three souls were spent, and an emptied stack is removed.
    EXPECT_FALSE(warriors()->getSoulInfoByWID(1));
    EXPECT_EQ(owned(1)->getAttack(), 276u);  // (220 + 50) x 1.025
    EXPECT_EQ(warriors()->getWarriorUpSoul(owned(1)), 7u);

    answer("Warrior_up", "{}", R"({"wid":1})");
    // The first step cost 300 coins and 3 souls, the second 700 and 7; an unknown kind of cost
    // gives 0.
    EXPECT_EQ(warriors()->getWarriorUpTotalAmount(owned(1), kUpCostCoins), 1000u);
    EXPECT_EQ(warriors()->getWarriorUpTotalAmount(owned(1), kUpCostSouls), 10u);
    EXPECT_EQ(warriors()->getWarriorUpTotalAmount(owned(1), 4), 0u);
    // No step follows the second, so nothing more is asked for.
    EXPECT_EQ(warriors()->getWarriorUpSoul(owned(1)), 0u);
    EXPECT_EQ(owned(1)->getWarriorLevelForPromotion(), 4u) << "past the table, its last row";
}

TEST_F(WarriorGrowthTest, TheEleventhStepIsTheReincarnation) {
    rows("data/warrior/reincarnation_consume", "1|2006|1|1|2007|2|0|0|0|0|0|0|10|20|0|0\n");
    // At promotion level 10 the reincarnation table decides in place of the promotion rows.
    // Warrior 1 still needs two of item 2007 and 20 coins, and has none and 19.
    give(R"({"warriors":[{"wid":1,"uplv":10},{"wid":4,"uplv":10},{"wid":5,"uplv":10}],"user":{"coin":19}})");
    EXPECT_EQ(warriors()->canWarriorUpNow(owned(4)), kUpReady);
    EXPECT_EQ(warriors()->canWarriorUpNow(owned(5)), kUpReady);
    EXPECT_TRUE(warriors()->isPromotionReady(owned(5)));
    EXPECT_FALSE(warriors()->isPromotionReady(owned(4))) << "green";
    EXPECT_EQ(warriors()->canWarriorUpNow(owned(1)), kUpLacksItems);
    give(R"({"item":{"itemId":2007,"num":2}})");
    EXPECT_EQ(warriors()->canWarriorUpNow(owned(1)), kUpLacksCoins);

    listen(warriors(), "warrior reborn");
    listen(owned(1), "update warriorInfo");
    warriors()->doReborn(owned(1));
    // A refusal must leave the warrior as it was and let the same request be made again.
    refuse("Warrior_reincarnation", "1001");
    EXPECT_THAT(posts(), IsEmpty());
    warriors()->doReborn(owned(1));
    answer("Warrior_reincarnation", "{}");
    EXPECT_THAT(posts(), ElementsAre("warrior reborn", "update warriorInfo"));
    EXPECT_EQ(owned(1)->getHp(), 2100u);
    EXPECT_EQ(warriors()->canWarriorUpNow(owned(1)), kUpLevelTooLow) << "now by the rows of promotion";
}

TEST_F(WarriorGrowthTest, TheResultOfATrainingIsKeptOrRejected) {
    give(R"({"warriors":[{"wid":1,"defadd":2},{"wid":2}],
             "potBuffs":[{"wid":1,"hp":9,"att":4,"def":-5,"type":2},{"wid":2,"hp":9}]})");
    // Only the attack is named: it becomes 6, while 9 hit points and -5 defence stay from the
    // earlier result. The type is not kept and falls back to 0.
    give(R"({"potBuff":{"wid":1,"att":6}})");
    EXPECT_EQ(warriors()->getWarriorPotBuff(owned(1))->type, 0u);
    listen(owned(2), "update warriorInfo");

    // Act 2 keeps the result: 200 + 6 attack and 1000 + 9 hit points. For defence, 2 - 5 stops at
    // 0, so the bare 100 remains.
    answer("Warrior_confirmDev", "{}", R"({"wid":1,"act":2})");
    EXPECT_THAT(finalProps(owned(1)), ElementsAre(206, 100, 1009, 100, _));
    // Act 1 rejects the result. The second answer finds none left and must not post again.
    for (int twice = 0; twice < 2; ++twice) answer("Warrior_confirmDev", "{}", R"({"wid":2,"act":1})");
    EXPECT_EQ(owned(2)->getHp(), 500u);
    EXPECT_THAT(posts(), SizeIs(1));
}

TEST_F(WarriorGrowthTest, AResultGoesWithItsWarrior) {
    give(R"({"warriors":[{"wid":1},{"wid":2},{"wid":3,"lv":2}],
             "potBuffs":[{"wid":1,"hp":9},{"wid":2,"hp":9},{"wid":3,"hp":9}]})");
    // Three ways to lose a result: removal alone, removal in a list, and giving away growth.
    // Warriors 1 and 2 are then given anew, because a forgotten result would show up on the new
    // records.
    warriors()->removeWarrior(1);
    warriors()->removeWarriors(warriors()->getWarriorsIgnoreWID(3));
    answer("Warrior_inherit", "{}", R"({"fid":3})");
    give(R"({"warriors":[{"wid":1},{"wid":2}]})");
    for (uint32_t wid : {1, 2, 3}) EXPECT_FALSE(warriors()->getWarriorPotBuff(owned(wid))) << wid;
}

TEST_F(WarriorGrowthTest, WhoPassesItsGrowthOnStartsAnewButStaysPromoted) {
    give(R"({"warriors":[{"wid":2,"lv":5,"exp":100,"slv":4,"uplv":4,"hpadd":9},{"wid":3,"lv":2}]})");
    answer("Warrior_inherit", "{}", R"({"fid":2})");
    EXPECT_THAT(ids(warriors()->getWarriors()), ElementsAre(3, 2));
    // Promotion level 4 stays and gives 500 x 1.1 = 550; the levels and the 9 trained hit points
    // are gone.
    EXPECT_EQ(owned(2)->getHp(), 550u);
    EXPECT_EQ(owned(2)->getSlv(), 1);
    EXPECT_EQ(owned(2)->getWarriorExp(), 0u);
}

}  // namespace
