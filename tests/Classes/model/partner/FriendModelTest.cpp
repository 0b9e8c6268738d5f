/*
 * Checks the friend list with its gifts and requests, and the dungeon played with a warrior lent
 * by a friend. The tests feed server answers through answer() and refuse(), then compare what the
 * models hold, post and send. The same answers reach two models: friendModel() keeps the players
 * as partner types and friendsDungeon() as friends types. sent() hands over the requests recorded
 * since its last call, so its place in a test matters. The clock stands at kNoon until
 * setServerTime() moves it.
 */
#include "model/partner/FriendModel.h"

#include "core/Format.h"
#include "core/Values.h"
#include "model/friends/FriendsModel.h"
#include "model/item/ItemModel.h"
#include "support/ModelTest.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The two models keep players as different classes, so the caller names the one the array holds.
template <class Player = partner::FriendBasic>
std::vector<uint32_t> ids(const eng::Array* players) {
    std::vector<uint32_t> all;
    for (auto* player : players->each<Player>()) all.push_back(player->getFriendID());
    return all;
}

class FriendModelTest : public ModelTest {
protected:
    // The day starts just after this second: a gift stamped kMidnight counts as yesterday's, one
    // stamped kMidnight + 1 as today's.
    static constexpr unsigned kMidnight = kNoon - 12 * 3600;

    /// 1 has had a gift, 2 sent one yesterday, 3's has been taken, those of 4 and 5 wait.
    void giveFriends() {
        // friend_rgTs is the time of a gift received, friend_sgTs of one sent. Sorted by
        // friend_off_time the ids read 2, 5, 4, 3, 1.
        answer("Friend_getFriends",
               eng::format(R"({"friends":[
            {"friend_id":1,"friend_off_time":50,"friend_sgTs":%u,"fw":{"wid":103},"bw":{"wid":104,"did":7}},
            {"friend_id":2,"friend_off_time":10,"friend_rgTs":%u},
            {"friend_id":3,"friend_off_time":40,"friend_rgTs":%u,"friend_gs":1},
            {"friend_id":4,"friend_off_time":30,"friend_rgTs":%u},
            {"friend_id":5,"friend_off_time":20,"friend_rgTs":%u,"friend_sgTs":%u}]})",
                           kMidnight, kMidnight, kMidnight + 1, kMidnight + 1, kMidnight + 1, kMidnight + 9));
    }
    void giveDungeon(const std::string& state) {
        answer("Friend_dungeon", R"({"friendDungeon":)" + state + "}");
    }
    // Friend 1 comes last in this list after giveFriends(), and has the warriors to lend: 103 in
    // fw and 104 in bw.
    static friends::FriendInfo* lender() {
        return eng::as<friends::FriendInfo>(friendsDungeon()->getFriends()->last());
    }
    /// For each chapter: open, sweepable, done.
    static std::string marks() {
        std::string all;
        for (uint32_t id : {1, 2, 3}) {
            auto* chapter = friendsDungeon()->getChapterByID(id);
            // A bool picks the character, so a chapter that is open and done but not sweepable
            // reads "o-d ".
            all +=
                {"-o"[chapter->getIsUnlock()], "-s"[chapter->getCanRush()], "-d"[chapter->getIsDone()], ' '};
        }
        return all;
    }
};

TEST_F(FriendModelTest, ListsAreFetchedWhenTheyAreOldOrWrong) {
    friendModel()->onEnter();
    EXPECT_THAT(sent(), ElementsAre("Friend_getFriends {}", R"(Friend_recommend {"num":0})"));
    giveFriends();
    answer("Friend_recommend", R"({"friendRequests":[{"friend_id":8}]})");
    EXPECT_THAT(ids(friendModel()->getFriendList(nullptr)), ElementsAre(2, 5, 4, 3, 1));

    // The 5 friends reported are the 5 held, so entering fetches nothing until the list is 900
    // seconds old.
    answer("Friend_getNewRequest", R"({"new":0,"friend":5})");
    setServerTime(kNoon + 899);
    friendModel()->onEnter();
    EXPECT_THAT(sent(), IsEmpty());
    setServerTime(kNoon + 900);
    friendModel()->onEnter();
    EXPECT_THAT(sent(), ElementsAre("Friend_getFriends {}"));

    // With 6 friends reported against 5 held, and new requests waiting, both lists are fetched
    // without onEnter().
    answer("Friend_getNewRequest", R"({"new":2,"friend":6})");
    EXPECT_EQ(friendsDungeon()->getRequestsCount(), 2u);
    answer("Friend_recommend", "{}");
    answer("Friend_getFriends", "{}");
    EXPECT_THAT(sent(), ElementsAre(R"(Friend_recommend {"num":0})", "Friend_getFriends {}"));
    models()->resetData();
    friendModel()->onEnter();
    EXPECT_EQ(sent().size(), 2u);
}

TEST_F(FriendModelTest, RequestsBecomeFriendships) {
    giveFriends();
    answer("Friend_recommend", R"({"friendRequests":[{"friend_id":8},{"friend_id":9}],
                                   "recommends":[{"friend_id":1},{"friend_id":7},{"friend_id":8}]})");
    // Requests come first, then recommendations. 1 is left out as a friend already, while 8
    // appears once from each list.
    EXPECT_THAT(ids(friendModel()->getRecommend()), ElementsAre(8, 9, 7, 8));
    EXPECT_THAT(ids<friends::FriendBasic>(friendsDungeon()->getRecommend()), ElementsAre(7, 8));
    friendModel()->doApply(7);
    answer("Friend_sendRequest", "{}");
    EXPECT_TRUE(friendModel()->getRecommendList()->at<partner::FriendBasic>(1)->getHasRequested());

    // The same acceptance arrives twice, and 8 must still be a single friend below.
    for (int time = 0; time < 2; ++time)
        answer("Friend_accept", R"({"friend":{"friend_id":8}})", R"({"fid":8})");
    answer("Friend_refuse", "{}", R"({"fid":9})");
    answer("Friend_deleteFriends", "{}", R"({"fid":2})");
    EXPECT_THAT(ids(friendModel()->getFriendList()), ElementsAre(1, 3, 4, 5, 8));
    EXPECT_THAT(ids(friendModel()->getRecommend()), ElementsAre(7));
    sent();
    friendsDungeon()->syncFriends();
    EXPECT_THAT(sent(), ElementsAre("Friend_getFriends {}"));
    answer("Friend_search", R"({"recommend":{"friend_id":6,"friend_name":"Six"}})");
    EXPECT_EQ(friendsDungeon()->getFound()->getName(), "Six");
}

TEST_F(FriendModelTest, GiftsLastOneDay) {
    giveFriends();
    // The states follow the ids from 1 to 5: 1 for a gift that waits, 3 for one taken but not
    // returned, 0 for the rest.
    auto states = [] {
        std::vector<uint32_t> all;
        for (auto* info : friendModel()->getFriendList()->each<partner::FriendInfo>())
            all.push_back(friendModel()->getGiftState(info));
        return all;
    };
    EXPECT_THAT(states(), ElementsAre(0, 0, 3, 1, 1));
    EXPECT_THAT(ids<friends::FriendBasic>(friendsDungeon()->getFriends()), ElementsAre(4, 5, 3, 2, 1));
    refuse("Friend_sendGift", "4416", R"({"fid":3})");
    EXPECT_THAT(ids<friends::FriendBasic>(friendsDungeon()->getFriends()), ElementsAre(4, 5, 2, 1, 3));

    // This takes and returns the gifts of 4 and 5. Friend 3 stays at 3, having no gift that waits,
    // and 5 keeps the time of the gift it was already sent.
    answer("Friend_receiveAndSendGiftAll", "{}");
    EXPECT_THAT(states(), ElementsAre(0, 0, 3, 0, 0));
    EXPECT_EQ(friendModel()->getFriendInfoByID(4)->getPresentTs(), kNoon);
    EXPECT_EQ(friendModel()->getFriendInfoByID(5)->getPresentTs(), kMidnight + 9);

    giveFriends();
    answer("Friend_sendGift", "{}", R"({"fid":3})");
    answer("Friend_receiveGift", "{}", R"({"fid":4})");
    EXPECT_THAT(states(), ElementsAre(0, 0, 0, 3, 1));
    // A day after kMidnight even the gift of 5, which still waited, no longer counts.
    setServerTime(kMidnight + 86400);
    EXPECT_THAT(states(), ElementsAre(0, 0, 0, 0, 0));
}

TEST_F(FriendModelTest, TellsHowLongAgo) {
    // At noon 43200 seconds of the day have passed, so that age is the first to fall on yesterday.
    // Each day before adds 86400: 129600 seconds read "2 days ago".
    constexpr unsigned kToday = 12 * 3600, kDay = 86400;
    for (auto [seconds, text] : {std::pair(3599u, "Just now"),
                                 {3600, "Today"},
                                 {kToday - 1, "Today"},
                                 {kToday, "Yesterday"},
                                 {kToday + kDay, "2 days ago"},
                                 {kToday + 2 * kDay, "3 days ago"},
                                 {kToday + 7 * kDay - 1, "Within a week"},
                                 {kToday + 14 * kDay - 1, "Over a week ago"},
                                 {UINT32_MAX, "Over 2 weeks ago"}})
        EXPECT_EQ(friendModel()->getStateString(seconds), text) << seconds;
}

TEST_F(FriendModelTest, MessagesAndRefreshesCoolDown) {
    giveFriends();
    EXPECT_EQ(friendsDungeon()->getMsgCD(), 0u);
    answer("Friend_sendMail", "{}");
    // The mail blocks the next one for 30 seconds, so 20 remain after 10. The list from
    // giveFriends() has its own wait, 60 - 10 = 50.
    setServerTime(kNoon + 10);
    EXPECT_EQ(friendsDungeon()->getMsgCD(), 20u);
    friendsDungeon()->refreshFriendsIfNeeded();
    EXPECT_THAT(tips(), ElementsAre("You can refresh the list in 50 s."));
    setServerTime(kNoon + 61);
    friendsDungeon()->refreshFriendsIfNeeded();
    EXPECT_THAT(sent(), ElementsAre("Friend_getFriends {}"));
}

TEST_F(FriendModelTest, ChaptersOpenWithTheHighestClearedOne) {
    giveDungeon("{}");
    EXPECT_EQ(marks(), "o-- --- --- ");
    giveDungeon(R"({"cList":[2,1],"tc":[2],"rt":5})");
    // A shorter cList does not lower the highest cleared chapter, 2, so 3 stays open and 1
    // sweepable. Without tc the done mark of 2 stays too.
    giveDungeon(R"({"cList":[1]})");
    EXPECT_EQ(marks(), "os- o-d o-- ");
    EXPECT_EQ(friendsDungeon()->getDungeon()->getMaxClear(), 2u);
    // More resets are used than allowed, and the rest must stop at 0 instead of wrapping round.
    EXPECT_EQ(friendsDungeon()->getResetRest(), 0u);
    models()->resetData();
    EXPECT_EQ(marks(), "os- o-- o-- ");
    friendsDungeon()->syncDungeon();
    EXPECT_THAT(sent(), ElementsAre("Friend_dungeon {}"));
}

TEST_F(FriendModelTest, ARunThroughTheDungeon) {
    giveFriends();
    give(R"({"items":[{"itemId":2001,"num":5}]})");
    // Chapter 2 is open because 1 is cleared, and done because of tc, so going there needs a reset
    // first.
    giveDungeon(R"({"cList":[1],"tc":[2]})");
    friendsDungeon()->setIsInTeam(true);
    friendsDungeon()->setSelectedChapter(friendsDungeon()->getChapterByID(2));
    friendsDungeon()->selectFriend(lender());
    EXPECT_EQ(friendsDungeon()->getDungeon()->getFriendWarrior()->getAvatarID(), 7000u);
    friendsDungeon()->friendGoAndResetIfNeeded();
    answer("Friend_resetDungeon", "{}");
    EXPECT_THAT(sent(), ElementsAre(R"(Friend_resetDungeon {"id":2})",
                                    R"(Friend_go {"buffs":[],"friendId":1,"id":2,"wid":104})"));
    // The run is now under way with the borrowed warrior in place 5, and the next Friend_go sends
    // its wid, 105, instead of 104.
    answer("Friend_go", R"({"friendDungeon":{"cd":2,"cr":2,"fid":1,"rt":1,
                                             "warriors":[{"pos":1,"wid":101},{"pos":5,"wid":105}]}})");
    EXPECT_THAT(posts(), ElementsAre("start battle", "show drops"));
    EXPECT_EQ(posted<eng::Integer>("start battle")->get(), 6);
    EXPECT_EQ(friendsDungeon()->getBattleName(), "Marsh Ghost");
    EXPECT_TRUE(friendsDungeon()->isAssistToday(lender()));

    auto* leader = friendsDungeon()->getDungeon()->getWarriors()->get<friends::DungeonWarrior>(1);
    leader->setRevival(true);
    leader->setRecover(true);
    // The answer says nothing of items, so the model itself takes 2 from the 5 and then forgets
    // the planned cost.
    friendsDungeon()->setBuffItemNum({{2001, 2}});
    friendsDungeon()->friendGo();
    EXPECT_THAT(sent(),
                ElementsAre(R"(Friend_go {"buffs":[{"h":1,"pos":1,"r":1}],"friendId":1,"id":2,"wid":105})"));
    // This marks chapter 1 as done. rt is left out, so the reset used before still counts.
    answer("Friend_go", R"({"friendDungeon":{"cd":0,"fid":0,"cList":[2],"tc":[1]}})");
    EXPECT_EQ(itemsHeld(2001), 3u);
    EXPECT_THAT(friendsDungeon()->getBuffItemNum(), IsEmpty());
    EXPECT_EQ(friendsDungeon()->getBattleName(), "Goblin Chief");

    friendsDungeon()->setSelectedChapter(friendsDungeon()->getChapterByID(1));
    friendsDungeon()->selectFriend(lender());
    EXPECT_EQ(friendsDungeon()->getDungeon()->getFriendWarrior()->getWID(), 103u);
    friendsDungeon()->friendGoAndResetIfNeeded();
    answer("Friend_resetDungeon", "{}", R"({"id":3})");
    EXPECT_THAT(sent(), IsEmpty()) << "no reset is left, and that answer was for another chapter";
    // Chapter 1 lies below the highest cleared one, so its reset is followed by a sweep and not by
    // a battle. The refusal then drops the borrowed warrior and fetches the friends again.
    answer("Friend_resetDungeon", "{}", R"({"id":1})");
    refuse("Friend_rush", "4402");
    EXPECT_THAT(sent(), ElementsAre(R"(Friend_rush {"friendId":1,"id":1})", "Friend_getFriends {}"));
    EXPECT_EQ(friendsDungeon()->getDungeon()->getFriendWarrior(), nullptr);
}

}  // namespace
