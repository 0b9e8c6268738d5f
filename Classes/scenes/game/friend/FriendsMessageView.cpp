/*
 * Lets the user write a short text and sends it as guild or friend mail, depending on the type
 * that was set. The text is cut and filtered when editing ends and filtered again on sending. A
 * successful answer closes the popup, while a failed one leaves it open with the text still there.
 */
#include "scenes/game/friend/FriendsMessageView.h"

#include "managers/DataManager.h"
#include "model/FilterModel.h"
#include "model/friends/FriendsModel.h"
#include "network/HttpClient.h"

namespace {

constexpr int kLongestMessage = 90;  // bytes

std::string withoutBadWords(std::string_view text) {
    return models()->getFilterModel()->filter(std::string(text));
}

}  // namespace

bool FriendsMessageView::init() {
    if (!DPopup::init() || !addLayout(this, "SN_ui/ccb/sn_haoyou/sn_haoyou_haoyousixin")) return false;
    closes(m_pCloseBtn, this);
    whenTapped(m_pSendBtn, this, &FriendsMessageView::callBackEnter);
    m_input = MyTextFieldTTF::addTo(m_pContainer, tr("FriendMsgCount"), 12);
    m_input->setMaxLength(kLongestMessage);
    m_input->setDelegate(this);
    return true;
}

void FriendsMessageView::closePopup() {
    // With a delegate the host must do the closing, so that its own note of the open popup is
    // reset too.
    if (m_delegate)
        m_delegate->FriendsNavigateTo(kFriendsNavNoPopup);
    else
        DPopup::closePopup();
}

void FriendsMessageView::editBoxReturn(eng::EditBox*) {
    m_input->setString(withoutBadWords(eng::cut(m_input->getString(), kLongestMessage)));
}

void FriendsMessageView::callBackEnter() {
    // Filtered here as well, so that what is sent does not depend on `editBoxReturn` having run
    // first.
    const std::string text = withoutBadWords(m_input->getString());
    // Catches both an empty text and one made of spaces alone.
    if (text.find_first_not_of(' ') == std::string::npos) return tip("MessageError");
    if (m_userId == 0) return;
    if (m_type == mail::kMailTypeGuild)
        return gameServer()->guildMsg(m_userId, text, {this, &FriendsMessageView::callBackSend});
    if (m_type != mail::kMailTypeFriend) return;
    // The waiting time binds friend mail alone, since guild mail has already returned above.
    if (const uint32_t wait = friendsDungeon()->getMsgCD()) return tip("FriendMessageCD%u", wait);
    gameServer()->friendSendMail(m_userId, text, {this, &FriendsMessageView::callBackSend});
}

void FriendsMessageView::callBackSend(const Json::Value&, const Json::Value& answer) {
    if (succeeded(answer) && isRunning()) closePopup();
}
