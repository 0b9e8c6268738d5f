/*
 * Drives the picker by touch and records whom it hands to its delegate. The fixture owns four
 * warriors, and its filter leaves out the one at level 40. Ticks live in the picker, not in its
 * rows, so tests close it and show the same object again to see what has stayed.
 */
#include "scenes/game/warrior/WarriorSelectPopup.h"

#include "support/FeatureTest.h"

using namespace testing;
using warrior::WarriorCurInfo;

namespace {

struct Below : WarriorFilterDelegate {
    // Strictly below: at level 30 a warrior is already left out.
    bool operator()(WarriorCurInfo* warrior) override { return warrior->getWarriorLv() < level; }
    int level = 30;
};

/// The picker offers Ash Ronin (101), Lady Plum (102) and Old Crane (103).
struct WarriorSelectPopupTest : FeatureTest, eng::Object, WarriorSelectDelegate {
    void setSelectedWarrior(WarriorCurInfo* warrior) override {
        // A null warrior means that nobody was picked, which is recorded too.
        picked.push_back(warrior ? warrior->getBaseInfo()->getWarriorName() : "nobody");
    }
    void setSelectedWarriorMore(eng::Array*, uint8_t) override {}

    void SetUp() override {
        give(R"({"warriors":[{"wid":101,"lv":12},{"wid":102,"lv":20},{"wid":103,"lv":25},
            {"wid":104,"lv":40}]})");
        picker = WarriorSelectPopup::create(filter);
        picker->m_delegate = this;
        show(picker);
    }
    Point boxOf(const char* name) { return {558, stage.find(name)->convertToWorldSpaceAR({}).y - 36}; }
    void tick(const char* name) {
        const Point box = boxOf(name);
        stage.tap(box.x, box.y);
    }
    // Reads the green of one pixel up and left of the box's centre, as a tick has no text to look
    // for.
    bool isTicked(const char* name) {
        const Point box = boxOf(name);
        return stage.pixel(box.x - 12, box.y + 12).g > 100;
    }

    eng::Ref<Below> filter = eng::make<Below>();
    eng::Ref<WarriorSelectPopup> picker;
    std::vector<std::string> picked;
};

TEST_F(WarriorSelectPopupTest, HandsOverTheOneThatIsTicked) {
    EXPECT_THAT(texts(), IsSupersetOf({"Ash Ronin", "Lady Plum", "Old Crane"}));
    tick("Ash Ronin");
    tick("Lady Plum");
    // Level 26 still passes the filter, so she stays on offer while the rows are rebuilt.
    give(R"({"warriors":[{"wid":102,"lv":26}]})");
    EXPECT_TRUE(isTicked("Lady Plum")) << "also once the rows are made anew";
    EXPECT_FALSE(isTicked("Ash Ronin"));
    tap("Confirm");
    EXPECT_THAT(texts(), IsEmpty());

    show(picker);
    tick("Lady Plum");
    EXPECT_FALSE(isTicked("Lady Plum")) << "she was ticked still";
    tap("Confirm");
    show(picker);
    tick("Old Crane");
    // Back reports nobody although Old Crane is ticked, hence the second "nobody".
    tap("Back");
    EXPECT_THAT(picked, ElementsAre("Lady Plum", "nobody", "nobody"));
}

TEST_F(WarriorSelectPopupTest, WhoIsNoLongerOfferedIsNotPicked) {
    tick("Old Crane");
    tap("Confirm");
    // He has level 25, and 25 < 25 fails, so his tick lapses with his row.
    filter->level = 25;
    show(picker);
    EXPECT_THAT(texts(), Not(Contains("Old Crane")));
    tap("Confirm");
    EXPECT_THAT(picked, ElementsAre("Old Crane", "nobody"));
}

TEST_F(WarriorSelectPopupTest, TheManorTellsTheChances) {
    // They attack, and hit the front row, all foes and a column.
    picker->removeFromParent();
    picker->setManorData(5, 2, 4, 0);
    show(picker);
    EXPECT_THAT(texts(), AllOf(IsSupersetOf({"60%", "80%", "All foes"}), Not(Contains("Force"))));
    picker->removeFromParent();
    picker->setManorData(0, 0, 0, 0);
    show(picker);
    EXPECT_THAT(texts(), Contains("100%").Times(3));
    picker = WarriorSelectPopup::create(filter);
    // A first value of -1 brings back the force in place of the chances, while 0 is still a task.
    picker->setManorData(-1, 0, 0, 0);
    show(picker);
    EXPECT_THAT(texts(), AllOf(Contains("Force").Times(3), Not(Contains("100%")))) << "no task";
}

}  // namespace
