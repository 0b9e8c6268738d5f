/*
 * Draws one mail as a row that grows with its text. The list first calls the static sizeOf to
 * learn the height, and the cell later lays itself out in updateCellView from the same form table,
 * so both must agree on widths and heights. The buttons send requests by the mail's id or post a
 * message to the game.
 */
#include "scenes/game/mail/MailListViewCell.h"

#include <algorithm>

#include "model/drop/DropModel.h"
#include "network/HttpClient.h"
#include "scenes/game/mail/AttachmentCell.h"

using namespace mail;

namespace {

constexpr const char* kLayouts[] = {"SN_ui/ccb/sn_youjian/sn_youjian_jiangli",
                                    "SN_ui/ccb/sn_youjian/sn_youjian_shijian",
                                    "SN_ui/ccb/sn_youjian/sn_youjian_haoyou"};

/// A row with a short text. What a longer text needs is added to all heights.
constexpr float kRowWidth = 612, kRowGap = 10, kTextHeight = 75, kPaperHeight = 91;
// The row height leaves out kRowGap, which sizeOf adds and the row's background does not cover.
struct Form {
    float rowHeight, textWidth, paperWidth;
};

// A friend's mail has the tall row and the wide text whatever it carries. Other mails are tall
// with a narrower text if they have attachments, and low and wide without them.
Form formOf(const MailInfo& mail) {
    if (mail.mailType == kMailTypeFriend) return {266, 490, 539};
    return mail.hasAttachments() ? Form{266, 390, 419} : Form{176, 490, 539};
}

}  // namespace

Size MailListViewCell::sizeOf(MailInfo* mail) {
    const Form form = formOf(*mail);
    // Height 0 lets the label grow with its lines at the given width, so its content size is the
    // measured height.
    auto text = Label::create(mail->content, "Helvetica", 18, {form.textWidth, 0});
    // Only the surplus is kept. A text 120 high gives 120 - 75 = 45, and a row with attachments
    // becomes 266 + 45 + 10 = 321; a text of 75 or less gives 0.
    mail->setHeight(std::max(0.f, text->getContentSize().height - kTextHeight));
    return {kRowWidth, form.rowHeight + mail->getHeight() + kRowGap};
}

bool MailListViewCell::initWithTab(MailTag tab) {
    // The tag is the index into kLayouts, so the order of the paths must follow the tag values.
    if (!TableCell::init() || !addLayout(this, kLayouts[tab])) return false;
    // Must be read before showText first runs, since that overwrites the label's dimensions.
    m_textWidth = m_pTTFContent->getDimensions().width;
    m_rewardList =
        addList<AttachmentCell>(m_pTableContainer, {120, 80}, m_rewards, &AttachmentCell::setReward);
    m_rewardList->setDirection(eng::ScrollDirection::Horizontal);
    whenTapped(m_pAttachButton, this, &MailListViewCell::menuCallBack);
    whenTapped(m_pConfirmButton, this, &MailListViewCell::menuCallBack);
    whenTapped(m_pDeleteButton, this, &MailListViewCell::callBackLeft);
    whenTapped(m_pCallButton, this, &MailListViewCell::callBackRight);
    return true;
}

void MailListViewCell::setMailInfo(MailInfo* mail) {
    showRecord(m_mail, mail, this, &MailListViewCell::updateCellView, "update mail");
}

void MailListViewCell::updateCellView() {
    const Form form = formOf(*m_mail);
    const float extra = showText(form.textWidth);
    m_pFateListBg->setContentSize({kRowWidth, form.rowHeight + extra});
    m_pContentBg->setContentSize({form.paperWidth, kPaperHeight + extra});
    // The title node moves by as much as both backgrounds grow, and stands at 0 for a short text.
    m_pTitleNode->setPositionY(extra);

    setLabel(m_pTimeLabel, TimeUtil::getCompleteTimeString(m_mail->mailTs));
    setLabel(m_pName, m_mail->sendUser);
    m_rewards = m_mail->attachments;
    m_rewardList->reloadFromStart();
    enableIf(m_pAttachButton, m_mail->attFlag || !m_mail->hasAttachments());
    enableIf(m_pConfirmButton, !m_mail->isRead);
    showIf(m_pCallButton, m_mail->mailType == kMailTypeFriend || m_mail->mailType == kMailTypeGuild);
}

// Tries the layout's own width with a free height first. A height of 100 returns 25 and keeps that
// width; at 75 or less the label is set to the usual width and a fixed height of 75.
float MailListViewCell::showText(float usualWidth) {
    m_pTTFContent->setDimensions({m_textWidth, 0});
    setLabel(m_pTTFContent, m_mail->content);
    const float extra = m_pTTFContent->getContentSize().height - kTextHeight;
    if (extra > 0) return extra;
    m_pTTFContent->setDimensions({usualWidth, kTextHeight});
    return 0;
}

/// Takes what came with the mail, or says that it has been read.
void MailListViewCell::menuCallBack() {
    if (m_mail->hasAttachments())
        gameServer()->pickUpMail(m_mail->id);
    else
        gameServer()->deleteMail({m_mail->id});
}

void MailListViewCell::callBackLeft() {
    if (m_mail->mailType == kMailTypeFriend) gameServer()->friendDeleteMail(m_mail->id);
}

void MailListViewCell::callBackRight() {
    auto addressee = eng::Dictionary::create();
    addressee->set("name", eng::String::create(m_mail->sendUser));
    addressee->set("id", eng::Integer::create(int(m_mail->sendId)));
    addressee->set("type", eng::Integer::create(int(m_mail->mailType)));
    postToGame("edit message", addressee);
}
