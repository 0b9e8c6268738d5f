/*
 * Drives the alchemy views through taps and checks what they show, which buttons they lock and
 * which requests they send. Most tests give the client a fixed stock of pills and answer its
 * requests with prepared text, so the numbers expected on screen follow from the fixture. Views
 * that report to the line-up get a recording delegate in its place. The last test plays against a
 * served game instead and restarts it, to see that the server has kept what the client showed.
 */
#include "model/ConfigModel.h"
#include "model/alchemy/AlchemyModel.h"
#include "model/formation/FormationModel.h"
#include "model/item/ItemModel.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "scenes/game/alchemy/AlchemyEnhance.h"
#include "scenes/game/alchemy/AlchemyInfoView.h"
#include "scenes/game/alchemy/AlchemyMultiSelect.h"
#include "scenes/game/alchemy/AlchemyView.h"
#include "scenes/game/formation/Formation.h"
#include "support/ServedGameTest.h"

using namespace testing;
using alchemy::AlchemyCurInfo;

namespace {

// Pill 4 is the one being worn, at place 1 of position 1, whose warrior is 101. Pills 1, 4 and 6
// are plain ones, which matters to the tests about grades. A later give() with pills adds to this
// stock or changes it, and the other pills stay.
struct AlchemyTest : FeatureTest {
    explicit AlchemyTest(int height = usualHeight()) : FeatureTest({.height = height}) {
        give(R"({"user":{"lv":50,"vip":4,"coin":100000},"chiNum":1000,"items":[{"itemId":2136,"num":500}],
            "formations":[{"id":1,"wid":101,"pid":1}],"warriors":[{"wid":101,"lv":9}],
            "alchemy":{"stage":1,"lastId":0,"mallNum":1},
            "alchemyPills":[{"id":1,"aid":3001,"lv":1},{"id":2,"aid":3009,"lv":9},{"id":3,"aid":3017,"lv":1},
                {"id":4,"aid":3002,"lv":1,"pid":1,"pos":1},{"id":5,"aid":3018,"lv":2},{"id":6,"aid":3003,"lv":1}]})");
    }
    void openFurnace() {
        game()->NavigateTo(navigation::kNavAlchemy, true);
        settle();
    }
    template <class Page>
    void open(uint32_t id) {
        // The id must be one of the pills already given, as the page gets whatever the lookup
        // finds. The pill is set before the page is shown.
        auto page = eng::create<Page>();
        page->setAlchemy(pills()->getAlchemyCurInfoByID(id));
        show(page);
    }
    bool isEnabled(const char* button) {
        auto item = menuItemOf(stage.find(button));
        // A button without a menu item counts as disabled, just like one that is locked.
        return item && item->isEnabled();
    }
    bool shown(const char* name) const { return stage.find(name); }
};
// The same stock on a stage 960 high.
struct ShortAlchemyTest : AlchemyTest {
    ShortAlchemyTest() : AlchemyTest(960) {}
};

// --- the furnace ---

constexpr char kThreePills[] = R"({"drops":[{"type":20,"pill":{"id":11,"aid":3001,"lv":1}},
    {"type":20,"pill":{"id":12,"aid":3006,"lv":1}},{"type":20,"pill":{"id":13,"aid":3011,"lv":1}}],
    "alchemyStages":[2,3,1]})";

TEST_F(AlchemyTest, ThreePillsFlyASecondApartAndShowOnce) {
    // The first round lets the pills fly to the end and the second cuts the flight short with
    // "Skip". Both must end in the same state.
    for (bool isStopped : {false, true}) {
        SCOPED_TRACE(isStopped);
        answer("Alchemy_alchemyTimes", kThreePills);
        openFurnace();
        tap("m_pSelectMenu2");
        tap("Make");
        // One check covers three buttons: it fails as soon as one of them can be used during the
        // flight.
        EXPECT_FALSE(isEnabled("m_pWishButton") || isEnabled("m_pCloseButton") || isEnabled("m_pBtnEquip"));
        stage.step(1.7f);
        // Each pill brings the price of the stage that came with it: stage 2 costs 20, stage 3
        // costs 40 and stage 1 costs 10. At this moment the first pill of the three has arrived.
        EXPECT_THAT(texts(), AllOf(Contains("Plain Tiger Pill"), Contains("-20")));
        if (isStopped) {
            tap("Skip");
        } else {
            stage.step(1);
            EXPECT_THAT(texts(), AllOf(Contains("Fine Tortoise Pill"), Contains("-40")));
            stage.step(2);
        }
        EXPECT_EQ(pills()->getAlchemyMakeState()->getStage(), 1u);
        ASSERT_TRUE(game()->getTopPopup()) << "the rewards";
        tap("OK");
        EXPECT_FALSE(game()->getTopPopup());
        EXPECT_THAT(texts(), AllOf(Contains("Rare Peach Pill"), Contains("-10"), Not(Contains("Skip"))));
        for (const char* button : {"m_pWishButton", "m_pCloseButton", "m_pBtnEquip", "m_pSelectMenu1"})
            EXPECT_TRUE(isEnabled(button)) << button;
    }
}

TEST_F(AlchemyTest, WhoeverLeavesFindsTheFurnaceAsThePillsHaveLeftIt) {
    // The answer is still on its way when the player goes home. On return the furnace must show
    // the last pill and the price of stage 1, without playing the flight that was missed.
    answerSlowly("Alchemy_alchemyTimes", kThreePills);
    openFurnace();
    tap("m_pSelectMenu2");
    stage.tap("Make");
    game()->NavigateTo(navigation::kNavHome);
    settle();
    openFurnace();
    EXPECT_THAT(texts(), AllOf(Contains("Rare Peach Pill"), Contains("-10")));

    answer("Alchemy_alchemyTimes", kThreePills);
    tap("m_pSelectMenu2");
    tap("Make");
    // Back during the flight does not leave the furnace; it leads straight to the rewards.
    pressBack();
    EXPECT_TRUE(game()->getTopPopup()) << "the rewards";
    EXPECT_EQ(game()->getCurrentFeature(), navigation::kNavAlchemy);
}

TEST_F(AlchemyTest, WhoHasTooManyPillsIsLedToDissolveSome) {
    std::string pills;
    // The new pills alone reach the configured limit, whatever the fixture holds. Their ids start
    // at 100 to keep clear of the fixture's 1 to 6.
    for (int id = 100; id < 100 + int(configUnsigned("ALCHEMY_ALCHEMY_MAX_NUM")); ++id)
        pills += eng::format(R"(%s{"id":%d,"aid":3001,"lv":1})", pills.empty() ? "" : ",", id);
    give(eng::format(R"({"alchemyPills":[%s]})", pills));
    openFurnace();
    tap("Make");
    tap("OK");
    EXPECT_THAT(texts(), Contains("Dissolve pills"));
    // The limit is checked before anything is sent, so the server never hears of this attempt.
    EXPECT_THAT(sent("Alchemy_alchemy"), IsEmpty());
}

TEST_F(ShortAlchemyTest, EachPillIsMadeOnceAndARefusalLocksNothing) {
    answerSlowly("Alchemy_alchemy", R"({"alchemy":{"stage":2,"lastId":3001,"mallNum":1}})");
    openFurnace();
    EXPECT_THAT(texts(),
                AllOf(Contains("Nothing made yet"), Contains("500"), Contains("-10"), Contains("4")));
    // Both taps come before the answer does, so the second one must find the button locked;
    // otherwise two requests would be counted below.
    stage.tap("Make");
    stage.tap("Make");
    settle();
    EXPECT_THAT(sent("Alchemy_alchemy"), SizeIs(1));
    EXPECT_FALSE(isEnabled("m_pWishButton")) << "the pill is on its way";
    stage.step(3);
    EXPECT_THAT(texts(),
                AllOf(Contains("Plain Tiger Pill"), Contains("-20"), Not(Contains("Nothing made yet"))));
    tap("m_pItemBox");
    // The page opened from the furnace only informs: it can be closed, but offers no "Enhance".
    EXPECT_THAT(texts(), AllOf(Contains("Close"), Contains("+20"), Not(Contains("Enhance"))));
    tap("Close");

    // After a refusal no pill will arrive to unlock the buttons, so the refusal itself has to do
    // it.
    refuse("Alchemy_qAlchemy", "8012");
    tap("m_pSelectMenu3");
    EXPECT_THAT(texts(), AllOf(Contains("50"), Contains("-150")));
    tap("Make");
    EXPECT_THAT(sent("Alchemy_qAlchemy"), SizeIs(1));
    EXPECT_TRUE(isEnabled("m_pWishButton") && isEnabled("m_pSelectMenu1") && isEnabled("m_pCloseButton"));

    // Nine herbs are fewer than the 20 that stage 2 asks for. The count of requests stays at the
    // one from the start of the test.
    give(R"({"items":[{"itemId":2136,"num":9}]})");
    tap("m_pSelectMenu1");
    tap("Make");
    EXPECT_THAT(texts(), Contains("You have too few Spirit Herbs. Bronze Chests hold some."));
    EXPECT_THAT(sent("Alchemy_alchemy"), SizeIs(1));
}

TEST_F(AlchemyTest, TheBackKeyClosesOneViewAfterAnother) {
    openFurnace();
    tap("Pills");
    tap("Dragon Pill");
    // Named from the top down: the pill's own page, then the list beneath it. The third press
    // leaves the furnace for home.
    for (const char* view : {"Immortal", "Dissolve several"}) {
        EXPECT_THAT(texts(), Contains(view));
        pressBack();
        EXPECT_THAT(texts(), Not(Contains(view)));
    }
    pressBack();
    EXPECT_EQ(game()->getCurrentFeature(), navigation::kNavHome);
}

TEST_F(AlchemyTest, InTheHottestFurnaceAPremiumPillIsAnOrdinaryOne) {
    // At stage 6 the third choice shows no price of 50 and sends the ordinary request. That is why
    // it works although the day's premium pills are used up, which shows once the stage falls back
    // to 1.
    give(R"({"alchemy":{"stage":6,"lastId":3001,"mallNum":9}})");
    openFurnace();
    tap("m_pSelectMenu3");
    EXPECT_THAT(texts(), AllOf(Contains("-300"), Not(Contains("50"))));
    answer("Alchemy_alchemy", R"({"alchemy":{"stage":1,"lastId":3013,"mallNum":9}})");
    tap("Make");
    stage.step(3);
    EXPECT_THAT(sent("Alchemy_alchemy"), SizeIs(1));
    EXPECT_THAT(sent("Alchemy_qAlchemy"), IsEmpty());
    EXPECT_FALSE(isEnabled("m_pWishButton")) << "none is left today";
    // A higher VIP level raises the daily allowance, and the button must follow at once without
    // being chosen again.
    player()->raiseVipLevel(7);
    EXPECT_TRUE(isEnabled("m_pWishButton"));
    tap("m_pSelectMenu1");
    EXPECT_TRUE(isEnabled("m_pWishButton"));
}

// --- one pill ---

TEST_F(AlchemyTest, APillIsEnhancedForWhatItsPageSays) {
    open<AlchemyEnhance>(1);
    // Level 1 gives 20 and level 2 would give 24, for 10 chi and 200 silver. The last two numbers
    // are what the player owns.
    EXPECT_THAT(texts(), IsSupersetOf({"Plain Tiger Pill", "+20", "+24", "- 10", "- 200", "1000", "100000"}));
    EXPECT_EQ(eng::as<eng::BitmapLabel>(stage.find("m_pToUpLevel"))->getString(), "2");
    answer("Alchemy_strengthen",
           R"({"alchemyPill":{"id":1,"aid":3001,"lv":2},"chiNum":990,"user":{"coin":99800}})");
    tap("m_pEnhanceButton");
    stage.step(1);
    EXPECT_THAT(sent("Alchemy_strengthen"), ElementsAre(R"({"aid":1})"));
    // The page has moved on to the step from level 2 to 3. What is owned fell by exactly the
    // price: 1000 - 10 = 990 and 100000 - 200 = 99800.
    EXPECT_THAT(texts(), IsSupersetOf({"+24", "+28", "- 20", "990", "99800"}));
    EXPECT_TRUE(stage.find("SN_ui/kit/icon_arrow.png")->getParent() == stage.find("m_pEffectNode"))
        << "what the effect plays over stays";

    // One chi short of the 20 now asked. Afterwards there is chi enough but too little silver, so
    // each of the two is tested alone.
    give(R"({"chiNum":19})");
    tap("m_pEnhanceButton");
    EXPECT_THAT(texts(), Contains("You have too little chi or silver for that."));
    give(R"({"chiNum":1000,"user":{"coin":399}})");
    EXPECT_THAT(texts(), Contains("399"));
    tap("m_pEnhanceButton");
    EXPECT_THAT(sent("Alchemy_strengthen"), SizeIs(1));
    tap("Back");

    open<AlchemyEnhance>(2);
    // The level changes while the page is open. Only id and level are sent; the page has to turn
    // from an offer into the notice that nothing more can be done.
    give(R"({"alchemyPills":[{"id":2,"lv":10}]})");
    settle();
    EXPECT_THAT(texts(), AllOf(Contains("The highest level"), Contains("- 0")));
    tap("m_pEnhanceButton");
    EXPECT_THAT(texts(), Contains("This pill has reached its highest level."));
}

/// Notes what the view asks of the line-up.
struct LineUp : Object, FormationDelegate {
    void showFormationView() override { calls.push_back("line-up"); }
    void showAlchemySelectView(formation::PositionInfo*) override { calls.push_back("choose"); }
    void showChangeFormationView() override {}
    void showEquipSelectView(eng::Array*, formation::PositionInfo*, uint32_t, equip::EquipToType) override {}
    void showEquipInfoView(uint32_t, formation::PositionInfo*) override {}
    void showEquipEnhanceView(uint32_t) override {}
    void showEquipRefineView(uint32_t) override {}
    void showAlchemyInfoView(uint32_t, formation::PositionInfo*) override {}
    void showAlchemyEnhanceView(uint32_t) override {}
    void selectedEquip(equip::EquipCurInfo*, equip::EquipToType) override {}
    // A null pill means that nothing was chosen, and is noted as "none" so that the order of calls
    // can be compared as a whole.
    void selectedAlchemy(AlchemyCurInfo* pill) override {
        calls.push_back(pill ? pill->getBaseInfo()->getAlchemyName() : "none");
    }

    std::vector<std::string> calls;
};

TEST_F(ShortAlchemyTest, TheLineUpKeepsOneViewForAllPills) {
    // The references keep the delegate and the view alive while the view is off the stage, since
    // it is taken off and shown again below.
    eng::Ref<LineUp> lineUp = eng::make<LineUp>();
    eng::Ref<AlchemyInfoView> view = AlchemyInfoView::create(AlchemyInfoView::kTypeEnhanceAndChange);
    view->setFormationInfo(lineUp, formation::PositionInfo::create());
    view->setAlchemy(pills()->getAlchemyCurInfoByID(3));
    show(view);
    EXPECT_THAT(texts(), AllOf(Contains("Dragon Pill"), Not(Contains("Attack"))));
    // This pill has no attack to show and cannot be enhanced.
    EXPECT_FALSE(isEnabled("m_pEnhanceButton"));
    tap("Change");
    // The same view gets another pill while it is shown and must replace all it said about the
    // first.
    view->setAlchemy(pills()->getAlchemyCurInfoByID(5));
    settle();
    EXPECT_THAT(texts(), IsSupersetOf({"Rare Eagle Pill", "Critical", "+2.00%", "Rare"}));
    tap("m_pEnhanceButton");
    EXPECT_TRUE(shown("m_pCancleButton"));
    // The enhancing page was open when the view left. Shown again, the view has to start without
    // it.
    view->removeFromParentAndCleanup(false);
    show(view);
    EXPECT_FALSE(shown("m_pCancleButton")) << "the page about the pill before";
    tap("m_pCloseButton");
    EXPECT_THAT(lineUp->calls, ElementsAre("choose", "line-up"));
}

TEST_F(ShortAlchemyTest, FromTheLineUpAPillIsChangedForAnother) {
    game()->NavigateTo(navigation::kNavFormation, true);
    settle();
    auto* page = eng::as<Formation>(game()->getFocusLayer());
    formation::PositionInfo* position = lineUp()->getPositionInfoById(1);
    // The place within the position travels in this field; it becomes the "pos" of the request
    // below, next to the position's id as "fid".
    position->iEquipPos = 1;
    page->showAlchemyInfoView(4, position);
    settle();
    tap("Change");
    tap("Rare Tiger Pill");
    tap("Confirm");
    EXPECT_THAT(sent("Alchemy_equipAlchemyPill"), ElementsAre(R"({"aid":2,"fid":1,"pos":1})"));
    EXPECT_THAT(texts(), Not(Contains("Rare Tiger Pill")));
    // The line-up must still be able to open a page after the exchange, here for the pill worn
    // before.
    page->showAlchemyEnhanceView(4);
    settle();
    EXPECT_THAT(texts(), Contains("Plain Tortoise Pill"));
}

// --- lists ---

TEST_F(AlchemyTest, OneRowStandsOpenAndLeadsOn) {
    show(eng::create<AlchemyView>());
    EXPECT_THAT(texts(), IsSupersetOf({"Plain Tortoise Pill", "Worn by", "Ash Ronin"}));
    EXPECT_FALSE(shown("m_pExtNode"));
    // The name itself leads to the pill's page, so the row is unfolded by a tap further right and
    // a little below the name. The position is looked up anew each time, as an open row moves
    // those under it.
    auto open = [this](const char* pill) {
        const Point name = stage.find(pill)->convertToWorldSpace({0, 0});
        stage.tap(574, name.y - 20);
        settle();
    };
    open("Plain Tiger Pill");
    EXPECT_TRUE(isEnabled("m_pSellButton"));
    open("Plain Tortoise Pill");
    EXPECT_FALSE(isEnabled("m_pSellButton")) << "it is worn";
    tap("m_pEnhanceButton");
    // This spot lies over the list. If the touch went through, the list would react and the page
    // with "+14" might be gone.
    stage.tap(320, 1000);
    settle();
    EXPECT_THAT(texts(), Contains("+14")) << "nothing beneath the page gets touches";
    tap("Back");
    tap("Dragon Pill");
    EXPECT_THAT(texts(), Contains("Immortal"));
    tap("m_pCloseButton");
    // The message changes no pill, yet it is enough to fold the open row.
    give(R"({"alchemyPills":[]})");
    settle();
    EXPECT_FALSE(shown("m_pExtNode")) << "any change folds the rows";
}

TEST_F(ShortAlchemyTest, ThePickerHandsOverOneOrNone) {
    eng::Ref<LineUp> lineUp = eng::make<LineUp>();
    eng::Ref<AlchemySelectView> view = eng::create<AlchemySelectView>();
    view->setAlchemySelecteDelegate(lineUp);
    view->setPositionY(heightShortfall() / 2);
    // Pill 7 is worn at position 6, which the fixture's formations do not have. Together with pill
    // 4 that makes two rows marked as worn.
    give(R"({"alchemyPills":[{"id":7,"aid":3010,"lv":1,"pid":6,"pos":1}]})");
    show(view);
    EXPECT_THAT(std::ranges::count(texts(), "Worn by"), 2) << "also where the position is gone";
    // The second choice replaces the first, so the first "Confirm" hands over the tortoise pill.
    // The choice outlasts it: the next tap on the same pill takes the tick away, and the second
    // "Confirm" hands over none.
    for (const char* target :
         {"Dragon Pill", "Plain Tortoise Pill", "Confirm", "Plain Tortoise Pill", "Confirm"})
        tap(target);
    tap("Dragon Pill");
    // Showing the view again forgets the tick, hence the third "none". The fourth comes from
    // "Back", which drops a choice that was made.
    view->removeFromParentAndCleanup(false);
    show(view);
    tap("Confirm");
    tap("Dragon Pill");
    tap("Back");
    EXPECT_THAT(lineUp->calls, ElementsAre("Plain Tortoise Pill", "none", "none", "none"));
}

TEST_F(ShortAlchemyTest, TicksBelongToOneGradeAndAskBeforeAPreciousPillGoes) {
    constexpr char kRare[] = "SN_ui/neidan/neidan_btn_zise.png",
                   kPlain[] = "SN_ui/neidan/neidan_btn_lvse.png";
    show(eng::create<AlchemyMultiSelect>());
    EXPECT_THAT(texts(), Not(Contains("Plain Tortoise Pill"))) << "worn";
    tap("Plain Tiger Pill");
    // Turning to another grade clears the tick on the plain pill, so there is nothing to confirm.
    tap(kRare);
    tap("m_pConfirmButton");
    EXPECT_THAT(texts(), Contains("Choose the pills to dissolve first."));
    tap("Rare Eagle Pill");
    tap("m_pConfirmButton");
    // A rare pill is not dissolved at once: a question comes first, and cancelling it sends
    // nothing.
    EXPECT_THAT(sent("Alchemy_decompose"), IsEmpty());
    tap("m_pCancel");

    tap(kPlain);
    tap("All");
    tap("m_pConfirmButton");
    // "All" takes the plain pills 1 and 6 but not the worn pill 4. Their order in the request does
    // not matter. No question is asked for this grade.
    EXPECT_THAT(sent("Alchemy_decompose"), ElementsAre(AnyOf(R"({"aids":[1,6]})", R"({"aids":[6,1]})")));
    EXPECT_THAT(texts(), Not(Contains("Plain Tiger Pill")));
}

// --- all of it ---

struct ServedAlchemyTest : ServedGameTest {
    static uint32_t countPills() { return uint32_t(pills()->getAlchemyList()->count()); }
    // The pill must be in the list, as the result of the search is used at once.
    static uint32_t idOf(uint32_t kind) {
        return pills()
            ->getAlchemyList()
            ->find<AlchemyCurInfo>([=](auto* pill) { return pill->getAlchemyId() == kind; })
            ->getId();
    }
};

TEST_F(ServedAlchemyTest, PillsAreMadeEnhancedWornAndDissolved) {
    logIn(kElderPeak);
    game()->NavigateTo(navigation::kNavAlchemy);
    settle();
    const uint32_t before = countPills(), points = player()->getPoints();
    // The tabs make one, one and three pills, five in all. The one with three comes last because
    // its rewards stay open until the "OK" after the loop. The 50 points go to the premium pill.
    for (const char* tab : {"m_pSelectMenu1", "m_pSelectMenu3", "m_pSelectMenu2"}) {
        tap(tab);
        tap("Make");
        stage.step(5);
    }
    tap("OK");
    EXPECT_EQ(countPills(), before + 5);
    EXPECT_EQ(player()->getPoints(), points - 50);

    const uint32_t tiger = idOf(3013), chi = pills()->getAlchemyChiNum()->getChiNum();
    tap("Wear");
    tap("m_pAlchemyBox2");
    tap("Heavenly Tiger Pill");
    tap("Confirm");
    tap("m_pAlchemyBox2");
    // The first tap opens the enhancing page from the pill's page, the second one raises the level
    // there.
    tap("m_pEnhanceButton");
    tap("m_pEnhanceButton");
    stage.step(1);
    EXPECT_THAT(texts(), Contains("+96"));

    game()->NavigateTo(navigation::kNavAlchemy);
    settle();
    tap("Pills");
    const uint32_t held = countPills();
    tap("m_pResolveButton");
    tap("Plain Peach Pill");
    tap("m_pConfirmButton");
    tap("OK");
    EXPECT_EQ(countPills(), held - 1);
    const auto* made = pills()->getAlchemyMakeState();
    // Copied as plain values, because the loop compares them with a model that has been filled
    // anew after the restart.
    const uint32_t lastId = made->getLastId(), stage = made->getStage();

    for (bool isRestarted : {false, true}) {
        if (isRestarted) restart();
        SCOPED_TRACE(isRestarted);
        // Five pills were made and one was dissolved. Enhancing took 80 chi and the dissolved pill
        // gave 5 back.
        EXPECT_EQ(countPills(), before + 4);
        EXPECT_EQ(pills()->getAlchemyChiNum()->getChiNum(), chi - 80 + 5);
        EXPECT_EQ(pills()->getAlchemyCurInfoByID(tiger)->getLevel(), 2);
        EXPECT_EQ(pills()->getEquipedAlchemyByIdAndType(1, 2)->getId(), tiger);
        EXPECT_EQ(pills()->getAlchemyMakeState()->getLastId(), lastId);
        EXPECT_EQ(pills()->getAlchemyMakeState()->getStage(), stage);
        EXPECT_EQ(pills()->getAlchemyMakeState()->getVipCount(), 1u);
    }
}

}  // namespace
