/*
 * Sends the typed gift code and, if it is accepted, shows the rewards before it calls the host's
 * callback. An empty field only brings up a tip.
 */
#include "scenes/game/settings/GiftCodeField.h"

#include "managers/GamePosts.h"
#include "network/HttpClient.h"

GiftCodeField* GiftCodeField::addTo(Node* host, eng::Color3 color, std::function<void()> onRewarded) {
    auto field = eng::make<GiftCodeField>();
    field->m_input = addEditBox(
        host, nullptr,
        {.color = color, .placeholder = tr("ConvertCodeTips"), .placeholderColor = color, .maxLength = 50});
    field->m_onRewarded = std::move(onRewarded);
    return field;
}

void GiftCodeField::submit() {
    if (m_input->getText().empty()) return tip("ConvertCodeError");
    gameServer()->exchangeCode(m_input->getText(), {this, &GiftCodeField::onAnswer});
    // Cleared on sending, not on the answer, so a refused code has to be typed again.
    m_input->setText("");
}

void GiftCodeField::onAnswer(const Json::Value& request, const Json::Value& answer) {
    if (!succeeded(answer)) return;
    showDrops(request);
    if (m_onRewarded) m_onRewarded();
}
