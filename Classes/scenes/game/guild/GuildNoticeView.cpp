/*
 * Lets the player edit the guild's announcement and sends it to the server. The field starts with
 * the present text, the player's position decides on entry whether it may be sent, and the popup
 * closes once the server has accepted it.
 */
#include "scenes/game/guild/GuildNoticeView.h"

#include "model/guild/GuildModel.h"
#include "network/HttpClient.h"

namespace {

constexpr int kLongestText = 60;  // bytes

}  // namespace

bool GuildNoticeView::init() {
    if (!DPopup::init() || !addLayout(this, "SN_ui/ccb/sn_banghui/sn_banghui_xuanyan")) return false;
    m_input = MyTextFieldTTF::addTo(m_pContainer, "", 12);
    m_input->setMaxLength(kLongestText);
    m_input->setDelegate(this);
    m_input->setString(guilds()->getGuildInfo()->getAnnouncement());
    whenTapped(m_enter, this, &GuildNoticeView::callBackEnter);
    closes(m_cancel, this);
    closes(m_close, this);
    return true;
}

void GuildNoticeView::onEnter() {
    DPopup::onEnter();
    // The comparison relies on positions growing with rank: a plain member finds the button
    // disabled, an assistant or the president finds it enabled.
    enableIf(m_enter, guilds()->getSelfInfo()->getPosition() >= guild::GuildPositionAssistant);
}

void GuildNoticeView::editBoxReturn(eng::EditBox* box) {
    // The limit counts bytes, so 60 leaves room for 20 characters of three bytes each in UTF-8.
    box->setText(std::string(eng::cut(box->getText(), kLongestText)));
}

void GuildNoticeView::callBackEnter() {
    if (m_input->getString().empty()) return tip("GuildAnnouncementError");
    gameServer()->guildUpdate(m_input->getString(), {this, &GuildNoticeView::sendCallBack});
}

void GuildNoticeView::sendCallBack(const Json::Value&, const Json::Value& answer) {
    if (succeeded(answer) && isRunning()) closePopup();
}
