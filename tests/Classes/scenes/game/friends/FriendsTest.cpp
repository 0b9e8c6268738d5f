/*
 * Drives the friends pages by taps, first against scripted answers and then against a served game.
 * The scripted cases set the list of friends before the page opens, tick rows by their place on
 * screen and compare the requests that leave, or the texts that show. The served journey goes
 * through gifts, invitations, messages and removal in one run, and reads the outcome from the
 * server's own state. Its steps build on one another, so their order matters.
 */
#include "scenes/game/friends/Friends.h"

#include "model/drop/Drop.h"
#include "model/friends/FriendsModel.h"
#include "model/user/UserModel.h"
#include "scenes/game/Game.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

constexpr char kMine[] = "ui/common/font_sheet_friendNow.png";
constexpr char kNew[] = "ui/common/font_sheet_friendAdd.png";

struct FriendsTest : FeatureTest {
    /// So many players called "Friend 1" and so on, whose ids are 101 and up.
    static std::string players(int count, const std::string& each = "") {
        // The extra text lands inside each player's object, right after the last field, so it has
        // to start with its own comma, as in ,"sgTs":5.
        std::string all;
        for (int i = 1; i <= count; ++i)
            all += eng::format(R"(%s{"fid":%d,"name":"Friend %d","lv":9,"lid":101%s})", i > 1 ? "," : "",
                               100 + i, i, each);
        return "[" + all + "]";
    }
    void open(const std::string& friends) {
        answer("Friend_getFriends", R"({"friends":)" + friends + "}");
        show(Friends::create());
    }
    /// Taps on the button at the right end of that player's row.
    void tapBeside(const std::string& name) {
        // The label gives the height alone, and the tap goes to x 540 and 20 below the label's
        // origin. The row must therefore be in view. A missing name ends this helper but not the
        // test that called it.
        Node* label = stage.find(name);
        ASSERT_TRUE(label) << name;
        stage.tap(540, label->convertToWorldSpace({0, 0}).y - 20);
        settle();
    }
};

TEST_F(FriendsTest, TheBackKeyClosesThePopupThenThePageThenGoesHome) {
    open(players(3));
    tap("Remove");
    tapBeside("Friend 2");
    tap("Remove");
    EXPECT_THAT(texts(), Contains("Do you want to part with them?"));
    // Three layers are peeled off one at a time: the question, the choosing of rows, then the page
    // itself. A key press that closed two at once would miss one of the texts expected between
    // them.
    pressBack();
    EXPECT_THAT(texts(), Contains("Whom do you want to remove?"));
    pressBack();
    EXPECT_THAT(texts(), Contains("Refresh"));
    pressBack();
    EXPECT_EQ(game()->getCurrentFeature(), navigation::kNavHome);
}

TEST_F(FriendsTest, WhoeverIsTickedIsRemovedInThatOrder) {
    open(players(4));
    tap("Remove");
    // The first tap turns on the choosing of rows, the second asks to remove those ticked. With
    // none ticked no question may come up.
    tap("Remove");
    EXPECT_THAT(texts(), Not(Contains("OK"))) << "nobody is ticked";
    // A second tap takes a tick away: after 3, 2, 1, 2 the ticked ones are 3 and 1. That order,
    // not the order of the list, is the order of the requests, so 103 goes before 101.
    for (auto name : {"Friend 3", "Friend 2", "Friend 1", "Friend 2"}) tapBeside(name);
    tap("Remove");
    tap("Cancel");
    EXPECT_THAT(sent("Friend_deleteFriends"), IsEmpty());
    EXPECT_FALSE(friendsDungeon()->getRemoveFriends());
    // Cancel has kept the ticks, so the question comes back for the same two without choosing
    // again.
    tap("Remove");
    EXPECT_THAT(texts(), Contains("2"));
    tap("OK");
    EXPECT_THAT(sent("Friend_deleteFriends"),
                ElementsAre(R"({"fid":103,"fids":[103]})", R"({"fid":101,"fids":[101]})"));
    EXPECT_THAT(texts(), Contains("Refresh"));
    pressBack();
    EXPECT_EQ(game()->getCurrentFeature(), navigation::kNavHome);
}

TEST_F(FriendsTest, AMessageGoesToTheOneTickedLast) {
    open(players(4));
    tap("Write");
    // Here a second tap on the same row does not untick it, unlike in removal: Friend 4 is tapped
    // twice and still gets the message. Friend 2, ticked before, gets none.
    for (auto name : {"Friend 2", "Friend 4", "Friend 4"}) tapBeside(name);
    tap("Write");
    type("m_pContainer", "Hello!");
    tap("Send");
    EXPECT_THAT(sent("Friend_sendMail"), ElementsAre(R"({"friendId":104,"msg":"Hello!"})"));
    EXPECT_THAT(texts(), Contains("Whom do you want to write to?"));
}

TEST_F(FriendsTest, TheListIsBackAfterALineUp) {
    open(players(2, R"(,"sgTs":)" + std::to_string(kNoon)));
    tapBeside("Friend 2");
    EXPECT_THAT(sent("Formation_getOtherFormation"), SizeIs(1));
    EXPECT_THAT(texts(), Not(Contains("Friend 2")));
    pressBack();
    EXPECT_THAT(texts(), Contains("Friend 2"));
}

TEST_F(FriendsTest, OnlyStrangersAreSearched) {
    // This answer serves every search below whatever id is asked for, so the request has to be
    // compared as well as the name shown.
    answer("Friend_search", R"({"recommend":{"fid":12,"name":"Mo","lv":9,"lid":101}})");
    give(R"({"user":{"uid":9}})");
    open(players(1));
    tap(kNew);
    // An empty last field means that no request may leave. Digits are read up to the first other
    // character, so "12ab" asks for 12 and "x" for 0. The last number is 2^32 + 12, which would
    // wrap to 12 in 32 bits; it has to become 0 instead.
    const struct {
        std::string typed, shown, searched;
    } cases[] = {
        {"9", "That is your own id.", ""},
        {"101", "You are friends already.", ""},
        {"12ab", "Shall Mo be your friend?", "12"},
        {"x", "Shall Mo be your friend?", "0"},
        {"4294967308", "Shall Mo be your friend?", "0"},
    };
    size_t searches = 0;
    for (auto& [typed, shown, searched] : cases) {
        tap("Find by id");
        type("m_pContainer", typed);
        tap("Search");
        EXPECT_THAT(texts(), Contains(shown));
        if (!searched.empty()) {
            ASSERT_THAT(sent("Friend_search"), SizeIs(++searches));
            EXPECT_EQ(sent("Friend_search").back(), R"({"fid":)" + searched + "}");
        }
        // Closes what the search has opened, so that the next round can tap the button of the page
        // again.
        pressBack();
    }
    EXPECT_THAT(sent("Friend_search"), SizeIs(searches));
}

TEST_F(FriendsTest, WhoHasNoRoomAsksNobody) {
    answer("Friend_recommend",
           R"({"recommends":[{"fid":7,"name":"Mo"}],"friendRequests":[{"fid":8,"name":"Li"}]})");
    // With 35 friends this player's list is full. Both ways to gain one more, inviting and
    // accepting, must stop before a request is made.
    open(players(35));
    tap(kNew);
    for (auto [tab, button] : {std::pair("Suggested", "Invite"), std::pair("Requests", "Accept")}) {
        pass(5);
        tap(tab);
        tap(button);
        EXPECT_THAT(texts(), Contains("You have no room for more friends.")) << button;
    }
    EXPECT_THAT(sent("Friend_sendRequest"), IsEmpty());
    EXPECT_THAT(sent("Friend_accept"), IsEmpty());
}

TEST_F(FriendsTest, ALonelyPlayerMeetsTheNewFriends) {
    answer("Friend_recommend", R"({"recommends":)" + players(20) + "}");
    // An empty list opens on the page of new friends: its search button is there without a tap on
    // the tab.
    open("[]");
    EXPECT_THAT(texts(), Contains("Find by id"));
    tap("Requests");
    EXPECT_THAT(texts(), Contains("Nobody has asked you."));
    tap("Ignore all");
    EXPECT_THAT(sent("Friend_refuseAll"), IsEmpty());

    tap("Suggested");
    // The drag moves the list until its first rows are out of sight, which makes a jump back to
    // the top noticeable.
    stage.drag({300, 300}, {300, 900}, 0.2f);
    pass(2);
    EXPECT_THAT(texts(), Not(Contains("Friend 1")));
    tap("Invite");
    // Brings the suggestions up to date after an invitation. The rows may change, but the scroll
    // position has to hold; only leaving the tab and coming back starts from the top.
    friendsDungeon()->syncRecommend();
    EXPECT_THAT(texts(), Not(Contains("Friend 1"))) << "the list stays by the one who was asked";
    tap("Requests");
    tap("Suggested");
    EXPECT_THAT(texts(), Contains("Friend 1"));
}

TEST_F(FriendsTest, AGiftShowsWhatItBrings) {
    open(players(1));
    auto info = friendsDungeon()->getFriends()->at<friends::FriendInfo>(0);
    // The notification is posted on the friend's own info object, the one that the row listens to.
    // The second gift must replace the first: the coins' animation takes the place of the power's,
    // and 30 gives way to 700.
    info->postNotification("friends_status_refresh", drop::Drop::createPower(30));
    pass(0.5);
    EXPECT_TRUE(stage.find("m_pAnimatePower") && !stage.find("m_pAnimateCoins"));
    EXPECT_THAT(texts(), Contains("30"));
    info->postNotification("friends_status_refresh", drop::Drop::createCoin(700));
    pass(0.5);
    EXPECT_TRUE(!stage.find("m_pAnimatePower") && stage.find("m_pAnimateCoins"));
    EXPECT_THAT(texts(), AllOf(Contains("700"), Not(Contains("30"))));
}

struct ServedFriendsTest : ServedGameTest {
    explicit ServedFriendsTest(int height = usualHeight()) : ServedGameTest({.height = height}) {}
    void refresh() {
        // Refreshing has a waiting time, as the notice in the journey tells. Letting 61 seconds
        // pass first gets beyond it.
        pass(61);
        tap("Refresh");
    }
    void goThroughAllPages();
};

// The numbers follow from one another. Endurance is set to 5 and a gift adds 2, which makes 7. The
// 8 friends become 9 by accepting a request and 8 again by the removal at the end, so a step left
// out or added shifts the later counts.
void ServedFriendsTest::goThroughAllPages() {
    logIn(kElderPeak);
    onServer("player.user.endurance = 5");
    show(Friends::create());
    EXPECT_THAT(texts(), IsSupersetOf({"8/50", "3", "Take gift"}));

    tap("Take gift");
    EXPECT_EQ(player()->getEndurance(), 7);
    tap("Refresh");
    EXPECT_THAT(texts(), Contains(StartsWith("You can refresh the list in")));
    refresh();
    tap("Return gift");
    refresh();
    stage.drag({300, 320}, {300, 700}, 0.2f);
    pass(2);
    tap("Line-up");
    EXPECT_THAT(texts(), Contains("Total force"));
    pressBack();

    tap(kNew);
    tap("Accept");
    EXPECT_EQ(onServer("return #player.friendships.friends"), "9");
    tap("Ignore all");
    EXPECT_EQ(onServer("return #player.friendships.requests"), "0");
    tap("Suggested");
    stage.drag({300, 320}, {300, 700}, 0.2f);
    pass(2);
    tap("Invite");
    tap("Find by id");
    type("m_pContainer", "21");
    tap("Search");
    tap("Invite");
    // One invitation came from the suggestions and one from the search for id 21.
    EXPECT_EQ(onServer("return #player.friendships.asked"), "2");

    tap(kMine);
    tap("Write");
    tap("m_pBtnCheck");
    tap("Write");
    type("m_pContainer", "Farewell!");
    tap("Send");
    pressBack();
    tap("Remove");
    tap("m_pBtnCheck");
    tap("Remove");
    tap("OK");
    EXPECT_EQ(onServer("return #player.friendships.friends"), "8");
}

TEST_F(ServedFriendsTest, EveryPageLeadsOn) {
    goThroughAllPages();
}

// The same journey on a screen 960 high, where fewer rows fit and the taps have to find their
// targets all the same.
struct ShortServedFriendsTest : ServedFriendsTest {
    ShortServedFriendsTest() : ServedFriendsTest(960) {}
};

TEST_F(ShortServedFriendsTest, EveryPageLeadsOn) {
    goThroughAllPages();
}

}  // namespace
