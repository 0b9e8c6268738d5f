#pragma once

#include "model/Model.h"
#include "model/mail/MailInfo.h"
#include "utils/OwnedTimer.h"

/// The mailbox, and the counts of new mails, which it asks for every five minutes. It is synced until the
/// server reports other counts.
///
/// Posts "update mailList", "new mail count update" (the player has done something) and "new mail count sync"
/// (the server has other counts).
class MailModel : public Model {
public:
    bool init() override;

    // In every list, mails with something to take come first; then the newest.
    eng::Array* getSysMailList() const { return m_systemMails; }
    eng::Array* getUserMailList() const { return m_friendMails; }
    eng::Array* getAllMailList() const { return m_allMails; }
    /// The system mails with attachments, and those without.
    eng::Array* getMaillGain() const { return m_gainMails; }
    eng::Array* getMaillEvent() const { return m_eventMails; }
    eng::Array* getMailsByTag(mail::MailTag tag) const;
    /// As of the latest list from the server.
    bool getHasAttachment() const { return m_hasAttachment; }
    /// Only system mails are found.
    mail::MailInfo* getMailByID(uint32_t id) const;
    static void addMailInorder(mail::MailInfo* mail, eng::Array* list);

    int32_t getSystemNewNum() const { return m_systemNewNum; }
    int32_t getFriendNewNum() const { return m_friendNewNum; }
    int32_t getNormalAttNum() const { return m_normalAttNum; }
    int32_t getNewMailsNum() const;
    void getNewMails(float elapsed = 0);

    void setAllFriendMailsReaded();
    /// Tells the server that the mails of that list have been read. They stay.
    void deleteEventMail(mail::MailTag tag);

    mail::Format* getMailFormatByType(uint32_t type) const { return m_formats.get<mail::Format>(type); }
    /// A kind without a template keeps the server's text.
    void formatMailContent(mail::MailInfo* mail, JsonView params) const;

    // --- answers ---
    /// Fills the record, or a new one when it is null. The lists are not touched.
    mail::MailInfo* parseMail(JsonView data, mail::MailInfo* mail = nullptr) const;
    void parseMails(JsonView data);
    void setNewMailsNum(uint32_t system, uint32_t friends, uint32_t attachments);
    void setMailAttAccepted(mail::MailInfo* mail);
    void setAllMailAttAccepted(JsonView data);
    void mailDeleted(JsonView request);
    void friendMailDeleted(JsonView request);

private:
    void parseSystemMails(JsonView mails);
    void parseFriendMails(JsonView mails);

    eng::Dictionary m_formats;
    eng::Ref<eng::Array> m_systemMails = eng::Array::create(), m_friendMails = eng::Array::create(),
                         m_allMails = eng::Array::create(), m_gainMails = eng::Array::create(),
                         m_eventMails = eng::Array::create();
    int32_t m_systemNewNum = 0, m_friendNewNum = 0, m_normalAttNum = 0;
    bool m_hasAttachment = false;
    OwnedTimer m_poll;
};

MailModel* mailbox();
