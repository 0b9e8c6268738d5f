#include "managers/DataManager.h"
#include "model/guild/GuildModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

struct ServedMembersTest : ServedGameTest {
    ServedMembersTest() : ServedGameTest({.height = 960}) {}
};

TEST_F(ServedMembersTest, TheLeaderRunsHisGuild) {
    logIn(kElderPeak);
    game()->NavigateTo(navigation::kNavGuild, true);
    settle();
    tap("Members");
    tap("More");
    tap("Hand over");
    pressBack();
    tap("SN_ui/banghui/banghui_btn_txt_shenqing.png");
    tap("Accept");
    tap("SN_ui/banghui/banghui_btn_txt_chengyuan.png");
    for (auto& t : texts()) printf("%s\n", t.c_str());
}

}  // namespace
