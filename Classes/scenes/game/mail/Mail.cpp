/*
 * Builds the mail screen from three list pages under tabs and keeps its new-mail badges current.
 * Choosing a tab, a sync notice and a refetch notice all lead to getNewMails, which asks the
 * server only while the mailbox is not synced. The pages observe the mailbox themselves, so no
 * mails are handed to them here.
 */
#include "scenes/game/mail/Mail.h"

#include "model/mail/MailModel.h"
#include "network/HttpClient.h"
#include "scenes/game/common/UserInfoView.h"
#include "scenes/game/mail/MailListView.h"

using namespace mail;

bool Mail::initWithDelegate(NavigationDelegate* delegate) {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_youjian/sn_youjian")) return false;
    m_delegate = delegate;
    UserInfoView::showIn(this);
    whenTapped(m_pCloseButton, this, &Mail::closeCallBack);
    whenTapped(m_pReciveAllItem, this, &Mail::reciveAllButtonCallBack);

    const Size page = shortened(m_pContainer).size;
    TabLook look = kSmallTabs;
    look.margin = 30;
    look.gap = 12;
    look.headroom = 21;
    // SelectTabAtIndex compares the tab's index with kMailTagGain, so the place of that page in
    // this list must equal the tag's value. The three pages share one placeholder node.
    addTabs(
        m_pNav, m_pContainer, look,
        {{MailListView::create(kMailTagGain, page, m_pEmpty), "SN_ui/youjian/youjian_btn_txt_jiangli.png"},
         {MailListView::create(kMailTagEvent, page, m_pEmpty), "SN_ui/youjian/youjian_btn_txt_shijian.png"},
         {MailListView::create(kMailTagFriend, page, m_pEmpty), "SN_ui/youjian/youjian_btn_txt_haoyou.png"}},
        this);
    return true;
}

void Mail::onEnter() {
    DLayer::onEnter();
    mailbox()->listenOnScene(this, &Mail::updateView, "new mail count sync");
    mailbox()->observeOnScene(this, &Mail::onUpdateNewMailCount, "new mail count update");
    gameCenter()->listenOnScene(this, &Mail::getNewMails, "fetched anew");
}

/// Also called on entering, when the tab view shows its tab.
void Mail::SelectTabAtIndex(DTabView*, unsigned index) {
    showIf(m_pBtnBox, index == kMailTagGain);
    getNewMails();
}

// Repeated calls are harmless once the mailbox is synced, as nothing is sent then.
void Mail::getNewMails() {
    if (!mailbox()->isSynced) gameServer()->getMails();
}

// Checks the sync state first, then redraws the three badges from the counts the model holds now.
void Mail::updateView() {
    getNewMails();
    onUpdateNewMailCount();
}

void Mail::onUpdateNewMailCount() {
    showBadge(m_pNewMailBg, m_pNewMailLabel, mailbox()->getSystemNewNum());
    showBadge(m_pNewMailAttBg, m_pNewMailAttLabel, mailbox()->getNormalAttNum());
    showBadge(m_pNewFriendBg, m_pNewFriendLabel, mailbox()->getFriendNewNum());
}

void Mail::reciveAllButtonCallBack() {
    gameServer()->getAllMailsItem();
}

void Mail::closeCallBack() {
    if (m_delegate) m_delegate->NavigateTo(navigation::kNavHome);
}
