/*
 * Opens the line-up of another player in a popup and checks what it shows and when it asks the
 * server. The fixture prepares the answer for player 7, and open() hands the model's formation to
 * a new view. One test reads the page and turns it, while the other opens the popup repeatedly and
 * counts the requests.
 */
#include "scenes/game/formation/OtherFormationView.h"

#include "managers/DataManager.h"
#include "model/otherformation/OtherFormationModel.h"
#include "scenes/game/Game.h"
#include "support/FeatureTest.h"

using namespace testing;

namespace {

constexpr char kRequest[] = "Formation_getOtherFormation";
// Only warriors 101 and 103 have a fight value, 500 and 40, so the whole line-up comes to 540.
constexpr char kRival[] = R"({"otherFormation":{"uid":7,
    "formations":[{"id":1,"wid":101,"pid":1,"pstatus":2},{"id":2,"wid":102,"pid":2},{"id":3,"wid":103,"pid":3},
                  {"id":4,"wid":105,"pid":4},{"id":5,"wid":107,"pid":5},{"id":6,"wid":108,"pid":6}],
    "warriors":[{"wid":101,"lv":1,"exp":5,"uplv":2,"slv":3},{"wid":102},{"wid":103},{"wid":105},{"wid":107},{"wid":108}],
    "natures":[{"wid":101,"hp":900,"speed":33,"fight":500},{"wid":103,"hp":777,"fight":40}],
    "equips":[{"id":1,"eid":1001,"lv":12,"pid":1,"object":1}]}})";

struct OtherFormationViewTest : FeatureTest {
    OtherFormationViewTest() : FeatureTest({.height = 960}) { answer(kRequest, kRival); }
    // The default argument is evaluated at each call, so every visit starts from what the model
    // holds at that time.
    void open(otherFormation::FormationInfo* formation = others()->getForamtionInfoByUid(7)) {
        auto view = eng::create<OtherFormationView>();
        view->setFormationInfo(formation);
        show(view);
    }
    static OtherFormationModel* others() { return models()->getOtherFormationModel(); }
};

TEST_F(OtherFormationViewTest, ShowsOneWarriorAtATime) {
    // The viewer's own armour is nothing that the rival could wear.
    give(R"({"equips":[{"id":50,"eid":1011}]})");
    open();
    // Worn pieces show their own name and empty slots the name of their kind: "Bamboo Spear" takes
    // the place of "Weapon", while "Armour" stays.
    EXPECT_THAT(texts(), IsSupersetOf({"Ash Ronin", "900", "500", "540", "Bamboo Spear", "Armour"}));
    EXPECT_FALSE(stage.find("Weapon") || stage.find("m_pCanAdd"));
    // A fate is shown either highlighted or plain, never as both. The first is highlighted, the
    // second is plain, and index 5 appears in neither form.
    EXPECT_TRUE(stage.find("m_pFateHighlight0") && stage.find("m_pFate1"));
    EXPECT_FALSE(stage.find("m_pFate0") || stage.find("m_pFate5") || stage.find("m_pFateHighlight5"));

    // Only the heads turn the pages.
    stage.drag(stage.find("Ash Ronin")->convertToWorldSpaceAR({}), {20, 500}, 0.3f);
    settle();
    EXPECT_THAT(texts(), IsSupersetOf({"Ash Ronin", "900"}));

    // With cells 110 wide, x is 275, the middle of the third one. Warrior 103 appears with its own
    // values, and the total stays at 540.
    stage.tap(2 * 110 + 55, 800);
    settle();
    EXPECT_THAT(texts(), AllOf(IsSupersetOf({"Old Crane", "777", "40", "540"}), Not(Contains("Ash Ronin"))));
}

TEST_F(OtherFormationViewTest, AsksOnlyForWhatIsMissingOrOld) {
    open();
    pressBack();
    open();
    pressBack();
    // A robot's line-up is made by the model, so the list of requests below still has a single
    // entry.
    open(others()->getRobotFormationInfoByFid(1, 20, 100));
    EXPECT_THAT(texts(), AllOf(Contains("180"), Not(Contains(StartsWith("-"))))) << "its experience";
    pressBack();
    EXPECT_THAT(sent(kRequest), ElementsAre(R"({"uid":7})"));

    // One second more than an hour makes the kept answer too old. The request is sent again and
    // refused, and the popup must still close by its button.
    setServerTime(kNoon + 3601);
    refuse(kRequest, "8010");
    open();
    EXPECT_THAT(sent(kRequest), SizeIs(2));
    tap("SN_ui/kit/close.png");
    EXPECT_FALSE(game()->getTopPopup());
}

}  // namespace
