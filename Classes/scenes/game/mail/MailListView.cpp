/*
 * Shows the mails of one tag as rows of differing height. A mailbox notice refills the array, and
 * the list's callbacks then read count, height and cell from it.
 */
#include "scenes/game/mail/MailListView.h"

#include "model/mail/MailModel.h"
#include "scenes/game/mail/MailListViewCell.h"

using namespace mail;

bool MailListView::initWithTag(MailTag tag, Size size, Node* placeholder) {
    if (!DLayer::init()) return false;
    m_tag = tag;
    m_placeholder = placeholder;
    setContentSize(size);
    // The callbacks look up m_mails when they run, so replacing the array and reloading is enough.
    m_list = addMixedList(
        this, [this](unsigned i) { return MailListViewCell::sizeOf(m_mails->at<MailInfo>(i)); },
        [this] { return m_mails->count(); },
        [this](TableView* table, unsigned i) {
            auto cell = table->reuseOrCreate<MailListViewCell>(m_tag);
            cell->setMailInfo(m_mails->at<MailInfo>(i));
            return cell;
        });
    return true;
}

void MailListView::onEnter() {
    DLayer::onEnter();
    mailbox()->observeOnScene(this, &MailListView::updateMailList, "update mailList");
}

void MailListView::updateMailList() {
    if (!mailbox()->isSynced) return;
    // Both steps come before the mails are fetched, so the rows reflect the mailbox after them.
    if (m_tag == kMailTagEvent) mailbox()->deleteEventMail(m_tag);
    if (m_tag == kMailTagFriend) mailbox()->setAllFriendMailsReaded();
    m_mails = mailbox()->getMailsByTag(m_tag);
    m_list->reloadFromStart();
    showIf(m_placeholder, m_mails->empty());
}
