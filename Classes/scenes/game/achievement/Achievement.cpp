/*
 * Shows achievements in one list per category, with a badge on each tab, and the next reward for
 * the total score. Data arrives by notification: fetch asks the server, then updateView refreshes
 * badges and the current list, and updateAward the score and its reward. Tabs, lists, buttons and
 * task arrays share one index, which categoryOf turns into a category.
 */
#include "scenes/game/achievement/Achievement.h"

#include <algorithm>

#include "model/achievement/AchievementModel.h"
#include "model/item/ItemInfo.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"

using achievement::TaskCategory, achievement::TaskInfo;

namespace {

TaskCategory categoryOf(int tab) {
    // Tab 0 is the first category itself, and tab 2 lies two values above it.
    return TaskCategory(achievement::kFirstTaskCategory + tab);
}

}  // namespace

bool Achievement::init() {
    if (!DLayer::init()) return false;
    Node* layout = addLayout(this, "SN_ui/ccb/sn_chengjiu/SN_chengjiu");
    if (!layout) return false;
    // Half of the missing height, so that the loss is shared between top and bottom.
    layout->setPositionY(layout->getPositionY() + heightShortfall() / 2);

    whenTapped(m_pCloseButton, this, &Achievement::closeCallBack);
    whenTapped(m_pBtnGet, this, &Achievement::getScoreAward);
    // Stays off until updateAward finds a score that is high enough.
    enableIf(m_pBtnGet, false);
    for (int tab = 0; tab < kTabs; ++tab) {
        addTaskList(tab);
        whenTapped(m_pBtn[tab], this, &Achievement::tabCallBack, tab);
        showBadge(m_pTabLabel[tab]->getParent(), m_pTabLabel[tab], 0);
    }
    showTab(m_tab);
    return true;
}

void Achievement::addTaskList(int tab) {
    ListHost place = shortened(m_pTableRect);
    // The size comes from the rectangle, but the list hangs in the container, so it must be given
    // the rectangle's position below.
    place.node = m_pNodeContainer;
    m_lists[tab] = addList<AchievementCell>(
        place, layoutSize(AchievementCell::kLayout), m_tasks[tab],
        [this](AchievementCell* cell, TaskInfo* task) {
            cell->setDelegate(this);
            cell->setData(task);
        },
        eng::FlyInStyle::OnReload);
    m_lists[tab]->setPosition(m_pTableRect->getPosition());
}

void Achievement::onEnter() {
    DLayer::onEnter();
    // Both listeners are in place before the fetch is hooked up, so its answer cannot come too
    // early.
    achievements()->listenOnScene(this, &Achievement::updateView, "achievement_update");
    achievements()->listenOnScene(this, &Achievement::updateAward, "achievement_scoreaward");
    gameCenter()->observeOnScene(this, &Achievement::fetch, "fetched anew");
}

void Achievement::fetch() {
    achievements()->getListFromServer();
}

void Achievement::showTab(int index) {
    m_tab = index;
    showOnly(m_lists, index);
    // The current tab cannot be tapped again.
    for (int tab = 0; tab < kTabs; ++tab) enableIf(m_pBtn[tab], tab != index);
    selectOnly(m_pBtn, index);
}

void Achievement::tabCallBack(Object* button) {
    showTab(tagOf(button));
    // Asked of the model on the first visit; later visits reload the array that is already there.
    if (!m_tasks[m_tab]) m_tasks[m_tab] = achievements()->getAchievementByCategory(categoryOf(m_tab));
    m_lists[m_tab]->reloadData();
}

void Achievement::updateView() {
    for (int tab = 0; tab < kTabs; ++tab)
        showBadge(m_pTabLabel[tab]->getParent(), m_pTabLabel[tab],
                  achievements()->getAchievedNumByCate(categoryOf(tab)));
    // Replaced even if present, as the answer may have changed it; the other tabs get new badges
    // only.
    m_tasks[m_tab] = achievements()->getAchievementByCategory(categoryOf(m_tab));
    m_lists[m_tab]->reloadData();
}

// --- the score ---

void Achievement::updateAward() {
    const uint32_t score = achievements()->getCurrentScore();
    const achievement::AwardInfo* award = achievements()->getScoreReward();
    // With a reward at 100, a score of 80 reads 80/100 and leaves the button off; 100 turns it on.
    // When no reward is left, the total score is the target.
    enableIf(m_pBtnGet, award && award->getScore() <= score);
    showScore(score, award ? award->getScore() : achievements()->getTotalScore());
    // The last reward stays to be seen.
    if (!award) return;
    m_pItemBox->updateDropItem(drop::Drop::create(award->getType(), award->getID(), award->getAmount()));
    setLabel(m_pBMFScore, award->getScore());
}

void Achievement::showScore(uint32_t score, uint32_t target) {
    setLabel(m_pBMFPercent, "%u/%u", score, target);
    // A target of 0 counts as full, which avoids the division. The min holds 120 of 100 at 1.
    m_pPBPercent->setPercent(target ? std::min(1.f, float(score) / float(target)) : 1, 0);
}

void Achievement::getScoreAward() {
    // Changes nothing on screen; that is left to updateAward.
    gameServer()->getTaskScoreAward(achievements()->getScoreRewardId());
}

// --- ways out ---

void Achievement::onView(unsigned id, drop::DropType type) {
    // Details exist here for items alone, and other types are ignored.
    if (type == drop::kDropTypeItem) showDetails(m_details, nullptr, item::ItemInfo::create(id, 0));
}

void Achievement::closeCallBack() {
    game()->NavigateTo(navigation::kNavHome, false, nullptr, true);
}
