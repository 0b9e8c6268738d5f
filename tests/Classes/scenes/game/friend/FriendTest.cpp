/*
 * Tests the friends' screen with its lists of friends, of players to ask and of gifts. FriendTest
 * prepares the server's answers, opens the screen with open() and then counts requests and reads
 * texts, mostly to see that nothing is sent twice and that lists follow the answers.
 * ServedFriendTest plays one long visit in the served game, from requests and gifts to a duel, and
 * restarts to see what was kept.
 */
#include "scenes/game/friend/Friend.h"

#include "model/partner/FriendModel.h"
#include "model/user/UserModel.h"
#include "scenes/game/Game.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

// The tabs are tapped by the name of the picture they show.
constexpr char kFriends[] = "SN_ui/haoyou/haoyou_btn_txt_wode.png";
constexpr char kFind[] = "SN_ui/haoyou/haoyou_btn_txt_tuijian.png";
constexpr char kGifts[] = "SN_ui/haoyou/haoyou_btn_txt_naili.png";

void openFriends() {
    game()->NavigateTo(navigation::kNavFriends, true);
}

struct FriendTest : FeatureTest {
    // Twelve hours before noon, the moment from which a gift counts as today's.
    static constexpr unsigned kMidnight = kNoon - 12 * 3600;

    // Here friends is the inside of the list, without its brackets, so an empty string means no
    // friends. In contrast, others is a whole JSON object. The answers have to be ready before the
    // screen opens, because it asks for both at once.
    void open(const std::string& friends, const std::string& others = "{}") {
        answer("Friend_getFriends", R"({"friends":[)" + friends + "]}");
        answer("Friend_recommend", others);
        openFriends();
        settle();
    }
    /// The second tap comes before the answer to the first.
    void tapTwice(const char* target) {
        Node* node = stage.find(target);
        ASSERT_TRUE(node) << target;
        // The place is worked out once, since the first tap may already change or remove the
        // button. Nothing settles between the two taps, so the second one meets a request that is
        // still open.
        const Point place = node->convertToWorldSpaceAR({});
        stage.tap(place.x, place.y);
        stage.tap(place.x, place.y);
        settle();
    }
    size_t count(const char* request) const { return sent(request).size(); }
};

TEST_F(FriendTest, RequestsArePolledWhileTheScreenIsShown) {
    // Counts all polls since the start of the test, so the expected numbers only grow.
    const auto polls = [this] { return count("Friend_getNewRequest"); };
    open("");
    EXPECT_THAT(texts(), Contains("No friends yet"));
    EXPECT_EQ(std::tuple(count("Friend_getFriends"), count("Friend_recommend"), polls()),
              std::tuple(1, 1, 1));
    // The first poll comes with opening the screen. After 119 seconds there is no other, and after
    // 121 there is one.
    pass(119);
    settle();
    EXPECT_EQ(polls(), 1u);
    pass(2);
    settle();
    EXPECT_EQ(polls(), 2u);

    // Each battle outlasts the interval and adds one poll, from 2 to 4. If every return started
    // another timer beside the old one, the next 121 seconds would add three polls instead of one.
    for (int battle = 0; battle < 2; ++battle) {
        game()->showBattle(Node::create());
        pass(130);
        settle();
        game()->endBattle();
        settle();
    }
    EXPECT_EQ(polls(), 4u);
    pass(121);
    settle();
    EXPECT_EQ(polls(), 5u) << "one chain, not three";

    pressBack();
    EXPECT_EQ(game()->getCurrentFeature(), navigation::kNavHome);
    // Nothing is polled while another screen is shown. Opening this one again polls at once but
    // does not ask again for the friends or the recommended players.
    pass(130);
    settle();
    EXPECT_EQ(polls(), 5u);
    openFriends();
    settle();
    EXPECT_EQ(std::tuple(count("Friend_getFriends"), count("Friend_recommend"), polls()),
              std::tuple(1, 1, 6));
}

TEST_F(FriendTest, EachFriendGetsAGiftADay) {
    // Ann's gift was sent exactly at midnight and counts for today, Bo's one second earlier and
    // counts for yesterday, and Cy has had none. The time since they were here also differs, which
    // decides their order.
    open(eng::format(R"({"friend_id":1,"friend_name":"Ann","friend_off_time":7200,"friend_sgTs":%u},
                        {"friend_id":2,"friend_name":"Bo","friend_off_time":0,"friend_sgTs":%u},
                        {"friend_id":3,"friend_name":"Cy","friend_off_time":59})",
                     kMidnight, kMidnight - 1));
    std::vector<std::string> names;
    for (const char* name : {"Bo", "Cy", "Ann"})
        names.push_back(std::to_string(stage.find(name)->convertToWorldSpaceAR({}).y));
    EXPECT_TRUE(std::ranges::is_sorted(names, std::greater())) << "who was here last comes first";
    EXPECT_EQ(std::ranges::count(texts(), "Gift sent"), 1) << "a gift sent at midnight is today's";

    tapTwice("Send gift");
    EXPECT_THAT(sent("Friend_sendGift"), SizeIs(1));
    EXPECT_EQ(std::ranges::count(texts(), "Gift sent"), 2);
    // After a refusal the row must not claim that the gift was sent, so the count stays at 2.
    refuse("Friend_sendGift", "4416");
    tap("Send gift");
    EXPECT_EQ(std::ranges::count(texts(), "Gift sent"), 2);

    // At the next midnight all the marks have to go, including the one for the gift that was just
    // sent.
    setServerTime(kMidnight + 86400);
    openFriends();
    settle();
    EXPECT_THAT(texts(), Not(Contains("Gift sent")));
}

TEST_F(FriendTest, ARowThatIsUsedAgainKnowsOnlyItsNewFriend) {
    // Forty friends are more than the screen can hold, so rows are used again while scrolling. The
    // time away equals the id, which puts No. 1 at the top and No. 40 at the bottom.
    std::string friends;
    for (int id = 1; id <= 40; ++id)
        friends += eng::format(R"(%s{"friend_id":%d,"friend_name":"No. %d","friend_off_time":%d})",
                               id == 1 ? "" : ",", id, id, id);
    open(friends);
    eng::Ref<partner::FriendInfo> first = friendModel()->getFriendInfoByID(1);
    for (int i = 0; i < 8; ++i) {
        stage.drag({200, 300}, {200, 900}, 0.1f);
        settle();
    }
    // The texts are compared as a whole, so "No. 10" does not count as "No. 1".
    EXPECT_THAT(texts(), AllOf(Contains("No. 40"), Not(Contains("No. 1"))));
    const Json::Value request = parseJson(R"({"fid":1})");
    // The answer about friend 1 arrives when its row already shows somebody else. The friend must
    // be marked in the model, but no visible row may change.
    friendModel()->onSendGift(request, {});
    settle();
    EXPECT_TRUE(first->hasSentToday());
    EXPECT_THAT(texts(), AllOf(Not(Contains("No. 1")), Not(Contains("Gift sent"))));
    // Taps the button in the row of No. 40, taking the height from the name. The request has to
    // carry the friend shown now and not an earlier one.
    stage.tap(522, stage.find("No. 40")->convertToWorldSpaceAR({}).y);
    settle();
    EXPECT_THAT(sent("Friend_sendGift"), ElementsAre(R"({"fid":40})"));
}

TEST_F(FriendTest, PlayersAreFoundByTheirId) {
    give(R"({"user":{"uid":77}})");
    // Player 5 is both a friend and recommended, and must not be offered among the players to ask.
    open(
        R"({"friend_id":5,"friend_name":"Old friend"})",
        R"({"recommends":[{"friend_id":5,"friend_name":"Old friend"},{"friend_id":6,"friend_name":"New"}]})");
    tap(kFind);
    EXPECT_THAT(texts(), AllOf(IsSupersetOf({"77", "New"}), Not(Contains("Old friend"))));
    tap("Search");
    EXPECT_THAT(texts(), Contains("Enter the ID of a player."));
    // The last number is 2^32 + 12. Cut to 32 bits it would become 12 and pass for a valid id.
    for (const char* text : {"0", "-3", "x", "4294967308"}) {
        // Gives the last message time to go, so that it is not taken for the answer to this text.
        pass(5);
        type("m_pBoxContainer", text);
        tap("Search");
        EXPECT_THAT(texts(), Contains("That is no ID of a player.")) << text;
    }
    EXPECT_THAT(sent("Friend_search"), IsEmpty());
    answer("Friend_search", R"({"recommend":{"friend_id":77,"friend_name":"Myself"}})");
    // Digits at the start are enough: "12ab" is searched for as 12.
    type("m_pBoxContainer", "12ab");
    tap("Search");
    EXPECT_THAT(sent("Friend_search"), ElementsAre(R"({"fid":12})"));
    EXPECT_THAT(texts(), AllOf(Contains("Myself"), Not(Contains("New"))));
    tap("Ask");
    EXPECT_THAT(sent("Friend_sendRequest"), IsEmpty()) << "nobody asks himself";
    // The box still holds the same text. Only the answer changes, and now it names someone who is
    // a friend already.
    answer("Friend_search", R"({"recommend":{"friend_id":5,"friend_name":"Old friend"}})");
    tap("Search");
    tap("Ask");
    EXPECT_THAT(texts(), Contains("You are already friend!"));

    tap("More players");
    tap("More players");
    // The first request was sent when the screen opened. Each tap then moves on by 4, from 0 to 4
    // and to 8.
    EXPECT_THAT(sent("Friend_recommend"), ElementsAre(R"({"num":0})", R"({"num":4})", R"({"num":8})"));
    EXPECT_THAT(texts(), Contains("New"));
    tap("Ask");
    // Asking the same player again sends no second request.
    tap("Ask");
    EXPECT_THAT(sent("Friend_sendRequest"), ElementsAre(R"({"fid":6})"));
    // With no requests waiting, the player gets a message and the server is not asked.
    tap("Ignore all");
    EXPECT_THAT(texts(), Contains("Nobody has asked you."));
    EXPECT_THAT(sent("Friend_refuseAll"), IsEmpty());
}

TEST_F(FriendTest, WhatIsGoneLeavesTheLists) {
    // One second after midnight, so the gift was received today and can be taken.
    const auto gift = eng::format(R"({"friend_id":5,"friend_name":"Ann","friend_rgTs":%u})", kMidnight + 1);
    open(gift, R"({"friendRequests":[{"friend_id":8,"friend_name":"Bo"}]})");
    tap(kFind);
    EXPECT_THAT(texts(), AllOf(Contains("Bo"), Not(Contains("Nobody is here yet."))));
    // The server refuses, yet the request leaves the list, because it can no longer be accepted.
    refuse("Friend_accept", "4407");
    tapTwice("Accept");
    EXPECT_THAT(sent("Friend_accept"), SizeIs(1));
    EXPECT_THAT(texts(), AllOf(Contains("Nobody is here yet."), Not(Contains("Bo"))));

    tap(kGifts);
    EXPECT_THAT(texts(), AllOf(Contains("Ann"), Not(Contains("No gift waits for you."))));
    refuse("Friend_receiveGift", "4402");
    // Ann is no longer in the answer, so she does not come back if the friends are asked for again
    // after the refusal.
    answer("Friend_getFriends", R"({"friends":[]})");
    tapTwice("Take");
    EXPECT_THAT(sent("Friend_receiveGift"), SizeIs(1));
    EXPECT_THAT(texts(), AllOf(Contains("No gift waits for you."), Not(Contains("Ann"))));
}

struct ServedFriendTest : ServedGameTest {
    ServedFriendTest() : ServedGameTest({.height = 960}) {}

    static size_t friendCount() { return friendModel()->getFriendList()->count(); }
    /// Opens the menu of the friend in that row.
    void openMenu(const char* name) {
        // The button has no text to look for, so it is tapped at a fixed x and 70 below the
        // friend's name.
        stage.tap(536, stage.find(name)->convertToWorldSpaceAR({}).y - 70);
        settle();
        EXPECT_THAT(texts(), Contains("Your friend"));
    }
    void search(const char* id) {
        tap(kFind);
        type("m_pBoxContainer", id);
        tap("Search");
    }
};

TEST_F(ServedFriendTest, FriendsAreFoundGivenToFoughtAndLeft) {
    logIn(kElderPeak);
    tap("m_pOtherButton");
    tap("Friends");
    EXPECT_EQ(friendCount(), 8u);

    tap(kFind);
    tap("Accept");
    tap("Ignore all");
    EXPECT_THAT(texts(), Not(Contains("Accept")));
    search("20");
    tap("Ask");
    // Just over one polling interval, enough for the news that player 20 has accepted. With the
    // request accepted above, 8 friends become 10.
    pass(121);
    settle();
    EXPECT_EQ(friendCount(), 10u) << "one accepted, and one who has accepted";
    search("3");
    tap("Ask");
    EXPECT_THAT(texts(), Contains("That player has no room for more friends."));

    const uint32_t endurance = player()->getEndurance();
    tap(kGifts);
    tap("Take");
    // A gift is worth 2 endurance. Taking all the others brings the gain to 6, so two more were
    // waiting.
    EXPECT_EQ(player()->getEndurance(), endurance + 2);
    tap("Take all");
    EXPECT_EQ(player()->getEndurance(), endurance + 6);
    EXPECT_THAT(texts(), Not(Contains("Take")));
    tap(kFriends);
    EXPECT_THAT(texts(), Contains("Gift sent"));
    tap("Send gift");
    EXPECT_EQ(onServer("return player.tasks.done.friendGifts"), "3");

    openMenu("Ferry Jon");
    tap("Line-up");
    tap("m_pCloseButton");
    openMenu("Ferry Jon");
    tap("Duel");
    ASSERT_TRUE(game()->isInBattle());
    // Each turn lets a second pass and taps the screen to move the battle on. The limit of 200
    // turns ends the loop even if the battle never does.
    for (int turn = 0; turn < 200 && !stage.find("Continue"); ++turn) {
        stage.step(1);
        stage.tap(320, 200);
    }
    EXPECT_THAT(texts(), Contains("Ferry Jon"));
    tap("Continue");
    ASSERT_FALSE(game()->isInBattle());
    EXPECT_EQ(player()->getEndurance(), endurance + 6) << "a duel among friends costs nothing";

    openMenu("Ferry Jon");
    tap("Write");
    type("m_pContainer", "Well fought!");
    tap("Send");
    openMenu("Ferry Jon");
    tap("Remove");
    EXPECT_THAT(texts(), Not(Contains("Ferry Jon")));

    restart();
    openFriends();
    settle();
    // Ten friends less the one removed. The gifts sent and taken must be remembered after the
    // restart as well.
    EXPECT_EQ(friendCount(), 9u);
    EXPECT_THAT(texts(), AllOf(Contains("Gift sent"), Not(Contains("Ferry Jon"))));
    tap(kGifts);
    EXPECT_THAT(texts(), Not(Contains("Take")));
}

}  // namespace
