/*
 * Checks how refining warriors, souls, pets, equipment, battle arrays and treasures chooses its
 * inputs, computes what comes back and treats the reply. The cases load player data as JSON with
 * give, select things by hand or through an automatic list, and compare the gains or the preview
 * with worked sums. Where a burn is started, sent shows the request and answer or refuse plays the
 * server. Reading sent empties it, so a bare call drops the earlier requests.
 */
#include "model/burn/BurnModel.h"

#include "components/DMessageBox.h"
#include "core/Format.h"
#include "core/Values.h"
#include "model/equip/EquipModel.h"
#include "model/warrior/WarriorModel.h"
#include "support/ModelTest.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;
using testing::UnorderedElementsAre;

namespace {

class BurnModelTest : public ModelTest {
protected:
    static constexpr auto kHero = BurnModel::kBurnTypeHero;
    // Turns the preview into a plain map from item id to amount, so that it can be compared
    // whatever its order.
    static std::map<int, int> preview() {
        std::map<int, int> counts;
        for (auto& entry : *refinery()->getEquipPreview())
            counts[entry.id] = eng::as<eng::Integer>(entry.value.get())->get();
        return counts;
    }
};

TEST_F(BurnModelTest, ExperienceComesBackAsTheItemOfTheLevel) {
    // A green warrior with 10,000 experience: 100, 20, 5 or 1 items, of which 0.6 and one more come back.
    for (auto [level, gain, count] :
         {std::tuple(30, 1, 61u), {31, 2, 13}, {50, 2, 13}, {51, 3, 4}, {70, 3, 4}, {71, 4, 2}}) {
        // The levels sit on both sides of each band's edge. Level 30 gives 100 x 0.6 + 1 = 61 and
        // level 31 gives 20 x 0.6 + 1 = 13; at level 71 the 0.6 of a single item counts as one,
        // hence 2. Levels 31 and 50 both expect 13, so a repeated selection must not add up.
        give(eng::format(R"({"warriors":[{"wid":111,"lv":%d,"exp":10000}]})", level));
        refinery()->addToList(111, kHero);
        EXPECT_EQ(refinery()->burnGain[gain], count) << level;
    }
}

TEST_F(BurnModelTest, RefinesWarriorsAndSouls) {
    give(R"({"warriors":[{"wid":103,"lv":1,"uplv":2,"slv":3},{"wid":105}],"souls":[{"wid":110,"num":100}],
        "jws":[{"id":1,"jwid":1301,"type":1,"lv":1,"wid":103}]})");
    refinery()->addToList(105, kHero);
    EXPECT_FALSE(refinery()->willShowConfirm(kHero));
    refinery()->getAutoList();
    // The automatic choice replaces the one made by hand. Warrior 104 is not owned and 105 comes
    // with a 3, and neither stays: the burn sends just 103 and the souls of 110.
    answer("RefiningNew_auto", R"({"wids":[{"103":1},{"110":2,"104":1},{"105":3}]})");
    EXPECT_EQ(refinery()->getBurnNum(), 2u);
    EXPECT_TRUE(refinery()->willShowConfirm(kHero));
    // Coins 0.8 x 9000 + 8000 + 20000; items 0.8 x 12 + 8 x 3 + 30; skill 0.8 x 750.
    EXPECT_THAT(refinery()->burnGain, ElementsAre(35200, 8 + 16, 0, 0, 0, 63, 600, 5));

    sent();
    listen(refinery(), "burn_icon_update");
    refinery()->doBurn(kHero);
    EXPECT_THAT(sent(), ElementsAre(R"(RefiningNew_burned {"wids":[{"103":1},{"110":2}]})"));
    // A refusal keeps the selection, so the same burn can be tried again at once.
    refuse("RefiningNew_burned", "3527");
    EXPECT_EQ(refinery()->getBurnNum(), 2u);
    refinery()->doBurn(kHero);
    answer("RefiningNew_burned", "{}");
    EXPECT_THAT(posts(), ElementsAre("show drops", "burn_icon_update"));
    EXPECT_FALSE(warriors()->isWarriorExist(103));
    // The burnt warrior's jiwu outlives him: it is kept with wearer 0, and his list of worn ones
    // is empty but not null.
    EXPECT_EQ(equips()->getJiwuCurInfoByID(1)->getWid(), 0u);
    EXPECT_TRUE(equips()->getJiwuEquipedByWid(103)->empty());
    EXPECT_EQ(warriors()->getSoulCount(110), 20u);
    EXPECT_EQ(refinery()->getBurnNum(), 0u);
}

TEST_F(BurnModelTest, RefinesTheLeastOfThePets) {
    give(
        R"({"pets":[{"id":1,"petId":304},{"id":2,"petId":302,"petLv":31,"petExp":1200,"petUpExp":2},{"id":3,"petId":301}]})");
    refinery()->getAutoPetList(2);
    // The 1200 and the 2 are the petExp and petUpExp of pet 2, given back in full.
    EXPECT_THAT(refinery()->burnGain, ElementsAre(1200, 0, 2, 0, 0, 200 + 30 + 10, 0, 0));
    refinery()->doPetUpBurn(1);
    EXPECT_THAT(sent(), ElementsAre(R"(Pet_up {"petId":1,"upPetIds":[3,2]})"));
    answer("Pet_up", "{}");
    // Feeding pets announces no drops, unlike the burn of warriors above.
    EXPECT_THAT(posts(), IsEmpty());
    EXPECT_EQ(warriors()->getPets()->count(), 1u);
}

TEST_F(BurnModelTest, SmeltsSpareEquipmentAndBattleArrays) {
    give(R"({"equips":[{"id":1,"eid":1001,"lv":2,"wash_item":10},{"id":2,"eid":1002},{"id":3,"eid":1102},
        {"id":4,"eid":1004,"pid":1,"object":1},{"id":5,"eid":50002,"lv":4,"refining":2,"m_attrelem":[1,1,2]}]})");
    refinery()->makeEquipAutoList();
    // The preview is read after the second call, so it also covers an id that is passed twice.
    for (int time = 0; time < 2; ++time) refinery()->addToList(3, BurnModel::kBurnTypeEquip);
    EXPECT_THAT(preview(),
                UnorderedElementsAre(Pair(2011, 2), Pair(11005, 4), Pair(10570, 3), Pair(10208, 8)));

    refinery()->reset();
    // With nothing selected there is a tip and no request: the later look at sent finds a single
    // one.
    refinery()->doMatrixBurn();
    EXPECT_THAT(tips(), ElementsAre("Put something into the slots first."));
    refinery()->makeMatrixAutoList();
    EXPECT_THAT(preview(), UnorderedElementsAre(Pair(60001, 19), Pair(60002, 9), Pair(10244, 9)));
    refinery()->doMatrixBurn();
    EXPECT_THAT(sent(), ElementsAre(R"(MagicArray_refineryMagicArray {"costId":[5]})"));
    answer("MagicArray_refineryMagicArray", "{}");
    EXPECT_FALSE(equips()->isEquipExist(5));
    EXPECT_THAT(preview(), IsEmpty());
}

TEST_F(BurnModelTest, FeedsTreasuresAfterAQuestion) {
    give(
        R"({"equips":[{"id":1,"eid":1101},{"id":2,"eid":1102},{"id":3,"eid":1103,"exp":10},{"id":4,"eid":1104}]})");
    EXPECT_EQ(refinery()->getTreasureExpAdd(equips()->getEquipCurInfoByID(3)), 307u);
    EXPECT_EQ(refinery()->getTreasureExpAdd(equip::EquipCurInfo::create(1001)), 0u) << "green";
    refinery()->getTreasureDict()->set(1, equips()->getEquipCurInfoByID(3));
    // Fills up around treasure 3, which was placed by hand and stays first in the request; the
    // eater, 1, is not among its own food.
    refinery()->makeTreasureAutoList(1);

    DMessageBox::setContainer(stage.scene());
    refinery()->doTreasureBurn(1);
    // Nothing may leave before the player agrees; the half second lets the box come up so that OK
    // can be tapped.
    EXPECT_THAT(sent(), IsEmpty());
    pass(0.5);
    stage.tap("OK");
    DMessageBox::setContainer(nullptr);
    EXPECT_THAT(sent(), ElementsAre(R"(Equip_treasureDevour {"id":1,"items":[3,2,4]})"));
    // Another page has filled the boxes meanwhile.
    give(R"({"equips":[{"id":5,"eid":1101}]})");
    refinery()->getTreasureDict()->clear();
    refinery()->getTreasureDict()->set(0, equips()->getEquipCurInfoByID(5));
    // The reply must remove what was sent, 3, 2 and 4, and not what the boxes hold by now. Of five
    // pieces 1 and 5 remain, and the boxes are emptied all the same.
    answer("Equip_treasureDevour", "{}");
    EXPECT_EQ(equips()->getEquipList()->count(), 2u);
    EXPECT_TRUE(equips()->isEquipExist(5));
    EXPECT_TRUE(refinery()->getTreasureDict()->empty());
}

TEST_F(BurnModelTest, AMealWithoutTreasuresIsNotSent) {
    give(R"({"equips":[{"id":1,"eid":1101},{"id":4,"eid":1104}]})");
    refinery()->getTreasureDict()->set(0, equips()->getEquipCurInfoByID(4));
    DMessageBox::setContainer(stage.scene());
    refinery()->doTreasureBurn(1);
    pass(0.5);
    // The page has gone and has emptied its boxes.
    refinery()->getTreasureDict()->clear();
    // The boxes are read again at the moment of the tap, so a meal that has vanished since the
    // question sends no request.
    stage.tap("OK");
    DMessageBox::setContainer(nullptr);
    EXPECT_THAT(sent(), IsEmpty());
}

}  // namespace
