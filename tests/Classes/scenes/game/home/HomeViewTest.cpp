/*
 * The hub is tested as the place from which the features are reached: its buttons, the rings of
 * grouped features, the badges, the small menu and the line-up of warriors. Most tests change a
 * model or post an event and then look at the hub that is already open, so they also check that it
 * follows the models without being entered again. Features unlock by level or group, so a test
 * first calls reachLevel or openGroup for what it wants to tap. After a tap, feature() tells where
 * the navigation has led.
 */
#include "scenes/game/home/HomeView.h"

#include "model/ConfigModel.h"
#include "model/activity/ActivityModel.h"
#include "model/guild/GuildModel.h"
#include "model/mail/MailModel.h"
#include "model/weekly/WeeklyModel.h"
#include "scenes/game/home/FooterMenuView.h"
#include "support/HubTest.h"

using namespace navigation;
using namespace testing;

namespace {

constexpr const char* kAdventure = "SN_ui/home/img_1_n.png";
constexpr const char* kContests = "SN_ui/home/img_2_n.png";
constexpr const char* kCampaign = "SN_ui/nav/icon_103.png";
constexpr const char* kArena = "SN_ui/nav/icon_12.png";
constexpr const char* kWorldBoss = "SN_ui/nav/icon_55.png";

struct HomeViewTest : HubTest {
    static void set(const char* constant, const char* value) {
        models()->getConfigModel()->setConfigByKey(constant, value);
    }
    // A label that is not found reads as "hidden", so a missing badge can be compared like a
    // number and needs no null check.
    std::string textOf(std::string_view name) const {
        auto label = eng::as<eng::HasText>(stage.find(name));
        return label ? label->getString() : "hidden";
    }
    // A negative way goes to the left: -240 drags from x 440 to x 200. The step afterwards gives
    // the line-up time to come to rest.
    void swipe(float way) {
        stage.drag({320 - way / 2, 740}, {320 + way / 2, 740}, 0.2f);
        stage.step(0.4f);
    }
};

// The parameter is the width and height of the stage, handed on to HubTest before the hub is
// built.
struct HubSizeTest : HubTest, WithParamInterface<std::pair<int, int>> {
    HubSizeTest() : HubTest(GetParam().first, GetParam().second) {}
};

}  // namespace

TEST_P(HubSizeTest, EveryButtonCanBeReached) {
    // With all that can ever be there.
    models()->getActivityModel()->setSpecialActivityType(4);
    models()->getActivityModel()->parseOnlineAward({}, {});
    const Json::Value weekly = parseJson(R"([{"type":1}])");
    models()->getWeeklyModel()->parseWeekly(weekly);
    give(R"({"user":{"charged":true}})");
    reachLevel(60);
    for (auto group : {KNavCatPve, KNavCatPvp, KNavCatWarrior, KNavCatUnion, KNavCatWorkshop})
        openGroup(group);
    settle();
    const std::pair<const char*, NavigationType> buttons[] = {
        {"mail", kNavMail},        {"cards", kNavMallLottery},     {"events", kNavActivity},
        {"special", kNavActivity}, {"tasks", kNavActiveness},      {"prizes", kNavPrize},
        {"recharge", kNavAccount}, {"home_btn_zr", kNavFormation}, {"bag", kNavInventory},
        {"gear", kNavEquip},       {"feats", kNavAchievement},     {"shop", kNavMall},
        {"elite", kNavElite},      {"festival", kNavPveActivity},  {"team", kNavTeam},
        {"tower", kNavTower},      {"strategy", kNavStrategy},     {"expedition", kNavExpedition},
        {"jiwu", kNavJiwuEquip},   {"icon_weekly45", kNavChess}};
    // A picture that is covered or off the stage would lead nowhere or to another feature, so the
    // tap is judged by where it leads. The way back home readies the hub for the next button.
    for (auto [picture, wanted] : buttons) {
        tap(eng::format("SN_ui/home/%s.png", picture));
        EXPECT_EQ(feature(), wanted) << picture;
        game()->NavigateTo(kNavHome);
    }
    // The corners of the outermost rings.
    const std::tuple<int, int, NavigationType> rings[] = {
        {1, 103, kNavPve}, {1, 47, kNavPveActivity}, {8, 43, kNavEquipBurn}, {8, 42, kNavRebirth}};
    for (auto [group, node, wanted] : rings) {
        tap(eng::format("SN_ui/home/img_%d_n.png", group));
        tap(eng::format("SN_ui/nav/icon_%d.png", node));
        EXPECT_EQ(feature(), wanted);
        game()->NavigateTo(kNavHome);
    }
    tap("m_pOtherButton");
    tap("Friends");
    EXPECT_EQ(feature(), kNavFriends);
    tap("SN_ui/home/home.png");

    tap("m_pOtherButton");
    for (const char* opener : {"Settings", "SN_ui/home/sign.png", "m_pOnlineMenu"}) {
        tap(opener);
        EXPECT_TRUE(game()->getTopPopup()) << opener;
        tap("SN_ui/kit/close.png");
        EXPECT_FALSE(game()->getTopPopup()) << opener;
    }
    // On the hub the back key asks a question first; Cancel must close it and leave no box open.
    pressBack();
    tap("Cancel");
    EXPECT_FALSE(DMessageBox::getTopBox());
}

// The same walk is made on each of these stages, from the shortest to the tallest at width 640 and
// on one that is wider.
INSTANTIATE_TEST_SUITE_P(, HubSizeTest,
                         Values(std::pair{640, 960}, std::pair{640, 1136}, std::pair{640, 1386},
                                std::pair{768, 1024}));

TEST_F(HomeViewTest, ARingOpensUntilATouchBesideItAndItsFeaturesUnlock) {
    openGroup(KNavCatPvp);
    openGroup(KNavCatWorkshop);
    EXPECT_FALSE(sees(kArena));
    tap(kContests);
    // A locked feature is drawn with another shader program than an open one, so the two pictures
    // are compared with each other. At level 20, past the 18 that is asked for, the programs must
    // be the same.
    EXPECT_NE(stage.find(kWorldBoss)->getShaderProgram(), stage.find(kArena)->getShaderProgram()) << "grey";
    tap(kWorldBoss);
    EXPECT_THAT(texts(), Contains("Opens at level 18."));

    reachLevel(20);
    ASSERT_TRUE(sees(kWorldBoss)) << "a rebuilt ring stays open";
    EXPECT_EQ(stage.find(kWorldBoss)->getShaderProgram(), stage.find(kArena)->getShaderProgram());

    tap("SN_ui/home/img_8_n.png");
    EXPECT_FALSE(sees(kArena));
    EXPECT_TRUE(sees("SN_ui/nav/icon_37.png"));
    // Locking the group again takes its button off the hub, not just the features in its ring.
    models()->getNavigationModel()->setUnlockStatus(KNavCatPvp, false);
    EXPECT_FALSE(sees(kContests));
}

TEST_F(HomeViewTest, EveryFeatureInTheSamplesRingsHasAScreen) {
    reachLevel(60);
    for (auto id : {KNavCatPve, KNavCatPvp, KNavCatWarrior, KNavCatUnion, KNavCatWorkshop}) {
        NavigationNode* group = models()->getNavigationModel()->getNavigationNodeById(id);
        // A group that stays locked even at level 60 is passed over. For the others, each node of
        // the ring must lead away from the hub, whatever screen it opens.
        if (!group->isUnlocked()) continue;
        for (NavigationNode* node : group->getChildren()->each<NavigationNode>()) {
            game()->NavigateTo(node->getNavType());
            EXPECT_FALSE(eng::as<HomeView>(game()->getFocusLayer())) << node->getNavType();
        }
    }
}

TEST_F(HomeViewTest, ANewGuildWaitsADayForItsBoss) {
    reachLevel(16);
    openGroup(KNavCatUnion);
    guilds()->getSelfInfo()->setGuildID(3);
    guilds()->getGuildInfo()->setGuildID(3);
    // A guild founded this very moment is refused, and the player stays on the hub. Moving the
    // founding back by 86400 seconds puts it on the day before at any hour, so the same tap then
    // leads to the boss.
    guilds()->getGuildInfo()->setCreateTs(serverTime());
    tap("SN_ui/home/img_7_n.png");
    tap("SN_ui/nav/icon_31.png");
    EXPECT_TRUE(sees("A guild meets its boss from the day after its founding."));
    EXPECT_EQ(feature(), kNavHome);
    guilds()->getGuildInfo()->setCreateTs(serverTime() - 86400);
    tap("SN_ui/nav/icon_31.png");
    EXPECT_EQ(feature(), kNavGuildBoss);
}

TEST_F(HomeViewTest, AWeeklyFeatureHasItsButtonWhileItIsOpen) {
    constexpr char kChess[] = "SN_ui/home/icon_weekly45.png", kMirage[] = "SN_ui/home/icon_weekly46.png";
    auto open = [](const char* types) {
        const Json::Value list = parseJson(types);
        models()->getWeeklyModel()->parseWeekly(list);
    };
    EXPECT_FALSE(sees(kChess));
    // Type 4 has no button on the hub, so the container two levels above the picture holds one
    // child although two types are open.
    open(R"([{"type":1},{"type":4}])");
    EXPECT_TRUE(sees(kChess));
    EXPECT_EQ(stage.find(kChess)->getParent()->getParent()->getChildrenCount(), 1u) << "none for the award";
    // A new list replaces the former one: the type that is missing from it loses its button.
    open(R"([{"type":2}])");
    EXPECT_FALSE(sees(kChess));
    tap(kMirage);
    EXPECT_EQ(feature(), kNavMirage);
}

TEST_F(HomeViewTest, BadgesFollowTheModels) {
    EXPECT_EQ(textOf("m_pNewMailLabel"), "hidden");
    // The badge shows the sum of the three kinds, 2 + 1 + 0 = 3.
    mailbox()->setNewMailsNum(2, 1, 0);
    EXPECT_EQ(textOf("m_pNewMailLabel"), "3");

    postToGame("achievement_flash", eng::Integer::create(2));
    EXPECT_EQ(textOf("m_pAchievementCount"), "2");
    postToGame("achievement_flash", eng::Integer::create(0));
    EXPECT_EQ(textOf("m_pAchievementCount"), "hidden");

    EXPECT_EQ(textOf("m_pAvailableLabel"), "hidden");
    // The badge counts what can be made, not the pieces: five of them give one spear, so it reads
    // 1.
    give(R"({"items":[{"itemId":2020,"num":5}]})");
    EXPECT_EQ(textOf("m_pAvailableLabel"), "1") << "a spear can be made";

    EXPECT_FALSE(sees("SN_ui/home/special.png"));
    models()->getActivityModel()->setSpecialActivityType(4);
    EXPECT_TRUE(sees("SN_ui/home/special.png"));
}

TEST_F(HomeViewTest, ANumberBesideItsBadgeAlsoShowsNothingToCombine) {
    auto number = eng::BitmapLabel::create();
    // The 7 proves that the bar writes the number itself. With nothing to combine, a label
    // assigned without its badge must read 0 and not keep its old text.
    number->setString("7");
    auto bar = eng::create<FooterMenuView>();
    bar->assignMember(bar, "m_pAvailableLabel", number);
    show(bar);
    EXPECT_EQ(number->getString(), "0");
}

TEST_F(HomeViewTest, TheOnlineGiftCountsDownUntilItIsReady) {
    ActivityModel* activities = models()->getActivityModel();
    auto tell = [&](size_t taken, unsigned time) {
        const Json::Value state =
            parseJson(eng::format(R"({"onlineGift":%u,"onlineGiftTs":%u})", unsigned(taken), time));
        activities->parseOnlineAward({}, state);
    };
    // The start is chosen so that start plus waiting time falls 65 seconds after noon, whatever
    // the first gift takes. That gives 00:01:05, after 64 seconds 00:00:01, and one second later
    // the countdown goes while the button stays.
    tell(0, kNoon + 65 - activities->getNextOnlineAward()->getTime());
    EXPECT_EQ(textOf("m_pCountdown"), "00:01:05");
    pass(64);
    EXPECT_EQ(textOf("m_pCountdown"), "00:00:01");
    pass(1);
    EXPECT_EQ(textOf("m_pCountdown"), "hidden");
    EXPECT_TRUE(sees("m_pOnlineMenu"));
    // With as many gifts taken as the list holds, none is left to wait for, and the button itself
    // disappears.
    tell(activities->getOnlineAwardList()->count(), kNoon);
    EXPECT_FALSE(sees("m_pOnlineMenu"));
}

TEST_F(HomeViewTest, TheLineUpTurnsRoundAndTalks) {
    set("HERO_DIALOG_PROB", "0");
    game()->NavigateTo(kNavHome, true);
    // The line-up has three warriors, so the fourth name is the first again. The loop swipes once
    // more after checking it, which leaves Old Crane in front: the level 9 below is his, and the
    // next turn brings Tide Singer.
    for (const char* name : {"Ash Ronin", "Old Crane", "Tide Singer", "Ash Ronin"}) {
        EXPECT_EQ(textOf("m_pName"), name);
        swipe(-240);
    }
    EXPECT_EQ(textOf("m_pLevel"), "9");

    set("HERO_DIALOG_PROB", "100");
    // The bubble has no name to look for, so it is noticed by the count of texts: one more while a
    // warrior talks, and back to the old count once a ring opens. The chance was 0 until here to
    // keep this count free of it.
    const size_t silent = texts().size();
    pass(6);
    EXPECT_EQ(textOf("m_pName"), "Tide Singer") << "it turns by itself";
    EXPECT_EQ(texts().size(), silent + 1);
    tap(kAdventure);
    EXPECT_EQ(texts().size(), silent) << "a ring closes the bubble";

    // This delegate stands in for the game and notes the warrior handed to it. The -1 means that
    // nobody has called yet, which differs from the 0 that the line-up button passes for no
    // particular warrior.
    struct : Object, NavigationDelegate {
        void NavigateTo(NavigationType, bool, Object* warrior, bool) override {
            id = eng::as<eng::Integer>(warrior)->get();
        }
        DPopup* openPopup(DPopup*) override { return nullptr; }
        DPopup* openActivityPopup(DPopup*) override { return nullptr; }
        void showAnnounce() override {}
        int id = -1;
    } listener;
    show(HomeView::create(&listener));
    // The tap lands on the warrior in front, whose id must arrive at the delegate.
    stage.tap(320, 620);
    EXPECT_EQ(listener.id, 101);
    tap("SN_ui/home/home_btn_zr.png");
    EXPECT_EQ(listener.id, 0);
}

TEST_F(HomeViewTest, TheSmallMenuClosesAtATouchBesideIt) {
    tap("m_pOtherButton");
    EXPECT_TRUE(sees("Settings"));
    tap("m_pOtherButton");
    EXPECT_FALSE(sees("Settings"));
    tap("m_pOtherButton");
    // A touch beside the open menu does two things at once: it closes the menu and still reaches
    // the button under it, whose ring opens.
    tap(kAdventure);
    EXPECT_FALSE(sees("Settings"));
    EXPECT_TRUE(sees(kCampaign)) << "the touch goes on";
}
