#include "scenes/game/match/Match.h"

#include "managers/DataManager.h"
#include "scenes/game/Game.h"
#include "support/ServedGameTest.h"

using namespace navigation;

namespace {

struct CupTest : ServedGameTest {
    using ServedGameTest::ServedGameTest;
    /// On the day of `kNoon`.
    static constexpr unsigned at(unsigned hour, unsigned minute, unsigned second = 0) {
        return kNoon + (hour - 12) * 3600 + minute * 60 + second;
    }
    void open() {
        game()->NavigateTo(kNavMatch);
        settle();
    }
};

struct ShortCupTest : CupTest {
    ShortCupTest() : CupTest({.height = 960}) {}
};

TEST_F(ShortCupTest, Look) {
    ServerClock::hold(at(16, 40));
    logIn(kElderPeak);
    open();
    tap("m_pMatchBetBtn");
    tap("Bet");
    tap("m_pCloseButton");
    tap("SN_ui/kuafubeisai/kfbs_btn_jhs.png");
    tap("m_pMatchBetBtn");
    tap("Bet");
}

}  // namespace
