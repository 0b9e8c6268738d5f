#include "scenes/game/formation/SwordView.h"

#include "managers/DataManager.h"
#include "model/user/UserModel.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

struct SwordViewTest : ServedGameTest {
    SwordViewTest() : ServedGameTest({.height = 960}) {}

    /// How many balls are lit, and the movement that the sword plays.
    std::pair<int, std::string> look() const {
        int balls = 0;
        for (int i = 1; i <= 10; ++i) balls += stage.find(eng::format("m_pBall%d", i)) != nullptr;
        return {balls, m_movement->last};
    }
    void open(sword::UserInfo* sword) {
        view->setInfo(sword);
        show(view);
        static_cast<UIAnimate*>(stage.find("m_pSword"))
            ->getArmature()
            ->getAnimation()
            ->addObserver(m_movement.get(), &Movement::onStart, "start");
        view->setInfo(sword);
    }

    eng::Ref<SwordView> view;

private:
    struct Movement : eng::Object {
        void onStart(sp::Armature*, std::string_view, std::string_view movement) { last = movement; }
        std::string last;
    };
    eng::Ref<Movement> m_movement = eng::make<Movement>();
};

}  // namespace

TEST_F(SwordViewTest, TenLevelsMakeATier) {
    logIn(kElderPeak);
    view = eng::create<SwordView>();
    open(models()->getSwordModel()->getUserInfo());
    EXPECT_EQ(look(), std::pair(9, std::string("rest1")));
    EXPECT_THAT(texts(), IsSupersetOf({"950", "Attack +5%", "Defence +5%", "Health +10%"}));

    const uint32_t points = player()->getPoints();
    tap("Level up");
    tap("Cancel");
    EXPECT_EQ(player()->getPoints(), points);
    tap("Level up");
    tap("OK");
    EXPECT_EQ(look(), std::pair(10, std::string("rise2")));
    pass(3);
    EXPECT_EQ(look(), std::pair(0, std::string("rest2")));
    EXPECT_EQ(player()->getPoints(), points - 200);

    tap("Level up");
    tap("OK");
    EXPECT_EQ(models()->getSwordModel()->getUserInfo()->getLevel(), 20u) << "the power is used up";
    pressBack();
    tap("m_pBook");
    tap("OK");

    const eng::Ref<sword::UserInfo> other = eng::create<sword::UserInfo>();
    view->setInfo(other);
    EXPECT_EQ(look(), std::pair(0, std::string("rest0")));
    EXPECT_THAT(texts(), Not(Contains("Level up")));
}
