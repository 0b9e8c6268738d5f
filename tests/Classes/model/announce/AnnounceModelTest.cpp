/*
 * Checks how notices from the server and from the table are split into two lists, and which of
 * them show on which day after registration. The server's type decides the list, and table entries
 * follow those of the server.
 */
#include "model/announce/AnnounceModel.h"

#include "support/ModelTest.h"
#include "utils/TimeUtil.h"

using announce::AnnounceInfo;

namespace {

class AnnounceModelTest : public ModelTest {
protected:
    AnnounceModelTest() {
        table("data/notice/announce",
              "id|title|content|from|to|picture|feature|tag|url\n"
              "1|always|a\\nb|1|0||0|0|\n"
              "2|days 2 to 5||2|5||0|0|page\n"
              "3|never||3|0||0|0|\n");
    }
    static AnnounceModel* model() { return models()->getAnnounceModel(); }
    static std::string titles(const eng::Array* list) {
        std::string all;
        for (auto* entry : list->each<AnnounceInfo>()) all += entry->getTitle() + ";";
        return all;
    }
};

TEST_F(AnnounceModelTest, TheInitialDataFillsBothLists) {
    // The second login must replace the entries, not add them again.
    for (int login = 0; login < 2; ++login)
        answer("System_init", R"({"timezone":"UTC0","announces":[
            {"title":"board","type":0,"content":"a\\nb"},{"title":"sale","type":2,"module":2301,"img":"x"}]})");
    EXPECT_EQ(titles(model()->getAnnounceNewList()), "board;");
    EXPECT_EQ(titles(model()->getAnnounceList()), "sale;always;days 2 to 5;never;") << "nobody is registered";

    auto entry = [](size_t place) { return model()->getAnnounceList()->at<AnnounceInfo>(place); };
    // The module number holds both parts: 2301 / 100 is 23 and the remainder is 1.
    EXPECT_EQ(entry(0)->getNavType(), 23u);
    EXPECT_EQ(entry(0)->getNavTag(), 1u);
    EXPECT_EQ(entry(0)->getPicSize().height, 150);
    // In a table, a backslash followed by n becomes a line break; text from the server keeps it as
    // written.
    EXPECT_EQ(entry(1)->getContent(), "a\nb");
    EXPECT_EQ(model()->getAnnounceNewList()->at<AnnounceInfo>(0)->getContent(), "a\\nb");
    EXPECT_FALSE(entry(1)->isNeedNav());
    EXPECT_TRUE(entry(2)->isNeedNav());

    model()->setBulletinShown(true);
    models()->resetData();
    EXPECT_TRUE(model()->isBulletinShown()) << "what is fetched anew need not be a new day";
}

TEST_F(AnnounceModelTest, DaysCountByTheServersCalendar) {
    TimeUtil::init("CST-8");
    give(R"({"user":{"reg_ts":1700049600}})");
    constexpr unsigned kMidnight = kNoon + 4 * 3600, kDay = 86400;
    // Registration falls at 20:00 local time, so day 2 begins just four hours later, at kMidnight.
    // Day 5 ends four days after that, and its last second still counts.
    for (auto [time, isShown] : {std::pair(kMidnight - 1, false),
                                 {kMidnight, true},
                                 {kMidnight + 4 * kDay - 1, true},
                                 {kMidnight + 4 * kDay, false}}) {
        setServerTime(time);
        model()->parseAnnounces({});
        EXPECT_EQ(titles(model()->getAnnounceList()), isShown ? "always;days 2 to 5;" : "always;") << time;
    }
}

}  // namespace
