/*
 * Takes a text from the player, filters it and hands it to the delegate, which does the sending
 * and the closing. The field is tidied when editing ends, and the text is checked again on enter.
 */
#include "scenes/game/guild/GuildMessageView.h"

#include "managers/DataManager.h"
#include "model/FilterModel.h"

namespace {

constexpr int kLongestMessage = 90;  // bytes

std::string withoutBadWords(std::string_view text) {
    return models()->getFilterModel()->filter(std::string(text));
}

}  // namespace

bool GuildMessageView::init() {
    if (!DPopup::init() || !addLayout(this, "ui/ccb/guild/guildNotice")) return false;
    m_input = MyTextFieldTTF::addTo(m_pContainer, tr("FriendMsgCount"), 12);
    m_input->setFontColor({0, 0, 0});
    m_input->setMaxLength(kLongestMessage);
    m_input->setDelegate(this);
    whenTapped(m_enter, this, &GuildMessageView::callBackEnter);
    whenTapped(m_cancel, this, &GuildMessageView::callBackClose);
    whenTapped(m_close, this, &GuildMessageView::callBackClose);
    showIf(m_announcement, false);
    return true;
}

void GuildMessageView::editBoxReturn(eng::EditBox* box) {
    // Cutting comes first, so the filter works only on the part that is kept.
    box->setText(withoutBadWords(eng::cut(box->getText(), kLongestMessage)));
}

void GuildMessageView::callBackEnter() {
    // Filtering here as well means that what is sent does not depend on editBoxReturn having run.
    const std::string text = withoutBadWords(m_input->getString());
    // An empty text and one of spaces alone are both refused, while " hi" passes with its space.
    if (text.find_first_not_of(' ') == std::string::npos) return tip("MessageError");
    if (m_delegate) m_delegate->willSendMessage(text);
}

void GuildMessageView::callBackClose() {
    if (m_delegate) m_delegate->willCloseMessage();
}
