/*
 * Checks the models behind the navigation tree, the notices, the prizes, the help entries and the
 * sign-in calendar. A test feeds them small tables, pushes with give() and replies with answer(),
 * then compares their state with the requests in sent() and the events in posts(). Both lists
 * start afresh once read, so each check covers what happened since the last one. The clock is
 * moved by hand where waiting or midnight matters.
 */
#include "common/LogCatcher.h"
#include "core/Format.h"
#include "model/navigation/NavigationModel.h"
#include "model/notice/NoticeModel.h"
#include "model/prize/PrizeModel.h"
#include "model/settings/SettingModel.h"
#include "model/signin/SigninModel.h"
#include "model/warrior/WarriorModel.h"
#include "support/ModelTest.h"
#include "utils/TimeUtil.h"

using namespace navigation;
using namespace testing;

namespace {

// Reads one number from each record in order, so that lists of records can be compared with plain
// ids.
template <class Record, class Getter>
std::vector<uint32_t> numbers(const eng::Array* records, Getter getter) {
    std::vector<uint32_t> found;
    for (Record* record : records->each<Record>()) found.push_back((record->*getter)());
    return found;
}

struct NavigationModelTest : ModelTest {
    NavigationModelTest() {
        // Nodes 20 and 21 come before their parent 1, and node 22 names a parent 9 that has no
        // row. The tree must not depend on parents being read first.
        table("data/navigation/navigation",
              "node|parent|unlocked|feature|level\n20|1|0|19|10\n21|1|1|12|30\n1|0|1|0|0\n22|9|1|19|0\n");
    }
    static NavigationModel* tree() { return models()->getNavigationModel(); }
    static std::vector<uint32_t> ids(const eng::Array* nodes) {
        return numbers<NavigationNode>(nodes, &NavigationNode::getId);
    }
};

TEST_F(NavigationModelTest, RowsInAnyOrderMakeATree) {
    EXPECT_THAT(ids(tree()->getNavigationRootChildren()), ElementsAre(1));
    // A node counts among its own brothers, so both children of node 1 are listed.
    EXPECT_THAT(ids(tree()->getNavigationBrothersByNavType(kNavTower)), ElementsAre(20, 21));
    // Children are found by the parent's id even though no node 9 exists.
    EXPECT_THAT(ids(tree()->getNavigationNodeChildrenById(9)), ElementsAre(22));
    EXPECT_THAT(ids(tree()->getNavigationBrothersById(KNavCatRoot)), IsEmpty());
    EXPECT_THAT(ids(tree()->getNavigationBrothersByNavType(kNavMail)), IsEmpty());
    EXPECT_THAT(ids(tree()->getNavigationNodeChildrenById(77)), IsEmpty());
}

TEST_F(NavigationModelTest, AFeatureNeedsItsFlagAndItsLevel) {
    give(R"({"user":{"lv":9}})");
    EXPECT_FALSE(tree()->getNavigationNodeById(20)->isUnlocked());
    listen(tree(), "nva lock update");
    give(R"({"user":{"lv":10}})");
    // Level 29 still falls short of the 30 that node 21 asks for. Nothing changes, so only the
    // step to level 10 has posted.
    give(R"({"user":{"lv":29}})");
    EXPECT_THAT(posts(), ElementsAre("nva lock update"));
    EXPECT_TRUE(tree()->getNavigationNodeById(20)->isUnlocked());
    EXPECT_FALSE(tree()->getNavigationNodeById(21)->isUnlocked());

    // An unknown id changes nothing and posts nothing, and a list of ids posts once for the whole
    // list. That leaves a single event for the two calls.
    tree()->setUnlockStatus(77, true);
    tree()->setUnlockStatus({20, 22}, false);
    EXPECT_THAT(posts(), ElementsAre("nva lock update"));
    EXPECT_FALSE(tree()->getNavigationNodeById(22)->isUnlocked());
}

// Each call to next() takes a notice off the list, so calling it twice gives two different
// answers.
struct NoticeModelTest : ModelTest {
    static std::string next() {
        eng::String* text = models()->getNoticeModel()->getNextNoticeText(notice::kNoticeListMarquee);
        return text ? text->get() : "none";
    }
};

TEST_F(NoticeModelTest, NoticesBecomeSentencesUnlessTheyNameSomethingUnknown) {
    auto colour = warriors()->getWarriorColorByWid(103);
    // Square brackets mark tags in these texts, so the ones around the name are escaped. The
    // warrior's colour is written as two hex digits per channel after a fixed FF.
    std::string crane =
        eng::format(R"([color=FF%02x%02x%02x]\[Old Crane\][/color])", colour.r, colour.g, colour.b);
    // Each case pairs the rest of a notice with its sentence. The last five must yield no text at
    // all: an unknown id, a drop that is absent or a type without a template may not leave a
    // half-filled sentence.
    const std::pair<const char*, std::string> cases[] = {
        {R"("type":2,"args":{"wid":103,"up":4})", "Mei has promoted " + crane + " to rank 4!"},
        {R"("type":5,"args":{"wid":103,"from":3})",
         "Mei tried the Palace Draw and was joined by " + crane + "!"},
        {R"("type":7,"args":103)", "Mei has recruited " + crane + "!"},
        {R"("type":6,"args":{"times":9,"drop":{"type":6,"coin":5}})",
         "Mei has fought 9 times and won Silver!"},
        {R"("type":11,"args":{"contr":7,"drop":{"type":9,"vip":2}})",
         "Mei received VIP 2 Honours for a contribution of 7!"},
        {R"("type":9,"args":{"cid":1,"drop":{"type":7,"point":5}})",
         "Mei has mastered Willow Village and won Jade!"},
        {R"("type":10,"args":500)", "Mei has climbed to floor 500 of the tower!"},
        {R"("type":1,"args":{"sid":999})", "none"},
        {R"("type":4,"args":{"eid":1001,"itemId":999})", "none"},
        {R"("type":6,"args":{"times":9})", "none"},
        {R"("type":7,"args":999)", "none"},
        {R"("type":99)", "none"},
    };
    for (auto& [notice, sentence] : cases) {
        give(eng::format(R"({"notice":{"name":"Mei",%s}})", notice));
        EXPECT_EQ(next(), sentence) << notice;
    }
}

TEST_F(NoticeModelTest, AListIsShownFromItsEndAndFetchedNoMoreThanOnceAMinute) {
    // The template of type 13 ends in a bare percent sign, which must come through as text and not
    // be taken for a placeholder. Type 12 is never shown, as its last column is 0.
    table("data/notice/notice_template", "type|text|global\n10|%s %d|1\n12|hidden|0\n13|100%|1\n");
    // Asking an empty list gives no text but sends for new notices, with time 0 because none have
    // been fetched yet.
    EXPECT_EQ(next(), "none");
    EXPECT_THAT(sent(), ElementsAre(R"(System_notice {"list":1,"time":0})"));
    answer("System_notice", R"({"notices":[{"type":10,"name":"[b]","args":1},{"type":12},{"type":13}]})");
    pass(61);
    // The last shown entry of the answer comes first, and nothing is sent while another one is
    // left.
    EXPECT_EQ(next(), "100%");
    EXPECT_THAT(sent(), IsEmpty());
    // This takes the last notice and so empties the list. With 61 seconds gone since the first
    // request, the next one goes out at once. Brackets in a player's name are escaped so that they
    // cannot act as tags.
    EXPECT_EQ(next(), R"(\[b\] 1)");
    EXPECT_THAT(sent(), ElementsAre(R"(System_notice {"list":1,"time":1700049600})"));

    answer("System_notice", "{}");
    // Exactly 60 seconds after the last request is still too early. One second more lets the next
    // one go.
    pass(60);
    next();
    EXPECT_THAT(sent(), IsEmpty());
    pass(1);
    next();
    EXPECT_THAT(sent(), SizeIs(1));
}

using PrizeModelTest = ModelTest;

TEST_F(PrizeModelTest, EarnedPrizesComeFirstUntilTheyAreDrawn) {
    // The first three prizes ask for 1, 3 and 7 login days and the fourth for level 10. The fifth
    // has a kind that the model does not know, so it is logged and left out.
    table("data/activity/prize",
          "id|kind|threshold|type|reward|count|text\n1|1|1|6|0|1|a\n2|1|3|6|0|1|b\n3|1|7|6|0|1|c\n4|2|10|6|0|"
          "1|d\n"
          "5|3|1|6|0|1|unknown kind\n");
    LogCatcher log;
    PrizeModel* prizes = models()->getPrizeModel();
    EXPECT_THAT(log.take(), Contains(HasSubstr("prize 5")));
    auto left = [&] {
        return numbers<prize::PrizeItem>(prizes->getNotDrawnPrizeList(), &prize::PrizeItem::getId);
    };
    listen(prizes, "prize init", "prize update");
    give(R"({"user":{"lv":12}})");
    prizes->syncFromServer();
    answer("Activity_getAward", R"({"award":{"tLoginTimes":5}})");
    // The second call sends nothing, as the first has already been answered.
    prizes->syncFromServer();
    EXPECT_THAT(sent(), SizeIs(1));
    // Five login days earn prizes 1 and 2, and level 12 earns prize 4. These three go ahead of
    // prize 3, which needs seven days.
    EXPECT_THAT(left(), ElementsAre(1, 2, 4, 3));
    EXPECT_EQ(prizes->getQualifiedNum(), 3u);
    EXPECT_FALSE(prizes->isXueNvDrawn());

    // The last argument holds the parameters of the request: day 3 marks prize 2 as drawn, and
    // level 10 marks prize 4.
    answer("Activity_tLoginAward", "{}", R"({"d":3})");
    answer("Activity_lvUpAward", "{}", R"({"lv":10})");
    EXPECT_THAT(posts(),
                ElementsAre("prize init", "prize update", "show drops", "prize update", "show drops"));
    EXPECT_THAT(left(), ElementsAre(1, 3));
    EXPECT_TRUE(prizes->isXueNvDrawn());
    EXPECT_FALSE(prizes->isDone());

    // Drawn login prizes arrive as bits, with day d at bit d - 1: 69 is 64 + 4 + 1, which stands
    // for days 7, 3 and 1. The level prize is already drawn, so nothing is left.
    answer("System_init", R"({"timezone":"UTC0","ENABLE_AD":"0","award":{"tLoginAward":69}})");
    EXPECT_TRUE(prizes->isDone());
}

using HelpTest = ModelTest;

TEST_F(HelpTest, EntriesKeepTheOrderOfTheTable) {
    // B stands before A, so a list sorted by title would fail here.
    table("data/guide/guide", "title|text\nB|first\nA|second\n");
    eng::Array* guides = options()->getGuides();
    ASSERT_EQ(guides->count(), 2u);
    EXPECT_EQ(guides->at<settings::GuideInfo>(0)->getTitle(), "B");
    EXPECT_EQ(guides->at<settings::GuideInfo>(1)->getInfo(), "second");
}

using SigninModelTest = ModelTest;

TEST_F(SigninModelTest, TheRoundChoosesTheWeek) {
    listen(calendar(), "signin_update");
    EXPECT_TRUE(calendar()->getSigninAward()->empty());
    // The round picks which week of awards is shown. Without any word from the server the list is
    // empty, as checked above.
    give(R"({"signin":{"signRound":2,"signTimes":3}})");
    answer("Activity_signIn", R"({"signIn":{"signTimes":4}})");
    EXPECT_THAT(posts(), ElementsAre("signin_update", "signin_update", "show drops"));
    EXPECT_EQ(calendar()->getDay(), 4u);
    ASSERT_EQ(calendar()->getSigninAward()->count(), 7u);
    // The index counts from 0, so this is the fifth of the seven days.
    auto* day = calendar()->getSigninAward()->at<signin::SigninAward>(4);
    EXPECT_THAT((std::vector{day->getItem0ID(), day->getItem0Num(), day->getItem0Type(), day->getItem1ID()}),
                ElementsAre(104, 5, 4, 2005));
    EXPECT_TRUE(day->getIsDouble());
}

TEST_F(SigninModelTest, ASignInLastsUntilTheServersMidnight) {
    TimeUtil::init("CST-8");
    // CST-8 is eight hours ahead of UTC, so noon UTC is 20:00 there. The server's day began 20
    // hours before it and ends 4 hours after it.
    const unsigned start = kNoon - 20 * 3600, end = kNoon + 4 * 3600;
    // Each case holds the time of the sign-in, the present time and the answer. A sign-in at the
    // very second the day begins does not count, but one second later does. It then holds up to
    // the last second before the next midnight.
    const std::tuple<unsigned, unsigned, bool> cases[] = {
        {start, kNoon, false}, {start + 1, kNoon, true}, {kNoon, end - 1, true}, {kNoon, end, false}};
    for (auto [signedAt, now, isSigned] : cases) {
        give(eng::format(R"({"signin":{"signTs":%u}})", signedAt));
        setServerTime(now);
        EXPECT_EQ(calendar()->isSignedToday(), isSigned) << signedAt << " " << now;
    }
}

}  // namespace
