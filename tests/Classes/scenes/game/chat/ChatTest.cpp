/*
 * Tests the chat button that floats over the game, the window it opens with its tabs, and the
 * bubbles that hold the messages. ChatTest works with given state and canned answers, and counts
 * requests to see when the chat pulls messages and when it merely checks for news. ServedChatTest
 * plays through the same window against a server script at three screen sizes, and restarts to see
 * what was kept.
 */
#include "model/chat/ChatModel.h"
#include "model/item/ItemModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/chat/ChatButton.h"
#include "scenes/game/chat/ChatViewCell.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

constexpr char kIcon[] = "SN_ui/liaotian/icon_chat_n.png", kField[] = "m_pMsgContainer";
constexpr char kGuildTab[] = "SN_ui/liaotian/liaotian_wenzi_bangpailiaotian.png";
constexpr char kCrossTab[] = "SN_ui/liaotian/liaotian_wenzi_kuafuliaotian.png";

struct ChatTest : FeatureTest {
    // The button must be missing at level 9 and appear once level 10 is given and "user levelup"
    // is posted. Popups that the new level brings are closed one by one, as they would lie over
    // the button. Item 2009 is the horn that speaking to the world needs.
    explicit ChatTest(const Setup& setup = {}) : FeatureTest(setup) {
        give(R"({"user":{"uid":5,"lv":9}})");
        EXPECT_FALSE(stage.find(kIcon));
        give(R"({"user":{"lv":10},"item":{"itemId":2009,"num":2}})");
        postToGame("user levelup");
        settle();
        while (DPopup* popup = game()->getTopPopup()) popup->closePopup();
    }
    // The icon lies two levels below the node that moves. Call this only while the icon is on the
    // stage, since the result of the search is used at once.
    Node* button() { return stage.find(kIcon)->getParent()->getParent(); }
    // The mark for news is taken to be the button's last child, so a child added behind it would
    // break this.
    bool showsNews() { return button()->getChildren().last()->isVisible(); }
};

TEST_F(ChatTest, TheButtonGlidesToTheNearestEdge) {
    // It is 60 wide and high, and stays within y = 88 to 1048.
    EXPECT_EQ(button()->getPosition(), Point(580, 618));
    // Each pair holds where the button's middle is dropped and where its lower left corner comes
    // to rest. Dropped at 100, 900 the corner is at 70, 870; the left edge is nearest, so x
    // becomes 0. Dropped at 300, 1000 it is at 270, 970; the upper limit is nearest, so y becomes
    // 1048 - 60 = 988. At 630, 40 both values are out of range and end at 580 and 88.
    const std::pair<Point, Point> drops[] = {
        {{100, 900}, {0, 870}}, {{300, 1000}, {270, 988}}, {{630, 40}, {580, 88}}, {{200, 150}, {170, 88}}};
    for (auto [middle, rest] : drops) {
        // The drag starts at the middle, 30 in from the corner on both axes.
        stage.drag(button()->getPosition() + Point{30, 30}, middle, 0.5f);
        settle();
        // The first few points of a drag do not count.
        EXPECT_NEAR(button()->getPositionX(), rest.x, 15);
        EXPECT_NEAR(button()->getPositionY(), rest.y, 15);
    }
    // A drag must not count as a tap, which would have opened the chat.
    EXPECT_FALSE(game()->getTopPopup());
}

TEST_F(ChatTest, PullsWhileOpenAndAsksForNewsWhileClosed) {
    answer("Chat_chkNew", R"({"chatNew":1})");
    pass(31);
    settle();
    EXPECT_TRUE(showsNews());

    tap(kIcon);
    // Opening clears the mark, and news of type 1 must not lead to the guild's tab.
    EXPECT_FALSE(showsNews() || stage.find("You are not in a guild."));
    answer("Chat_getWorld", R"({"chatMsg":[{"id":1,"uid":7,"name":"Mo","msg":"you idiot","ts":1}]})");
    pass(5);
    settle();
    // The bad word becomes two stars, whatever its length.
    EXPECT_THAT(texts(), Contains("you **"));
    EXPECT_THAT(sent("Chat_getWorld"), SizeIs(2));

    tap("m_pCloseButton");
    pass(31);
    settle();
    // Still two pulls after 31 more seconds, so closing has stopped them. The checks for news have
    // gone on instead, to a total of two over both closed spells.
    EXPECT_THAT(sent("Chat_getWorld"), SizeIs(2));
    EXPECT_THAT(sent("Chat_chkNew"), SizeIs(2));
    EXPECT_THAT(sent("Chat_getGuild"), IsEmpty());
}

TEST_F(ChatTest, NewsOfTheGuildOpenItsTab) {
    answer("Guild_get",
           R"({"guild":{"id":3,"arUser":[{"uid":7,"name":"Mo"}]},"guildUser":{"uid":5,"gid":3}})");
    answer("Chat_getGuild", R"({"chatMsg":[{"id":1,"uid":7,"name":"Mo","msg":"To the boss!","ts":1}]})");
    // Type 2 stands for news of the guild, so the tap must open that tab directly.
    chatModel()->setChatCheckType(2);
    tap(kIcon);
    EXPECT_THAT(texts(), Contains("To the boss!"));
    EXPECT_FALSE(stage.find("m_pAmount"));

    // The character at the limit has two bytes.
    type(kField, std::string(149, 'a') + "é");
    tap("Send");
    // The é would take bytes 150 and 151. It is dropped whole instead of being cut in half, so 149
    // letters go out.
    EXPECT_THAT(sent("Chat_sendGuild"), ElementsAre(R"({"msg":")" + std::string(149, 'a') + R"("})"));
    EXPECT_THAT(texts(), Contains("Say something..."));
}

TEST_F(ChatTest, WithoutAHornTheShopOffersOne) {
    // Overrides the two horns of the fixture. The product gives the shop a price to offer.
    give(R"({"item":{"itemId":2009,"num":0},"products":[{"id":9,"unit_price":20}]})");
    tap(kIcon);
    type(kField, "Hello");
    tap("Send");
    EXPECT_THAT(texts(), AllOf(Contains("Horn"), Not(Contains("Send"))));
    EXPECT_THAT(sent("Chat_sendWorld"), IsEmpty());
}

TEST_F(ChatTest, ABubbleFitsItsText) {
    ChatViewCell* cell = ChatViewCell::create();
    game()->addChild(cell, 99);
    // Shows a message in the one shared cell and gives the size of the named bubble, or an empty
    // size if it is not found. The uid picks the side: 5 is the player, so 6 is somebody else.
    auto bubbleFor = [&](int uid, const std::string& text, const char* name) {
        Json::Value message;
        message["uid"] = uid;
        message["msg"] = text;
        cell->setChatInfo(*chat::ChatInfo::create(JsonView(message), chat::kChannelWorld));
        Node* bubble = stage.find(name);
        return bubble ? bubble->getContentSize() : Size();
    };
    const Size least = bubbleFor(5, "Hi", "m_pSelfBj");
    EXPECT_EQ(least, Size(80, cell->getHeight() - 38));
    const Size wrapped =
        bubbleFor(6, "Seventy letters and more take a second line, however they are written.", "m_pOtherBj");
    EXPECT_EQ(wrapped.width, 620);
    EXPECT_GT(wrapped.height, least.height);
    // The cell is used again for one message after another, so the size of the long text must not
    // stick.
    EXPECT_EQ(bubbleFor(5, "Hi", "m_pSelfBj"), least);
}

struct ServedChatTest : ServedGameTest, WithParamInterface<std::pair<int, int>> {
    ServedChatTest() : ServedGameTest({.width = GetParam().first, .height = GetParam().second}) {}
};

TEST_P(ServedChatTest, WhatIsSaidIsRemembered) {
    logIn(kElderPeak);
    // The first entry has uid 0 and a table as its message, from which the herald's sentence is
    // made. The second is plain speech under the same name, so the name's brackets are tested in
    // both places.
    onServer(R"(local name, now = "[b]Old Pine[/b]", front.time()
        require("saved").write("chat/world-" .. player.world, {
            { id = 1, ts = now, uid = 0, msg = { id = 1, name = name, wids = { 108 } } },
            { id = 2, ts = now, uid = 12, name = name, msg = "Lucky you!" } }))");
    tap(kIcon);
    // The name is shown as it is in a title, and is escaped within the herald's markup.
    EXPECT_THAT(texts(),
                IsSupersetOf(std::vector<Matcher<std::string>>{
                    StartsWith("[b]Old Pine[/b]  "), StartsWith("\\[b\\]Old Pine\\[/b\\] has won"), "200"}));
    type(kField, "Well met, [all]!");
    tap("Send");
    // The brackets must come through as typed, and the message costs one horn of 200.
    EXPECT_THAT(texts(), IsSupersetOf({"Well met, [all]!", "199"}));

    tap(kGuildTab);
    EXPECT_FALSE(stage.find("Lucky you!"));
    tap(kCrossTab);
    pass(6);
    type(kField, "Cold.");
    tap("Send");
    EXPECT_THAT(texts(), IsSupersetOf(std::vector<Matcher<std::string>>{"Cold.", StartsWith("S2 Wanderer")}));

    // Both the message and the horn spent have to be there again after a new start.
    restart();
    tap(kIcon);
    EXPECT_THAT(texts(), IsSupersetOf({"Well met, [all]!", "199"}));
    tap("m_pCloseButton");
    EXPECT_FALSE(game()->getTopPopup());
}

INSTANTIATE_TEST_SUITE_P(Screens, ServedChatTest,
                         Values(std::pair(640, 1136), std::pair(768, 1024), std::pair(640, 1386)));

}  // namespace
