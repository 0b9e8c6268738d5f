#include "managers/PlatformManager.h"

#include "core/Format.h"
#include "core/Log.h"
#include "core/Shared.h"
#include "files/Settings.h"
#include "java/Plugin.h"
#include "managers/DataManager.h"
#include "model/PlatformModel.h"
#include "network/HttpRequest.h"
#include "utils/Json.h"
#include "utils/Secret.h"
#include "utils/SystemUtil.h"

using namespace eng;

namespace {

enum LoginType { kLoginOther, kLoginGuest, kLoginFacebook, kLoginGoogle };

StaticRef<PlatformManager> s_platformManager;

PlatformModel* model() {
    return models()->getPlatformModel();
}

AccountPlugin* accountPlugin() {
    return Plugin::load<AccountPlugin>(model()->getConfig().getUser());
}

std::string savedPassword() {
    return revealText(Settings::shared().getText("KEY_PASSWORD"));
}

}  // namespace

PlatformManager* PlatformManager::sharedPlatformManager() {
    return obtain(s_platformManager, &PlatformManager::init);
}

void PlatformManager::purgePlatformManager() {
    s_platformManager = nullptr;
}

bool PlatformManager::init() {
    log("User Plugin:%s", model()->getConfig().getUser().c_str());
    if (auto account = accountPlugin()) {
        account->setDeveloperInfo(model()->getParameter());
        m_hasAccountPlugin = true;
    }
    if (auto payment = Plugin::load<PaymentPlugin>(model()->getConfig().getIAP()))
        payment->setDeveloperInfo(model()->getParameter());
    return true;
}

bool PlatformManager::isGuess() const {
    return model()->getConfig().getUser() == "UserTaiwan" &&
           Settings::shared().getInt("KEY_LOGIN_TYPE") == kLoginGuest;
}

std::string PlatformManager::getDefaultLoginParam() {
    std::string platId = Settings::shared().getText("KEY_USER_PLATID");
    bool isOwn = isGuess() || !m_hasAccountPlugin;
    setUserId(isOwn && !platId.empty() ? platId : Settings::shared().getText("KEY_USER_NAME"));
    return format("u=%s&p=%s&c=%s&et=%s", m_userId, savedPassword(), SystemUtil::getUDID(),
                  urlEncode(SystemUtil::getDeviceInfo()));
}

std::string PlatformManager::getLoginParam() {
    auto account = accountPlugin();
    if (!account) return getDefaultLoginParam();
    std::string platId = Settings::shared().getText("KEY_USER_PLATID");
    if (isGuess() && !platId.empty()) setUserId(platId);
    std::string token = revealText(Settings::shared().getText(format("%s_%s", "KEY_TOKKEN", m_userId)));
    return format("u=%s&p=%s&c=%s&et=%s&t=%s&%s", m_userId, savedPassword(), SystemUtil::getUDID(),
                  urlEncode(SystemUtil::getDeviceInfo()), account->getSessionId(), token);
}

void PlatformManager::saveAccountInfo(const Json::Value& data) {
    if (JsonView type = JsonView(data)["account_type"]; type.exists()) {
        int kind = type == "facebook" ? kLoginFacebook
                   : type == "google" ? kLoginGoogle
                   : type == "guess"  ? kLoginGuest
                                      : kLoginOther;
        Settings::shared().setInt("KEY_LOGIN_TYPE", kind);
        log("logined user--saved AccountInfo  %s, %d", type.text().c_str(), kind);
    }
    Settings::shared().flush();
}
