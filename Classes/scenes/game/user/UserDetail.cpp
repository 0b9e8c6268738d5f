/*
 * Fills the player's popup and keeps it current while it is on the scene. Timers started in
 * onEnter refresh the numbers each second and the privileges each minute, and a notice from the
 * user model refreshes the privileges as well. The list draws from m_privileges, so a change to
 * that array has to be followed by a reload.
 */
#include "scenes/game/user/UserDetail.h"

#include "managers/DataManager.h"
#include "model/ConfigModel.h"
#include "model/item/ItemModel.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "scenes/game/inventory/ChangeName.h"

using user_zelk::Privilege;

bool UserDetail::init() {
    if (!DPopup::init() || !addLayout(this, "SN_ui/ccb/sn_wanjiaxinxi/wanjiaxinxi")) return false;
    closes(m_pCloseButton, this);
    whenTapped(m_pButtonRename, this, &UserDetail::callBackRename);
    whenTapped(m_pButtonVip, this, &UserDetail::callBackVip);
    m_privilegeList = addList<UserDetailPrivilegeCell>(
        m_pNodePrivileges, {640, 70}, [this] { return m_privileges.count(); },
        [this](UserDetailPrivilegeCell* cell, unsigned i) { cell->setData(m_privileges.at<Privilege>(i)); });
    m_details = addDetails(this);
    // The request goes out only while the model has no synced privileges; "get privileges" then
    // leads to updatePrivileges.
    if (!models()->getUserModel()->getPrivilegesSynced()) gameServer()->userPrivileges();
    return true;
}

void UserDetail::onEnter() {
    DPopup::onEnter();
    updateInfo();
    timers()->scheduleOnScene(this, &UserDetail::countDownUpdate, 1);
    models()->getUserModel()->observeOnScene(this, &UserDetail::updatePrivileges, "get privileges");
    // The cells show days, hours and minutes but no seconds, so once a minute is enough.
    timers()->scheduleOnScene(this, &UserDetail::privilegeUpdate, 60);
}

void UserDetail::onBackKey() {
    // The back key first closes a detail that is open on top, such as the rename view. The popup
    // itself goes only when there was none to close.
    if (!m_details->close()) DPopup::onBackKey();
}

void UserDetail::updateInfo() {
    user_zelk::UserInfo* user = player();
    // These come first: they add the point that is due in this second.
    setLabel(m_pLabelPowerRecover, TimeUtil::getSeconds2String(user->getPowerRecTime(true)));
    setLabel(m_pLabelEnduRecover, TimeUtil::getSeconds2String(user->getEnduRecTime(true)));
    setLabel(m_pLabelPowerFull, TimeUtil::getSeconds2String(user->getPowerFullTime()));
    setLabel(m_pLabelEnduFull, TimeUtil::getSeconds2String(user->getEnduFullTime()));
    setLabel(m_pLabelUserName, user->getUserName());
    setLabel(m_pLabelLevel, user->getUserLv());
    setLabel(m_pLabelVip, user->getVipLevel());
    setLabel(m_pLabelPoints, user->getPoints());
    setLabel(m_pLabelCoins, user->getCoins());
    setLabel(m_pLabelPower, user->getPower());
    setLabel(m_pLabelEndu, user->getEndurance());
}

void UserDetail::updatePrivileges() {
    // Emptied before the refill, so that privileges from the last one do not stay in the list.
    m_privileges.clear();
    models()->getUserModel()->getPrivileges(&m_privileges);
    m_privilegeList->reloadData();
}

void UserDetail::callBackRename() {
    const uint32_t card = configUnsigned("ITEM_CHANGE_NAME");
    // With a card in hand the rename view opens over this popup. Without one the popup closes and
    // the game is told which item is lacking; the ID is in a local, so it outlasts the popup.
    if (itemsHeld(card) > 0) return m_details->show(eng::create<ChangeName>());
    closePopup();
    postToGame("not enough items", eng::Integer::create(card));
}

void UserDetail::callBackVip() {
    // Navigation may take this popup off the scene, yet closePopup is still called on it
    // afterwards.
    Ref<UserDetail> hold(this);
    game()->NavigateTo(navigation::kNavVip);
    closePopup();
}

void UserDetailPrivilegeCell::setData(Privilege* privilege) {
    m_privilege = privilege;
    setLabel(m_pContents, privilege->getContent());
    setLabel(m_pEndTs, TimeUtil::getSeconds2String(secondsUntil(privilege->getEndTs()), "%D:%H:%M", "    "));
}
