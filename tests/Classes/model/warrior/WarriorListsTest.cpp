/*
 * Checks the lists of warriors, pets and souls: their order, merging, removal, and the events
 * their observers get. Records arrive as server data, are matched to the owned ones by id, and are
 * placed by grade first. The tests compare lists of ids, so a wrong place shows as clearly as a
 * missing record. Several also listen for events, to prove that a list posts when it changes as a
 * list, not for every change inside a record.
 */
#include <random>

#include "WarriorTest.h"
#include "common/LogCatcher.h"
#include "core/Format.h"

using namespace testing;
using namespace warrior;

namespace {

// Pets are listed by the id of the owned record and not by petId, since several pets may share a
// kind.
struct WarriorListsTest : WarriorTest {
    std::vector<uint32_t> souls() { return ids<SoulInfo>(warriors()->getSouls()); }
    std::vector<uint32_t> pets() { return ids(warriors()->getPets(), &PetCurInfo::getNid); }
};

TEST_F(WarriorListsTest, WarriorsStandByGradeThenLevelThenArrival) {
    listen(warriors(), "update warriorList");
    // Warrior 4 has the highest level but the lowest grade, so it comes last. Warriors 3 and 2 tie
    // on grade and level and keep the order of arrival.
    give(R"({"warriors":[{"wid":3,"lv":3},{"wid":4,"lv":6},{"wid":1},{"wid":2,"lv":3}]})");
    EXPECT_THAT(ids(warriors()->getWarriors()), ElementsAre(1, 3, 2, 4));
    EXPECT_THAT(posts(), SizeIs(1));
    EXPECT_TRUE(warriors()->isSynced);

    // None of these changes moves a warrior or posts a list event, even though warrior 2 outgrows
    // warrior 3. Only checkWarriorOrder puts it in its new place.
    give(R"({"warrior":{"wid":3,"exp":31}})");
    give(R"({"warrior":{"wid":1,"lv":2}})");
    owned(2)->addExp(60);
    EXPECT_THAT(ids(warriors()->getWarriors()), ElementsAre(1, 3, 2, 4));
    EXPECT_THAT(posts(), IsEmpty());
    warriors()->checkWarriorOrder(owned(2));
    EXPECT_THAT(ids(warriors()->getWarriors()), ElementsAre(1, 2, 3, 4));
    EXPECT_THAT(posts(), SizeIs(1));

    EXPECT_THAT(ids(warriors()->getWarriorsByWarriorLocationTypeLimitLv(kLocationTypeT, nullptr, 5)),
                ElementsAre(4));
    // The limit includes its own level: warrior 2 has reached 4, while warrior 3 is still at 3.
    EXPECT_THAT(ids(warriors()->getWarriorsByWarriorLocationTypeLimitLv(kLocationTypeAny, nullptr, 4)),
                ElementsAre(2, 4));

    // A second record of an owned warrior is turned away, so ordering it has no effect and the
    // list holds the id once.
    WarriorCurInfo* twin = WarriorCurInfo::create(2u);
    warriors()->addWarrior(twin);
    warriors()->checkWarriorOrder(twin);
    EXPECT_FALSE(warriors()->isMyWarrior(twin));
    warriors()->removeWarriors(warriors()->getWarriorsIgnoreWID(2));
    EXPECT_THAT(ids(warriors()->getWarriors()), ElementsAre(2));
    EXPECT_FALSE(warriors()->isWarriorExist(1));
}

TEST_F(WarriorListsTest, WhatTheWholePlayerNoLongerHasIsGone) {
    give(R"({"warriors":[{"wid":1},{"wid":2}],"pets":[{"id":7,"petId":8},{"id":9,"petId":9}],
             "souls":[{"wid":1,"num":5},{"wid":3,"num":5}],"potBuffs":[{"wid":1,"hp":9},{"wid":2,"hp":9}]})");
    // An empty JSON value names no lists and so removes nothing, whereas a list that is present
    // removes whatever it leaves out.
    const Json::Value silence,
        player = parseJson(R"({"warriors":[{"wid":2}],"pets":[{"id":7}],"souls":[{"wid":3}]})");
    warriors()->dropUnnamed(silence);
    EXPECT_THAT(ids(warriors()->getWarriors()), SizeIs(2)) << "not told";
    warriors()->dropUnnamed(player);
    EXPECT_THAT(ids(warriors()->getWarriors()), ElementsAre(2));
    EXPECT_THAT(pets(), ElementsAre(7));
    EXPECT_THAT(souls(), ElementsAre(3));
    // The player object brings no training results, and the one of the kept warrior is gone too.
    EXPECT_FALSE(warriors()->getWarriorPotBuff(owned(2)));
}

TEST_F(WarriorListsTest, AListOrdersItsRecordsAsIfTheyCameOneByOne) {
    // The fixed seed makes the same lists on every run.
    std::mt19937 chance(1);
    std::vector<std::string> lists(4);
    for (auto& list : lists)
        for (int i = 0; i < 30; ++i) {
            // With 40 possible ids in four lists of 30, pets repeat within and between lists. The
            // parity of the id picks the kind, so a repeated id keeps it, and three levels leave
            // many ties.
            unsigned id = chance() % 40 + 1;
            list += eng::format(R"(%s{"id":%u,"petId":%u,"petLv":%u})", i ? "," : "", id, 8 + id % 2,
                                chance() % 3 + 1);
        }
    for (auto& list : lists) give(R"({"pets":[)" + list + "]}");
    auto atOnce = pets();
    // More than one list can hold, so the result must have been merged from several.
    ASSERT_THAT(atOnce, SizeIs(Gt(30)));

    for (uint32_t id : atOnce) warriors()->removePet(id);
    ASSERT_THAT(pets(), IsEmpty());
    for (auto& list : lists) {
        Json::Value objects = parseJson("[" + list + "]");
        // The same data again, one pet at a time, has to end in the same order.
        for (JsonView pet : JsonView(objects)) warriors()->parseOnePet(pet);
    }
    EXPECT_EQ(pets(), atOnce);
}

TEST_F(WarriorListsTest, ObserversSeeTheNewProperties) {
    // Reads the hit points inside the callback, when a half updated warrior would still show the
    // old value.
    struct Screen : eng::Object {
        void draw() { shown.push_back(owned(1)->getHp()); }
        std::vector<uint32_t> shown;
    } screen;
    warriors()->addObserver(&screen, &Screen::draw, "update warriorList");
    give(R"({"warrior":{"wid":1}})");
    owned(1)->addObserver(&screen, &Screen::draw, "update warriorInfo");
    give(R"({"warrior":{"wid":1,"lv":2}})");
    // Level 3 is seen twice as 1200, because this message reaches the observer of the warrior and
    // that of the list.
    give(R"({"warriors":[{"wid":1,"lv":3}]})");
    EXPECT_THAT(screen.shown, ElementsAre(1000, 1100, 1200, 1200));
}

TEST_F(WarriorListsTest, SoulsGatherInOneStackForEachWarrior) {
    give(
        R"({"warrior":{"wid":2},"souls":[{"wid":2,"num":10},{"wid":4,"num":1},{"wid":1,"num":3,"HPTS":60}]})");
    listen(warriors(), "update soulList");
    listen(warriors()->getSoulInfoByWID(2), "update soulInfo");
    listen(owned(2), "update warriorInfo");

    // A known stack grows without a list event; the warrior who owns it is told as well.
    warriors()->addSoul(SoulInfo::create(2, 5));
    EXPECT_EQ(owned(2)->getSoulCount(), 15u);
    EXPECT_THAT(posts(), ElementsAre("update soulInfo", "update warriorInfo"));
    // A new stack posts the list once. Adding 2 to a full one stays at the largest value instead
    // of wrapping to 1.
    warriors()->addSoul(SoulInfo::create(3, UINT32_MAX));
    warriors()->addSoul(SoulInfo::create(3, 2));
    EXPECT_EQ(warriors()->getSoulCount(3), UINT32_MAX);
    EXPECT_THAT(souls(), ElementsAre(1, 2, 3, 4));
    EXPECT_THAT(posts(), ElementsAre("update soulList"));

    // Taking 9 from a stack of 1 removes it, one of three leaves two, and the missing stack for
    // warrior 5 is passed over.
    answer("RefiningNew_onkeyRefine",
           R"({"delsouls":[{"wid":4,"num":9},{"wid":1,"num":1},{"wid":5,"num":1}]})");
    EXPECT_THAT(souls(), ElementsAre(1, 2, 3));
    EXPECT_EQ(warriors()->getSoulCount(1), 2u);
    EXPECT_THAT(posts(), ElementsAre("update soulList", "show drops"));

    // An answer without a souls list keeps what is there; a list, even an empty one, replaces
    // everything.
    answer("Soul_get", "{}");
    EXPECT_THAT(souls(), SizeIs(3));
    answer("Soul_get", R"({"souls":[{"wid":3,"num":4},{"wid":5,"num":1}]})");
    EXPECT_THAT(souls(), ElementsAre(5, 3));
    answer("Soul_get", R"({"souls":[]})");
    EXPECT_THAT(souls(), IsEmpty());
}

TEST_F(WarriorListsTest, RecruitingSpendsTheSoulsOfTheGrade) {
    give(R"({"soul":{"wid":1,"num":32}})");
    listen(warriors(), "update warriorList", "finish recruit");
    // Warrior 99 does not exist, so this answer must not post or spend anything.
    answer("Soul_recruit", "{}", R"({"wid":99})");
    answer("Soul_recruit", "{}", R"({"wid":1})");
    EXPECT_THAT(posts(), ElementsAre("update warriorList", "finish recruit"));
    EXPECT_TRUE(warriors()->isMyWarrior(posted<WarriorCurInfo>("finish recruit")));
    // Recruiting warrior 1 costs 30 of the 32 souls.
    EXPECT_EQ(warriors()->getSoulCount(1), 2u);

    // This refusal leads to a request for the souls, whose answer is played next.
    refuse("Soul_recruit", "1306", R"({"wid":1})");
    answer("Soul_get", R"({"souls":[{"wid":1,"num":9}],"warrior":{"wid":5}})");
    EXPECT_EQ(warriors()->getSoulCount(1), 9u);
    EXPECT_FALSE(warriors()->isWarriorExist(5)) << "too few souls renew the souls alone";
}

TEST_F(WarriorListsTest, SoulsAreExchangedAlwaysOrDuringTheActivity) {
    rows("data/warrior_soul/warrior_soul", "1|3|2|1|0|0|1\n2|1|0|1|1|0|1\n3|1|0|0|1|1|0\n4|1|0|0|0|0|0\n");
    // For warriors 1 to 5: shown, allowed, with a tip, prohibited.
    auto rules = [] {
        std::string text;
        for (uint32_t id = 1; id <= 5; ++id) {
            auto warrior = WarriorCurInfo::create(id);
            text += eng::format("%d%d%d%d ", warrior->isShowSoulExchange(), warrior->checkSoulExchange(),
                                warrior->isShowSoulExchangeTip(), warrior->isProhibitToExchangeWithItem());
        }
        return text;
    };
    // Warrior 1 is shown at any time, 2 and 3 only during the activity. Warriors 4, with zeros in
    // its row, and 5, without a row, stay prohibited throughout.
    EXPECT_EQ(rules(), "1000 0010 0000 0001 0001 ");
    warriors()->setIsSoulExchangeUseItemOpened(true);
    EXPECT_EQ(rules(), "1000 1110 1000 0001 0001 ");
    // Owning warriors 1 and 3 is what lets them be exchanged; warrior 2 was allowed without it.
    give(R"({"warriors":[{"wid":1},{"wid":3}]})");
    EXPECT_EQ(rules(), "1100 1110 1100 0001 0001 ");
}

TEST_F(WarriorListsTest, OddAnswersAddNothingAndWrapNothing) {
    give(R"({"warrior":{"wid":1,"lv":4,"hpadd":5},"pet":{"id":1,"petId":8},"soul":{"wid":1,"num":3}})");
    LogCatcher log;
    // The last text names the owned records themselves, so its bad values would reach warrior 1
    // and pet 1 if they were taken over.
    for (std::string odd : {"null", "7", R"("text")", "[]", "{}", "[[1],null,true,{}]",
                            R"({"wid":99,"id":2,"petId":99})", R"([{"wid":-1,"id":-1},{"wid":1e30}])",
                            R"({"wid":1,"id":1,"petId":99,"lv":-1,"hpadd":1e12,"num":"nine","petLv":[]})"})
        for (const char* key : {"warrior", "warriors", "pet", "pets", "soul", "souls", "potBuff", "potBuffs"})
            give(eng::format(R"({"%s":%s})", key, odd));
    for (const char* request : {"Warrior_up", "Warrior_inherit", "Warrior_confirmDev", "Soul_recruit"})
        answer(request, "{}", R"({"wid":"x"})");

    EXPECT_THAT(log.take(), IsSupersetOf({"error warrior!, id:99", "error pet!, id:99", "error pSoul!"}));
    EXPECT_THAT(ids(warriors()->getWarriors()), ElementsAre(1));
    EXPECT_THAT(pets(), ElementsAre(1));
    EXPECT_THAT(souls(), ElementsAre(1));
    // 1000 + 3 x 100 for level 4 + 5 trained, as before the odd answers.
    EXPECT_EQ(owned(1)->getHp(), 1305u);
    EXPECT_EQ(warriors()->getPetCurInfoByNID(1)->getHp(), 90u);
    EXPECT_EQ(warriors()->getSoulCount(1), 3u);
}

}  // namespace
