#include "scenes/game/achievement/Achievement.h"

#include <algorithm>

#include "managers/DataManager.h"
#include "model/achievement/AchievementModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "scenes/game/common/ItemInfoView.h"

using achievement::TaskCategory, achievement::TaskInfo;

namespace {

AchievementModel* achievements() {
    return models()->getAchievementModel();
}

TaskCategory categoryOf(int tab) {
    return TaskCategory(achievement::kFirstTaskCategory + tab);
}

}  // namespace

bool Achievement::init() {
    if (!DLayer::init()) return false;
    Node* layout = addLayout(this, "SN_ui/ccb/sn_chengjiu/SN_chengjiu");
    if (!layout) return false;
    layout->setPositionY(layout->getPositionY() + heightShortfall() / 2);

    whenTapped(m_pCloseButton, this, &Achievement::closeCallBack);
    whenTapped(m_pBtnGet, this, &Achievement::getScoreAward);
    enableIf(m_pBtnGet, false);
    m_pItemBox->updateDropItem(nullptr);
    showIf(m_pBMFScore->getParent(), false);
    m_list = addList<AchievementCell>(
        shortened(m_pTableRect), layoutSize(AchievementCell::kLayout),
        [this] { return m_tasks[m_tab] ? m_tasks[m_tab]->count() : 0; },
        [this](AchievementCell* cell, unsigned i) {
            cell->setDelegate(this);
            cell->setData(m_tasks[m_tab]->at<TaskInfo>(i));
        },
        eng::FlyInStyle::OnReload);
    for (int tab = 0; tab < kTabs; ++tab) {
        whenTapped(m_pBtn[tab], this, &Achievement::tabCallBack, tab);
        showBadge(m_pTabLabel[tab]->getParent(), m_pTabLabel[tab], 0);
    }
    enableIf(m_pBtn[m_tab], false);
    selectOnly(m_pBtn, m_tab);
    return true;
}

void Achievement::onEnter() {
    DLayer::onEnter();
    achievements()->listenOnScene(this, &Achievement::updateView, "achievement_update");
    achievements()->listenOnScene(this, &Achievement::updateAward, "achievement_scoreaward");
    gameCenter()->observeOnScene(this, &Achievement::fetch, "new day");
}

void Achievement::fetch() {
    achievements()->getListFromServer();
}

void Achievement::selectTab(int index) {
    m_tab = index;
    for (int tab = 0; tab < kTabs; ++tab) enableIf(m_pBtn[tab], tab != index);
    selectOnly(m_pBtn, index);
    if (!m_tasks[index]) m_tasks[index] = achievements()->getAchievementByCategory(categoryOf(index));
    m_list->reloadFromStart();
}

void Achievement::updateView() {
    for (int tab = 0; tab < kTabs; ++tab)
        showBadge(m_pTabLabel[tab]->getParent(), m_pTabLabel[tab],
                  achievements()->getAchievedNumByCate(categoryOf(tab)));
    m_tasks[m_tab] = achievements()->getAchievementByCategory(categoryOf(m_tab));
    m_list->reloadData();
}

// --- the score ---

void Achievement::updateAward() {
    const uint32_t score = achievements()->getCurrentScore();
    const achievement::AwardInfo* award = achievements()->getScoreReward();
    enableIf(m_pBtnGet, award && award->getScore() <= score);
    showScore(score, award ? award->getScore() : achievements()->getTotalScore());
    // The last reward stays to be seen.
    if (!award) return;
    m_pItemBox->updateDropItem(drop::Drop::create(award->getType(), award->getID(), award->getAmount()));
    setLabel(m_pBMFScore, award->getScore());
    showIf(m_pBMFScore->getParent(), true);
}

void Achievement::showScore(uint32_t score, uint32_t target) {
    setLabel(m_pBMFPercent, "%u/%u", score, target);
    m_pPBPercent->setPercent(target ? std::min(1.f, float(score) / float(target)) : 1, 0);
}

void Achievement::getScoreAward() {
    gameServer()->getTaskScoreAward(achievements()->getScoreRewardId());
}

// --- ways out ---

void Achievement::onView(unsigned id, drop::DropType type) {
    if (type != drop::kDropTypeItem) return;
    auto view = eng::create<ItemInfoView>();
    view->setItemInfo(item::ItemInfo::create(id, 0));
    addChild(view);
}

void Achievement::closeCallBack() {
    game()->NavigateTo(navigation::kNavHome, false, nullptr, true);
}
