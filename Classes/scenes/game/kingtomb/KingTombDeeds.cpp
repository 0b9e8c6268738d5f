// What the buttons of the king's tomb do, up to the popups that they open.
#include "model/kingtomb/KingTombModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/kingtomb/KingTomb.h"
#include "scenes/game/kingtomb/KingTombGuildList.h"
#include "scenes/game/kingtomb/KingTombHistory.h"
#include "scenes/game/kingtomb/KingTombRank.h"
#include "scenes/game/kingtomb/KingTombRule.h"
#include "scenes/game/kingtomb/KingTombfight.h"

void KingTomb::bindButtons() {
    for (DButton* button : m_searchButtons) whenTapped(button, this, &KingTomb::searchBtnCallBack);
    whenTapped(m_pQiangButton, this, &KingTomb::fightBtnCallBack);
    whenTapped(m_pSpeedUpBtn, this, &KingTomb::speedUpBtnCallBack);
    whenTapped(m_pCompleteBtn, this, &KingTomb::getRewordBtnCallBack);
    whenTapped(m_pRuleBtn, this, &KingTomb::ruleBtnCallBack);
    whenTapped(m_pHistoryBtn, this, &KingTomb::historyBtnCallBack);
    whenTapped(m_pRankBtn, this, &KingTomb::rankBtnCallBack);
    // A tap ends the selected look of the chosen place's.
    for (MenuItem* mark : m_pD) whenTapped(mark, this, &KingTomb::showPlaceMark);
}

// --- searching ---

void KingTomb::searchBtnCallBack() {
    if (isSearching() || lacksPoints(tombs()->getFindYuan())) return;
    upDataViewIsNone();
    stopCountdown(m_pTimeBmTf);
    // The digging takes the place of the tomb that is given up.
    showIf(m_map, !chosenTomb());
    showIf(m_pAnimate, true);
    m_isWaiting = true;
    setDTouchEnabled(false);
    game()->setTouchEnable(false);
    tombs()->search(m_place);
    playSearch();
}

/// Without an animation a round lasts for a frame.
void KingTomb::playSearch() {
    playOnce(m_pAnimate, m_pAnimate->getArmature(), 0, [this] { animationComplete(); });
}

/// After the answer there is one more round.
void KingTomb::animationComplete() {
    if (!m_isWaiting) {
        animationOver();
        return updateView();
    }
    m_isWaiting = !tombs()->getStopAin() && tombs()->isSearching();
    playSearch();
}

void KingTomb::animationOver() {
    m_isWaiting = false;
    stopWaiting(m_pAnimate);
    m_pAnimate->stop();
    showIf(m_pAnimate, false);
    showIf(m_map, true);
    tombs()->setStopAin(false);
    setDTouchEnabled(true);
    game()->setTouchEnable(true);
}

/// The player is asked whether to try again.
void KingTomb::requestFailed() {
    if (isSearching()) game()->setTouchEnable(true);
}

// --- the tomb ---

void KingTomb::speedUpBtnCallBack() {
    if (!chosenTomb()) return;
    const uint32_t price = chosenTomb()->getSpeedUpYuan();
    if (!lacksPoints(price))
        DMessageBox::showMessageForMoney(tr("cost_tips4", price), {this, &KingTomb::onConfirm});
}

void KingTomb::onConfirm(MessageType answer, DMessageBox*) {
    if (answer != kMessageTypeCancel && isRunning()) tombs()->speedUp(m_place);
}

void KingTomb::getRewordBtnCallBack() {
    tombs()->getReword(m_place);
}

// --- fighting for it ---

void KingTomb::fightBtnCallBack() {
    tombs()->setDragonEnd(false);
    // Whatever led away from another fight may have left them.
    tombs()->removeSeleteUse();
    openFightPanel();
}

void KingTomb::openFightPanel() {
    auto fight = eng::create<KingTombfight>();
    fight->setDelegate(this);
    game()->openPopup(fight);
    fight->setData(m_place);
}

void KingTomb::openGuildListPanel(unsigned index) {
    auto members = eng::create<KingTombGuildList>();
    members->setDelegate(this);
    members->setIndex(index);
    game()->openPopup(members);
}

void KingTomb::hideCallBack() {
    for (auto& result : m_results) result->stop();
    hideAll(m_results);
    showIf(m_tapCatcher, false);
}

// --- popups ---

void KingTomb::ruleBtnCallBack() {
    game()->openPopup(eng::create<KingTombRule>());
}

void KingTomb::historyBtnCallBack() {
    if (m_delegate) m_delegate->openTopPopup(eng::create<KingTombHistory>());
}

void KingTomb::rankBtnCallBack() {
    if (m_delegate) m_delegate->openTopPopup(eng::create<KingTombRank>());
}
