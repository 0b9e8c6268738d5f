/*
 * Checks the faction battle model: the phases of the day and their countdowns, and how one match's
 * data gives way to the next. The first test sets the server time and reads the phase, the seconds
 * to the next fight and the seconds to the next full hour. The second feeds two answers into the
 * same match object and then resets it.
 */
#include "model/force/ForceModel.h"

#include "core/Values.h"
#include "support/DayTest.h"

using namespace Force;
using testing::ElementsAre;

namespace {

struct ForceModelTest : DayTest {};

TEST_F(ForceModelTest, PhasesAndCountdownsFollowTheHours) {
    // At 12:15 the next fight is at 14:00, 6300 seconds away, and the hour ends in 2700. After the
    // last fight the countdown runs to 11:00 the next day and is one second short until midnight:
    // 22:00 gives 13 × 3600 − 1 = 46799, while 24:00 gives a full 39600.
    struct {
        unsigned time;
        ForceType phase;
        int toFight, toHour;
    } cases[] = {
        {at(9, 59, 59), kForceNone, 3601, 1},    {at(10), kForcePrepare, 3600, 3600},
        {at(10, 59, 59), kForcePrepare, 1, 1},   {at(11), kForceFight, 0, 3600},
        {at(12, 15), kForceResult, 6300, 2700},  {at(16), kForcePrepare, 3600, 3600},
        {at(18), kForceResult, 7200, 3600},      {at(20, 59, 59), kForceFight, 0, 1},
        {at(21, 10), kForceResult, 49799, 3000}, {at(22), kForceNone, 46799, 3600},
        {at(23, 30), kForceNone, 41399, 1800},   {at(24), kForceNone, 39600, 3600},
    };
    for (auto& c : cases) {
        // Names the time in a failure message, since all rows share the same checks.
        SCOPED_TRACE(TimeUtil::getCompleteTimeString(c.time));
        setServerTime(c.time);
        EXPECT_EQ(factions()->getForceTime(), c.toFight);
        EXPECT_EQ(factions()->getGurForceType(), c.phase);
        EXPECT_EQ(factions()->getForceSetTime(), c.toHour);
    }
}

TEST_F(ForceModelTest, ANewMatchKeepsNoHeadOrTalentOfTheLast) {
    listen(factions(), "force update vsinfo");
    answer("Influence_getInfluenceInfo",
           R"({"betState":2,"influence":{"wid":103,"talents":{"1":4,"10":1,"2":3}},
        "influenceInfo":{"win":2,"lName":"North","rFormation":[{"wid":107,"pstatus":2}],
            "lFormation":[{"pid":5,"wid":101,"pstatus":2},{"pid":1,"wid":102}]}})");
    VSInfo* match = factions()->getVsInfo();
    EXPECT_TRUE(match->right->isWin && !match->left->isWin);
    EXPECT_EQ(match->lHeadWid, 101u);
    // The formation is sorted by pid, so 102 at place 1 comes before 101 at place 5, who is the
    // head by his pstatus of 2.
    EXPECT_EQ(match->left->formation->at<FormationInfo>(0)->wid, 102u);
    std::vector<uint32_t> types;
    for (auto* talent : factions()->getForeceHeroTalent()->each<ForceTalentInfo>())
        types.push_back(talent->getTypeID());
    EXPECT_THAT(types, ElementsAre(2, 10, 1));
    const int times = factions()->getBetHeroAddTimes()->get<eng::Integer>(2)->get();
    // Talent 2 was added three times: the first is worth 30 and the two further ones 15 each, 60
    // in all.
    EXPECT_EQ(factions()->getBaseInfoByGemId(2)->getValue(times), 30 + 2 * 15);

    // Left out here are the talents and a left head, and both are cleared. The right formation and
    // betState are not sent at all and keep their values.
    answer("Influence_getInfluenceInfo",
           R"({"influence":{"wid":104},"influenceInfo":{"win":0,"lFormation":[{"wid":105}]}})");
    EXPECT_FALSE(match->right->isWin);
    EXPECT_EQ(match->lHeadWid, 0u);
    EXPECT_EQ(match->rHeadWid, 107u);
    EXPECT_EQ(match->betState, kSideRight);
    EXPECT_TRUE(factions()->getBetHeroAddTimes()->empty());
    EXPECT_EQ(posts().size(), 2u);

    factions()->reset();
    EXPECT_EQ(factions()->getVsInfo()->betState, kSideNone) << "a new day";
    EXPECT_TRUE(factions()->getVsInfo()->lName.empty());
}

}  // namespace
