// The popup layers, and the popups that the scene opens itself.
#include "managers/DataManager.h"
#include "managers/PlatformManager.h"
#include "model/announce/AnnounceModel.h"
#include "model/equip/EquipModel.h"
#include "model/loginreward/LoginRewardModel.h"
#include "model/tutorial/TutorialModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "scenes/game/account/LowBalance.h"
#include "scenes/game/announce/GonggaolanView.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/home/Welcome.h"
#include "scenes/game/settings/Setting.h"

DPopup* Game::openPopup(DPopup* popup) {
    m_popups->openPopup(popup);
    return popup;
}

DPopup* Game::openActivityPopup(DPopup* popup) {
    m_activityPopups->openPopup(popup);
    return popup;
}

void Game::closePopup() {
    // The popup gets the back key instead of being closed from here, so its own handling of that
    // key decides what happens.
    if (DPopup* popup = m_popups->getPopingUp()) popup->onBackKey();
}

void Game::setPopupVisible(bool visible) {
    if (visible != m_popups->isVisible()) m_popups->setVisible(visible);
}

// The first open popup wins, with activity popups asked first and the lower layer last. Null means
// that none of the three layers has one, which openAnewLater waits for before it rebuilds a
// screen.
DPopup* Game::getTopPopup() const {
    for (const DPopupLayer* layer : {m_activityPopups.get(), m_popups.get(), m_lowerPopups.get()})
        if (DPopup* popup = layer->getPopingUp()) return popup;
    return nullptr;
}

void Game::showSetting() {
    openPopup(Setting::create(this));
}

// --- on coming home ---

void Game::checkWelcome() {
    LoginRewardModel* greetings = models()->getLoginRewardModel();
    // Returning here leaves the flag unset, so a later call tries again, for instance once the
    // tutorial is complete.
    if (greetings->isSynced || !models()->getTutorialModel()->isAllStepComplete() ||
        !greetings->getWelcomeOpen())
        return;
    // Set before the delay, so that another call in the meantime does not schedule a second
    // welcome. It also stops checkLoginReward from asking the server until greetAnew clears it.
    greetings->isSynced = true;
    callAfter(this, 1, &Game::openWelcome);
}

void Game::openWelcome() {
    openActivityPopup(eng::create<Welcome>());
}

void Game::showAnnounce() {
    AnnounceModel* announcements = models()->getAnnounceModel();
    // With an empty list the flag stays unset, and checkAnnounce tries again on its next call.
    if (announcements->getAnnounceNewList()->empty()) return;
    announcements->setBulletinShown(true);
    openActivityPopup(eng::create<GonggaolanView>());
}

void Game::checkAnnounce() {
    if (!isTutorialRunning() && !models()->getAnnounceModel()->isBulletinShown()) showAnnounce();
}

void Game::checkLoginReward() {
    if (!isTutorialRunning() && !models()->getLoginRewardModel()->isSynced)
        gameServer()->getLoginRewardInfo();
}

void Game::checkEquipAmount() {
    if (!isTutorialRunning()) equips()->checkEquipAountLimit();
}

void Game::showEquipAmountTip(Object*) {
    auto box = DMessageBox::create(tr("EquipNumberLimit"), {this, &Game::confirmEquipAmountTip}, true);
    if (!box) return;
    // The message box goes inside a plain popup, which the activity layer opens and
    // confirmEquipAmountTip later closes.
    DPopup* popup = eng::create<DPopup>();
    popup->addChild(box);
    openActivityPopup(popup);
}

void Game::confirmEquipAmountTip(MessageType answer, DMessageBox*) {
    // Fetched before the navigation, after which another popup may be on top. The Ref keeps this
    // one alive until it is closed, even if the change of screen removes it.
    const Ref<DPopup> popup(m_activityPopups->getPopingUp());
    if (answer == kMessageTypeOk) NavigateTo(navigation::kNavEquipBurn);
    // Smelting may be locked, and then nothing else would close it.
    if (popup) popup->closePopup();
}

// --- for features ---

namespace {

DPopup* worded(LowBalance* popup, bool forVip) {
    if (popup && forVip) popup->setVipNotEnough();
    return popup;
}

}  // namespace

void Game::showLowBalance(bool forVip) {
    openPopup(worded(eng::create<LowBalance>(), forVip));
}

void Game::showLowBalanceFirst(bool forVip) {
    openPopup(worded(eng::create<LowBalanceFirst>(), forVip));
}

void Game::showLowBalance(const std::string& tips) {
    LowBalance* popup = eng::create<LowBalance>();
    if (popup) popup->setTips(tips);
    openPopup(popup);
}

void Game::callBackUnenough(MessageType answer, DMessageBox*) {
    if (answer == kMessageTypeCancel) return;
    // Fetched and held before the screen changes, as in confirmEquipAmountTip.
    const Ref<DPopup> popup(m_popups->getPopingUp());
    NavigateTo(navigation::kNavMall);
    if (popup) popup->closePopup();
}

void Game::chapterAfterDialog(Object* chapter) {
    auto number = eng::as<eng::Integer>(chapter);
    // Anything but an Integer is passed over, and so is a later chapter: 1 brings up the account
    // binding, 2 does nothing.
    if (number && number->get() == 1) publisher()->showBindAccount();
}
