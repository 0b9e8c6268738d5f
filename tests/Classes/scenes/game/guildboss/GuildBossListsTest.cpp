/*
 * Checks the lists that surround the fight with the boss: guild ranks, targets for a war, member
 * ranks and the wounded. The constructor lays down canned answers for a guild led by the player,
 * and each test adds the list it needs before opening the page. page builds the rows of a guild
 * list, while pull and heightOf stand for a finger dragging it and an eye on where a row comes to
 * rest. Clock times are set by the tests that depend on the phase of the day.
 */
#include "scenes/game/Game.h"
#include "support/FeatureTest.h"

using namespace testing;

namespace {

/// At noon the guild's leader looks at the lists of the fight.
struct GuildBossListsTest : FeatureTest {
    // Bo and Li have five rescues each but different damage, so they tie in one order and not in
    // the other.
    GuildBossListsTest() {
        give(R"({"user":{"uid":1,"lv":50,"point":1000},"bossOpen":true,"bossOpenTs":1})", "System_init");
        answer("Guild_get", R"({"guild":{"id":7,"lv":3,"leader_id":1},"guildUser":{"gid":7,"uid":1}})");
        answer("GuildBoss_start", R"({"guildBossDetail":{"guildId":7,"step":3},
                "guildBossUserList":[
                    {"userId":1,"uname":"Mo","lid":101,"dmgTotal":250000,"rescueTimes":2},
                    {"userId":2,"uname":"Bo","lid":102,"dmgTotal":99999,"rescueTimes":5},
                    {"userId":3,"uname":"Li","lid":103,"dmgTotal":7,"rescueTimes":5}]})");
        settle();
    }
    void open() {
        game()->NavigateTo(navigation::kNavGuildBoss, true);
        settle();
    }
    /// Guilds named "Guild 1" and so on.
    static std::string page(int first, int last) {
        // A comma goes before each guild but the first. The damage is 100000 times the id, which
        // shows Guild 1 with 100k.
        std::string guilds;
        for (int id = first; id <= last; id++)
            guilds += eng::format(R"(%s{"guildId":%d,"name":"Guild %d","dmg":%d})", id > first ? "," : "", id,
                                  id, 100000 * id);
        return R"({"guildBossList":[)" + guilds + "]}";
    }
    // Gives 0 when no label has this text.
    float heightOf(const char* text) {
        Node* label = stage.find(text);
        return label ? label->convertToWorldSpaceAR({}).y : 0;
    }
    // The first drag runs the list to its end, so that the second one pulls beyond it and asks for
    // more.
    void pull() {
        stage.drag({200, 300}, {200, 1000}, 0.3f);
        settle();
        stage.drag({200, 300}, {200, 700}, 0.3f);
        settle();
    }
};

TEST_F(GuildBossListsTest, ARefusedPageCanBePulledAgain) {
    // The ranks and the targets have to behave alike, so both go through the same steps.
    const struct {
        const char *request, *button;
    } cases[] = {{"GuildBoss_guildRank", "m_pBtnGuildInfo"}, {"GuildBoss_declareTargets", "m_pBtnDeclare"}};
    for (auto& [request, button] : cases) {
        answer(request, page(1, 10));
        open();
        tap(button);
        EXPECT_THAT(texts(), IsSupersetOf({"Guild 1", "100k"})) << request;
        refuse(request, "8010");
        pull();
        // Guild 10 is the last row while the refused pull has added nothing. Guild 15 must later
        // come to rest at this height, give or take 5, or the list would be standing open at its
        // end.
        const float lastRow = heightOf("Guild 10");
        answer(request, page(11, 15));
        pull();
        // Five rows have come where the first page had ten. The list takes that as its end, so one
        // more pull leaves the count as it is. The last request carries id 10, the last guild
        // shown when it was sent.
        const size_t before = sent(request).size();
        pull();
        EXPECT_NEAR(heightOf("Guild 15"), lastRow, 5) << "a refusal holds the list open: " << request;
        EXPECT_EQ(sent(request).size(), before) << "the last page was not full";
        EXPECT_THAT(sent(request).back(), HasSubstr(R"("id":10)"));
        pressBack();
    }
}

TEST_F(GuildBossListsTest, TheHallOpensThemAtTheirHours) {
    answer("GuildBoss_guildRank", page(1, 1));
    answer("GuildBoss_declareTargets", page(1, 1));
    // The hours are tried at their edges: declaring is still possible at 18:59 and closed at
    // 19:00, and the ranks stay closed through the whole of 21:10.
    const struct {
        int hour, minute;
        const char *button, *shown;
    } cases[] = {
        {7, 59, "m_pBtnDeclare", "War is declared from 08:00 to 19:00."},
        {18, 59, "m_pBtnDeclare", "Guild 1"},
        {19, 0, "m_pBtnDeclare", "War is declared from 08:00 to 19:00."},
        {20, 59, "m_pBtnGuildInfo", "Guild 1"},
        {21, 0, "m_pBtnGuildInfo", "The ranks are being counted from 21:00 to 21:10."},
        {21, 10, "m_pBtnGuildInfo", "The ranks are being counted from 21:00 to 21:10."},
        {21, 11, "m_pBtnGuildInfo", "Guild 1"},
    };
    for (auto& [hour, minute, button, shown] : cases) {
        setServerTime(todayAt(hour, minute));
        open();
        tap(button);
        EXPECT_THAT(texts(), Contains(shown)) << hour << ":" << minute;
        pass(5);
        // Not every case need leave a popup open, and without one the back key would act on the
        // page itself.
        if (game()->getTopPopup()) pressBack();
        game()->NavigateTo(navigation::kNavHome, true);
    }
}

TEST_F(GuildBossListsTest, MembersWithAsManyRescuesShareAPlace) {
    open();
    tap("m_pBtnPersonInfo");
    EXPECT_THAT(texts(), IsSupersetOf({"Mo", "250k", "99999"}));
    tap("Rescues");
    EXPECT_THAT(texts(), Not(Contains("250k")));
    // Damage and rescues have come with GuildBoss_start, so the list needs no request of its own.
    EXPECT_THAT(sent("GuildBoss_memberRank"), IsEmpty());
    tap("Back");
    EXPECT_FALSE(game()->getTopPopup());
}

TEST_F(GuildBossListsTest, WhoLacksTheJadeForARescueIsOfferedSome) {
    answer("GuildBoss_getWoundedList", R"({"woundeds":[{"uid":2},{"uid":3}]})");
    setServerTime(todayAt(20));
    open();
    tap("Enter");
    // A rescue costs 5 jade. Four points fall short of one, and nine fall short of the 10 for both
    // of the wounded.
    const struct {
        int points;
        const char* button;
    } cases[] = {{4, "Rescue"}, {9, "m_pDBtnAll"}};
    for (auto& [points, button] : cases) {
        give(eng::format(R"({"user":{"point":%d,"charged":true}})", points));
        tap("m_pBtnRescue");
        tap(button);
        EXPECT_THAT(texts(), Contains("You do not have enough jade.")) << button;
        pressBack();
        EXPECT_FALSE(game()->getTopPopup()) << "there is nothing behind the offer";
    }
    EXPECT_THAT(sent("GuildBoss_rescue"), IsEmpty());
}

}  // namespace
