/*
 * Fills a list cell from one task and handles its two buttons. Both work on ids kept by setData,
 * which must therefore run before a tap.
 */
#include "scenes/game/achievement/AchievementCell.h"

#include "model/achievement/AchievementModel.h"
#include "scenes/game/common/gui/ListedReward.h"

void AchievementCell::setData(achievement::TaskInfo* task) {
    const achievement::TaskBase& base = *task->getBaseInfo();
    const uint32_t type = base.getRewardType();
    m_taskId = task->getTaskID();
    // A package is looked up like an item, so onView reports both as items. For other types the 0
    // makes onView do nothing.
    m_itemId = type == drop::kDropTypeItem || type == drop::kDropTypePkg ? base.getRewardID() : 0;

    const auto reward = ListedReward::of(type, base.getRewardID(), base.getRewardNum());
    setLabel(m_pTTFName, reward.name);
    fill(m_pContainer, reward.icon);
    setLabel(m_pBMFCount, base.getRewardNum());
    setLabel(m_pBMFAchPoint, base.getScore());
    setLabel(m_pTTFDes, task->getText());
    showEither(m_pNodeValid, m_pNodeInvalid, task->isCompleted());
}

void AchievementCell::getAward() {
    achievements()->getAward(m_taskId);
}

void AchievementCell::onView() {
    if (m_itemId && m_delegate) m_delegate->onView(m_itemId, drop::kDropTypeItem);
}
