/*
 * Drives the running game scene the way a player, a script or the server would, then checks what
 * is on screen, which feature is open and which requests went out. Replies, losses and refusals
 * are set up before the request that meets them, and settle() lets the consequences play out
 * before the checks. Navigation, the queue of popups and the back key lean on one another, so many
 * tests use a popup as a witness. Strong references keep a replaced node alive for questions,
 * while weak ones prove that it has been destroyed.
 */
#include "scenes/game/Game.h"

#include "managers/GameManager.h"
#include "model/tutorial/TutorialModel.h"
#include "model/user/UserModel.h"
#include "model/warrior/WarriorModel.h"
#include "network/BusyLayer.h"
#include "network/HttpClient.h"
#include "scenes/game/Navigation.h"
#include "scenes/game/account/FirstRecharge.h"
#include "scenes/game/home/FooterMenuView.h"
#include "scenes/game/home/HomeView.h"
#include "scenes/game/user/UserLevelup.h"
#include "support/HubTest.h"

using namespace navigation;
using namespace testing;

namespace {

constexpr const char* kQuit = "Leave the game?";
constexpr const char* kRetry = "The server cannot be reached. Try again?";

// The text doubles as the popup's identity: sees() and texts() tell by it which one is shown and
// which still waits.
DPopup* popupSaying(const char* text) {
    DPopup* popup = eng::create<DPopup>();
    Label* label = Label::create(text, "Arial", 30);
    label->setPosition(320, 500);
    popup->addChild(label);
    return popup;
}

struct GameTest : HubTest {};

/// How often the game has posted something.
struct Count : eng::Object {
    // Listening begins with construction, so what was posted earlier is not counted.
    explicit Count(std::string_view name) { gameCenter()->addObserver(this, &Count::hear, name); }
    void hear() { ++times; }
    int times = 0;
};

struct InnerPage : DLayer, BackKeyInterface {
    void onBackKey() override {
        // The first press finds isOpen true, clears it and stops here. The second finds it false
        // and passes the key on to the default handling.
        if (!std::exchange(isOpen, false)) BackKeyInterface::onBackKey();
    }
    bool isOpen = true;
};

}  // namespace

TEST_F(GameTest, NavigationReplacesTheViewAndTheShownPopup) {
    // Held strongly, because the test still asks for its parent after the view has been replaced.
    eng::Ref<Node> home = game()->getFocusLayer();
    EXPECT_EQ(home->getTag(), Game::kFeatureTag);
    game()->openPopup(popupSaying("first"));
    game()->openPopup(popupSaying("second"));
    // Neither call may change the view: home is already open, and the expedition is locked and
    // only tells its level. The popup on show stays too.
    game()->NavigateTo(kNavHome);
    game()->NavigateTo(kNavExpedition);
    settle();
    EXPECT_EQ(game()->getFocusLayer(), home.get());
    EXPECT_THAT(texts(), IsSupersetOf({"first", "Opens at level 25."}));

    eng::Ref<Object> argument = eng::Integer::create(3);
    // With true, even the feature that is already open gets a new view, and the argument travels
    // along as its user object. The shown popup goes with the old view and the waiting one moves
    // up.
    game()->NavigateTo(kNavHome, true, argument);
    EXPECT_FALSE(home->getParent());
    EXPECT_EQ(game()->getFocusLayer()->getUserObject(), argument.get());
    EXPECT_FALSE(sees("first"));
    EXPECT_TRUE(sees("second"));

    // A view that hides the bar brings it back as it leaves, when the next one may want none.
    struct WithoutBar : Node {
        void onExit() override {
            game()->setNavigatorVisable(true);
            Node::onExit();
        }
    };
    game()->setFocusLayer(eng::create<WithoutBar>());
    // The old view shows the bar again from its onExit, so the new view's wish to hide it has to
    // be applied after that.
    game()->NavigateTo(kNavSetting);
    EXPECT_FALSE(game()->getNavigation()->isVisible());
    // This feature has no view of its own. It still counts as the current one, but a home view
    // without the feature tag stands in for it.
    game()->NavigateTo(kNavChargePrize);
    EXPECT_EQ(feature(), kNavChargePrize);
    EXPECT_TRUE(eng::as<HomeView>(game()->getFocusLayer()));
    EXPECT_EQ(game()->getFocusLayer()->getTag(), Node::kNoTag);
    EXPECT_TRUE(game()->getNavigation()->isVisible())
        << "the hub always has its bar in place of a missing view";
}

TEST_F(GameTest, TheBackKeyDoesNothingWhileSomethingMustNotBeInterrupted) {
    eng::Ref<DEffectNode> effect = eng::create<DEffectNode>();
    // Every entry starts its hindrance when called with true and ends it with false, so one loop
    // can serve them all.
    const std::function<void(bool)> causes[] = {
        [](bool on) { game()->setBackKeyEnabled(!on); },
        [&](bool on) { on ? game()->playEffect(effect) : effect->removeFromParent(); },
        [](bool on) { game()->setTouchEnable(!on); },
        [](bool on) { postToGame(on ? "pay start" : "pay complete"); },
        [](bool on) { on ? game()->showBattle(Node::create()) : postToGame("end battle"); }};
    for (auto& cause : causes) {
        show(popupSaying("popup"));
        cause(true);
        // This press must be swallowed, not saved up: the popup is still there once the hindrance
        // has ended, and only the next press closes it.
        pressBack();
        cause(false);
        EXPECT_TRUE(sees("popup"));
        pressBack();
        EXPECT_FALSE(sees("popup"));
    }
}

TEST_F(GameTest, TheBackKeyClosesOneThingAtATimeAndThenAsksToQuit) {
    game()->NavigateTo(kNavSoul);
    eng::Ref<InnerPage> page = eng::create<InnerPage>();
    show(page);
    game()->openPopup(popupSaying("popup"));
    game()->openActivityPopup(popupSaying("news"));
    DMessageBox::showMessageBox("box");

    models()->getTutorialModel()->setIsRunning(true);
    // During the tutorial the key asks to quit at once, over the box and the popups. A second
    // press must not stack a second question.
    pressBack();
    pressBack();
    EXPECT_THAT(texts(), Contains(kQuit).Times(1));
    models()->getTutorialModel()->setIsRunning(false);

    // From the top down: the quit question, the message box, the activity popup, the ordinary
    // popup. Each press may remove just the one named.
    for (const char* uppermost : {kQuit, "box", "news", "popup"}) {
        EXPECT_TRUE(sees(uppermost)) << uppermost;
        pressBack();
        EXPECT_FALSE(sees(uppermost)) << uppermost;
    }
    pressBack();
    EXPECT_FALSE(page->isOpen);
    EXPECT_EQ(feature(), kNavSoul);
    pressBack();
    EXPECT_EQ(feature(), kNavHome);

    game()->NavigateTo(kNavSoul);
    // A plain DLayer does not implement BackKeyInterface, so the first press leads home, and at
    // home the next one asks to quit.
    show(eng::create<DLayer>());
    pressBack();
    EXPECT_EQ(feature(), kNavHome) << "a view without a use for the key";
    pressBack();
    EXPECT_TRUE(sees(kQuit));
}

TEST_F(GameTest, ABattleGivesTheSceneBackAsItWas) {
    show(popupSaying("popup"));
    eng::Ref<Node> battle = Node::create();
    game()->showBattle(battle);
    settle();
    EXPECT_FALSE(sees("popup") || sees("m_pOtherButton") || sees("Ash Ronin"));
    postToGame("end battle");
    // The second post finds no battle to end and must leave the restored scene as it is.
    postToGame("end battle");
    EXPECT_FALSE(battle->getParent());
    EXPECT_TRUE(sees("popup"));
    pressBack();

    // Disabling is a switch, not a counter: two calls with false are undone by a single true.
    game()->setTouchEnable(false);
    game()->setTouchEnable(false);
    tap("m_pOtherButton");
    EXPECT_FALSE(sees("Settings"));
    game()->setTouchEnable(true);
    tap("m_pOtherButton");
    EXPECT_TRUE(sees("Settings"));
}

TEST_F(GameTest, TheEquipmentTipWaitsForTheTutorialAndClosesAlsoWhenSmeltingIsLocked) {
    // At level 5 smelting is still locked, so OK can only close the tip and the player stays at
    // home.
    give(R"({"user":{"lv":5}})");
    game()->setTutorialRunning(true);
    postToGame("equip amount tip");
    settle();
    EXPECT_FALSE(game()->getTopPopup());
    game()->setTutorialRunning(false);
    tap("OK");
    EXPECT_FALSE(game()->getTopPopup());
    EXPECT_EQ(feature(), kNavHome);
}

TEST_F(GameTest, APopupThatLeadsElsewhereMakesRoomForTheNextOne) {
    reachLevel(60);
    postToGame("equip amount tip");
    // Waits behind the tip. When OK leads to another feature, the tip has to go, or this one would
    // not come up.
    game()->openActivityPopup(popupSaying("news"));
    settle();
    tap("OK");
    EXPECT_EQ(feature(), kNavEquipBurn);
    EXPECT_TRUE(sees("news"));
    pressBack();

    show(eng::create<FirstRecharge>());
    // Both wait behind the recharge popup. Going to the account uses up that one and shows
    // "first"; going to the mall uses up "first" and shows "second".
    for (const char* text : {"first", "second"}) game()->openPopup(popupSaying(text));
    tap("Recharge");
    EXPECT_EQ(feature(), kNavAccount);
    EXPECT_TRUE(sees("first"));
    game()->callBackUnenough(kMessageTypeOk, nullptr);
    EXPECT_EQ(feature(), kNavMall);
    EXPECT_TRUE(sees("second"));
}

TEST_F(GameTest, ALostRequestIsRepeatedOrEndsTheSession) {
    lose("Mall_get");
    gameServer()->getProducts();
    settle();
    EXPECT_TRUE(sees(kRetry));
    // The repeated request gets this answer. Together with the lost one, two have been sent.
    answer("Mall_get", "{}");
    tap("OK");
    EXPECT_THAT(sent("Mall_get"), SizeIs(2));
    EXPECT_FALSE(sees(kRetry));

    lose("Mall_get");
    gameServer()->getProducts();
    settle();
    WeakRef<Game> old = game();
    tap("Cancel");
    EXPECT_FALSE(old);
    // Cancelling has also dropped the failed request, so there is nothing to repeat: two requests
    // from before and one from here make 3, not 4.
    gameServer()->retryFailedRequest();
    settle();
    EXPECT_THAT(sent("Mall_get"), SizeIs(3));
}

TEST_F(GameTest, ALogoutLeavesNothingOfThePlayer) {
    // Weak references, so that the test itself keeps none of these nodes alive.
    WeakRef<Node> remains[] = {game(), game()->getFocusLayer(), game()->getNavigation(),
                               game()->openPopup(popupSaying("shown")),
                               game()->openPopup(popupSaying("waiting"))};
    // A global in the scripts' state. It reads as nil later only if the logout has discarded that
    // state.
    run("secret = 1");
    postToGame("system maintain", eng::String::create("Back at noon"));
    postToGame("system maintain", eng::String::create("Back at noon"));
    EXPECT_THAT(texts(), Contains("Back at noon").Times(1));
    // Its answer comes after the logout.
    answer("Guild_get", R"({"user":{"name":"Willow","lv":12}})");
    gameServer()->guildGet();
    // Dismissing the maintenance message logs the player out while the guild request is still
    // under way. Its late answer must not fill the emptied models, yet its busy count must be
    // released.
    DMessageBox::getTopBox()->onTouchCancel();
    settle();

    for (auto& node : remains) EXPECT_FALSE(node);
    EXPECT_EQ(player()->getUserName(), "");
    EXPECT_FALSE(warriors()->getWarriorCurInfoByWID(101));
    EXPECT_THAT(run("print(secret)"), ElementsAre("nil"));
    EXPECT_EQ(gameServer()->getBusyLayer()->getBusyCount(), 0);

    enterGame();
    EXPECT_TRUE(sees("m_pOtherButton"));
    EXPECT_THAT(texts(), Not(Contains(AnyOf("Ash Ronin", "Willow", "waiting"))));
}

TEST_F(GameTest, TheGameRefreshesOnceAfterEachMidnightBehindAnOpenPopup) {
    constexpr int kHour = 3600, kSpread = 120;
    answerRaw("version.php", R"({"res":"0"})");
    show(popupSaying("popup"));
    // The test begins at noon, so this stops at 23:59:59.
    pass(12 * kHour - 1);
    EXPECT_THAT(sent("version.php"), IsEmpty());

    answer("System_init", R"({"user":{"coin":777}})");
    // Reaches 00:02:01, just past the 120 seconds over which the refresh may be spread.
    pass(kSpread + 2);
    settle();
    EXPECT_THAT(sent("version.php"), SizeIs(1));
    EXPECT_THAT(sent("System_init"), SizeIs(1));
    EXPECT_THAT(texts(), IsSupersetOf({"popup", "777"}));

    // A day later there are new resources.
    answerRaw("version.php", R"({"res":"999999"})");
    // With newer resources the check does not go on to System_init, so its count stays at 1 and
    // the player is sent to log in.
    pass(24 * kHour);
    settle();
    EXPECT_THAT(sent("version.php"), SizeIs(2));
    EXPECT_THAT(sent("System_init"), SizeIs(1));
    WeakRef<Game> old = game();
    EXPECT_TRUE(sees("The game has been updated. Please log in again."));
    tap("OK");
    EXPECT_FALSE(old);
}

TEST_F(GameTest, AClockThatWasAheadAtMidnightFetchesTheNewDayWhenItHasCome) {
    constexpr int kHour = 3600, kSpread = 120;
    answerRaw("version.php", R"({"res":"0"})");
    // The game now believes it is 13:00 while the server has noon.
    GameManager::sharedGameManager()->onSyncTime(
        {}, parseJson(eng::format(R"({"code":"0000","ts":%u})", kNoon + kHour)));
    // The game's clock reads 00:02:02, but on the server it is 23:02:02. This refresh therefore
    // brings the old day and corrects the clock, and an hour later the real midnight needs a
    // second one.
    pass(11 * kHour + kSpread + 2);
    settle();
    EXPECT_THAT(sent("System_init"), SizeIs(1));
    EXPECT_EQ(serverTime(), ServerClock::now());
    pass(kHour);
    settle();
    EXPECT_THAT(sent("System_init"), SizeIs(2));
}

TEST_F(GameTest, MidnightIsAwaitedAlsoWhenTheClockWasSetBackAndForth) {
    constexpr int kHour = 3600, kSpread = 120;
    // First 130 seconds back, more than the spread, then forward to noon again. A frame after each
    // lets the game notice the change.
    for (unsigned late : {kSpread + 10, 0}) {
        setServerTime(kNoon - late);
        stage.frame();
    }
    pass(12 * kHour - 1);
    EXPECT_THAT(sent("version.php"), IsEmpty());
}

TEST_F(GameTest, ANewDayOpensAFeatureAnewOnceThePlayerIsFree) {
    const eng::Ref<Count> posts = eng::make<Count>("fetched anew"),
                          closings = eng::make<Count>("hide levelup");
    const std::function<void(bool)> holds[] = {
        [](bool on) { on ? game()->showBattle(Node::create()) : game()->endBattle(); },
        [](bool on) { models()->getTutorialModel()->setIsRunning(on); }};
    for (auto& hold : holds) {
        game()->NavigateTo(kNavWarrior);
        game()->openPopup(eng::create<UserLevelup>());
        // Turns false once the view has been replaced, even by another of the same feature.
        const eng::WeakRef<Node> screen = game()->getFocusLayer();
        hold(true);
        // The data is fetched at once, but the view may be replaced only when the hold has ended
        // and the popup is closed.
        game()->fetchAnew();
        settle();
        EXPECT_TRUE(screen);
        hold(false);
        settle();
        EXPECT_TRUE(screen) << "the popup is still read";
        pressBack();
        settle();
        EXPECT_FALSE(screen);
        EXPECT_EQ(feature(), kNavWarrior);
    }
    // One fetch and one closed popup for each of the two holds.
    EXPECT_EQ(posts->times, 2);
    EXPECT_EQ(closings->times, 2) << "a step of the tutorial may wait for it";
}

TEST_F(GameTest, ARefusedRefreshIsTriedAgainOrLeadsToTheLogin) {
    refuse("System_init", "8011");
    // False reports no new resources, so the refresh itself goes out and is refused.
    postToGame("check res version complete", eng::Bool::create(false));
    settle();
    tap("OK");
    EXPECT_THAT(sent("System_init"), SizeIs(2));
    WeakRef<Game> old = game();
    pressBack();
    EXPECT_FALSE(old);
}

TEST_F(GameTest, WhoReadsThatHeIsLoggedOutStaysSo) {
    refuse("System_init", "9000");
    postToGame("player outdated");
    settle();
    EXPECT_THAT(sent("login2.php"), IsEmpty()) << "he plays on another phone";
    postToGame("check res version complete", eng::Bool::create(false));
    // Must not start another login or refresh behind the message.
    postToGame("player outdated");
    settle();
    EXPECT_THAT(sent("System_init"), SizeIs(1));
    EXPECT_TRUE(sees("You have been logged out. Please log in again."));
}

TEST_F(GameTest, ScriptsNavigateAndBuyFromTraders) {
    // The id 4000000012 exceeds 2147483647, so a signed 32-bit step between script and server
    // would change it. The last argument, 40, returns as the price in the question.
    run("Game:sharedGame():onConfirmFromLua(5, 1, 0, 0) Game:sharedGame():onConfirmFromLua(4000000012, 3, 1, "
        "40)");
    settle();
    EXPECT_TRUE(sees("Win this hero over for 40 jade?"));
    tap("OK");
    EXPECT_THAT(sent("Wonder_trader"), ElementsAre(R"({"id":5,"buy":0})"));
    EXPECT_THAT(sent("Wonder_warrior"), ElementsAre(R"({"id":4000000012,"buy":1})"));
    run("Game:sharedGame():NavigateTo(kNavSoul)");
    EXPECT_EQ(feature(), kNavSoul);
}

TEST_F(GameTest, TheBarOfAGroupOffersItsUnlockedFeatures) {
    Navigation* bar = eng::create<Navigation>();
    bar->setDelegate(game());
    bar->setNavigateDisplay(kNavLadder);
    show(bar);
    EXPECT_FALSE(sees("ui/nav/icon_18.png"));
    // The bar is already on screen and has to add the newly unlocked button by itself.
    reachLevel(20);
    tap("ui/nav/icon_12.png");
    EXPECT_EQ(feature(), kNavHome) << "its own feature's button is off";
    tap("ui/nav/icon_18.png");
    EXPECT_EQ(feature(), kNavMatch);
}
