/*
 * Runs the tower screen: it turns the state of the run into a page, and opens popups over that
 * page. Updates of the tower model arrive in NotificationUpdate, which asks pageOfRun for the page
 * and passes it to NavigateTo. Pages and popups come back through the same NavigateTo and
 * ClosePopup as delegate calls. m_page and m_popup record what is on show, so a repeated target
 * changes nothing.
 */
#include "scenes/game/tower/Tower.h"

#include <utility>

#include "model/otherformation/FormationInfo.h"
#include "model/tower/TowerModel.h"
#include "network/HttpClient.h"
#include "scenes/game/friend/FriendFormation.h"
#include "scenes/game/tower/TowerChooseBuff.h"
#include "scenes/game/tower/TowerContinue.h"
#include "scenes/game/tower/TowerDifficulty.h"
#include "scenes/game/tower/TowerFailed.h"
#include "scenes/game/tower/TowerHome.h"
#include "scenes/game/tower/TowerInteral.h"
#include "scenes/game/tower/TowerRank.h"
#include "scenes/game/tower/TowerReward.h"

using namespace tower;

namespace {

TowerPage* createPage(NavigationType target) {
    switch (target) {
        case kNavHome:
            return eng::create<TowerHome>();
        case kNavDifficulty:
            return eng::create<TowerDifficulty>();
        case kNavBuff:
            return eng::create<TowerChooseBuff>();
        case kNavRevive:
            return eng::create<TowerContinue>();
        case kNavRank:
            return eng::create<TowerRank>();
        case kNavFloorReward:
            return eng::create<TowerReward>();
        case kNavFailure:
            return eng::create<TowerFailed>();
        case kNavShop:
            return eng::create<TowerInteral>();
        default:
            return nullptr;
    }
}

NavigationType pageOfRun() {
    // A climbing run goes to the choice of a bonus before the next floor, for as long as the model
    // says that one is due. A state without a case of its own leads home.
    switch (towerModel()->getTowerInfo()->status) {
        case RunStatus::Climbing:
            return towerModel()->IsNeedChooseBuf() ? kNavBuff : kNavDifficulty;
        case RunStatus::Fallen:
            return kNavRevive;
        default:
            return kNavHome;
    }
}

}  // namespace

bool Tower::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_huodong/SN_tianshoufuge/sn_tsfg_main"))
        return false;
    // Not added to the tree yet: NavigateTo attaches it with the first popup.
    m_popupLayer = Node::create();
    // It may end while a battle has taken the screen off the scene.
    gameCenter()->addObserver(this, &Tower::theRoundEnd, "the round ended");
    return true;
}

void Tower::onEnter() {
    DLayer::onEnter();
    if (!towerModel()->isSynced) gameServer()->towerGet();
    towerModel()->observeOnScene(this, &Tower::NotificationUpdate, "update tower info");
}

/// The next visit finds its page by the state of the run.
void Tower::onExit() {
    DLayer::onExit();
    // The popup has to go first: if the page is already home, NavigateTo returns at once and would
    // leave the popup standing.
    ClosePopup();
    NavigateTo(kNavHome);
}

// --- pages and popups ---

void Tower::NavigateTo(NavigationType target) {
    constexpr uint8_t kDimming = 215;
    // An update that finds the same page therefore leaves it, and a popup over it, untouched.
    if (target == m_popup || target == m_page) return;
    emptyPopupLayer();
    // This rests on the order of NavigationType: values up to kNavRevive are pages, later ones are
    // popups.
    const bool isPage = target <= kNavRevive;
    m_popup = isPage ? kNavNone : target;
    if (isPage) m_page = target;

    TowerPage* page = createPage(target);
    // Set before the page is added, so that it can already reach the tower when it enters.
    if (page) page->SetDelegate(this);
    if (isPage) return fill(m_pNode, page);
    // Emptying the layer took the old shade with it, so each popup brings a new one, added first
    // to lie beneath the page.
    addShade(m_popupLayer, kDimming);
    m_popupLayer->addChild(page);
    addChild(m_popupLayer);
}

void Tower::ClosePopup() {
    if (m_popup == kNavNone) return;
    // m_popup is reset before anything else, so that the calls below already see the popup as
    // closed.
    const NavigationType closed = std::exchange(m_popup, kNavNone);
    if (closed == kNavFailure) gameServer()->towerGet();
    emptyPopupLayer();
    // A sweep may have ended behind it.
    if (closed == kNavShop) NavigateTo(pageOfRun());
}

void Tower::emptyPopupLayer() {
    m_popupLayer->removeAllChildren();
    m_popupLayer->removeFromParent();
}

void Tower::showOtherFormation(otherFormation::FormationInfo* formation) {
    auto view = eng::create<FriendFormation>();
    view->setInfo(formation->getID(), formation->getIsRobot(), formation);
    // It hangs on the tower itself and not on the popup layer, so closing the ranking's popup
    // would not remove it.
    addChild(view);
}

// --- the state of the run ---

void Tower::NotificationUpdate() {
    // The extra second puts the timer past the change of day: 30 seconds before it, the wait is
    // 31.
    timers()->scheduleOnceOnScene(this, &Tower::forceUpdate,
                                  float(secondsUntil(TimeUtil::getStartTimeOfTomorrow(serverTime())) + 1));
    setLabel(m_pInteral, towerModel()->getTowerInfo()->points);
    if (m_popup != kNavShop) NavigateTo(pageOfRun());
}

/// A new day has begun.
void Tower::forceUpdate(float) {
    towerModel()->dailyReset();
    gameServer()->towerGet();
}

void Tower::theRoundEnd(Object* text) {
    // The text is optional; without one the player is still taken home and the tower fetched anew.
    if (auto message = eng::as<eng::String>(text)) tipText(message->get());
    NavigateTo(kNavHome);
    gameServer()->towerGet();
}
