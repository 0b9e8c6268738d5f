/*
 * Checks the page that shows one piece of equipment and leads to the pages that improve it. The
 * type given at creation and the piece itself decide which buttons and texts appear. Requests to
 * open or close something go to a delegate: the host of the fixture, or LineUp when the page was
 * opened from the line-up. The tests tap the buttons and compare the calls that were noted, along
 * with the numbers shown for known levels, stars and refining.
 */
#include "scenes/game/equip/EquipInfoView.h"

#include "EquipPageTest.h"

using namespace testing;

namespace {

struct EquipInfoViewTest : EquipPageTest {
    explicit EquipInfoViewTest(int height = usualHeight()) : EquipPageTest({.height = height}) {
        give(R"({"user":{"lv":50},"equips":[{"id":1,"eid":1002,"lv":150},
            {"id":2,"eid":1004,"lv":40,"star":3,"breach":1,"refining":2},{"id":3,"eid":1103,"lv":14,"exp":20500},
            {"id":4,"eid":1101,"lv":15},{"id":5,"eid":50001,"lv":1}]})");
    }
    // Takes the id of an owned piece. The overload below takes the piece itself, which may be null
    // or belong to nobody.
    void open(uint32_t id, EquipInfoView::EquipInfoType type = EquipInfoView::kTypeEnhanceOnly) {
        open(own(id), type);
    }
    void open(equip::EquipCurInfo* piece, EquipInfoView::EquipInfoType type) {
        // The type is fixed at creation, while delegate and piece are set afterwards, before the
        // page is shown.
        auto view = EquipInfoView::create(type);
        view->setDelegate(host());
        view->setEquip(piece);
        show(view);
    }
    bool shown(const char* name) const { return stage.find(name); }
};
struct ShortEquipInfoViewTest : EquipInfoViewTest {
    ShortEquipInfoViewTest() : EquipInfoViewTest(960) {}
};

TEST_F(EquipInfoViewTest, LeadsToWhatMakesAPieceStronger) {
    open(2);
    // (120 + 39 levels x 12) x 1.05 for refining, 2 x 12 more, and 90 from stars.
    EXPECT_THAT(texts(), IsSupersetOf({"Dragon Trident", "40", "SS+", "+731", "+3.00%", "+90", "+3"}));
    EXPECT_TRUE(shown("m_pStar3") && !shown("m_pStar4") && shown("m_pBreach1") && !shown("m_pBreach2"));
    // The first three buttons leave the page open, so all can be tapped in turn. The second number
    // of each show call is the id of the piece.
    for (const char* button : {"Enhance", "Refine", "Stars", "m_pCloseButton"}) tap(button);
    EXPECT_THAT(asked(), ElementsAre("show 2 2", "show 3 2", "show 7 2", "close 1"));
    EXPECT_THAT(texts(), Not(Contains("Dragon Trident")));

    open(1);
    EXPECT_THAT(texts(), AllOf(Contains("Reed Archer"), Not(Contains("Breaches"))));
    tap("Stars");
    // Level 150 is the limit for this player of level 50, so a message takes the place of a call
    // to the delegate.
    tap("Enhance");
    EXPECT_THAT(texts(), Contains("This piece is as strong as your level allows."));
    // Four calls were read above and none is left here, so reading asked() also clears it.
    EXPECT_THAT(asked(), IsEmpty());
    // Only the level is sent. The open page has to follow the change without being given the piece
    // again.
    give(R"({"equip":{"id":1,"lv":149}})");
    settle();
    EXPECT_THAT(texts(), Contains("149"));
}

TEST_F(ShortEquipInfoViewTest, ATreasureTellsWhatItsLevelsBring) {
    // At level 14 the bonus of level 10 is active and that of 15 is not. Its 20,500 experience is
    // 2,300 past the 18,200 where level 14 begins, and level 15 begins at 21,000.
    open(3);
    EXPECT_THAT(texts(),
                IsSupersetOf({"Art of the Blade", "+8%", "+39%", "Attack +60", "Health +300", "Attack +3%"}));
    EXPECT_TRUE(shown("m_pLevelActive10") && !shown("m_pLevelActive15"));
    // 2,300 of the 2,800 between levels 14 and 15.
    EXPECT_NEAR(eng::as<DProgressBar>(stage.find("m_pProgressBar"))->getPercent(), 0.821f, 0.001f);
    tap("Feed");
    EXPECT_THAT(asked(), ElementsAre("show 2 3"));

    open(4);
    // At level 15 the last bonus is active too and no level remains, so Feed brings a message and
    // asks nothing of the delegate.
    EXPECT_TRUE(shown("m_pLevelActive15"));
    tap("Feed");
    EXPECT_THAT(texts(), Contains("This treasure has reached its highest level."));
    EXPECT_THAT(asked(), IsEmpty());
    tap("m_pCloseButton");
    EXPECT_THAT(asked(), ElementsAre("close 1"));
}

/// Notes what the page asks of the line-up.
struct LineUp : Object, FormationDelegate {
    void showFormationView() override { calls.push_back("line-up"); }
    void showEquipEnhanceView(uint32_t id) override { calls.push_back(eng::format("enhance %d", int(id))); }
    void showEquipRefineView(uint32_t id) override { calls.push_back(eng::format("refine %d", int(id))); }
    void showEquipSelectView(eng::Array* pieces, formation::PositionInfo*, uint32_t value,
                             equip::EquipToType) override {
        // Keeps the number of pieces on offer and the value of the present one, which is enough to
        // check what the page passed on.
        calls.push_back(eng::format("choose from %d, now %d", int(pieces->count()), int(value)));
    }
    // The methods from here on note nothing, so a call to one of them would not show in the list.
    void showChangeFormationView() override {}
    void showEquipInfoView(uint32_t, formation::PositionInfo*) override {}
    void showAlchemySelectView(formation::PositionInfo*) override {}
    void showAlchemyInfoView(uint32_t, formation::PositionInfo*) override {}
    void showAlchemyEnhanceView(uint32_t) override {}
    void selectedEquip(equip::EquipCurInfo*, equip::EquipToType) override {}
    void selectedAlchemy(alchemy::AlchemyCurInfo*) override {}

    std::vector<std::string> calls;
};

TEST_F(EquipInfoViewTest, FromTheLineUpAnotherPieceMayTakeItsPlace) {
    eng::Ref<LineUp> lineUp = eng::make<LineUp>();
    auto view = EquipInfoView::create(EquipInfoView::kTypeEnhanceAndChange);
    // Takes the place of setDelegate(): enhancing, refining and closing now go to the line-up, and
    // closing leads back to it.
    view->setFormationInfo(lineUp);
    view->setEquip(own(2));
    show(view);
    for (const char* button : {"Enhance", "Refine", "Change", "m_pCloseButton"}) tap(button);
    // The value of piece 2 is 588 x 1.05 + 24 + 90 = 731.4, passed on as a whole number. Only one
    // of the five pieces is offered in exchange.
    EXPECT_THAT(lineUp->calls, ElementsAre("enhance 2", "refine 2", "choose from 1, now 731", "line-up"));
}

TEST_F(EquipInfoViewTest, ScriptsShowAPiece) {
    // The script passes the base information of a kind, not a piece that somebody owns, and the
    // page has to show that as well.
    run(R"(local view = EquipInfoView:create(EquipInfoView.kTypeEnhanceOnly)
           view:setEquip(DataManager:sharedDataManager():getEquipModel():getEquipBaseInfoByID(1024))
           Game:sharedGame():addChild(view, 30))");
    settle();
    EXPECT_THAT(texts(), Contains("Phoenix Crown"));
}

TEST_F(EquipInfoViewTest, OthersPiecesAreOnlyShown) {
    // This piece is made on the spot and is not in the player's list. With kTypeViewOnly the page
    // must offer no way to change it.
    open(equip::EquipCurInfo::create(1024), EquipInfoView::kTypeViewOnly);
    EXPECT_THAT(texts(), AllOf(Contains("Phoenix Crown"), Not(Contains("Enhance")), Not(Contains("Change"))));
    tap("m_pCloseButton");
    EXPECT_THAT(asked(), ElementsAre("close 1"));
    // A null pointer selects the overload for pieces. The page then says that it has nothing to
    // show.
    open(nullptr, EquipInfoView::kTypeViewOnly);
    EXPECT_THAT(texts(), Contains("This piece cannot be shown."));
    open(5);
    EXPECT_THAT(texts(), Contains("Goose Wing Array")) << "a battle array has a screen of its own";
}

}  // namespace
