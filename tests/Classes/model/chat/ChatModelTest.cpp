/*
 * Drives the chat through pulls of its channels, sending, the periodic check for news and the word
 * filter. A pull asks for messages from an id on and blocks its channel until it is answered,
 * refused or lost; the messages then appear one at a time or together, depending on the flag given
 * to the sync call. Guild messages are also matched against the member list, which may have to be
 * fetched anew first. Time is moved by pass for timers and by setServerTime for stamps, and
 * reading sent, posts or tips empties them.
 */
#include "model/chat/ChatModel.h"

#include "core/Format.h"
#include "core/Values.h"
#include "managers/Shortcuts.h"
#include "model/ConfigModel.h"
#include "model/FilterModel.h"
#include "support/ModelTest.h"

using namespace chat;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class ChatModelTest : public ModelTest {
protected:
    // Renders a channel as "name: text" lines, oldest first, which is what the expectations below
    // compare.
    static std::vector<std::string> shown(ChatChannel channel = kChannelWorld) {
        std::vector<std::string> lines;
        for (auto* message : chatModel()->getChatInfoByChannel(channel)->each<ChatInfo>())
            lines.push_back(message->getName() + ": " + message->getMsg());
        return lines;
    }
    // Delivers a guild whose one member is uid 7, so that words of uid 8 in kThree come from a
    // stranger.
    void joinGuild(const std::string& id) {
        answer("Guild_get",
               R"({"guild":{"id":)" + id + R"(,"arUser":[{"uid":7}]},"guildUser":{"gid":)" + id + "}}");
    }

    // The ids are out of order on purpose: the last one is 6 while the highest is 9.
    const std::string kThree = R"({"chatMsg":[{"id":4,"uid":7,"name":"A","msg":"one","sid":2},
        {"id":9,"uid":8,"name":"B","msg":"two"},{"id":6,"uid":7,"name":"A","msg":"three"}]})";
};

TEST_F(ChatModelTest, ShowsMessagesOneByOneOrAtOnceAndKeepsTheNewest) {
    models()->getConfigModel()->setConfigByKey("CHAT_BUFFER_NUM", "2");
    listen(chatModel(), "chat world update", "chat world get suc", "chat kafu update");
    EXPECT_TRUE(chatModel()->syncWorld(true));
    // The first pull is still under way, so a second one is turned down.
    EXPECT_FALSE(chatModel()->syncWorld(true));
    answer("Chat_getWorld", kThree);
    EXPECT_THAT(shown(), ElementsAre("A: one"));
    EXPECT_THAT(posts(), ElementsAre("chat world update", "chat world get suc"));
    // The other two messages follow one by one, each with its own update. The buffer holds two, so
    // "one" falls out when "three" arrives.
    for (int step = 0; step < 4; ++step) pass(1.1);
    EXPECT_THAT(shown(), ElementsAre("B: two", "A: three"));
    EXPECT_EQ(posts().size(), 2u);
    chatModel()->syncWorld(false);
    // The next pull starts behind the last message received, 6 + 1 = 7, and not behind the highest
    // id.
    EXPECT_THAT(sent(), ElementsAre(R"(Chat_getWorld {"id":1})", R"(Chat_getWorld {"id":7})"));

    chatModel()->syncKafu(false);
    answer("Chat_getCross", kThree);
    EXPECT_THAT(shown(kChannelKafu), ElementsAre("B: two", "A: three"));
    // Shown together, three messages cause a single update, and the limit of two still holds.
    EXPECT_THAT(posts(), ElementsAre("chat kafu update"));
}

TEST_F(ChatModelTest, WordsSystemMessages) {
    table("data/sys_msg/sys_msg", "type|note|sender|text\n2||S|%s got %s\n3||S|%s of %s\n9||T|100%\\nsure\n");
    chatModel()->syncWorld(false);
    answer("Chat_getWorld", R"({"chatMsg":[{"id":1,"uid":0,"msg":{"id":2,"name":"Al","wids":[101,5,102]}},
        {"id":2,"msg":{"id":2,"wids":[101,5]}},{"id":3,"msg":{"id":3,"name":"[b]","guildName":"%s]"}},
        {"id":4,"msg":{"id":9}},{"id":5,"msg":{"id":77}}]})");
    // A comma follows each known warrior that is not last in the list. Thus 101,5,102 gives two
    // names with one comma, while 101,5 ends in a comma because the unknown 5 adds nothing.
    // Brackets in names are escaped, and a %s inside a guild name is left alone and not filled in
    // again.
    EXPECT_THAT(shown(), ElementsAre("S: Al got Ash Ronin,Lady Plum", "S:  got Ash Ronin,",
                                     R"(S: \[b\] of %s\])", "T: 100%\nsure"));
    chatModel()->syncWorld(false);
    // Message 5 has no text in the table and is not shown, yet it counts as received: the next
    // pull asks from 6.
    EXPECT_EQ(sent().back(), R"(Chat_getWorld {"id":6})");
}

TEST_F(ChatModelTest, ARefusedOrLostPullFreesItsChannel) {
    listen(chatModel(), "chat world get suc");
    chatModel()->syncWorld(true);
    refuse("Chat_getWorld", "3527");
    EXPECT_TRUE(chatModel()->syncWorld(true));
    // A pull without an answer holds its channel for about 90 seconds: still blocked after 89,
    // free after 91.
    pass(89);
    EXPECT_FALSE(chatModel()->syncWorld(true));
    pass(2);
    // One post for the refusal and one for the loss, so a listener waiting for the end of a pull
    // is released in both cases.
    EXPECT_EQ(posts().size(), 2u);
    EXPECT_TRUE(chatModel()->syncWorld(true));
}

TEST_F(ChatModelTest, TheGuildChannelShowsOnlyTheMembersOfThePresentGuild) {
    joinGuild("3");
    sent();
    chatModel()->syncGuild(false);
    answer("Chat_getGuild", kThree);
    EXPECT_THAT(shown(kChannelGuild), ElementsAre("A: one", "A: three"));
    joinGuild("4");
    chatModel()->syncGuild(false);
    EXPECT_THAT(shown(kChannelGuild), IsEmpty());
    // Another guild starts again from id 1 with an empty list.
    EXPECT_THAT(sent(),
                ElementsAre(R"(Chat_getGuild {"gid":3,"id":1})", R"(Chat_getGuild {"gid":4,"id":1})"));
}

TEST_F(ChatModelTest, TheFirstWordsOfANewMemberWaitUntilTheGuildIsKnownAnew) {
    joinGuild("3");
    // The member list was received at noon, and the clock moves on so that the next one will be
    // newer.
    setServerTime(kNoon + 60);
    sent();
    const std::string words = eng::format(R"({"chatMsg":[{"id":1,"uid":6,"name":"Gone","msg":"bye","ts":%u},
        {"id":2,"uid":7,"name":"A","msg":"hi","ts":%u},{"id":3,"uid":8,"name":"New","msg":"hello","ts":%u},
        {"id":4,"uid":9,"name":"Odd","msg":"boo","ts":%u}]})",
                                          kNoon - 9, kNoon + 1, kNoon + 2, UINT32_MAX);
    const std::string pull = R"(Chat_getGuild {"gid":3,"id":1})",
                      guild = R"({"guild":{"id":3,"arUser":[{"uid":7},{"uid":8}]},"guildUser":{"gid":3}})";
    chatModel()->syncGuild(true);
    answer("Chat_getGuild", words);
    EXPECT_THAT(shown(kChannelGuild), IsEmpty());
    // Words by a stranger, stamped later than the member list, may come from someone who has just
    // joined. The whole answer is held back, and the list is asked for first.
    EXPECT_THAT(sent(), ElementsAre(pull, "Guild_get {}"));
    answer("Guild_get", guild);
    // The pull is repeated from id 1, since the held answer did not count as received.
    EXPECT_THAT(sent(), ElementsAre(pull)) << "they have waited long enough";
    answer("Chat_getGuild", words);
    // Uid 6 is in neither list and stays hidden, as does uid 9. The huge stamp of uid 9 is later
    // than any list and must not ask for the members again, or pull and list would follow each
    // other without end.
    EXPECT_THAT(shown(kChannelGuild), ElementsAre("A: hi", "New: hello"));

    chatModel()->syncGuild(false);
    answer("Chat_getGuild",
           eng::format(R"({"chatMsg":[{"id":5,"uid":6,"name":"Gone","ts":%u}]})", kNoon - 9));
    // A stranger's message older than the member list needs no new list, so the pull is the one
    // request.
    EXPECT_THAT(sent(), ElementsAre(R"(Chat_getGuild {"gid":3,"id":5})")) << "he had left before";

    chatModel()->syncGuild(false);
    answer("Chat_getGuild",
           eng::format(R"({"chatMsg":[{"id":6,"uid":9,"name":"New","ts":%u}]})", kNoon + 70));
    // Leaving the chat for the news check drops the pull that was to follow the member list.
    chatModel()->openCheckNew();
    sent();
    answer("Guild_get", guild);
    EXPECT_THAT(sent(), IsEmpty()) << "the chat has been closed; they are news";
}

TEST_F(ChatModelTest, WhoLearnsThatHeHasNoGuildIsNotToldByThePullOfItsWords) {
    joinGuild("3");
    chatModel()->syncGuild(false);
    answer("Chat_getGuild", eng::format(R"({"chatMsg":[{"id":1,"uid":8,"name":"New","ts":%u}]})", kNoon + 9));
    tips();
    // The list arrives because of the chat and not at the player's wish, so the lack of a guild
    // must raise no tip.
    answer("Guild_get", R"({"guild":{"id":0},"guildUser":{"gid":0}})");
    EXPECT_THAT(tips(), IsEmpty());
}

TEST_F(ChatModelTest, WhoLeavesAGuildKeepsNoneOfItsMessages) {
    joinGuild("3");
    chatModel()->syncGuild(true);
    answer("Chat_getGuild", kThree);
    EXPECT_THAT(shown(kChannelGuild), ElementsAre("A: one"));
    // At this point one message of guild 3 still waits to be shown and another pull for that guild
    // is under way; neither may reach the chat of guild 4.
    chatModel()->syncGuild(true);
    joinGuild("4");
    listen(chatModel(), "chat guild update");
    chatModel()->openCheckNew();
    EXPECT_THAT(posts(), ElementsAre("chat guild update"));
    // This answers the pull made for guild 3. Five seconds are enough for queued messages to come
    // up, and none does.
    answer("Chat_getGuild", kThree);
    pass(5);
    EXPECT_THAT(shown(kChannelGuild), IsEmpty());
    sent();
    chatModel()->syncGuild(false);
    EXPECT_THAT(sent(), ElementsAre(R"(Chat_getGuild {"gid":4,"id":1})"));
}

TEST_F(ChatModelTest, SendingTakesAHornATextAndPatience) {
    listen(gameCenter(), "not enough items");
    // The horn is checked before the text: an empty message without a horn reports item 2009 and
    // gives no tip.
    EXPECT_FALSE(chatModel()->sendWorldMsg(""));
    EXPECT_EQ(posted<eng::Integer>("not enough items")->get(), 2009);
    give(R"({"items":[{"itemId":2009,"num":1}]})");
    EXPECT_FALSE(chatModel()->sendWorldMsg(""));
    EXPECT_THAT(tips(), ElementsAre("Write something first."));

    EXPECT_TRUE(chatModel()->sendWorldMsg("hi"));
    answer("Chat_sendWorld", "{}");
    // A sent message is not added locally; the reply triggers a pull that brings it.
    EXPECT_THAT(sent(), ElementsAre(R"(Chat_sendWorld {"msg":"hi"})", R"(Chat_getWorld {"id":1})"));
    setServerTime(kNoon + 5);
    // The wait is shared by the channels: a world message at noon blocks this one for 5 seconds
    // and lets it through at 6.
    EXPECT_FALSE(chatModel()->sendKafuMsg("hi"));
    setServerTime(kNoon + 6);
    EXPECT_TRUE(chatModel()->sendKafuMsg("hi"));
}

TEST_F(ChatModelTest, ChecksForNewsUntilThereIsSome) {
    const std::string check = R"(Chat_chkNew {"cLid":1,"gLid":1,"gid":3,"wLid":1})";
    listen(gameCenter(), "ChatCheckNew");
    chatModel()->openCheckNew();
    joinGuild("3");
    sent();
    auto sentAfter = [&](double seconds) {
        pass(seconds);
        return sent();
    };
    EXPECT_THAT(sentAfter(29), IsEmpty());
    EXPECT_THAT(sentAfter(2), ElementsAre(check));
    answer("Chat_chkNew", "{}");
    EXPECT_THAT(sentAfter(31), ElementsAre(check));
    // An unanswered check keeps further ones back although the interval passes several times. Once
    // it counts as lost, the usual interval starts again.
    EXPECT_THAT(sentAfter(91), IsEmpty()) << "it was lost";
    EXPECT_THAT(sentAfter(31), ElementsAre(check));
    answer("Chat_chkNew", R"({"chatNew":2})");
    EXPECT_EQ(posted<eng::Integer>("ChatCheckNew")->get(), 2);
    // News ends the checking until openCheckNew is called again.
    EXPECT_THAT(sentAfter(100), IsEmpty());

    models()->getConfigModel()->setConfigByKey("CHAT_CHECK_INTERVAL_TIME", "0");
    chatModel()->openCheckNew();
    EXPECT_THAT(sentAfter(1), ElementsAre(check));
    answer("Chat_chkNew", "{}");
    EXPECT_THAT(sentAfter(100), IsEmpty()) << "without an interval it does not repeat";
}

TEST_F(ChatModelTest, TheFilterMasksWordsInTheOrderOfItsTable) {
    table("data/filter", "word|note\naa|\nab|\nb|\n*|\n**|\nx*|\n|\n龙|\n");
    // Words are tried in table order, so "ab" masks "abc" before "b" can. Each hit becomes two
    // stars here, even for the single 龙, and the result is searched again: "xx*" turns into "x**"
    // and then "***". The empty word and those made of stars would match their own mask for ever
    // and must change nothing.
    for (auto [text, masked] : {std::pair("aaa", "**a"),
                                {"abc", "**c"},
                                {"ABC", "ABC"},
                                {"a龙c", "a**c"},
                                {"xx*", "***"},
                                {"2*3", "2*3"},
                                {"", ""}})
        EXPECT_EQ(models()->getFilterModel()->filter(text), masked);
}

}  // namespace
