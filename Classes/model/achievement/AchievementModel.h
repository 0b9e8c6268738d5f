#pragma once

#include <map>
#include <utility>

#include "model/Model.h"
#include "model/achievement/TaskInfo.h"

/// The achievements: tasks, and rewards for their score. Posts "achievement_update" and
/// "achievement_scoreaward"; to the game, "achievement_flash" with the number of completed tasks.
class AchievementModel : public Model {
public:
    bool init() override;
    /// Forgets the player's tasks and keeps the score.
    void reset() override;

    // Both post "achievement_update" when the server agrees.
    void getListFromServer();
    void getAward(uint32_t taskId);

    /// A new list of achievement::TaskInfo, the completed ones first.
    eng::Array* getAchievementByCategory(achievement::TaskCategory category) const;
    uint32_t getAchievedNumByCate(achievement::TaskCategory category) const;
    /// The completed tasks as the server counts them.
    uint32_t getCurrentAchievement() const { return m_completedCount; }
    void setCurrentAchievement(uint32_t count) { m_completedCount = count; }

    uint32_t getCurrentScore() const { return m_score; }
    /// Of all the tasks in the table.
    uint32_t getTotalScore() const { return m_totalScore; }
    /// achievement::AwardInfo by their index.
    eng::Dictionary* getDictAward() const { return m_awards; }
    /// The index of the next reward for the score, and that reward; null when there is no more.
    uint32_t getScoreRewardId() const { return m_scoreRewardId; }
    achievement::AwardInfo* getScoreReward() const {
        return m_awards->get<achievement::AwardInfo>(m_scoreRewardId);
    }

    void parseTasks(JsonView tasks);
    void updateCurrentAchievement(JsonView score);
    void onGetScoreAward(JsonView request, JsonView data);

private:
    void LoadAchievementData();
    void LoadAwardData();
    void reloadCallBack(const Json::Value& request, const Json::Value& answer);

    /// By category and task id.
    std::map<std::pair<achievement::TaskCategory, uint32_t>, eng::Ref<achievement::TaskBase>> m_bases;
    eng::Ref<eng::Dictionary> m_awards = eng::Dictionary::create();
    /// Of all categories, in the order in which they are shown.
    eng::Array m_tasks;
    uint32_t m_totalScore = 0, m_score = 0, m_scoreRewardId = 0, m_completedCount = 0;
};

AchievementModel* achievements();
