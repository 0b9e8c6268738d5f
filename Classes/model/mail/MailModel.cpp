/*
 * Keeps the system and friend mails in sorted lists, beside the counts of new ones that the server
 * reports. parseMails rebuilds the lists, the system mails first, because parseSystemMails empties
 * the list of all mails and parseFriendMails adds to it. A mail is one object shared by several
 * lists, so marking it read shows in each of them. The player's actions lower the counts here at
 * once, while setNewMailsNum replaces them and marks the lists as out of date.
 */
#include "model/mail/MailModel.h"

#include "core/Log.h"
#include "managers/DataManager.h"
#include "model/KnownRecords.h"
#include "network/HttpClient.h"
#include "utils/Saturate.h"

using namespace mail;

namespace {

constexpr std::string_view kListUpdated = "update mailList";
constexpr std::string_view kCountUpdated = "new mail count update";
constexpr float kPollSeconds = 300;

MailInfo* findMail(const eng::Array* list, uint32_t id) {
    return list->find<MailInfo>([=](auto* mail) { return mail->id == id; });
}

/// Those whose attachments wait come first, then the latest.
bool goesBefore(const MailInfo* mail, const MailInfo* other) {
    // Pairs compare attFlag first, with true above false, and then the id: (true, 5) goes before
    // (false, 9), and that before (false, 7). The higher id counts as the later mail.
    return std::pair(mail->attFlag, mail->id) > std::pair(other->attFlag, other->id);
}

void markRead(MailInfo* mail) {
    mail->isRead = true;
    mail->postNotification("update mail");
}

}  // namespace

MailModel* mailbox() {
    return models()->getMailModel();
}

bool MailModel::init() {
    loadRecords<Format>("data/mail/mail_format", m_formats);
    m_poll.every(kPollSeconds, {this, &MailModel::getNewMails});
    return Model::init();
}

MailInfo* MailModel::getMailByID(uint32_t id) const {
    return findMail(m_systemMails, id);
}

eng::Array* MailModel::getMailsByTag(MailTag tag) const {
    if (tag == kMailTagFriend) return m_friendMails;
    return tag == kMailTagEvent ? m_eventMails : m_gainMails;
}

void MailModel::addMailInorder(MailInfo* mail, eng::Array* list) {
    if (!list) return eng::logError("Mail list error");
    // Uses the comparison by which the lists are sorted, so the list should already be in that
    // order.
    if (mail) list->insertBefore(mail, [&](auto* other) { return goesBefore(mail, other); });
}

int32_t MailModel::getNewMailsNum() const {
    // Widening the first count makes the whole sum 64 bits wide; 2147483647 + 1 would overflow in
    // an int32_t.
    return saturate<int32_t>(int64_t(m_systemNewNum) + m_friendNewNum + m_normalAttNum);
}

// The timer passes the elapsed time, which is not needed here.
void MailModel::getNewMails(float) {
    constexpr bool kSavesData = true, kShowsBusy = false;
    gameServer()->getNewMails({}, kSavesData, kShowsBusy);
}

void MailModel::setAllFriendMailsReaded() {
    int32_t before = m_friendNewNum;
    for (auto* mail : m_friendMails->each<MailInfo>()) {
        // Has to be worked out before markRead, which sets isRead. A mail whose attachments still
        // wait is marked read too, but does not lower the count.
        bool isSettled = !mail->isRead && !mail->hasWaitingAttachments();
        markRead(mail);
        if (isSettled && m_friendNewNum > 0) --m_friendNewNum;
    }
    if (m_friendNewNum != before) postNotification(kCountUpdated);
}

void MailModel::deleteEventMail(MailTag tag) {
    // The list of mails with attachments is refused, so this cannot send away rewards that have
    // not been taken.
    if (tag != kMailTagEvent && tag != kMailTagFriend) return;
    std::vector<uint32_t> unread;
    for (auto* mail : getMailsByTag(tag)->each<MailInfo>())
        if (!mail->isRead) unread.push_back(mail->id);
    // Only the request goes out here; mailDeleted and friendMailDeleted bring the records and
    // counts up to date.
    if (!unread.empty()) gameServer()->deleteMail(unread);
}

void MailModel::formatMailContent(MailInfo* mail, JsonView params) const {
    // A null mail and a kind without a template both end here without a change.
    if (auto* format = mail ? getMailFormatByType(mail->mailType) : nullptr) format->apply(*mail, params);
}

// --- answers ---

MailInfo* MailModel::parseMail(JsonView data, MailInfo* mail) const {
    if (!mail) mail = MailInfo::create();
    // The load comes first, since the template is chosen by the mail's kind and filled from its
    // sender, content and attachments.
    mail->load(data);
    formatMailContent(mail, data["params"]);
    return mail;
}

void MailModel::parseSystemMails(JsonView mails) {
    for (auto& list : {m_systemMails, m_allMails, m_gainMails, m_eventMails}) list->clear();
    m_hasAttachment = false;
    for (JsonView data : mails) {
        auto* mail = parseMail(data);
        m_hasAttachment |= mail->hasWaitingAttachments();
        m_systemMails->add(mail);
        m_allMails->add(mail);
        (mail->hasAttachments() ? m_gainMails : m_eventMails)->add(mail);
    }
    for (auto& list : {m_systemMails, m_allMails, m_gainMails, m_eventMails})
        list->sort<MailInfo>(goesBefore);
}

void MailModel::parseFriendMails(JsonView mails) {
    m_friendMails->clear();
    for (JsonView data : mails) {
        auto* mail = parseMail(data);
        // Set after parseMail, so the text has been made with the template of the kind that the
        // server sent.
        mail->mailType = kMailTypeFriend;
        m_friendMails->add(mail);
        m_allMails->add(mail);
    }
    // The list of all mails is sorted again because the friend mails were appended behind the
    // system mails.
    for (auto& list : {m_friendMails, m_allMails}) list->sort<MailInfo>(goesBefore);
}

void MailModel::parseMails(JsonView data) {
    parseSystemMails(data["mails"]);
    parseFriendMails(data["friendMails"]);
    isSynced = true;
    postNotification(kListUpdated);
}

void MailModel::setNewMailsNum(uint32_t system, uint32_t friends, uint32_t attachments) {
    // A tuple of references: comparing it reads the three members, and assigning to it writes
    // them.
    auto counts = std::tie(m_systemNewNum, m_friendNewNum, m_normalAttNum);
    auto reported = std::tuple(int32_t(system), int32_t(friends), int32_t(attachments));
    if (counts == reported) return;
    counts = reported;
    // The counts differ, so mails have come or gone and the lists need to be fetched again.
    isSynced = false;
    postNotification("new mail count sync");
}

void MailModel::setMailAttAccepted(MailInfo* mail) {
    if (!mail) return;
    // Taken before attFlag and isRead change. A second call for the same mail finds it read and
    // its attachments taken, so the count drops once only.
    bool wasCounted = mail->hasAttachments() && (!mail->isRead || mail->attFlag);
    mail->attFlag = false;
    markRead(mail);
    if (!wasCounted) return;
    if (m_normalAttNum > 0) --m_normalAttNum;
    postNotification(kCountUpdated);
}

void MailModel::setAllMailAttAccepted(JsonView data) {
    parseSystemMails(data["mails"]);
    if (data.has("friendMails")) parseFriendMails(data["friendMails"]);
    m_normalAttNum = 0;
    postNotification(kListUpdated);
    postNotification(kCountUpdated);
}

void MailModel::mailDeleted(JsonView request) {
    auto known = knownRecords<MailInfo>(m_systemMails, &MailInfo::id);
    for (JsonView id : request["mailId"]) {
        auto* mail = known[uint32_t(id.key())];
        if (!mail) return;
        markRead(mail);
    }
    m_systemNewNum = 0;
    postNotification(kCountUpdated);
}

void MailModel::friendMailDeleted(JsonView request) {
    // The reference keeps the mail alive: after the removal from both lists there may be no other
    // owner, and isRead is still read below.
    if (eng::Ref<MailInfo> mail = findMail(m_friendMails, request["mailId"])) {
        m_allMails->remove(mail);
        m_friendMails->remove(mail);
        if (!mail->isRead && m_friendNewNum > 0) {
            --m_friendNewNum;
            postNotification(kCountUpdated);
        }
    }
    postNotification(kListUpdated);
}
