/*
 * Taps its way through the formation page and compares what the page asks of its root screen with
 * plain strings. The fixture gives the line-up to the models first, then creates the page, sets
 * the delegate and shows it. Root turns each noted request into one line of text, and asked()
 * hands these lines over and empties the record, so an expectation covers only what came since the
 * last one. Equipment requests go to the server instead and are read with sent(), which keeps the
 * earlier ones too.
 */
#include "scenes/game/formation/FormationView.h"

#include "model/equip/EquipModel.h"
#include "model/formation/FormationModel.h"
#include "network/HttpClient.h"
#include "support/FeatureTest.h"

using namespace testing;

namespace {

/// Stands in for the root screen and notes what the page asks of it.
struct Root : Object, FormationDelegate {
    // A missing warrior or position is written as 0, so "view 11 of 0 for 3 by 1" is a request
    // without a warrior for the position with id 3.
    void showInfoView(WarriorViewType type, warrior::WarriorCurInfo* warrior, Object* object) override {
        auto position = eng::as<formation::PositionInfo>(object);
        note("view %d of %d for %d by %d", int(type), warrior ? warrior->getWid() : 0,
             position ? position->iId : 0, int(getLastPage()));
    }
    void showPetInfoView(WarriorViewType type, warrior::PetCurInfo* pet, Object*) override {
        note("pet view %d of %d", int(type), pet ? pet->getNid() : 0);
    }
    // Overrides with an empty body leave no line behind, so an expectation on asked() cannot tell
    // whether they were called.
    void showFormationView() override {}
    void showChangeFormationView() override { note("board"); }
    void showEquipSelectView(eng::Array* equips, formation::PositionInfo* position, uint32_t,
                             equip::EquipToType wearer) override {
        note("%d pieces for %d of %d", int(equips->count()), int(wearer), position->iId);
    }
    void showEquipInfoView(uint32_t equipId, formation::PositionInfo*) override { note("piece %d", equipId); }
    void showEquipEnhanceView(uint32_t) override {}
    void showEquipRefineView(uint32_t) override {}
    void showAlchemySelectView(formation::PositionInfo* position) override {
        note("pills for slot %d", position->iEquipPos);
    }
    void showAlchemyInfoView(uint32_t pillId, formation::PositionInfo*) override { note("pill %d", pillId); }
    void showAlchemyEnhanceView(uint32_t) override {}
    void selectedEquip(equip::EquipCurInfo*, equip::EquipToType) override {}
    void selectedAlchemy(alchemy::AlchemyCurInfo*) override {}

    template <class... Args>
    void note(const char* format, const Args&... args) {
        asked.push_back(eng::format(format, args...));
    }
    std::vector<std::string> asked;
};

// Position 1 holds warrior 101 and pet 4, position 2 holds warrior 106, and position 3 is free
// because its wid is 0. Piece 1 is worn in position 1, while piece 50 names no position and so
// lies in the bag. Pill 7 fills the first pill slot of position 1.
constexpr char kLineUp[] = R"({"user":{"lv":50},
    "warriors":[{"wid":101,"lv":10,"uplv":12,"isReincarnation":1},{"wid":106,"lv":5}],"pets":[{"id":4,"petId":301,"petLv":8}],
    "formations":[{"id":1,"wid":101,"pid":1,"pstatus":2,"petid":4},{"id":2,"wid":106,"pid":4,"pstatus":1},
                  {"id":3,"wid":0,"pid":5,"pstatus":1}],
    "equips":[{"id":1,"eid":1001,"lv":1,"object":1,"pid":1},{"id":50,"eid":1011,"lv":1}],
    "alchemyPills":[{"id":7,"aid":3001,"pid":1,"pos":1}]})";

/// The veteran of a small band, whose third position is free.
struct FormationViewTest : FeatureTest {
    // The delegate is set before the page is shown, so a request made while the page enters would
    // be noted as well.
    FormationViewTest() {
        give(kLineUp);
        page = FormationView::create(true);
        page->setDelegate(root);
        show(page);
    }
    std::vector<std::string> asked() { return std::exchange(root->asked, {}); }
    // The slots move when the tab changes. More than a second has to pass before they are tapped
    // or measured.
    void wait() {
        pass(1.1);
        settle();
    }
    bool isShown(const char* name) { return stage.find(name); }

    eng::Ref<Root> root = eng::make<Root>();
    eng::Ref<FormationView> page;
};

}  // namespace

TEST_F(FormationViewTest, EverySlotAndButtonLeadsToItsView) {
    // Warrior 101 has an uplv of 12 and is reborn, so the page shows 2. The "10" is its level.
    EXPECT_THAT(texts(), IsSupersetOf({"Ash Ronin", "2", "10"})) << "promotions count anew after the rebirth";
    // What he says is added as a child of this node, so the children are counted before the tap
    // and again after it.
    const eng::Node* besideHorn = stage.find("m_pZizhiBg");
    const size_t parts = besideHorn->getChildrenCount();
    stage.tap("m_pHorn");
    EXPECT_EQ(besideHorn->getChildrenCount(), parts + 1) << "he speaks";
    // Each target leads to exactly one request. Box 1 holds piece 1 and leads to it. Box 2 is
    // empty and offers what fits from the bag: one piece, for wearer 1, in position 1.
    const std::pair<const char*, const char*> gear[] = {
        {"m_pEquipBox1", "piece 1"},
        {"m_pEquipBox2", "1 pieces for 1 of 1"},
        {"m_pWarriorInfoContainer", "view 1 of 101 for 0 by 0"},
        {"m_pSkillBox", "view 9 of 101 for 0 by 0"},
        {"Arrange", "board"},
        {"Dress", "view 13 of 101 for 0 by 0"},
        {"Replace", "view 11 of 101 for 1 by 1"},
    };
    for (auto& [target, view] : gear) {
        tap(target);
        EXPECT_THAT(asked(), ElementsAre(view)) << target;
    }
    tap("Set bonus");
    // This box belongs to the view behind "Set bonus". A tap on it asks for the piece and also
    // closes that view.
    tap("m_pBox1");
    EXPECT_THAT(asked(), ElementsAre("piece 1"));
    EXPECT_FALSE(isShown("m_pBox1"));

    tap("Pills");
    wait();
    // Three taps leave two lines: slot 1 holds pill 7, slot 2 is empty and offers a choice, and
    // slot 7 is still locked at level 50.
    for (const char* box : {"m_pAlchemyBox1", "m_pAlchemyBox2", "m_pAlchemyBox7"}) tap(box);
    EXPECT_THAT(asked(), ElementsAre("pill 7", "pills for slot 2")) << "the seventh opens with level 55";
    tap("Best gear");
    EXPECT_THAT(sent("Alchemy_quickEquipAlchemyPill"), ElementsAre(R"({"fid":1})"));
    // Coming back from the partners must restore the tab that was open before, here the pills.
    page->showPartnerView(true);
    EXPECT_FALSE(isShown("m_pAlchemyBox1"));
    page->showPartnerView(false);
    EXPECT_TRUE(isShown("m_pAlchemyBox1"));

    tap("Pets");
    EXPECT_FALSE(isShown("m_pAlchemyBox1") || isShown("m_pFateNode"));
    // Four taps leave three lines, so one of the two pet boxes asks for nothing. The wearer is 2
    // here, against 1 for the warrior.
    for (const char* target : {"m_pWarriorInfoContainer", "m_pPetEquipBox1", "m_pPetEquipBox4", "Replace"})
        tap(target);
    EXPECT_THAT(asked(), ElementsAre("pet view 15 of 4", "1 pieces for 2 of 1", "pet view 16 of 4"));
}

TEST_F(FormationViewTest, AFreePositionIsFilledWhereverItStandsByNow) {
    // Pages count from 0, so page 2 is the third position, which is free. Instead of turning, the
    // page asks for a warrior to put there.
    page->setCurrentPage(2);
    EXPECT_THAT(asked(), ElementsAre("view 11 of 0 for 3 by 1"));
    EXPECT_THAT(texts(), Contains("Ash Ronin")) << "the page stays";

    page->setCurrentPage(1);
    // The same swap is made twice: the first brings the free position to page 1, the second brings
    // warrior 106 back. The request must carry id 3, although that position now stands second.
    for (bool isFree : {true, false}) {
        gameServer()->changeFormation(2, 3);
        settle();
        EXPECT_EQ(isShown("m_pFateDisable"), isFree);
        EXPECT_EQ(isShown("m_pUpLevelNode"), !isFree);
        tap("m_pWarriorInfoContainer");
        EXPECT_THAT(asked(), ElementsAre(isFree ? "view 11 of 0 for 3 by 1" : "view 1 of 106 for 0 by 1"));
    }
}

TEST_F(FormationViewTest, OnlyBetterPiecesAreSent) {
    // A weaker weapon, and two alike that beat no armour at all.
    give(R"({"equips":[{"id":1,"eid":1001,"lv":9,"object":1,"pid":1},{"id":49,"eid":1001,"lv":1},
                       {"id":51,"eid":1011,"lv":1}]})");
    // Pieces 50 and 51 are equally good, so the one that comes first in the model's list is
    // expected. Its id is read from there instead of being written into the test.
    const auto* armours = equips()->getEquipList();
    const auto* first = armours->find<equip::EquipCurInfo>(
        [](const equip::EquipCurInfo* piece) { return piece->getEquipType() == equip::kEquipTypeArmor; });
    tap("Best gear");
    EXPECT_THAT(sent("Formation_quickEquip"),
                ElementsAre(eng::format(R"({"eids":[%d],"fid":1,"object":1})", first->getId())));
    // Marks the chosen armour as worn. The bag then holds only its twin and the weaker weapon, so
    // the next tap has nothing to send.
    give(eng::format(R"({"equips":[{"id":%d,"eid":1011,"lv":1,"object":1,"pid":1}]})", first->getId()));
    tap("Best gear");
    EXPECT_THAT(texts(), Contains("Nothing better is left in the bag."));
    tap("Pets");
    tap("Best gear");
    // The first entry is the warrior's request from above. The second is for the pet, wearer 2,
    // which takes weapon 49 because it has none yet.
    EXPECT_THAT(sent("Formation_quickEquip"), ElementsAre(_, R"({"eids":[49],"fid":1,"object":2})"))
        << "the slot for armour is locked";
}

TEST_F(FormationViewTest, WhoeverLeavesWhileTheSlotsMoveFindsThemInPlace) {
    // Taken before anything moves, as the place to which the box must return.
    const Point home = stage.find("m_pEquipBox1")->getPosition();
    stage.tap("Pills");
    // The page is removed 0.3 seconds into the movement. The fixture's reference keeps it alive,
    // so the same page is shown again, and it must still be on the pills.
    pass(0.3);
    page->removeFromParent();
    show(page);
    EXPECT_FALSE(isShown("m_pEquipBox1"));
    tap("Equipment");
    wait();
    EXPECT_EQ(stage.find("m_pEquipBox1")->getPosition(), home);
    EXPECT_FALSE(isShown("m_pAlchemyBox1"));
}
