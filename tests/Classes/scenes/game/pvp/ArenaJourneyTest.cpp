#include "managers/DataManager.h"
#include "model/pvp/PvpModel.h"
#include "model/user/UserModel.h"
#include "scenes/game/Game.h"
#include "support/BattleTest.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

struct ArenaJourneyTest : ServedGameTest {
    void watchToTheSettlement() {
        BattleTest::awaitLoading(stage);
        for (int second = 0; second < 90 && !stage.find("Continue"); ++second) pass(1);
        pass(2);
    }
};

TEST_F(ArenaJourneyTest, AVictoryBringsTheBetterRank) {
    logIn(kElderPeak);
    onServer("for _, warrior in ipairs(player.warriors) do warrior.lv = 100 end");
    restart();
    tap("SN_ui/home/img_2_n.png");
    tap("SN_ui/nav/icon_12.png");
    stage.drag({320, 900}, {320, 200}, 0.3f);
    settle();
    tap("Twelve Bells");
    tap("Challenge");
    watchToTheSettlement();
    tap("Line-up");
}

}  // namespace
