/*
 * Tests the expedition's map, line-up, revival popup and shop against prepared answers. Most
 * scenes begin with open(), which prepares the state and then shows the map that asks for it;
 * chooseWarriors() goes on to the line-up of the first stage. Requests are compared word for word,
 * and their number tells whether a tap was swallowed. Later data given to the model must reach
 * whatever is open, without showing it again.
 */
#include "scenes/game/expedition/Expedition.h"

#include "managers/DataManager.h"
#include "model/expedition/ExpeditionModel.h"
#include "model/user/UserModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/common/gui/WarriorExpeditionHead.h"
#include "support/FeatureTest.h"

using eng::Point;
using namespace testing;

namespace {

/// Ash Ronin, Lady Plum, Old Crane and Gate Guard may fight, Reed Archer has fallen, and Iron Monk is too
/// young. The fourth place is locked.
struct ExpeditionTest : FeatureTest {
    explicit ExpeditionTest(int height = usualHeight()) : FeatureTest({.height = height}) {
        // Iron Monk's 59 is one short of the level 60 that the line-up demands. The position with
        // pstatus 0 is the locked one.
        give(
            R"({"user":{"lv":4,"vip":4},"warriors":[{"wid":101,"lv":60},{"wid":102,"lv":60},{"wid":103,"lv":60},
            {"wid":104,"lv":59},{"wid":105,"lv":60},{"wid":106,"lv":60}],"formations":[{"id":1,"pid":1,"pstatus":2},
            {"id":2,"pid":4,"pstatus":1},{"id":3,"pid":5,"pstatus":1},{"id":4,"pid":8,"pstatus":0}]})");
    }

    void open(const std::string& state) {
        // The answer has to wait before the map is shown, because the map asks for the state when
        // it appears.
        answer("ConsciousExpedition_init", state);
        show(Expedition::create(game()));
    }
    void chooseWarriors() {
        open(
            R"({"ce":{"matchId":1},"cems":[{"matchId":1,"name":"Ford","formation":{"9":{"wid":201,"hp_percent":40}}}],
            "cews":[{"wid":105,"hp_percent":0,"state":true}]})");
        tap("m_pTollgate1");
        tap("Line up");
    }
    Point placeOf(std::string_view target) { return stage.find(target)->convertToWorldSpaceAR({}); }
    /// The uppermost head with that name below it: once he is chosen, that in the line-up.
    void tapHead(std::string_view warrior) {
        // The head has no name of its own to look for, so the tap goes 60 above the warrior's
        // name.
        const Point name = placeOf(warrior);
        stage.tap(name.x, name.y + 60);
        settle();
    }
    void drag(float way) {
        stage.drag({320, 400}, {320, 400 + way}, 0.3f);
        settle();
    }
};

TEST_F(ExpeditionTest, ALogoutOverTheLineUpSendsNothingMore) {
    chooseWarriors();
    // Counted beforehand, so that only a request sent while the game is torn down can make a
    // difference.
    const size_t asked = sent("ConsciousExpedition_init").size();
    Game::purgeSharedGame();
    settle();
    EXPECT_THAT(sent("ConsciousExpedition_init"), SizeIs(asked));
}

struct ExpeditionOnShortScreenTest : ExpeditionTest {
    ExpeditionOnShortScreenTest() : ExpeditionTest(960) {}
};

TEST_F(ExpeditionTest, TheMapReachesToTheStageAheadAndABoxOpensOnce) {
    open(
        R"({"ce":{"matchId":4,"exchangeNum":75,"resetNum":3},"cems":[{"matchId":1,"award":true},{"matchId":2},
        {"matchId":3,"award":true},{"matchId":4}]})");
    EXPECT_THAT(texts(), IsSupersetOf({"75", "-1"})) << "of two restarts three are used";
    // The open map follows the user's level: with three restarts used, 1 left means that four are
    // now allowed.
    player()->raiseVipLevel(10);
    EXPECT_THAT(texts(), IsSupersetOf({"75", "1"}));
    const float height = placeOf("m_pTollgate4").y;
    drag(-300);
    EXPECT_EQ(placeOf("m_pTollgate4").y, height) << "there is no looking ahead";
    tap("m_pTollgate5");
    EXPECT_THAT(texts(), Not(Contains("Stage")));
    // The third box was emptied before, and the fourth belongs to the stage that is still to be
    // won. Neither may send a request.
    tap("m_pBox3");
    tap("m_pBox4");
    EXPECT_THAT(sent("ConsciousExpedition_award"), IsEmpty());

    // The other way leads back to the stages already passed, and so to the second box.
    drag(250);
    refuse("ConsciousExpedition_award", "8010");
    tap("m_pBox2");
    answer("ConsciousExpedition_award", R"({"drops":[{"type":6,"coin":500}]})");
    tap("m_pBox2");
    EXPECT_THAT(texts(), Contains("x500"));
    pressBack();
    tap("m_pBox2");
    // Three taps but two requests: the refused one and the one that paid. The third tap finds the
    // box empty.
    EXPECT_THAT(sent("ConsciousExpedition_award"), ElementsAre(R"({"match_id":2})", R"({"match_id":2})"))
        << "after the refusal it was shut again";
}

TEST_F(ExpeditionTest, ARestartAfterTheLastStageBringsTheCloudBack) {
    // The cloud is judged by the red of one pixel of the sky, compared with the same pixel before
    // the restart.
    auto skyBrightness = [this] { return stage.pixel(20, 900).r; };
    constexpr char kOnCloud[] = "Nobody sees what lies ahead.";
    open(R"({"ce":{"matchId":10},"cems":[{"matchId":9}],"cews":[{"wid":101,"hp_percent":0,"state":true}]})");
    const int clear = skyBrightness();
    EXPECT_THAT(texts(), Not(Contains(kOnCloud)));
    // The answer says nothing of the warriors, so the model itself has to clear the fallen state
    // that was given for warrior 101.
    answer("ConsciousExpedition_reset", R"({"ce":{"matchId":1,"resetNum":1},"cems":[{"matchId":1}]})");
    tap("Restart");
    EXPECT_NE(skyBrightness(), clear);
    auto* warriors = eng::Array::create();
    expeditionModel()->getWarriorsByWarriorLocationType(warrior::kLocationTypeAny, warriors);
    EXPECT_FALSE(warriors->at<expedition::ExMyWarriorInfo>(0)->getState());
}

TEST_F(ExpeditionTest, EachEnemyStandsInHisPlace) {
    open(R"({"ce":{"matchId":1},"cems":[{"matchId":1,"formation":{"1":{"wid":201,"hp_percent":40},
        "10":{"wid":202,"hp_percent":0},"18":{"wid":203,"hp_percent":70}}}]})");
    tap("m_pTollgate1");
    for (const auto& [place, warrior] : {std::pair(1, 201), {10, 202}, {18, 203}}) {
        auto head = eng::as<WarriorExpeditionHead>(stage.find(eng::format("m_pWarrior%d", place)));
        // An assertion and not an expectation, because the next line reads the first child. The
        // enemy in place 10 has no health left but must show a head as well.
        ASSERT_TRUE(head && head->getIconSprite()->getChildrenCount()) << place;
        auto picture = eng::as<eng::Sprite>(head->getIconSprite()->getChildren().at(0));
        // Textures are compared by identity, which relies on the resources handing out the same
        // one for the same head and size.
        EXPECT_EQ(picture->getTexture(), resources()->getWarriorHeadIcon(warrior, {90, 90})->getTexture());
    }
}

TEST_F(ExpeditionTest, AsksForTheStateUntilItHasToday) {
    refuse("ConsciousExpedition_init", "8010");
    // The refused request is the first and the answered one the second. A further map finds
    // today's state and asks nothing; only after the reset is there a third.
    show(Expedition::create(game()));
    EXPECT_THAT(sent("ConsciousExpedition_init"), SizeIs(1)) << "not twice at once";
    open(R"({"ce":{"matchId":1},"cems":[{"matchId":1}]})");
    show(Expedition::create(game()));
    EXPECT_THAT(sent("ConsciousExpedition_init"), SizeIs(2));
    models()->resetData();
    show(Expedition::create(game()));
    EXPECT_THAT(sent("ConsciousExpedition_init"), SizeIs(3));
}

TEST_F(ExpeditionTest, WhoeverTakesAFreedPlaceFightsThere) {
    chooseWarriors();
    EXPECT_THAT(texts(), AllOf(Contains("Ash Ronin"), Not(Contains("Iron Monk"))));
    // Nobody has been chosen yet, so there is no battle to ask for.
    tap("Fight!");
    EXPECT_THAT(sent("ConsciousExpedition_battle"), IsEmpty());
    // Ash Ronin takes the first place, 2 in the request, and Lady Plum the second, 3. His second
    // tap frees the first again, and Old Crane moves into it while she stays.
    for (const char* warrior : {"Ash Ronin", "Lady Plum", "Ash Ronin", "Old Crane"}) tapHead(warrior);
    refuse("ConsciousExpedition_battle", "8010");
    tap("Fight!");
    // The refusal has left the line-up as it was. Gate Guard fills the third place, 6 in the
    // request, and nothing is left for Ash Ronin.
    for (const char* warrior : {"Gate Guard", "Ash Ronin"}) tapHead(warrior);
    tap("Fight!");
    EXPECT_THAT(sent("ConsciousExpedition_battle"),
                ElementsAre(R"({"formations":[{"3":102},{"2":103}],"match_id":1})",
                            R"({"formations":[{"3":102},{"2":103},{"6":106}],"match_id":1})"))
        << "the fourth place is locked";
    // The tab narrows the list but not the line-up: Gate Guard is in both, Old Crane only among
    // the chosen.
    tap("Defenders");
    EXPECT_THAT(texts(), AllOf(Contains("Gate Guard").Times(2), Contains("Old Crane").Times(1),
                               Contains("Warriors from level 60 on")));
}

TEST_F(ExpeditionTest, AFallenWarriorIsRevivedForNothingAndThenForJade) {
    chooseWarriors();
    tapHead("Reed Archer");
    EXPECT_THAT(texts(), IsSupersetOf({"Fallen", "0/1"}));
    refuse("ConsciousExpedition_relive", "8010");
    tap("m_pConfirmFree");
    EXPECT_THAT(texts(), Contains("Fallen"));
    tap("Later");
    // Revivals are counted up and shown as what is left: 1 used of 4 gives 3/4, and the higher
    // level turns it into 4/5. "Fallen" stands on the popup, which Later has closed.
    give(R"({"ce":{"reliveNum":1}})");
    settle();
    EXPECT_THAT(texts(), AllOf(Contains("3/4"), Not(Contains("Fallen"))));
    player()->raiseVipLevel(5);
    EXPECT_THAT(texts(), Contains("4/5"));

    tapHead("Reed Archer");
    // The popup stays open while the count goes to 0 and back to 1, and has to change between the
    // free button and the one for jade each time.
    give(R"({"ce":{"reliveNum":0}})");
    EXPECT_TRUE(stage.find("m_pConfirmFree")) << "a new day";
    give(R"({"ce":{"reliveNum":1}})");
    answer("ConsciousExpedition_relive", "{}");
    tap("m_pConfirmGold");
    tap("Cancel");
    // The one request is the refused free revival; a cancelled payment adds none.
    EXPECT_THAT(sent("ConsciousExpedition_relive"), SizeIs(1));
    tap("m_pConfirmGold");
    tap("OK");
    EXPECT_THAT(sent("ConsciousExpedition_relive"), Each(R"({"wid":105})"));
    // Once revived he is chosen like the others, so his name stands in the list and in the
    // line-up.
    tapHead("Reed Archer");
    EXPECT_THAT(texts(), AllOf(Contains("Reed Archer").Times(2), Not(Contains("Fallen"))));
}

TEST_F(ExpeditionTest, TheShopTakesAllThatIsNeededAndNoLess) {
    // The flag costs 50, so 49 points are the nearest case that must fail. The single request
    // further down comes from the second tap, with exactly 50.
    open(R"({"ce":{"matchId":1,"exchangeNum":49},"cems":[{"matchId":1}]})");
    tap("Shop");
    tap("Restart");
    EXPECT_THAT(sent("ConsciousExpedition_reset"), IsEmpty()) << "it lies below the shop";
    auto exchange = [this](const char* offer) {
        stage.tap(500, placeOf(offer).y - 24);
        settle();
    };
    exchange("Array Flag");
    EXPECT_THAT(sent("ConsciousExpedition_exchange"), IsEmpty());
    give(R"({"ce":{"exchangeNum":50}})");
    answer("ConsciousExpedition_exchange",
           R"({"drops":[{"type":1,"item":{"itemId":10244,"num":2}}],"ce":{"exchangeNum":0}})");
    exchange("Array Flag");
    EXPECT_THAT(sent("ConsciousExpedition_exchange"), ElementsAre(R"({"id":2})"));
    EXPECT_THAT(texts(), Contains("x2"));
    pressBack();
    // The first step back closes the reward, this one the shop.
    pressBack();
    EXPECT_THAT(texts(), AllOf(Contains("Restart"), Not(Contains("Expedition shop"))));
}

TEST_F(ExpeditionOnShortScreenTest, ItsPopupsStandInTheMiddle) {
    chooseWarriors();
    tapHead("Reed Archer");
    const float window = placeOf("Fallen").y - placeOf("m_pConfirmFree").y;
    // Half the way from the title to the button is the popup's middle, which should lie near 480,
    // half of the screen's 960.
    EXPECT_NEAR(placeOf("Fallen").y - window / 2, 480, 40);
    // Back through the popup, the line-up and the stage, until the map with its shop is free.
    pressBack();
    pressBack();
    pressBack();
    tap("Shop");
    EXPECT_THAT(texts(), Contains("Expedition shop"));
    pressBack();
    tap("Rules");
}

}  // namespace
