/*
 * Drives the view that raises a rune's level by taps and prepared server answers, then compares
 * what is on the screen with what the model holds. The fixture gives three runes of different
 * kinds and levels and opens the view on one of them. An answer or a refusal for Jw_up has to be
 * prepared before the tap that sends it. Levels are read back through own(), which asks the model
 * anew, so a view that only looked right would still fail.
 */
#include "scenes/game/equip/JiwuInfoView.h"

#include "model/equip/EquipModel.h"
#include "support/FeatureTest.h"

using namespace testing;

namespace {

struct JiwuInfoViewTest : FeatureTest {
    JiwuInfoViewTest() {
        give(
            R"({"user":{"lv":50},"warriors":[{"wid":101}],"jws":[{"id":1,"jwid":1301,"type":1,"lv":9,"wid":101},
            {"id":2,"jwid":1303,"type":3,"lv":39},{"id":3,"jwid":1304,"type":4,"lv":1}]})");
    }
    static equip::JiwuCurInfo* own(uint32_t id) { return equips()->getJiwuCurInfoByID(id); }
    JiwuInfoView* open(uint32_t id, JiwuInfoView::EquipInfoType type = JiwuInfoView::kInBag) {
        auto view = JiwuInfoView::create(type);
        view->setEquip(own(id));
        show(view);
        return view;
    }
    void levelUp() {
        tap("m_pEnhanceButton");
        tap("OK");
    }
    bool shown(const char* name) const { return stage.find(name); }
    /// Whether the celebration is shown and moves.
    static bool celebrates(const JiwuInfoView* view) {
        // The first armature among the direct children decides. One that has run to its end counts
        // as no celebration even if it still hangs on the view.
        for (const Node* child : view->getChildren())
            if (auto armature = eng::as<const sp::Armature>(child))
                return !armature->getAnimation()->getIsComplete();
        return false;
    }
};

TEST_F(JiwuInfoViewTest, ItRisesByOneLevelAndEveryTenthIsCelebrated) {
    struct : eng::Object, JiwuEnhanceDelegate {
        void enhanceJiwuBack() override { ++count; }
        int count = 0;
    } host;
    JiwuInfoView* view = open(1);
    view->setJiwuEnhanceDelegate(&host);
    EXPECT_THAT(texts(), IsSupersetOf({"Rune of the Tiger", "+108", "+120", "Attack +60", "+1800", "x5"}));
    EXPECT_TRUE(shown("m_pBreach8") && !shown("m_pBreach9") && !shown("m_pActive5"));

    tap("m_pEnhanceButton");
    tap("Cancel");
    refuse("Jw_up", "8040");
    levelUp();
    EXPECT_EQ(own(1)->getLevel(), 9);
    EXPECT_FALSE(celebrates(view));

    answer("Jw_up", "{}");
    levelUp();
    // Two requests: the refused one and this one. The cancelled question before them sent nothing.
    EXPECT_THAT(sent("Jw_up"), ElementsAre(_, R"({"id":1})"));
    EXPECT_EQ(own(1)->getLevel(), 10);
    EXPECT_FALSE(own(1)->isEquiped());
    EXPECT_EQ(host.count, 1);
    // The marks count the level within its ten from index 0: 9 lights index 8, 10 darkens index 0
    // again, and 11 relights it.
    EXPECT_TRUE(!shown("m_pBreach0") && shown("m_pActive5"));
    EXPECT_TRUE(celebrates(view));
    pass(2);
    EXPECT_FALSE(celebrates(view));
    levelUp();
    EXPECT_FALSE(celebrates(view));
    EXPECT_TRUE(shown("m_pBreach0") && !shown("m_pBreach1"));

    // Lifts the level behind the open view to 19, so that a single step reaches the next tenth.
    give(R"({"jws":[{"id":1,"lv":19}]})");
    levelUp();
    EXPECT_TRUE(celebrates(view)) << "once more";
}

TEST_F(JiwuInfoViewTest, AtTheHighestLevelItHasNoNextOne) {
    open(2);
    levelUp();
    EXPECT_EQ(own(2)->getLevel(), 40);
    EXPECT_TRUE(shown("m_pBreach9") && !shown("m_pTypeRightBox") && !shown("m_pCostBox"));
    tap("m_pEnhanceButton");
    EXPECT_THAT(texts(), Contains("This piece is as strong as your level allows."));
    // The one request is the step from 39 to 40; the tap at 40 brings a message instead.
    EXPECT_THAT(sent("Jw_up"), SizeIs(1));
}

TEST_F(JiwuInfoViewTest, OneOfAllThreePropertiesShowsWhatEachGains) {
    JiwuInfoView* view = open(3, JiwuInfoView::kInfoOnly);
    EXPECT_THAT(texts(), IsSupersetOf({"Rune of the Wind", "Defence", "+2", "Health", "+16"}));
    EXPECT_FALSE(shown("Level up"));
    view->setEquip(equips()->getJiwuBaseInfoByID(1302, 12));
    settle();
    EXPECT_THAT(texts(), AllOf(Contains("Rune of the Mountain"), Not(Contains("Rune of the Wind"))));
}

}  // namespace
