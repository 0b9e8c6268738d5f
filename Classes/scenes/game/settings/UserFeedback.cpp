/*
 * Sends what the player has written to the game server, and empties the field after a success or
 * when the page leaves the screen.
 */
#include "scenes/game/settings/UserFeedback.h"

#include "model/platform/PlatformModel.h"
#include "network/HttpClient.h"

bool UserFeedback::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_shezhi/sn_shezhi_kefu")) return false;
    whenTapped(m_pSend, this, &UserFeedback::sendCallBack);
    whenTapped(m_pReset, this, &UserFeedback::resetCallBack);
    m_input = MyTextFieldTTF::addTo(m_pContainer, tr("write"), 11);
    showIf(m_pNodeService, !platformModel()->getConfig().getIsHideService());
    return true;
}

void UserFeedback::onExit() {
    DLayer::onExit();
    reset();
}

void UserFeedback::sendCallBack() {
    constexpr size_t kFewestCharacters = 10;
    // Ten characters are enough; with nine the player gets a tip and the keyboard again.
    if (eng::characterCount(m_input->getString()) >= kFewestCharacters)
        return gameServer()->addFeedBack(m_input->getString(), {this, &UserFeedback::onSent});
    tip("shortWrite");
    inputCallBack();
}

void UserFeedback::onSent(const Json::Value&, const Json::Value& answer) {
    // After a failure the text stays and can be sent again. Off the screen there is nothing left
    // to do, as onExit has emptied the field.
    if (!succeeded(answer) || !isRunning()) return;
    tip("send");
    reset();
}
