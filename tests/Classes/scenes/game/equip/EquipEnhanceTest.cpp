/*
 * Checks the pages on which equipment is enhanced and treasures are fed. open() creates the page
 * that suits a piece and shows it, and feed() hands a treasure page its food without going through
 * a picker. The tests then look at the announced values, the requests sent and the effect of the
 * answers on the models. Quick taps, a page that is gone before its answer and animations that
 * cannot be loaded are covered too.
 */
#include "scenes/game/equip/EquipEnhance.h"

#include "EquipPageTest.h"
#include "core/Array.h"
#include "model/activeness/ActivenessModel.h"
#include "model/burn/BurnModel.h"
#include "model/item/ItemModel.h"
#include "scenes/game/equip/TreasureEnhance.h"
#include "utils/SPArmatureDataManager.h"

using namespace testing;

namespace {

struct EquipEnhanceTest : EquipPageTest {
    explicit EquipEnhanceTest(int height = usualHeight()) : EquipPageTest({.height = height}) {
        give(R"({"user":{"lv":50,"coin":5000,"vip":4},"equips":[{"id":1,"eid":1002,"lv":1},
            {"id":2,"eid":1103,"lv":3,"exp":950},{"id":3,"eid":1102,"lv":1},{"id":4,"eid":1105,"lv":1},
            {"id":5,"eid":1105,"lv":1},{"id":6,"eid":1101,"lv":15}]})");
    }
    void open(uint32_t id) {
        // The kind of piece decides the class of the page: a treasure gets a TreasureEnhance.
        // Delegate and piece are set before the page is shown.
        page = EnhancePage::createFor(own(id));
        page->setDelegate(host());
        page->setEquip(own(id));
        show(page);
    }
    void feed(std::vector<uint32_t> ids) {
        auto list = eng::Array::create();
        for (uint32_t id : ids) list->add(own(id));
        // Needs a treasure page from open() first, since the cast expects a TreasureEnhance.
        eng::as<TreasureEnhance>(page.get())->setSelectedTreasureList(list);
    }
    std::string promised() const {
        return eng::as<BitmapLabel>(stage.find("m_pPropertyResult"))->getString();
    }

    eng::Ref<EnhancePage> page;
};
struct ShortEquipEnhanceTest : EquipEnhanceTest {
    ShortEquipEnhanceTest() : EquipEnhanceTest(960) {}
};

TEST_F(EquipEnhanceTest, EachStepShowsWhatItBroughtUntilTheTapThatEndsThem) {
    open(1);
    EXPECT_THAT(texts(), IsSupersetOf({"Marsh Bow", "+45", "+49", "40", "5000"}));
    give(R"({"user":{"coin":6000}})");
    EXPECT_THAT(texts(), Contains("6000"));
    // The steps add up to the final level: 1 + 1 + 3 + 5 = 10. Each one is shown on its own before
    // the totals appear.
    answer("Equip_auto", R"({"equip":{"id":1,"eid":1002,"lv":10},"user":{"coin":900},
        "process":[{"lv":1},{"lv":3},{"lv":5}]})");
    tap("Automatic");
    EXPECT_THAT(texts(), AllOf(Contains("+1"), Not(Contains("+5"))));
    // A tap on the page skips the steps in between, so 0.1 seconds later the last one, +5, is on
    // the stage.
    stage.tap(320, 300);
    pass(0.1);
    EXPECT_THAT(texts(), Contains("+5"));
    pass(2);
    EXPECT_THAT(texts(), Not(Contains("+5"))) << "the last step does not follow";
    EXPECT_THAT(texts(), IsSupersetOf({"10", "900"}));
    EXPECT_THAT(sent("Equip_auto"), ElementsAre(R"({"id":1})"));
}

TEST_F(EquipEnhanceTest, TwoQuickTapsAreOneRequest) {
    for (const char* request : {"Equip_strengthen", "Equip_treasureDevour"}) answerSlowly(request);
    open(1);
    // stage.tap() does not settle, and the answer is slow, so the second tap comes before the
    // first request has been answered.
    for (int taps = 0; taps < 2; ++taps) stage.tap("m_pEnhanceButton");
    settle();
    EXPECT_THAT(sent("Equip_strengthen"), SizeIs(1));
    open(2);
    feed({3});
    for (int taps = 0; taps < 2; ++taps) stage.tap("m_pButtonRight");
    settle();
    EXPECT_THAT(sent("Equip_treasureDevour"), ElementsAre(R"({"id":2,"items":[3]})"));
}

TEST_F(EquipEnhanceTest, WhatComesWhenThePageHasGoneCountsAllTheSame) {
    answerSlowly("Equip_strengthen", R"({"equip":{"id":1,"eid":1002,"lv":2},"user":{"coin":4960},
        "item":{"itemId":2006,"num":3},"activeness":{"point":10}})");
    open(1);
    stage.tap("m_pEnhanceButton");
    // The fixture still holds a reference, so the page leaves the stage but is not destroyed. The
    // answer must reach the models without a visible page.
    page->removeFromParent();
    settle();
    EXPECT_EQ(own(1)->getLevel(), 2);
    EXPECT_EQ(itemsHeld(2006), 3u);
    EXPECT_EQ(dailyTasks()->getPoint(), 10u) << "it is one of the daily tasks";
}

TEST_F(EquipEnhanceTest, WithoutItsAnimationsThePageStaysUsable) {
    open(1);
    answer("Equip_auto", R"({"process":[{"lv":1}]})");
    for (const char* complaint : {"XML error", "enhance1.png", "AnimationData not exist"})
        expectError(complaint);
    // Drops the cached animation, so that the page has to load it again from a directory that does
    // not exist.
    sp::ArmatureDataManager::sharedArmatureDataManager()->removeTextureCache("enhance1");
    auto& files = eng::Files::shared();
    const std::string root = files.getResourceRoot();
    files.setResourceRoot("/nowhere/");
    tap("Automatic");
    // Has to be restored before anything else is loaded, or later files would be missing too.
    files.setResourceRoot(root);
    tap("m_pCloseButton");
    EXPECT_THAT(asked(), ElementsAre("close 2"));
}

TEST_F(EquipEnhanceTest, ATreasureTellsWhereItsFoodWouldBringIt) {
    // Total experience for the levels from 3 on.
    for (int level = 3; int exp : {900, 1200, 1500, 1600})
        refinery()->getTreasureLevel()->get<eng::Array>(level++)->replace(2, eng::Integer::create(exp));
    open(2);
    feed({3});
    // 1,050 lies 150 into the 300 points between levels 3 and 4, hence one half. No new level is
    // reached, so nothing shines.
    EXPECT_FLOAT_EQ(treasureProgress(own(2), 950 + 100), 0.5f);
    EXPECT_FALSE(stage.find("m_pLevelShine"));
    // Tapping a filled box takes the food out again, so the selection is empty before the next
    // meal.
    tap("m_pBox0");
    EXPECT_TRUE(refinery()->getTreasureDict()->empty());
    feed({4, 5});
    settle();
    EXPECT_THAT(texts(), Contains("5").Times(1)) << "1,550 are enough for level 5, not for 6";
    // That makes 6.2, which is shown without its fraction.
    EXPECT_EQ(promised(), "+6%") << "5, and 4 levels x 0.3";
}

}  // namespace
