/*
 * Shows the result of a battle in its three kinds, campaign, arena and cup, and checks the texts,
 * the hidden parts and what the buttons ask for. A record is filled in by hand and given to the
 * view together with a Witness in place of the battle. The Witness receives both the delegate
 * calls and the posted notifications and writes them into one list. The tests compare that list as
 * a whole, so order, repeats and missing events all matter.
 */
#include "scenes/game/settlement/SettlementView.h"

#include "managers/DataManager.h"
#include "model/pve/PveModel.h"
#include "scenes/game/Game.h"
#include "support/FeatureTest.h"
#include "utils/Notification.h"

using namespace settlement;
using testing::Contains;
using testing::ElementsAre;
using testing::IsSupersetOf;
using testing::Not;

namespace {

/// Stands in for the battle, and notes what it is asked and what is posted.
struct Witness : Object, SettlementDelegate {
    void quitBattle() override { events.push_back("quit"); }
    void replayBattle() override { events.push_back("replay"); }
    void showOtherFormation(uint32_t userId) override { events.push_back(eng::format("band of %u", userId)); }
    void onShown() { events.push_back("shown"); }
    void onDrops(Object* key) {
        // The key is the uuid of the campaign record, so the 77 set below comes back as "drops
        // 77".
        events.push_back(eng::format("drops %d", eng::as<eng::Integer>(key)->get()));
    }
    std::vector<std::string> events;
};

struct SettlementViewTest : FeatureTest {
    SettlementViewTest() {
        // Observers are added before a view exists, so a notification posted while it opens is not
        // missed.
        gameCenter()->addObserver(battle.get(), &Witness::onShown, "show pveSettlement");
        gameCenter()->addObserver(battle.get(), &Witness::onDrops, "show drops");
    }
    SettlementView* open(SettlementInfo* info) {
        // The fixture keeps its own reference, so closeView() can still be called on the view
        // after the buttons.
        view = SettlementView::create(battle, info);
        show(view);
        return view;
    }
    // Grade 0 is a defeat and carries no gains; a higher grade is the number of stars lit.
    SettlementInfoPve* campaignResult(uint8_t grade) {
        // Board positions for the ids 1 to 9. Id 2, for example, becomes
        // {"id":2,"pid":4,"wid":102,"pstatus":0}; from id 3 on the wid is 0, which leaves the
        // place without a warrior.
        constexpr int kBoard[] = {1, 4, 5, 8, 9, 12, 13, 16, 17};
        std::string positions;
        for (int id = 1; id <= 9; ++id)
            positions += eng::format(R"(%s{"id":%d,"pid":%d,"wid":%d,"pstatus":%d})", id > 1 ? "," : "", id,
                                     kBoard[id - 1], id <= 2 ? 100 + id : 0, id == 1 ? 2 : 0);
        give(R"({"warriors":[{"wid":101,"lv":7},{"wid":102,"lv":4}],"formations":[)" + positions + "]}");
        give(R"({"user":{"lv":3}})");
        auto* info = eng::create<SettlementInfoPve>();
        info->grade = grade;
        info->won = grade > 0;
        info->mid = 1003;
        info->uuid = 77;
        if (info->won) info->coin = 140, info->exp = 30, info->wExp = 44;
        info->levelUps->set(101, eng::Bool::create(true));
        return info;
    }
    SettlementInfoPvp* arenaResult(bool win, uint32_t target) {
        auto* info = eng::create<SettlementInfoPvp>();
        info->selfName = "Ash";
        // The percent sign and the tag must come out as typed, so the name may be used neither as
        // a format string nor as markup.
        info->targetName = "100% [b]Plum";
        info->selfFight = 5200, info->targetFight = 4100;
        info->endurance = -2, info->point = 8, info->rewardyb = win ? 120 : 0;
        info->win = win, info->tid = target;
        return info;
    }
    bool isLit(const char* star) { return eng::as<MenuItem>(stage.find(star))->isSelected(); }

    // Member initialisers run before the constructor's body, so the Witness exists when the
    // observers are added, though it is declared further down.
    Ref<Witness> battle = eng::make<Witness>();
    Ref<SettlementView> view;
};

TEST_F(SettlementViewTest, AVictoryShowsStarsGainsAndTheLineUp) {
    open(campaignResult(2));
    pass(2);
    // "+44" stands there twice because two different texts have to match, one for each warrior in
    // the line-up.
    EXPECT_THAT(texts(),
                IsSupersetOf({"Old Mill", "140", "30", "Ash Ronin", "+44", "Lady Plum", "+44", "40"}));
    EXPECT_THAT(texts(), Not(Contains("Better gear")));
    EXPECT_TRUE(isLit("m_pStar1") && isLit("m_pStar2") && !isLit("m_pStar3"));
    EXPECT_TRUE(stage.find("m_pWin") && stage.find("m_pExpFirst") && !stage.find("m_pLose"));

    // The Witness does not take the view away when asked to quit, so it can be closed three times:
    // by Continue, by the close button and by closeView(). Each time the drops are announced
    // before the battle is told to quit.
    for (const char* button : {"Replay", "Continue", "m_pDBClose"}) tap(button);
    view->closeView();
    EXPECT_THAT(battle->events,
                ElementsAre("shown", "replay", "drops 77", "quit", "drops 77", "quit", "drops 77", "quit"));
}

TEST_F(SettlementViewTest, ADefeatGivesAdvice) {
    models()->getPveModel()->setFightType(pve::kPveElite);
    open(campaignResult(0));
    EXPECT_THAT(texts(), Contains("Better gear"));
    for (const char* hidden : {"Ash Ronin", "m_pWin", "m_pStar1", "m_pExpFirst"})
        EXPECT_FALSE(stage.find(hidden)) << hidden;
    tap("m_pLoseMenu4");
    EXPECT_EQ(game()->getCurrentFeature(), navigation::kNavMallLottery);
    // The advice has led to another screen, so a second defeat is opened for the next button. Both
    // ways out announce the drops and quit the battle first.
    open(campaignResult(0));
    tap("m_pLoseMenu1");
    EXPECT_EQ(game()->getCurrentFeature(), navigation::kNavFormation);
    EXPECT_THAT(battle->events, ElementsAre("shown", "drops 77", "quit", "shown", "drops 77", "quit"));
}

TEST_F(SettlementViewTest, TheArenasGainsCountUp) {
    open(arenaResult(true, 42));
    // Caught while counting: the pattern takes "+30.0" to "+69.9". After 1.2 seconds the final
    // numbers stand there without a plus.
    EXPECT_THAT(texts(), Contains(testing::MatchesRegex(R"(\+[3-6][0-9]\.[0-9])")));
    pass(1.2);
    EXPECT_THAT(texts(), IsSupersetOf({"Ash", "100% [b]Plum", "5200", "4100", "120", "8", "-2"}));
    for (const char* button : {"Replay", "Line-up", "Continue"}) tap(button);
    // An arena result posts neither "shown" nor "drops"; those belong to the campaign.
    EXPECT_THAT(battle->events, ElementsAre("replay", "band of 42", "quit"));
}

TEST_F(SettlementViewTest, AnOpponentWhoIsNoPlayerHasNoBandToSee) {
    // A target id of 0 means there is no player behind the opponent, so a tap on the line-up must
    // leave no event.
    open(arenaResult(false, 0));
    pass(1.2);
    EXPECT_TRUE(stage.find("m_pLose") && !stage.find("m_pWin"));
    for (const char* button : {"Line-up", "Replay"}) tap(button);
    view->closeView();
    EXPECT_THAT(battle->events, ElementsAre("replay", "quit"));
}

TEST_F(SettlementViewTest, ACupsWinnerHasTheMarkOfHisRank) {
    // The index is the rank: 1 is the champion, 2 goes to the final, 3 and 4 are among the last
    // four. Ranks 0 and 5 stand for the values outside that range and get the general text.
    const char* marks[] = {"On to the next round", "Champion of the cup", "On to the final",
                           "Among the last four",  "Among the last four", "On to the next round"};
    for (uint32_t rank = 0; rank < std::size(marks); ++rank) {
        auto* info = eng::create<SettlementInfoMatch>();
        info->setUserName("Crane");
        info->setUserLevel(48);
        info->setAvatarID(103);
        info->setRank(rank);
        open(info);
        // The whole text of the screen is listed, so nothing of the view opened in the former
        // round may remain.
        EXPECT_THAT(texts(), testing::UnorderedElementsAre("The winner", "Crane", "Level", "48", marks[rank],
                                                           "Continue"));
    }
    tap("Continue");
    EXPECT_THAT(battle->events, ElementsAre("quit"));
}

TEST_F(SettlementViewTest, NeedsARecordAndABattle) {
    // Either part missing gives a null view, so a caller has to check what create() returns.
    EXPECT_FALSE(SettlementView::create(battle, nullptr));
    expectError("a settlement needs its battle and its record");
    EXPECT_FALSE(SettlementView::create(nullptr, arenaResult(true, 1)));
}

}  // namespace
