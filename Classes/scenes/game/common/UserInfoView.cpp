/*
 * Keeps one player's bar that moves from screen to screen and shows name, level, currencies, power
 * and endurance. showIn takes it from its old parent, sets the full or simple form and adds it to
 * the new screen. While on a scene it listens to the player and the item model, and updateUserInfo
 * refreshes the form in use. Gains that are still to be revealed are registered as diffs and
 * subtracted from the numbers shown.
 */
#include "scenes/game/common/UserInfoView.h"

#include <algorithm>
#include <utility>

#include "core/Log.h"
#include "core/Shared.h"
#include "managers/DataManager.h"
#include "model/item/ItemModel.h"
#include "model/user/UserModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/user/UserDetail.h"

using namespace user_zelk;

namespace {

eng::StaticRef<UserInfoView> s_bar;
/// The bars stand at once when they are first shown, and glide from then on.
float s_glideSeconds = 0;

// A part of 30 out of 120 fills a quarter. Values outside the range are clamped to an empty or
// full bar, and a whole of 0 gives an empty one instead of a division by zero.
void showShare(DProgressBar* bar, int64_t part, int64_t whole, float seconds) {
    if (bar) bar->setPercent(whole > 0 ? std::clamp(float(part) / float(whole), 0.f, 1.f) : 0, seconds);
}

void playGain(Node* holder) {
    // Empties the holder first, so that a second gain does not lie over the one still playing.
    fill(holder, nullptr);
    lodge(holder, resources()->getUIAnimate("adding"));
}

}  // namespace

UserInfoView* UserInfoView::sharedUserInfoView() {
    return eng::obtain(s_bar, &UserInfoView::init);
}

void UserInfoView::purgeUserInfoView() {
    if (s_bar) s_bar->removeFromParent();
    s_bar = nullptr;
}

void UserInfoView::showIn(Node* screen, UserInfoDisplayType type, int zOrder) {
    UserInfoView* bar = sharedUserInfoView();
    // This has to come before setDisplayType and addChild, because removal resets the bar to the
    // full form and order 0. Without cleanup the bar keeps its timers and actions through the
    // move.
    bar->removeFromParentAndCleanup(false);
    bar->setDisplayType(type);
    screen->addChild(bar, zOrder);
}

bool UserInfoView::init() {
    if (!DLayer::init()) return false;
    m_user = player();
    m_fullRoot = addLayout(this, "SN_ui/ccb/sn_home/SN_Home_shang");
    m_simpleRoot = addLayout(this, "SN_ui/ccb/sn_common/sn_qianghua_top");
    showIf(m_simpleRoot, false);
    setPositionY(getPositionY() + heightShortfall() / 2);
    return true;
}

void UserInfoView::onEnter() {
    DLayer::onEnter();
    m_user->observeOnScene(this, &UserInfoView::updateUserInfo, "update useinfo");
    models()->getItemModel()->listenOnScene(this, &UserInfoView::addPow, "add pow");
    models()->getItemModel()->listenOnScene(this, &UserInfoView::addEndu, "add endu");
    timers()->scheduleOnScene(this, &UserInfoView::showTime, 1);
}

void UserInfoView::onExit() {
    DLayer::onExit();
    // A gain that was cut short would stand still on the next screen.
    lodge(m_pPowerNode, nullptr);
    lodge(m_pEnduranceNode, nullptr);
}

void UserInfoView::removeFromParentAndCleanup(bool cleanup) {
    // The parent may drop its reference during the removal, and the bar is still needed for the
    // two resets after it.
    Ref<UserInfoView> hold(this);
    DLayer::removeFromParentAndCleanup(cleanup);
    setDisplayType(kUserInfoFull);
    setZOrder(0);
}

void UserInfoView::setDisplayType(UserInfoDisplayType type) {
    if (type == m_eDisplayType) return;
    if (type != kUserInfoFull && type != kUserInfoSimple)
        return eng::log("error UserInfoDisplayType,%d ", int(type));
    // The type serves as the index into this list, so the order of the two roots must follow the
    // enum's values.
    showOnly({m_fullRoot, m_simpleRoot}, type);
    m_eDisplayType = type;
    updateUserInfo();
}

// --- the numbers ---

void UserInfoView::addDiff(UserInfoDiff* diff) {
    // The amounts stay held back until removeDiff gets the same object: with 500 coins and a diff
    // of 200 the bar shows 300.
    if (!diff) return;
    m_diffs.add(diff);
    updateUserInfo();
}

void UserInfoView::removeDiff(UserInfoDiff* diff) {
    if (!diff) return;
    m_diffs.remove(diff);
    updateUserInfo();
}

// Points, coins and power never fall below 0: 100 coins with 150 held back show as 0, not -50.
// Experience is not limited here, as showShare clamps its bar.
UserInfoView::Amounts UserInfoView::diffValue() const {
    Amounts shown{m_user->getUserExp(), m_user->getPoints(), int64_t(m_user->getCoins()), m_user->getPower()};
    for (const UserInfoDiff* diff : m_diffs.each<UserInfoDiff>()) {
        shown.exp -= diff->iUserExp;
        shown.points -= diff->iPoints;
        shown.coins -= diff->iCoins;
        shown.power -= diff->iPower;
    }
    // The player may have spent what is still held back.
    for (int64_t* amount : {&shown.points, &shown.coins, &shown.power})
        *amount = std::max<int64_t>(*amount, 0);
    return shown;
}

void UserInfoView::updateUserInfo() {
    // Before the player has a level, or while he is locked, the bar keeps what it last showed.
    if (m_user->getUserLv() == 0 || m_user->getLocked()) return;
    if (!models()->getUserModel()->getUserBaseByLv(m_user->getUserLv()))
        eng::assertion("用户配置表没有对应等级");
    if (m_eDisplayType == kUserInfoFull)
        updateFullInfo();
    else
        updateSimpleInfo();
}

void UserInfoView::updateFullInfo() {
    const Amounts shown = diffValue();
    setLabel(m_name, m_user->getUserName());
    setLabel(m_level, m_user->getUserLv());
    setLabel(m_vipLevel, m_user->getVipLevel());
    setLabel(m_power, "%d/%d", int(shown.power), m_user->getMaxPower());
    setLabel(m_pBMFEndu, "%d/%d", m_user->getEndurance(), m_user->getMaxEndu());
    setLabel(m_points, shown.points);
    setLabel(m_coins, shown.coins);
    showTime();

    // The first call gets 0 and leaves 0.3 for later ones. The value belongs to the file, not the
    // bar, so a bar made after a purge glides from the start.
    const float seconds = std::exchange(s_glideSeconds, 0.3f);
    if (const UserBase* level = models()->getUserModel()->getUserBaseByLv(m_user->getUserLv()))
        showShare(m_expLine, shown.exp - level->getTotalExp(), level->getMaxExp(), seconds);
    showShare(m_pPBPower, shown.power, m_user->getMaxPower(), seconds);
    showShare(m_pPBEndu, m_user->getEndurance(), m_user->getMaxEndu(), seconds);
}

// Called by the timer from onEnter and also by updateFullInfo, so the clock is right as soon as
// the full form appears.
void UserInfoView::showTime(float) {
    setLabel(m_pBMFTime, TimeUtil::formatTime(serverTime(), "%H:%M"));
}

void UserInfoView::updateSimpleInfo() {
    const Amounts shown = diffValue();
    setLabel(m_simpleName, m_user->getUserName());
    setLabel(m_simpleCoins, shown.coins);
    setLabel(m_simplePoints, shown.points);
}

void UserInfoView::addPow() {
    playGain(m_pPowerNode);
}

void UserInfoView::addEndu() {
    playGain(m_pEnduranceNode);
}

// --- taps ---

void UserInfoView::userDetailsCallBack() {
    UserDetail* detail = eng::create<UserDetail>();
    if (detail) detail->setDelegate(this);
    game()->openPopup(detail);
}

void UserInfoView::menuCallBack(Object* sender) {
    // The tag of the tapped item is itself the NavigationType, so the tags in the layout must
    // match that enum.
    const int feature = tagOf(sender);
    if (feature == kNoTag) return eng::log("error nav");
    game()->NavigateTo(navigation::NavigationType(feature));
}
