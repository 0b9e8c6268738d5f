/*
 * Passes mail answers to the mailbox model: new counts, lists, accepted attachments and deletions.
 * Drops are shown after the mailbox has been updated.
 */
#include "managers/AnalyticsManager.h"
#include "model/mail/MailModel.h"
#include "network/answers/Answers.h"

using namespace answers;

namespace {

void getNewMails(JsonView counts) {
    mailbox()->setNewMailsNum(counts["normal"], counts["friend"], counts["normal_att"]);
}

void getMailAwards(JsonView request, JsonView) {
    // The answer's data is not read, so the mail is found by the id that was requested.
    mailbox()->setMailAttAccepted(mailbox()->getMailByID(request["id"]));
    showDrops(request);
    analytics()->logEventWithMsg("Mail", "award");
}

void getAllMailAwards(JsonView request, JsonView data) {
    // Here the answer's data, not the request, tells the model what was accepted.
    mailbox()->setAllMailAttAccepted(data);
    showDrops(request);
}

const Rows rows{
    onData("newMail", getNewMails),
    onRequest("Mail_getMails", &MailModel::parseMails),
    onRequest("Mail_pickup", getMailAwards),
    onRequest("Mail_pickupAll", getAllMailAwards),
    onRequest("Mail_deleteMail", [](JsonView request, JsonView) { mailbox()->mailDeleted(request); }),
    onRequest("Friend_deleteMail", [](JsonView request, JsonView) { mailbox()->friendMailDeleted(request); }),
};

}  // namespace
