/*
 * Drives the screens on which pieces are picked for burning or for passing their levels on, by
 * taps on a rendered stage. BurnPickersTest gives fixed state and canned answers, shows a view,
 * ticks rows by their place on the screen, and then reads the texts, the model, the receiver's
 * counts or the requests sent. InheritanceJourneyTest logs in and reaches the same kind of screens
 * through the game's navigation, with no canned answers. Rows are hit by coordinates, so the order
 * and height of the rows decide which piece a test picks.
 */
#include "model/burn/BurnModel.h"
#include "model/equip/EquipModel.h"
#include "model/user/UserModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/burn/BurnPetSelectView.h"
#include "scenes/game/burn/EquipInherit.h"
#include "scenes/game/burn/MatrixBurn.h"
#include "scenes/game/burn/TreasureSelectView.h"
#include "scenes/game/equip/EquipBurn.h"
#include "support/FeatureTest.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

// Takes the place of the screen that opened a picker. A delegate call adds one entry to counts, so
// a test sees how often it was told as well as how many were picked. The value -1 marks a null
// list or the single-pet call and cannot be mistaken for an empty pick, which is 0.
struct Receiver : Object, TreasureSelectDelegate, BurnPetSelectDelegate {
    void setSelectedTreasureList(eng::Array* treasures) override { take(treasures); }
    void setSelectedWarrior(warrior::PetCurInfo*) override { counts.push_back(-1); }
    void setSelectedWarriorMore(eng::Array* pets) override { take(pets); }
    void take(eng::Array* picked) { counts.push_back(picked ? int(picked->count()) : -1); }

    std::vector<int> counts;
};

struct BurnPickersTest : FeatureTest {
    void SetUp() override {
        // Pieces 1 to 6 serve the treasure picker: with 6 being fed, five are left, one more than
        // the four it accepts. Piece 7 has the eid 1001 of the piece 31 that a later test adds,
        // and becomes its heir. Of the arrays, 22 is in use through magicArray, which leaves 21 to
        // be refined.
        give(R"({"user":{"lv":50},"equips":[{"id":1,"eid":1101,"lv":1},{"id":2,"eid":1102,"lv":1},
                {"id":3,"eid":1103,"lv":1},{"id":4,"eid":1101,"lv":1},{"id":5,"eid":1102,"lv":1},
                {"id":6,"eid":1103,"lv":2},{"id":7,"eid":1001,"lv":1},
                {"id":21,"eid":50002,"lv":2,"m_attr":1,"m_attrelem":[1,1,2,3,3]},
                {"id":22,"eid":50001,"lv":1,"m_attr":2,"m_attrelem":[2,2,1,3,3]}],
            "magicArray":{"magicId":22},
            "pets":[{"id":1,"petId":301},{"id":2,"petId":302},{"id":3,"petId":303}]})");
    }
    /// From the top.
    void tickRows(int count) {
        // Row 0 is tapped at y 850 and each further row 130 lower, so row 2 is tapped at 590.
        // Nothing is scrolled, so count must not go beyond the rows in sight.
        for (int row = 0; row < count; ++row) {
            stage.tap(555, 850 - float(row) * 130);
            settle();
        }
    }

    eng::Ref<Receiver> receiver = eng::make<Receiver>();
};

}  // namespace

// The fifth tick brings the message and is not counted, so Confirm reports 4 in a single call.
TEST_F(BurnPickersTest, FourTreasuresAtMostAndNeverTheFedOne) {
    auto picker = eng::create<TreasureSelectView>();
    picker->setDelegate(receiver);
    picker->setCurrentID(6);
    show(picker);
    tickRows(5);
    EXPECT_THAT(texts(), Contains("There is no room for another one."));
    tap("Confirm");
    EXPECT_THAT(receiver->counts, ElementsAre(4));
    EXPECT_THAT(texts(), Not(Contains("Art of the Blade")));

    // Pieces 3 and 6 share eid 1103, so their name is missing from the list only if both are left
    // out: 6 because it is fed, 3 because it now lies in box 0.
    refinery()->getTreasureDict()->set(0, equips()->getEquipCurInfoByID(3));
    show(picker);
    EXPECT_THAT(texts(), AllOf(Contains("Swift Sandals"), Not(Contains("Art of the Blade"))))
        << "it lies in a box already";
}

TEST_F(BurnPickersTest, PetsUpToTheLimit) {
    // Pet 4 joins the fixture's three but stands in a formation, so it must not be listed. The
    // other three are one more than the limit of 2: the third tick brings the message and Confirm
    // reports 2.
    give(R"({"pets":[{"id":4,"petId":304}],"formations":[{"id":1,"pid":1,"wid":101,"petid":4}]})");
    auto picker = eng::create<BurnPetSelectView>();
    picker->setDelegate(receiver);
    picker->setSelectLimit(2);
    show(picker);
    EXPECT_THAT(texts(), Not(Contains("Dawn Eagle"))) << "it fights";
    tickRows(3);
    EXPECT_THAT(texts(), Contains("No more pets can be chosen."));
    tap("Confirm");
    EXPECT_THAT(receiver->counts, ElementsAre(2));
}

// A tick takes effect without a Confirm: leaving by Back must keep the piece in the refinery's
// list.
TEST_F(BurnPickersTest, TickedPiecesLieInTheSlots) {
    show(eng::create<EquipBurn>());
    tap("m_pIcon1");
    EXPECT_THAT(texts(), Contains("Bamboo Spear"));
    tickRows(1);
    tap("Back");
    EXPECT_EQ(refinery()->getEquipList()->count(), 1u) << "what is ticked stays";
    EXPECT_THAT(texts(), Contains("You will get"));
    tap("m_pIcon2");
    // The answer has to be in place before the taps that send the request. It names piece 7 as
    // used up, after which the list that held one piece must be empty.
    answer("Equip_onkeyRefine", R"({"eq_id":[7]})");
    tap("m_pMenuEquip");
    tap("All green equipment");
    tap("Go ahead");
    tap("OK");
    // The choice of green goes out as color 1, without the ids of the pieces.
    EXPECT_THAT(sent("Equip_onkeyRefine"), ElementsAre(R"({"color":1})"));
    EXPECT_TRUE(refinery()->getEquipList()->empty()) << "there is room for five again";
}

TEST_F(BurnPickersTest, ArraysThatAreNotInUseAreRefined) {
    // The two amounts differ, so that each can be told from the other among the texts.
    give(R"({"items":[{"itemId":11005,"num":30},{"itemId":10570,"num":200}]})");
    show(eng::create<MatrixBurn>());
    EXPECT_THAT(texts(), IsSupersetOf({"30", "200"})) << "the essences";
    tap("m_pIcon1");
    EXPECT_THAT(texts(), AllOf(Contains("Long Snake Array"), Not(Contains("Goose Wing Array"))));
    tickRows(1);
    tap("Confirm");
    tap("Smelt");
    stage.step(4);
    settle();
    EXPECT_THAT(sent("MagicArray_refineryMagicArray"), ElementsAre(R"({"costId":[21]})"));
}

TEST_F(BurnPickersTest, EquipmentPassesItsGrowthOn) {
    // The values cover three ways of showing growth: 30.5 loses its fraction and reads +30, 7.25
    // of type 5 keeps it and reads +7.25%, and 3 reads +3.
    give(R"({"equips":[{"id":31,"eid":1001,"lv":7,"refining":2,"ext_attr":[{"type":12,"value":30.5},
                {"type":5,"value":7.25},{"type":4,"value":3}]}]})");
    show(eng::create<EquipInheritView>());
    tap("m_pItemBoxDown");
    EXPECT_FALSE(stage.find("Choose equipment")) << "the other piece comes second";
    tap("m_pItemBoxUp");
    stage.tap(555, 850);
    settle();
    tap("Confirm");
    EXPECT_THAT(texts(), IsSupersetOf({"7", "2", "+30", "+7.25%", "+3"}));

    tap("m_pItemBoxDown");
    stage.tap(555, 850);
    settle();
    tap("Confirm");
    // Cancelling must send nothing. The exact list of two requests further down would show a third
    // one.
    tap("For jade");
    tap("Cancel");
    // Reads a label by its node's name, because the bare texts "1" and "7" would not tell which
    // piece they belong to.
    const auto number = [this](const char* name) {
        return eng::as<eng::BitmapLabel>(stage.find(name))->getString();
    };
    // The levels change places: 31 falls from 7 to 1, and 7 rises from 1 to 7.
    answer("Equip_inherit", R"({"equips":[{"id":31,"lv":1},{"id":7,"lv":7}]})");
    tap("For free");
    EXPECT_EQ(number("m_pLv"), "1");
    EXPECT_EQ(number("m_pLv1"), "7") << "the heir";
    pass(5);
    EXPECT_TRUE(stage.find("SN_ui/kit/icon_arrow.png")) << "what the effect plays over stays";
    tap("For jade");
    tap("OK");
    // The free request comes first with isFree 1, then the one for jade with isFree 0. The same
    // pair is still chosen for the second, with no new pick in between.
    EXPECT_THAT(sent("Equip_inherit"), ElementsAre(R"({"equipIdFrom":31,"equipToIdTo":7,"isFree":1})",
                                                   R"({"equipIdFrom":31,"equipToIdTo":7,"isFree":0})"));
    tap("m_pItemBoxUp");
    tap("Confirm");
    EXPECT_THAT(texts(), Not(Contains("+7.25%"))) << "another source needs another target";
}

struct InheritanceJourneyTest : ServedGameTest {
    InheritanceJourneyTest() { logIn(kElderPeak); }
    // Gives the largest id among the listed weapons that nobody wears, or 0 if there is none. It
    // is an id and not a level, so the tests see an inheritance as a change of this id.
    uint32_t highestSpare() {
        eng::Ref<eng::Array> pieces = eng::Array::create();
        equips()->getEquipListByTypeLimitLv(equip::kEquipTypeWeapon, 0, pieces, 1, true);
        uint32_t highest = 0;
        for (const auto* piece : pieces->each<equip::EquipCurInfo>())
            if (!piece->isEquiped()) highest = std::max(highest, piece->getId());
        return highest;
    }
    // The upper box has to be filled first, since the lower one opens nothing before that. Both
    // lists are opened afresh, so the same spot hits the first row each time.
    void choosePieces() {
        game()->NavigateTo(navigation::kNavEquipInherit);
        settle();
        for (const char* slot : {"m_pItemBoxUp", "m_pItemBoxDown"}) {
            tap(slot);
            stage.tap(555, 850);
            settle();
            tap("Confirm");
        }
    }
};

// The free way must leave the jade as it is. The second way then costs 50 for the same two pieces,
// which stay chosen.
TEST_F(InheritanceJourneyTest, WhatStayedBehindForFreeFollowsForJade) {
    choosePieces();
    const uint32_t jade = player()->getPoints();
    tap("For free");
    EXPECT_EQ(player()->getPoints(), jade);
    tap("For jade");
    tap("OK");
    EXPECT_EQ(player()->getPoints(), jade - 50);
}

TEST_F(InheritanceJourneyTest, LevelsGoOverOnceAndStay) {
    const uint32_t before = highestSpare();
    // With 0 here the later comparison of ids would prove nothing.
    ASSERT_NE(before, 0u);
    choosePieces();
    const uint32_t jade = player()->getPoints();
    tap("For jade");
    tap("OK");
    EXPECT_EQ(player()->getPoints(), jade - 50);
    const uint32_t heir = highestSpare();
    EXPECT_NE(heir, before);
    // The pair is still chosen, so this asks for the same inheritance again. The heir must keep
    // what it got, now and after the restart.
    tap("For free");
    EXPECT_EQ(highestSpare(), heir) << "what was passed on is not taken back";
    restart();
    EXPECT_EQ(highestSpare(), heir);

    game()->NavigateTo(navigation::kNavEquipBurn);
    settle();
    // Counted before the burning. How many purple pieces the account holds is left open, so the
    // test asks just for fewer.
    const size_t pieces = equips()->getEquipList()->count();
    for (const char* button : {"m_pIcon1", "m_pMenuEquip", "All purple equipment", "Go ahead", "OK"})
        tap(button);
    EXPECT_LT(equips()->getEquipList()->count(), pieces);
}
