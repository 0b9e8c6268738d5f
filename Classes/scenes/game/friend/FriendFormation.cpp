/*
 * Gets another player's line-up record, requests it where needed and shows it once it is fresh.
 * setInfo and setRank choose the record, follow observes it while the view is on the scene, and
 * each notice leads to updateFormation, which creates the page at the first fresh data. A refused
 * request closes the view.
 */
#include "scenes/game/friend/FriendFormation.h"

#include "managers/DataManager.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"

bool FriendFormation::init() {
    if (!DLayer::init()) return false;
    addChild(m_content);
    return true;
}

void FriendFormation::onEnter() {
    DLayer::onEnter();
    if (!m_formation) return;
    // It may have grown old while another scene was shown.
    if (m_page) request();
    follow();
}

void FriendFormation::setInfo(uint32_t userId, bool haveInfo, otherFormation::FormationInfo* info) {
    if (!haveInfo) return open(models()->getOtherFormationModel()->getForamtionInfoByUid(userId), false);
    m_formation = info;
    // Before the view is on the scene, observing is left to onEnter. A record handed over this way
    // is not requested here.
    if (info && isRunning()) follow();
}

void FriendFormation::setRank(uint32_t rank) {
    open(models()->getOtherFormationModel()->getForamtionInfoByRank(rank), true);
}

void FriendFormation::open(otherFormation::FormationInfo* formation, bool byRank) {
    m_formation = formation;
    m_isByRank = byRank;
    request();
    if (isRunning()) follow();
}

void FriendFormation::request() {
    const AnswerCallback answer{this, &FriendFormation::onAnswer};
    if (!m_isByRank) return models()->getOtherFormationModel()->fetch(*m_formation, answer);
    // The answer has the battle array too.
    if (m_formation->isToBeFetched()) gameServer()->getGlobalFormation(m_formation->getID(), answer);
}

void FriendFormation::onAnswer(const Json::Value&, const Json::Value& answer) {
    if (!succeeded(answer)) close();
}

void FriendFormation::follow() {
    m_formation->observeOnScene(this, &FriendFormation::updateFormation, "update otherformation");
}

void FriendFormation::updateFormation() {
    if (isReady()) showFormationView();
}

void FriendFormation::showFormationView() {
    if (!m_page) {
        m_page = FriendFormationView::create(true);
        m_page->setDelegate(this);
    }
    m_page->showOtherAndRobotFormation(m_formation);
    // A new page draws itself on entering the scene, so it needs its record before addChild. One
    // that already has a parent must be told to redraw.
    m_page->getParent() ? m_page->updateFormation() : m_content->addChild(m_page);
}

void FriendFormation::close() {
    if (!m_delegate) game()->setNavigatorVisable(true);
    removeFromParent();
}
