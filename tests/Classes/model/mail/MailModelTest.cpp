/*
 * Feeds the mailbox server answers as JSON and checks the wording, order, counters and polling
 * that come of them. One fixture method loads a fixed set of mails with its counters, another
 * reduces a list to ids so that its order can be compared. Steps within a test build on each
 * other: a pickup or a delete changes the counters that later expectations read.
 */
#include "model/mail/MailModel.h"

#include "support/ModelTest.h"

using mail::MailInfo;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class MailModelTest : public ModelTest {
protected:
    static std::vector<uint32_t> ids(const eng::Array* list) {
        std::vector<uint32_t> all;
        for (auto* mail : list->each<MailInfo>()) all.push_back(mail->id);
        return all;
    }
    void giveMails() {
        // The three counters add up to the 5 that getNewMailsNum must report. Mail 9 holds an
        // attachment without att_flag, and 6 is already read, so both differ from the plain mails
        // 5 and 8.
        answer("Mail_getMails", R"({"newMail":{"normal":2,"friend":2,"normal_att":1},
            "mails":[{"id":2,"att_flag":true,"arAtt":[{"type":6,"coin":5}]},{"id":5},{"id":8},{"id":6,"is_read":true},
                     {"id":9,"arAtt":[{"type":6,"coin":5}]}],
            "friendMails":[{"id":3},{"id":7}]})");
    }
};

TEST_F(MailModelTest, WordsEachKindOfMail) {
    // Slots are escaped once more for each later argument: %s, then %%s, then %%%%s. Row 5 holds a
    // backslash and an n, which must become a line break.
    table("data/mail/mail_format",
          "type|text\n1|%s-%%s\n2|%s: %%s (%%%%s)\n3|%d/%%d\n5|one\\ntwo 100%\n6|A %s B %%s\n7|%s wins %s\n"
          "8|%s: %s\n10|%s by %s\n13|now %s\n18|in %s\n20|level %d\n22|%s %s %d\n");
    // Type 99 has no row and keeps its content; 261 uses row 5, as 261 - 256 = 5. Text put into a
    // slot must not be read as a format again, so a sender named "%s%%" comes out unchanged. Type
    // 20 without params leaves its row unfilled.
    for (auto [mail, text] : std::initializer_list<std::pair<const char*, const char*>>{
             {R"({"mail_type":99,"content":"as %s sent"})", "as %s sent"},
             {R"({"mail_type":261})", "one\ntwo 100%"},
             {R"({"mail_type":1,"params":{"a":"A","b":"B","c":""}})", "B-A"},
             {R"({"mail_type":1,"params":{"a":7,"b":"B"}})", "B-7"},
             {R"({"mail_type":3,"params":[2.7,true]})", "2/1"},
             {R"({"mail_type":3,"params":["2","ten"]})", "2/ten"},
             {R"({"mail_type":2,"send_user":"%s%%","content":"100% sure"})", "%s%%: 100% sure ()"},
             {R"({"mail_type":6,"send_user":"X","arAtt":[{"type":6,"coin":50},{"type":12,"power":1},
                  {"type":1,"item":{"itemId":2004,"num":3}},{"type":4,"soul":{"wid":103,"num":2}},
                  {"type":3,"equip":{"eid":1001}},{"type":5,"warrior":{"wid":104}}]})",
              "A X B 50Silver, Bronze Key x3, Old Crane (soul) x2, Bamboo Spear x1, Iron Monk"},
             {R"({"mail_type":7,"params":{"user1":"a","user2":"b","finalNum":4}})", "aVSb(Semi-final) wins "},
             {R"({"mail_type":8,"send_user":"X","content":"50%d"})", "X: 50%d"},
             {R"({"mail_type":10,"params":{"wid":101,"attacker":"Y"}})", "Ash Ronin by Y"},
             {R"({"mail_type":13,"params":{"new_pos":3}})", "now Leader"},
             {R"({"mail_type":18,"params":{"dungeonId":2}})", "in Ghost Reeds"},
             {R"({"mail_type":20,"params":{"lv":7}})", "level 7"},
             {R"({"mail_type":20})", "level %d"},
             {R"({"mail_type":22,"params":{"name":"Z","bossId":206,"rank":3}})", "Z River Dragon 3"},
         }) {
        Json::Value data = parseJson(mail);
        EXPECT_EQ(mailbox()->parseMail(data)->content, text);
    }
}

TEST_F(MailModelTest, SortsMailsIntoListsAndCountsWhatIsNew) {
    giveMails();
    // Ids run downwards across both kinds of mail, except that 2, the one with att_flag set, comes
    // first.
    EXPECT_THAT(ids(mailbox()->getAllMailList()), ElementsAre(2, 9, 8, 7, 6, 5, 3));
    EXPECT_THAT(ids(mailbox()->getMaillGain()), ElementsAre(2, 9));
    EXPECT_EQ(mailbox()->getUserMailList()->at<MailInfo>(0)->mailType, mail::kMailTypeFriend);
    EXPECT_TRUE(mailbox()->getHasAttachment());
    EXPECT_EQ(mailbox()->getNewMailsNum(), 5);

    // Three pickups meet a counter of 1, and 404 is no known mail, so the counter has to stop at
    // 0.
    for (auto* request : {R"({"id":2})", R"({"id":9})", R"({"id":404})"})
        answer("Mail_pickup", "{}", request);
    EXPECT_EQ(mailbox()->getNormalAttNum(), 0) << "never below";
    EXPECT_FALSE(mailbox()->getMailByID(2)->attFlag);

    mailbox()->deleteEventMail(mail::kMailTagEvent);
    answer("Mail_deleteMail", "{}");
    mailbox()->deleteEventMail(mail::kMailTagEvent);
    // Just one request goes out, because the first answer removed 8 and 5 and the second call
    // finds nothing to delete. The read mail 6 and the picked up 2 and 9 are not named.
    EXPECT_THAT(sent(), ElementsAre(R"(Mail_deleteMail {"mailId":[8,5]})"));
    answer("Friend_deleteMail", "{}", R"({"mailId":7})");
    // Of the 5, the attachment, the two deleted mails and friend mail 7 are gone, which leaves one
    // friend mail.
    EXPECT_EQ(mailbox()->getNewMailsNum(), 1);
    mailbox()->setAllFriendMailsReaded();
    EXPECT_EQ(mailbox()->getNewMailsNum(), 0);

    listen(mailbox(), "update mailList", "new mail count update");
    posts();
    answer("Mail_pickupAll", R"({"mails":[{"id":1}]})");
    EXPECT_THAT(posts(), ElementsAre("update mailList", "new mail count update", "show drops"));
    EXPECT_THAT(ids(mailbox()->getAllMailList()), ElementsAre(1));
    // An answer with only "mails" rebuilds the whole list from them, while friend mail 3 stays in
    // its own list.
    EXPECT_THAT(ids(mailbox()->getUserMailList()), ElementsAre(3));
}

TEST_F(MailModelTest, AsksForTheCountsEveryFiveMinutesAsLongAsItLives) {
    giveMails();
    pass(299);
    EXPECT_THAT(sent(), IsEmpty());
    pass(2);
    EXPECT_THAT(sent(), ElementsAre("Mail_getNew {}"));
    // Counts equal to the held ones leave the mailbox synced; the differing 3 below ends that.
    answer("Mail_getNew", R"({"newMail":{"normal":2,"friend":2,"normal_att":1}})");
    EXPECT_TRUE(mailbox()->isSynced);
    give(R"({"newMail":{"normal":3}})");
    EXPECT_FALSE(mailbox()->isSynced);

    // The wait after this is longer than one period, so a timer that outlived its model would show
    // up as a request.
    DataManager::purgeSharedDataManager();
    pass(301);
    EXPECT_THAT(sent(), IsEmpty());
}

}  // namespace
