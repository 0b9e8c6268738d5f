/*
 * Writes to friends and fellows through the message popup, with the server's answers scripted by
 * the test. Each case opens a popup, types into it and taps Send, then looks at the requests made
 * and the texts on screen.
 */
#include "scenes/game/friend/FriendsMessageView.h"

#include "scenes/game/Game.h"
#include "support/FeatureTest.h"

using namespace testing;

namespace {

struct FriendsMessageViewTest : FeatureTest {
    void open(mail::MailType type = mail::kMailTypeFriend) {
        auto popup = FriendsMessageView::create();
        popup->setName("Mo");
        popup->setUserID(7);
        popup->setType(type);
        show(popup);
    }
    void send(const std::string& text) {
        type("m_pContainer", text);
        tap("Send");
    }
    static std::string repeat(const std::string& text, int times) {
        std::string all;
        while (times-- > 0) all += text;
        return all;
    }
};

TEST_F(FriendsMessageViewTest, LongTextsEndWithAWholeCharacter) {
    // The cut falls at 90 bytes of UTF-8, not at a count of characters: 風 takes 3 bytes, so 31 of
    // them (93) shrink to 30, while 29 and "ab" (89) stay whole. With "a" in front, 30 would make
    // 91, so one goes and 88 bytes remain.
    const std::pair<std::string, std::string> cases[] = {
        {repeat("風", 31), repeat("風", 30)},
        {repeat("風", 29) + "ab", repeat("風", 29) + "ab"},
        {"a" + repeat("風", 30), "a" + repeat("風", 29)},
        {"ab" + repeat("風", 30), "ab" + repeat("風", 29)},
        {repeat("é", 46), repeat("é", 45)},
        {"you idiot", "you **"},
    };
    for (auto& [typed, kept] : cases) {
        open(mail::kMailTypeGuild);
        send(typed);
        EXPECT_THAT(sent("Guild_msg").back(), HasSubstr('"' + kept + '"'));
    }
}

TEST_F(FriendsMessageViewTest, TheNextMessageWaitsHalfAMinute) {
    open();
    // A refusal starts no wait: the same text goes out again at once.
    refuse("Friend_sendMail", "8010");
    send("   ");
    EXPECT_THAT(texts(), Contains("Write something first."));
    send("Hello!");
    EXPECT_THAT(texts(), Contains("Hello!")) << "a refused one stays";

    answer("Friend_sendMail", "{}");
    tap("Send");
    EXPECT_FALSE(game()->getTopPopup());
    // Ten of the thirty seconds pass here, hence the 20 s in the notice below.
    pass(10);
    open();
    send("Are you there?");
    EXPECT_THAT(texts(), IsSupersetOf({"You can write again in 20 s.", "Are you there?"}));
    pass(20);
    tap("Send");
    EXPECT_FALSE(game()->getTopPopup());
    // The refused one, its repetition and the one after the wait; blanks and the early attempt
    // sent nothing.
    EXPECT_THAT(sent("Friend_sendMail"), SizeIs(3));
}

}  // namespace
