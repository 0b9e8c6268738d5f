#include "scenes/game/settings/CustomerService.h"

#include "managers/GamePosts.h"
#include "network/HttpClient.h"

bool CustomerService::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_shezhi/sn_shezhi_duihuan")) return false;
    whenTapped(m_pButtonSubmit, this, &CustomerService::callBackSubmit);
    m_input = addEditBox(
        m_pContainer, nullptr,
        {.placeholder = tr("ConvertCodeTips"), .placeholderColor = {255, 255, 255}, .maxLength = 50});
    return true;
}

void CustomerService::callBackSubmit() {
    if (m_input->getText().empty()) return tip("ConvertCodeError");
    gameServer()->exchangeCode(m_input->getText(), {this, &CustomerService::submitCallBack});
    m_input->setText("");
}

void CustomerService::submitCallBack(const Json::Value& request, const Json::Value& answer) {
    if (!succeeded(answer)) return;
    showDrops(request);
    postToGame("close setting");
}
