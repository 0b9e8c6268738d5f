/*
 * Shows the next online gift with its wait, and fetches it when the player confirms.
 * refreshOnlineAward switches between waiting and ready, and the countdown it starts calls it
 * again at the end. A successful answer shows the drops and closes the popup.
 */
#include "scenes/game/home/OnlineAward.h"

#include "managers/DataManager.h"
#include "managers/GamePosts.h"
#include "model/activity/ActivityModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"

namespace {

std::string withUnits(uint32_t seconds) {
    return TimeUtil::getSeconds2String(seconds, "%H:%M:%S", ":", "%02d", true);
}

}  // namespace

bool OnlineAward::init() {
    if (!DPopup::init(kAnimated) || !addLayout(this, "SN_ui/ccb/sn_zaixianlibao/sn_zaixianlibao"))
        return false;
    closes(m_pCloseButton, this);
    whenTapped(m_pConfirmButton, this, &OnlineAward::confirmCallBack);
    showRewards();
    refreshOnlineAward();
    return true;
}

void OnlineAward::onEnter() {
    DPopup::onEnter();
    gameCenter()->listenOnScene(this, &OnlineAward::openAnew, "fetched anew");
}

/// The gifts have started anew, and boxes that the next one leaves empty look as their layout draws them.
void OnlineAward::openAnew() {
    // Closing may give up the last reference to this popup, so one is held until the method is
    // done.
    Ref<OnlineAward> hold(this);
    closePopup();
    game()->openPopup(eng::create<OnlineAward>());
}

void OnlineAward::showRewards() {
    const activity::OnlineAwardInfo* award = models()->getActivityModel()->getNextOnlineAward();
    if (!award) return;
    // Boxes without a drop are not touched: with two drops the third and fourth stay as drawn.
    for (size_t i = 0; i < m_pAwards.size(); ++i)
        if (auto reward = award->getDropList()->at<drop::Drop>(i)) m_pAwards[i]->updateView(reward);
}

void OnlineAward::refreshOnlineAward() {
    const uint32_t wait = models()->getActivityModel()->getOnlineAwardCountdown();
    // The button, m_pTimeUp and m_pTime all follow from the same wait, so they cannot contradict
    // each other.
    enableIf(m_pConfirmButton, wait == 0);
    showIf(m_pTimeUp, wait == 0);
    showIf(m_pTime, wait > 0);
    if (wait > 0)
        showCountdown(
            m_pTime, serverTime() + wait, [this] { refreshOnlineAward(); }, withUnits);
}

void OnlineAward::confirmCallBack() {
    gameServer()->getOnlineAward({this, &OnlineAward::onOnlineAward});
}

void OnlineAward::onOnlineAward(const Json::Value& request, const Json::Value& answer) {
    // After a failure the popup stays open, and the player can confirm again.
    if (!succeeded(answer)) return;
    showDrops(request);
    closePopup();
}
