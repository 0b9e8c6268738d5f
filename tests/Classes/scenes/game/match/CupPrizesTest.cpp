/*
 * Checks what the cup brings a player on a real server: points, prizes, the worship of the
 * champion, rewards for cheering and a place in the next cup. The clock is held at chosen times,
 * and enter restarts the game there, so each later stage starts from what the server has stored.
 * The long test is one chain: the ten cheers of the afternoon are what the evening's rewards
 * count.
 */
#include "model/item/ItemModel.h"
#include "model/user/UserModel.h"
#include "scenes/game/Game.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

constexpr char kCrossCup[] = "SN_ui/kuafubeisai/kfbs_btn_jhs.png";
constexpr uint32_t kLantern = 2120, kDrum = 2140;

struct CupPrizesTest : ServedGameTest {
    static unsigned at(int hour, int minute) { return kNoon + unsigned((hour - 12) * 3600 + minute * 60); }
    /// The player comes back at that time.
    void enter(unsigned time) {
        // The clock has to be set before the restart, so that the login already happens at the new
        // time.
        ServerClock::hold(time);
        restart();
        openCups();
    }
    void openCups() {
        game()->NavigateTo(navigation::kNavMatch, true);
        settle();
    }
    /// Also through what a reward shows.
    void take(std::string_view button) {
        // A reward may open popups over the page. They are closed one after another until none is
        // left, or the next tap would land on them.
        tap(button);
        while (game()->getTopPopup()) pressBack();
        settle();
    }
};

TEST_F(CupPrizesTest, WhoeverHasSignedUpFightsAlsoWhenHeStaysAway) {
    logIn(kElderPeak);
    auto score = [&] { return std::stoi(onServer("return require('modules.Cup').init(player).cup.score")); };
    const int before = score();
    // This is 22:00, when signing up is open. The later jump to noon two days on lies behind the
    // whole cup he signed up for.
    setServerTime(kNoon + 10 * 3600);
    onServer("require('modules.Cup').signUp(player)");
    setServerTime(kNoon + 2 * 86400);
    // Three qualifiers at two points each make the 6.
    EXPECT_GE(score(), before + 6) << "two points at least for each qualifier";
}

TEST_F(CupPrizesTest, ADayBringsPrizesAndASignUpForTheNext) {
    ServerClock::hold(at(16, 40));
    logIn(kElderPeak);
    openCups();
    const uint32_t lanterns = itemsHeld(kLantern);
    EXPECT_THAT(texts(), Contains("Prize").Times(2)) << "the last match is still to be watched";
    take("Prize");
    take("Prize");
    EXPECT_GT(itemsHeld(kLantern), lanterns);
    tap(kCrossCup);
    const uint32_t drums = itemsHeld(kDrum);
    tap("Cheer");
    tap("m_pHelpTenButton");
    EXPECT_EQ(itemsHeld(kDrum), drums - 10);

    enter(at(22, 35));
    take("Prize");
    EXPECT_THAT(texts(), Not(Contains("Prize")));
    tap("m_pCompeteMenu");
    tap("OK");
    tap(kCrossCup);
    EXPECT_THAT(texts(), Contains("Champion of all servers"));
    const uint32_t points = player()->getPoints();
    take("Worship");
    EXPECT_GT(player()->getPoints(), points);
    tap("m_pMatchBetBtn");
    tap("m_pMatchBtn");
    tap("Sign up");
    tap("OK");
    EXPECT_THAT(texts(), Contains("You have signed up already."));
    tap("m_pRewardBtn");
    // Ten cheers are done and 20 are missing, which puts the last level at 30.
    EXPECT_THAT(texts(), IsSupersetOf({"10", "20"})) << "his cheers, and those up to the last level";
    EXPECT_THAT(texts(), Contains(HasSubstr("You have cheered well.")));
    take("Take");

    enter(at(22, 40));
    tap(kCrossCup);
    tap("Worship");
    EXPECT_THAT(texts(), Contains("You have worshipped the champion today."));

    // Hour 36 is noon of the next day, so this is 12:35 on that day.
    enter(at(24 + 12, 35));
    EXPECT_THAT(texts(), Contains("Match").Times(2)) << "he is in the cup of the next day";
}

}  // namespace
