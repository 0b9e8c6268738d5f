/*
 * Drives the cheering popup of the cup of all servers, first against prepared answers and then
 * against a real server. A test in the first group has to register its answers and call init
 * before open, because open reads the match from the shared model that init fills. Taps then
 * change that model, and the tests read the result from the texts on the stage, the items held and
 * the requests sent. The served test repeats a cheer and restarts, so that its numbers must come
 * from what the server kept.
 */
#include "model/item/ItemModel.h"
#include "model/matchserver/MatchServerModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/match/matchServer/MatchServerCheer.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

constexpr uint32_t kDrum = 2140;

struct CheerTest : FeatureTest {
    void open(uint32_t finalNum, uint32_t mid) {
        auto popup = eng::create<MatchServerCheer>();
        popup->setData(crossCup()->getMatchInfo(finalNum, mid));
        show(popup);
    }
    /// It is after the draw of the last four; who fights in the final is not known.
    void init(int drums, unsigned hour = 19) {
        // The hour is counted from noon, so the default 19 lies seven hours after kNoon, and 21
        // lies nine.
        setServerTime(kNoon + (hour - 12) * 3600);
        give(eng::format(R"({"items":[{"itemId":%u,"num":%d}],"crossUser":{"cheerNum":5},"serverMatches":[
            {"finalNum":4,"mid":1,"winner":0,"same2":true,"server1":"Nine Bridges","server2":"Elder Peak",
             "disp1":{"name":"Ash","lid":101,"lv":50},"disp2":{"name":"Bo","lid":102,"lv":49}},
            {"finalNum":2,"mid":1,"winner":0,"same1":true,"same2":true,"server1":"Elder Peak","server2":"Elder Peak",
             "disp1":{"name":"Cy","lid":103,"lv":48},"disp2":{"name":"Di","lid":104,"lv":47}}]})",
                         kDrum, drums),
             "CrossCup_init");
    }
};

TEST_F(CheerTest, CheersCostDrumsAndAddStrength) {
    answer("CrossCup_cheerInfo", R"({"cheerNum":[999,25400]})");
    // The change is a difference, not a new total: the ten drums held become none. The id in the
    // text has to agree with kDrum.
    answer("CrossCup_cheer", R"({"items_change":[{"itemId":2140,"num":-10}]})");
    init(10);
    open(4, 1);
    EXPECT_THAT(texts(), IsSupersetOf({"Ash", "Bo", "Nine Bridges", "999", "25400", "+0%", "+25%", "25%", "5",
                                       "Cheering Drum X1", "Cheering Drum X10"}));
    tap("m_pHelpTenButton");
    // Only the second side is marked as the player's own, so 25400 grows to 25410 while 999 stays.
    // His own cheers go from 5 to 15.
    EXPECT_THAT(texts(), IsSupersetOf({"999", "25410", "15"}));
    EXPECT_EQ(itemsHeld(kDrum), 0u);
    tap("m_pHelpButton");
    EXPECT_THAT(texts(), Contains("Buy now"));
    // The single cheer came after the last drum was spent. It brought up the offer to buy and sent
    // no request.
    EXPECT_THAT(sent("CrossCup_cheer"), ElementsAre(R"({"finalNum":4,"mid":1,"times":10})"));
}

TEST_F(CheerTest, ARefusedCheerIsForgotten) {
    answer("CrossCup_cheerInfo", R"({"cheerNum":[40,60]})");
    refuse("CrossCup_cheer", "8010");
    init(30);
    open(4, 1);
    tap("m_pHelpTenButton");
    // Had the cheer been kept in spite of the refusal, 50 or 70 and 15 would stand here.
    EXPECT_THAT(texts(), IsSupersetOf({"40", "60", "5"}));
    tap("m_pCloseBtn");
    open(4, 1);
    EXPECT_THAT(texts(), IsSupersetOf({"40", "60", "5"}));
    // The counts are asked for once and serve the second popup too, so a wrong count left in the
    // model would show there.
    EXPECT_THAT(sent("CrossCup_cheerInfo"), SizeIs(1));
    tap("m_pFomBtn");
    EXPECT_THAT(texts(), AllOf(Contains("The match"), Not(Contains("Bet"))));
    tap("m_pCloseButton");
    tap("Rewards");
    EXPECT_THAT(texts(), Contains("Rewards for cheering"));
}

TEST_F(CheerTest, WhoeverIsNotKnownYetIsCheeredWithoutAName) {
    answer("CrossCup_cheerInfo", R"({"cheerNum":[40,60]})");
    init(10);
    open(2, 1);
    const auto nobody =
        Not(AnyOf(Contains("Cy"), Contains("Di"), Contains("Elder Peak"), Contains("0"), Contains("48")));
    EXPECT_THAT(texts(), nobody);
    EXPECT_FALSE(stage.find("m_pOwn1") || stage.find("m_pOwn2"));
    tap("m_pHelpTenButton");
    EXPECT_THAT(texts(), IsSupersetOf({"50", "70"})) << "both are from here";
    tap("m_pFomBtn");
    EXPECT_THAT(texts(), nobody);
    EXPECT_FALSE(stage.find("m_pOwn1") || stage.find("m_pOwn2"));

    // The new data arrives while both popups are open. The upper one has to fill in the names, and
    // so does the one below, which is seen after the close.
    init(10, 21);
    EXPECT_THAT(texts(), IsSupersetOf({"Cy", "Di", "Elder Peak", "48"})) << "the semi-finals are over";
    tap("m_pCloseButton");
    EXPECT_THAT(texts(), IsSupersetOf({"Cy", "Di", "Elder Peak", "48"}));
}

/// From the list of matches, against the desktop's server.
struct ServedCheerTest : ServedGameTest {
    ServedCheerTest() : ServedGameTest({.height = 960}) {}
    void open() {
        game()->NavigateTo(navigation::kNavMatch, true);
        settle();
        tap("SN_ui/kuafubeisai/kfbs_btn_jhs.png");
        tap("Cheer");
    }
    /// By both sides of the match.
    static std::pair<uint32_t, uint32_t> received() {
        // Reads the first entry of the model, which is there only once the popup has fetched the
        // counts.
        auto* cheers = crossCup()->getCheerInfos()->at<marchServer::CheerInfo>(0);
        return {cheers->cheerNum1, cheers->cheerNum2};
    }
};

TEST_F(ServedCheerTest, CheersAreKept) {
    logIn(kElderPeak);
    setServerTime(kNoon + (4 * 60 + 40) * 60);
    const uint32_t drums = itemsHeld(kDrum);
    open();
    const auto before = received();
    tap("m_pHelpTenButton");
    const auto after = received();
    // Pairs compare by their first number and then by the second, so this holds whichever side
    // received the cheers.
    EXPECT_GT(after, before);
    EXPECT_EQ(itemsHeld(kDrum), drums - 10);

    restart();
    EXPECT_EQ(itemsHeld(kDrum), drums - 10);
    open();
    EXPECT_EQ(received(), after);
    EXPECT_THAT(texts(), Contains("10")) << "his cheers so far";
}

}  // namespace
