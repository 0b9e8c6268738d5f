/*
 * Raises the sword in the served game and checks its balls, its movements and what is paid. Each
 * visit begins with openSword(), which logs in, goes to the page and starts listening to the
 * sword's animation. After that look() gives the number of lit balls together with the last
 * movement that began. Later steps set the sword's level by hand to reach the highest one, and
 * show a sword that is not the player's.
 */
#include "scenes/game/formation/SwordView.h"

#include "model/formation/FormationModel.h"
#include "model/user/UserModel.h"
#include "scenes/game/Game.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

struct SwordViewTest : ServedGameTest {
    SwordViewTest() : ServedGameTest({.height = 960}) {}

    /// How many balls are lit, and the movement that the sword plays.
    std::pair<int, std::string> look() const {
        int balls = 0;
        // An unlit ball is not found on the stage, so counting the ones found gives those that are
        // lit.
        for (int i = 1; i <= 10; ++i) balls += stage.find(eng::format("m_pBall%d", i)) != nullptr;
        return {balls, m_movement->last};
    }
    std::string number(const char* name) const {
        // These numbers are bitmap labels, so they are read from the label itself.
        return eng::as<eng::BitmapLabel>(stage.find(name))->getString();
    }
    /// By the last cell of the line-up's bar.
    void openSword() {
        logIn(kElderPeak);
        game()->NavigateTo(navigation::kNavFormation);
        settle();
        // The sword is at the far end of the bar, which takes three drags to reach.
        for (int i = 0; i < 3; ++i) stage.drag({400, 890}, {50, 890}, 0.2f);
        settle();
        tap("Sword");
        static_cast<UIAnimate*>(stage.find("m_pSword"))
            ->getArmature()
            ->getAnimation()
            ->addObserver(m_movement.get(), &Movement::onStart, "start");
        // A movement that began before the observer was added has gone unnoticed. The notification
        // makes the page start it again, so that look() has a name to give.
        swords()->postNotification("SWORD_INFO");
    }

private:
    struct Movement : eng::Object {
        void onStart(sp::Armature*, std::string_view, std::string_view movement) { last = movement; }
        std::string last;
    };
    eng::Ref<Movement> m_movement = eng::make<Movement>();
};

}  // namespace

TEST_F(SwordViewTest, TenLevelsMakeATier) {
    openSword();
    // The sword is at level 19: one full tier and nine balls of the next.
    EXPECT_EQ(look(), std::pair(9, std::string("rest1")));
    EXPECT_THAT(texts(), IsSupersetOf({"950", "Attack +5%", "Defence +5%", "Health +10%"}));

    const uint32_t points = player()->getPoints();
    tap("Level up");
    tap("Cancel");
    EXPECT_EQ(player()->getPoints(), points);
    tap("Level up");
    tap("OK");
    // Level 20 lights the tenth ball while the sword rises. Three seconds later the balls are
    // empty again and the sword rests in its second tier.
    EXPECT_EQ(look(), std::pair(10, std::string("rise2")));
    EXPECT_EQ(number("m_pCost2"), "230") << "what the next tap takes";
    EXPECT_EQ(number("m_pTotalPrice"), std::to_string(lineUp()->getFormationTotalForce()));
    pass(3);
    EXPECT_EQ(look(), std::pair(0, std::string("rest2")));
    // The step to level 20 took 200 points, and the 230 shown above is already the price of the
    // step after it.
    EXPECT_EQ(player()->getPoints(), points - 200);

    tap("Level up");
    tap("OK");
    // Confirming once more changes nothing, so the level stays at 20.
    EXPECT_EQ(swords()->getUserInfo()->getLevel(), 20u) << "the power is used up";
    pressBack();
    // Level 30 is the last. The points are plentiful, so only the missing level can keep the
    // question from being asked.
    give(R"({"superWeapon":{"level":30,"point":999}})");
    swords()->postNotification("SWORD_INFO");
    tap("Level up");
    EXPECT_FALSE(stage.find("OK")) << "nobody pays when there is no next level";
    tap("m_pBook");
    tap("OK");

    // With a UserInfo handed to it, the view shows that sword and offers no way to raise it.
    const eng::Ref<SwordView> others = eng::create<SwordView>();
    others->setInfo(eng::create<sword::UserInfo>());
    show(others);
    EXPECT_THAT(texts(), AllOf(Contains("For the whole line-up"), Not(Contains("Level up"))));
}
