/*
 * Shows a panel for the soul exchange with the player's points, the gain of each kind of draw and
 * the recommended warriors. It starts hidden, and entering the scene asks the server for the
 * activities; the messages that follow decide whether it shows and refill it. Warrior ids travel
 * as tags on the menu items, so that a tap can find the warrior to show in detail.
 */
#include "scenes/game/activity/ActivitySoulExchange.h"

#include "managers/DataManager.h"
#include "model/activity/ActivityModel.h"
#include "model/user/UserModel.h"
#include "model/warrior/WarriorModel.h"
#include "scenes/game/Game.h"

namespace {

// Asked for anew at each use, so no pointer to the record is kept between updates.
activity::SoulPointInfo* exchange() {
    return models()->getActivityModel()->getSoulPointInfo();
}

warrior::WarriorBaseInfo* kindOf(uint32_t warriorId) {
    return warriors()->getWarriorBaseByWID(warriorId);
}

}  // namespace

bool ActivitySoulExchange::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_huodong/SN_hunpoduihuan/sn_hunpodiuhuan_chouka"))
        return false;
    for (size_t kind = 0; kind < m_pBMFSouls.size(); ++kind)
        setLabel(m_pBMFSouls[kind], "+%d", exchange()->getSoulPointFromCardAtIndex(int(kind)));
    for (auto& head : m_pNode1Containers)
        whenTapped(head->getMenuItem(), this, &ActivitySoulExchange::heroCallBack);
    whenTapped(m_pBtnEnter, this, &ActivitySoulExchange::enterCallBack);
    m_details = addDetails(this);
    // Stays hidden until updateVisible has found the exchange open.
    setVisible(false);
    return true;
}

void ActivitySoulExchange::onEnter() {
    DLayer::onEnter();
    ActivityModel* activities = models()->getActivityModel();
    activities->syncFromServer();
    activities->observeOnScene(this, &ActivitySoulExchange::updateView, "activity_soul_exchange_refresh");
    activities->observeOnScene(this, &ActivitySoulExchange::updateVisible, "activity_refresh_cpp");
    player()->listenOnScene(this, &ActivitySoulExchange::updateView, "update useinfo");
}

void ActivitySoulExchange::updateVisible() {
    constexpr int kLevel = 2;
    // A player of level 1 does not see the panel even while the exchange is open.
    setVisible(exchange()->isOpen() && player()->getUserLv() >= kLevel);
}

void ActivitySoulExchange::updateView() {
    updateVisible();
    // A hidden panel keeps its old texts; they are written again by the next update that finds it
    // visible.
    if (!isVisible()) return;
    setLabel(m_pMyPoint, player()->getPoints());
    setLabel(m_pBMFPoint, exchange()->getSoulPoint());
    showRecommended(exchange()->getWarriorID());
    // The gain is cleared once the new total has been drawn, and the setter is left alone if there
    // is nothing to clear.
    if (exchange()->getSoulPointAdded() > 0) exchange()->setSoulPointAdded(0);
}

void ActivitySoulExchange::showRecommended(const std::vector<uint32_t>& warriorIds) {
    // One warrior selects node 0 and two select node 1. The signed cast makes an empty list give
    // -1 instead of a huge index.
    showOnly(m_pNodes, int64_t(warriorIds.size()) - 1);
    if (warriorIds.size() == 1) m_pNode0Container0->setWarriorInfo(kindOf(warriorIds[0]));
    if (warriorIds.size() != m_pNode1Containers.size()) return;
    for (size_t i = 0; i < warriorIds.size(); ++i) {
        m_pNode1Containers[i]->setWarriorInfo(kindOf(warriorIds[i]));
        // heroCallBack reads the warrior's id back from this tag.
        if (MenuItem* item = m_pNode1Containers[i]->getMenuItem()) item->setTag(int(warriorIds[i]));
    }
}

void ActivitySoulExchange::heroCallBack(Object* sender) {
    // The sign is checked before the cast, which would turn a negative tag into a large id.
    warrior::WarriorBaseInfo* kind = tagOf(sender) > 0 ? kindOf(uint32_t(tagOf(sender))) : nullptr;
    if (kind) showDetails(m_details, nullptr, warrior::WarriorCurInfo::create(kind));
}

void ActivitySoulExchange::enterCallBack() {
    game()->NavigateTo(navigation::kNavActivity, true,
                       eng::Integer::create(activity::ActivityTypeSoulExchange));
}
