#include "managers/DataManager.h"
#include "model/mail/MailModel.h"
#include "model/user/UserModel.h"
#include "scenes/game/Game.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

constexpr char kRewards[] = "SN_ui/youjian/youjian_btn_txt_jiangli.png";
constexpr char kEvents[] = "SN_ui/youjian/youjian_btn_txt_shijian.png";
constexpr char kFriends[] = "SN_ui/youjian/youjian_btn_txt_haoyou.png";

struct MailTest : FeatureTest {
    void open(const std::string& mails) {
        answer("Mail_getMails", mails);
        mailbox()->reset();
        game()->NavigateTo(navigation::kNavMail, true);
        settle();
    }
    TableCell* rowOf(const std::string& text) {
        Node* node = stage.find(text);
        while (node && !eng::as<TableCell>(node)) node = node->getParent();
        return static_cast<TableCell*>(node);
    }
};

TEST_F(MailTest, ARowIsAsHighAsItsText) {
    std::string story;
    for (int i = 0; i < 12; ++i) story += "The river rose, and the river fell. ";
    const struct {
        const char *tab, *list, *mail;
        float height, textWidth, paperWidth;
    } cases[] = {
        {kRewards, "mails", R"({"id":%d,"att_flag":true,"arAtt":[{"type":6,"coin":5}],"content":"%s"})", 276,
         390, 419},
        {kEvents, "mails", R"({"id":%d,"content":"%s"})", 186, 490, 539},
        {kFriends, "friendMails", R"({"id":%d,"content":"%s"})", 276, 490, 539},
    };
    for (auto& [tab, list, mail, height, textWidth, paperWidth] : cases) {
        auto both = eng::format(mail, 2, "Hello!") + "," + eng::format(mail, 1, story);
        open(eng::format(R"({"%s":[%s]})", list, both));
        tap(tab);
        const float extra =
            Label::create(story, "Helvetica", 18, {textWidth, 0})->getContentSize().height - 75;
        ASSERT_GT(extra, 20);
        TableCell *first = rowOf("Hello!"), *second = rowOf(story);
        EXPECT_EQ(first->getPositionY() - second->getPositionY(), height + extra);
        EXPECT_EQ(stage.find(story)->getContentSize(), Size(textWidth, 75 + extra));
        // The lowest row's is the uppermost node of that name.
        EXPECT_EQ(stage.find("m_pContentBg")->getContentSize(), Size(paperWidth, 91 + extra));
    }
}

TEST_F(MailTest, ARowGrowsWithTheLettersOfItsLayout) {
    open(R"({"mails":[{"id":1,"content":"The ferry runs again."}]})");
    tap(kEvents);
    auto* text = eng::as<Label>(stage.find("The ferry runs again."));
    text->setFontSize(90);
    mailbox()->getMaillEvent()->at<mail::MailInfo>(0)->postNotification("update mail");
    EXPECT_GT(text->getContentSize().height, 150);
    EXPECT_EQ(stage.find("m_pContentBg")->getContentSize().height, text->getContentSize().height + 16);
}

TEST_F(MailTest, WhatHasBeenTakenIsNotAskedForAgain) {
    open(R"({"mails":[{"id":3,"att_flag":true,"arAtt":[{"type":6,"coin":5}]}]})");
    answerSlowly("Mail_pickup");
    stage.tap("Take");
    stage.tap("Take");
    settle();
    tap("Take");
    EXPECT_THAT(sent("Mail_pickup"), ElementsAre(R"({"id":3})"));
}

TEST_F(MailTest, WhoeverOpensTheEventsHasReadThem) {
    open(R"({"newMail":{"normal":2},"mails":[{"id":4},{"id":3,"is_read":true},{"id":5}]})");
    EXPECT_THAT(sent("Mail_deleteMail"), IsEmpty());
    for (const char* tab : {kEvents, kRewards, kEvents}) tap(tab);
    EXPECT_THAT(sent("Mail_deleteMail"), ElementsAre(R"({"mailId":[5,4]})"));
    EXPECT_FALSE(stage.find("m_pNewMailBg"));
}

TEST_F(MailTest, EachTabAsksForMailsThatHaveGoneStale) {
    open(R"({"friendMails":[{"id":1,"content":"Good morning!"}]})");
    tap(kEvents);
    EXPECT_THAT(texts(), Contains("No mail of this kind"));
    EXPECT_THAT(sent("Mail_getMails"), SizeIs(1));
    models()->resetData();
    tap(kFriends);
    EXPECT_THAT(texts(), AllOf(Contains("Good morning!"), Not(Contains("No mail of this kind"))));
    EXPECT_THAT(sent("Mail_getMails"), SizeIs(2));
    give(R"({"newMail":{"friend":1}})");
    settle();
    EXPECT_THAT(sent("Mail_getMails"), SizeIs(3));
    game()->fetchAnew();
    settle();
    EXPECT_THAT(sent("Mail_getMails"), SizeIs(4)) << "the open tab does not wait for a new mail";
}

TEST_F(MailTest, OnlyFriendsAndTheGuildCanBeAnswered) {
    open(R"({"mails":[{"id":1,"content":"The ferry runs."}]})");
    tap(kEvents);
    EXPECT_THAT(texts(), Not(Contains("Reply")));
    open(
        R"({"mails":[{"id":2,"mail_type":8,"send_user":"Mo","params":{"send_id":7},"content":"To the boss!"}]})");
    tap(kEvents);
    tap("Reply");
    EXPECT_THAT(texts(), Contains("Mo"));
    type("m_pContainer", "Coming");
    tap("Send");
    EXPECT_THAT(sent("Guild_msg"), ElementsAre(R"({"msg":"Coming","user":7})"));
}

struct ServedMailTest : ServedGameTest {
    ServedMailTest() : ServedGameTest({.height = 960}) {}
};

TEST_F(ServedMailTest, FriendsMailsAreNewUntilTheirTabIsSeen) {
    logIn(kElderPeak);
    tap("SN_ui/home/mail.png");
    pass(301);
    settle();
    EXPECT_TRUE(stage.find("m_pNewFriendBg"));
}

TEST_F(ServedMailTest, EverythingIsTakenReadAndAnsweredOnce) {
    logIn(kElderPeak);
    EXPECT_THAT(texts(), Contains("6")) << "new mails";
    const uint32_t points = player()->getPoints();
    const uint64_t coins = player()->getCoins();
    tap("SN_ui/home/mail.png");
    tap("Take");
    tap("OK");
    tap("Take all");
    tap("OK");
    tap(kEvents);
    tap(kFriends);
    EXPECT_FALSE(stage.find("m_pNewMailAttBg") || stage.find("m_pNewMailBg") || stage.find("m_pNewFriendBg"));

    tap("Reply");
    type("m_pContainer", "Wait for me!");
    tap("Send");
    const size_t letters = mailbox()->getUserMailList()->count();
    tap("Delete");
    EXPECT_EQ(mailbox()->getUserMailList()->count(), letters - 1);
    pass(301);
    settle();
    EXPECT_EQ(mailbox()->getUserMailList()->count(), letters) << "the answer has come";

    restart();
    EXPECT_FALSE(stage.find("m_pNewMailBg"));
    EXPECT_EQ(player()->getPoints(), points + 50);
    EXPECT_EQ(player()->getCoins(), coins + 20000);
}

}  // namespace
