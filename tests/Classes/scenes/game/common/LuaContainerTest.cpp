/*
 * Tests the container that runs a feature's Lua script as a screen: which views the script can lay
 * over itself, how the back key takes them away again, and what the script hears when its screen
 * ends. The tests open a feature, send it Lua code through run, where "this" is the present
 * screen, and read the printed lines or the stage. Some use the sample's scripts, others write
 * their own with setScript, which has to happen before the feature is opened. Lua globals outlive
 * a screen, which the counting tests rely on.
 */
#include "scenes/game/common/LuaContainer.h"

#include <filesystem>

#include "files/Files.h"
#include "scenes/game/Game.h"
#include "scenes/game/common/UserInfoView.h"
#include "scenes/game/home/HomeView.h"
#include "support/FeatureTest.h"
#include "utils/Cipher.h"

using namespace testing;
using namespace navigation;

namespace {

struct LuaContainerTest : FeatureTest {
    LuaContainerTest() {
        give(R"({"user":{"lv":50}})");
        game()->closePopup();
    }
    // The search paths belong to an object shared by all tests. Left as they are, they would lead
    // later tests into this one's folder.
    ~LuaContainerTest() override { eng::Files::shared().setSearchPaths(m_searchPaths); }

    /// Takes the place of the sample's script: "wonder", "weekly".
    void setScript(const std::string& name, const std::string& code) {
        // Writes the code encrypted, under the name the game looks for, and puts the test's folder
        // first so that it wins over the sample. The list starts from the saved paths, so calling
        // this again does not add the folder twice.
        eng::Files& files = eng::Files::shared();
        const std::string folder = m_folder / "scripts/" + name;
        std::filesystem::create_directories(folder);
        files.writeFile(folder + "/" + name + ".lua.brova", EncodeAES(scriptKey(), code));
        std::vector<std::string> paths = m_searchPaths;
        paths.insert(paths.begin(), m_folder / "");
        files.setSearchPaths(paths);
    }
    void open(NavigationType feature) {
        game()->NavigateTo(feature, true);
        settle();
    }
    bool isHome() const { return eng::as<HomeView>(game()->getFocusLayer()); }

private:
    TestFolder m_folder;
    // Read before the constructor's body runs, so these are the paths without any folder of the
    // test.
    std::vector<std::string> m_searchPaths = eng::Files::shared().getSearchPaths();
};

/// Counts what happens to the screen.
constexpr const char* kCounting = R"(
    runs, ends, pings = (runs or 0) + 1, ends or 0, pings or 0
    local screen, center = this, NotificationCenter:sharedNotificationCenter().__Notification__
    screen:setScriptHandler(function(event) if event == 'dealloc' then ends = ends + 1 end end)
    center:registerScriptObserver(screen, function() pings = pings + 1 end, 'ping')
)";

}  // namespace

TEST_F(LuaContainerTest, TheBackKeyClosesDetailsAndOnlySomeScreensGoHomeAtOnce) {
    // The first back key closes the details in all six. With wonder and activity that same key
    // also leads home, while the others stay and need a second one.
    const struct {
        NavigationType feature;
        bool goesHomeAtOnce;
    } cases[] = {{kNavWonder, true},  {kNavActivity, true}, {kNavManor, false},
                 {kNavLeague, false}, {kNavChess, false},   {kNavWeeklyAward, false}};
    for (auto [feature, goesHomeAtOnce] : cases) {
        SCOPED_TRACE(feature);
        open(feature);
        run("this:showInfoView(kWarriorInfo, WarriorCurInfo:create(104), nil)");
        EXPECT_THAT(texts(), Contains("Iron Monk"));
        pressBack();
        EXPECT_THAT(texts(), Not(Contains("Iron Monk")));
        EXPECT_EQ(isHome(), goesHomeAtOnce);
        if (!goesHomeAtOnce) pressBack();
        EXPECT_TRUE(isHome());
    }
}

TEST_F(LuaContainerTest, APageOfTheScriptsMayHaveItsOwnUseForTheBackKey) {
    open(kNavLeague);
    // The page is kept in a global and has a back key of its own: the first press closes the
    // details and uncovers the page, the second closes the page and uncovers the league.
    run("page = RecruitSettleView:create() page:setWarrior(WarriorCurInfo:create(104))"
        "this:showInfoView(page, true)");
    tap("Details");
    EXPECT_THAT(texts(), Contains("Skills"));
    pressBack();
    EXPECT_THAT(texts(), AllOf(Contains("Recruited"), Not(Contains("Skills"))));
    pressBack();
    EXPECT_THAT(texts(), AllOf(Contains("Standings"), Not(Contains("Recruited"))));
}

TEST_F(LuaContainerTest, ASkillLeadsBackToTheWarriorItWasOpenedFrom) {
    open(kNavLeague);
    // Both objects are retained because they are used again over many frames, and released in the
    // last line. The skill is opened over the warrior and hides him, so closing it must bring him
    // back, and closing him leads to the page.
    run("monk = WarriorCurInfo:create(104) monk:retain()"
        "skill = Integer:create(monk:getBaseInfo():getSkillId()) skill:retain()"
        "this:showInfoView(kWarriorInfo, monk, nil) this:showInfoView(kSkillInfoView, monk, skill)");
    EXPECT_FALSE(stage.find("Iron Monk"));
    tap("m_pCloseButton");
    EXPECT_TRUE(stage.find("Iron Monk"));
    tap("m_pCloseButton");
    EXPECT_TRUE(stage.find("Standings"));
    EXPECT_FALSE(stage.find("Iron Monk"));

    // No warrior was open before this one, so there is none to return to.
    run("this:showInfoView(kSkillInfoView, monk, skill)");
    tap("m_pCloseButton");
    EXPECT_FALSE(stage.find("Iron Monk")) << "opened by itself, it only closes";
    run("this:showInfoView(kSkillInfoView, monk, skill)");
    pressBack();
    // The bar is a single shared node with one parent at a time, so the page must get it back from
    // the closed view.
    EXPECT_EQ(UserInfoView::sharedUserInfoView()->getParent(), game()->getFocusLayer())
        << "the page has the player's bar again";
    run("monk:release() skill:release()");
}

TEST_F(LuaContainerTest, TheScriptRunsOnceAndNothingOutlivesItsScreen) {
    setScript("wonder", kCounting);
    open(kNavWonder);
    // A battle takes the screen's place for a while. Coming back must neither run the script again
    // nor end its screen.
    game()->showBattle(Node::create());
    settle();
    game()->endBattle();
    settle();
    // Posts a ping before it prints, so a living observer shows in the third number.
    constexpr const char* kTell =
        "NotificationCenter:sharedNotificationCenter().__Notification__:postNotification('ping', nil)"
        "print(runs, ends, pings)";
    EXPECT_THAT(run(kTell), ElementsAre("1\t0\t1"));
    open(kNavMail);
    // The end is heard once. The new ping reaches nobody, so pings stays at 1: the observer has
    // gone with its screen.
    EXPECT_THAT(run(kTell), ElementsAre("1\t1\t1"));
}

TEST_F(LuaContainerTest, AScriptHearsTheEndOfItsScreenAtALogout) {
    setScript("wonder", "this:setScriptHandler(function(event) print('the screen hears ' .. event) end)");
    open(kNavWonder);
    // The end must be heard within one frame of the logout.
    game()->userLogout();
    stage.frame();
    EXPECT_THAT(logged(), HasSubstr("the screen hears dealloc"));
}

TEST_F(LuaContainerTest, AScriptMayLeadAwayAtOnce) {
    const struct {
        const char* way;
        NavigationType arrival;
    } cases[] = {{"Game:sharedGame():NavigateTo(kNavWonder, true, nil, true)", kNavWonder},
                 {"Game:sharedGame():NavigateTo(56, false, nil, true)", kNavLeague}};
    for (auto& [way, arrival] : cases) {
        SCOPED_TRACE(way);
        open(kNavHome);
        // The counts would otherwise carry over from the case before, and runs would not be 1.
        run("runs, ends, pings = nil, nil, nil");
        // The condition keeps the script from leading away for ever: in the first case it goes to
        // its own feature, so it runs a second time with runs at 2 and stays.
        setScript("wonder", eng::format("%s if runs == 1 then %s end", kCounting, way));
        open(kNavWonder);
        EXPECT_EQ(game()->getCurrentFeature(), arrival);
        EXPECT_TRUE(game()->getFocusLayer()->isRunning());
        // The first screen has ended once, and "this" must already be the screen arrived at rather
        // than the one that is gone.
        EXPECT_THAT(run("print(ends, tolua.isnull(this))"), ElementsAre("1\tfalse"));
        run("this:showInfoView(kWarriorInfo, WarriorCurInfo:create(104), nil)");
        EXPECT_TRUE(stage.find("Iron Monk"));
    }
}

TEST_F(LuaContainerTest, AWeeklyFeatureWithoutAWorkingScriptLocksNobodyIn) {
    expectError("LUA ERROR");
    // An empty script, one that cannot be parsed and one that fails while running. None of them
    // handles the back key, so the container itself has to lead home.
    for (const char* code : {"", "this is no script", "NotificationCenter:nothing()"}) {
        SCOPED_TRACE(code);
        setScript("weekly", code);
        open(kNavMirage);
        ASSERT_FALSE(isHome());
        pressBack();
        EXPECT_TRUE(isHome());
    }
    // A script that listens for "weekly onback" takes the back key over, and the game must then
    // stay where it is.
    setScript("weekly",
              "NotificationCenter:sharedNotificationCenter().__Notification__"
              ":registerScriptObserver(this, function() print('back') end, 'weekly onback')");
    open(kNavMirage);
    pressBack();
    EXPECT_FALSE(isHome()) << "what follows is the script's";
}

TEST_F(LuaContainerTest, AWarriorIsChosenByHisChance) {
    // The manor's gate wants a defender who holds one foe.
    give(R"({"warriors":[{"wid":101,"lv":9},{"wid":104,"lv":8},{"wid":106,"lv":7},{"wid":107,"lv":6}]})");
    open(kNavManor);
    tap("Choose");
    EXPECT_THAT(texts(), IsSupersetOf({"Ash Ronin", "Iron Monk", "Gate Guard", "Tide Singer"}));
    pressBack();
    EXPECT_THAT(texts(), Contains("Nobody is here.").Times(3));

    // The array names those to leave out: 104 and 107 vanish, and the two others remain with
    // chances of 80% and 100%.
    run("local two = Array:create() two:add(Integer:create(104)) two:add(Integer:create(107))"
        "this:showSelect(two, 1, 0, kLocationTypeT, 0, 0)");
    EXPECT_THAT(texts(), AllOf(Contains("Ash Ronin"), Contains("Gate Guard"), Not(Contains("Iron Monk")),
                               Not(Contains("Tide Singer")), Contains("80%"), Contains("100%")));
    // A refusal must leave the three posts empty, although the choice was confirmed.
    refuse("Manor_guard", "8010");
    tap("m_pSelect");
    tap("Confirm");
    EXPECT_THAT(texts(), Contains("Nobody is here.").Times(3));
    // There are three posts and 0 stands for an empty one, so 106 guards the first. The warrior
    // has to be chosen anew, since the refused try has closed the list.
    answer("Manor_guard", R"({"guards":[106,0,0]})");
    tap("Choose");
    tap("m_pSelect");
    tap("Confirm");
    EXPECT_THAT(texts(), Contains("Gate Guard stands guard."));
}

TEST_F(LuaContainerTest, EnduranceIsOfferedAboveThePage) {
    open(kNavLeague);
    tap("March");
    EXPECT_TRUE(stage.find("Out of endurance"));
    // The back key takes away just what lies on top, here and for the standings below; the page
    // stays open.
    pressBack();
    EXPECT_FALSE(stage.find("Out of endurance"));
    EXPECT_FALSE(isHome());

    tap("Standings");
    EXPECT_TRUE(stage.find("Lantern Guard"));
    pressBack();
    EXPECT_FALSE(stage.find("Lantern Guard"));
    EXPECT_FALSE(isHome());
}
