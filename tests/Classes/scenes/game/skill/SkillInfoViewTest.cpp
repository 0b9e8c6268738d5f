/*
 * Opens the page of a skill and checks its texts, whether it offers a level up and what it asks of
 * its host. openSkill() sets warrior and skill before the page is shown, and asked() gives the
 * requests that reached the host. The last test uses a page without a host, which has to close
 * itself.
 */
#include "scenes/game/skill/SkillInfoView.h"

#include "model/skill/SkillModel.h"
#include "scenes/game/warrior/WarriorPageTest.h"

using namespace testing;

namespace {

struct SkillInfoViewTest : WarriorPageTest {
    enum Skill : uint32_t { kCinders = 11, kBlossom = 23 };

    SkillInfoViewTest() : WarriorPageTest(960) {
        // Skill levels 19 and 20 lie on either side of the limit: the first may still rise, the
        // second may not.
        give(R"({"warriors":[{"wid":101,"lv":20,"slv":19},{"wid":102,"lv":20,"slv":20,"uplv":3}]})");
        view->setDelegate(host());
    }
    void openSkill(uint32_t wid, uint32_t skillId) {
        view->setSkillInfo(own(wid), skillId);
        open(view);
    }

    eng::Ref<SkillInfoView> view = eng::create<SkillInfoView>();
};

TEST_F(SkillInfoViewTest, AnOwnSkillLeadsToItsNextLevel) {
    openSkill(101, kCinders);
    EXPECT_THAT(texts(), IsSupersetOf({"Cinders", "19", "Front row", "Often", "Level up"}));
    tap("Level up");
    tap("m_pCloseButton");
    EXPECT_THAT(asked(), ElementsAre("show 10", "close 9"));

    openSkill(102, 12);
    EXPECT_THAT(texts(), IsSupersetOf({"Petals", "20", "All foes"}));
    tap("Level up");
    // The former requests are no longer listed, so reading asked() also empties it.
    EXPECT_THAT(asked(), IsEmpty()) << "it cannot rise further";

    view->setSkillViewOnly(true);
    EXPECT_THAT(texts(), Not(Contains("Level up")));
}

TEST_F(SkillInfoViewTest, AJointSkillNeedsItsPartnersInTheLineUp) {
    give(R"({"formations":[{"pid":1,"wid":101,"pstatus":1}]})");
    openSkill(101, kBlossom);
    EXPECT_THAT(texts(), AllOf(IsSupersetOf({"Blossom", "1/2", "???", "Ash Ronin", "Lady Plum"}),
                               Not(Contains("Level")), Not(Contains("1"))))
        << "it has no level of its own";

    give(R"({"formations":[{"pid":1,"wid":101,"pstatus":1},{"pid":4,"wid":102,"pstatus":1}]})");
    openSkill(101, kBlossom);
    EXPECT_THAT(texts(), AllOf(IsSupersetOf({"2/2", "140%"}), Not(Contains("???"))));
    tap("Back");
    EXPECT_THAT(asked(), ElementsAre("close 9"));
}

TEST_F(SkillInfoViewTest, AnArraysSkillBelongsToNoWarrior) {
    // The reference keeps the page alive after it closes, so that isRunning() can still be asked.
    const eng::Ref<SkillInfo> page = eng::create<SkillInfo>();
    page->setMatrixSkillInfo(models()->getSkillModel()->getSkill(26));
    page->setViewOnly(true);
    open(page);
    EXPECT_THAT(texts(), AllOf(IsSupersetOf({"Closing Ranks", "1", "Front row"}), Not(Contains("Level up"))));
    tap("m_pCloseButton");
    EXPECT_FALSE(page->isRunning());
}

}  // namespace
