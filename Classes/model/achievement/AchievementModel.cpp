/*
 * Joins the fixed task data of the tables with the player's progress from the server. init() loads
 * the tables first, as parseTasks() drops each task that has no entry in them. The joined list is
 * kept sorted for display, and the counting and filtering methods read from it. Changes are
 * announced by notifications.
 */
#include "model/achievement/AchievementModel.h"

#include "core/Log.h"
#include "core/Values.h"
#include "managers/DataManager.h"
#include "managers/GamePosts.h"
#include "managers/Shortcuts.h"
#include "network/HttpClient.h"

using namespace achievement;

namespace {

// Higher states come first. Within one state, completed tasks go by type and the others by score,
// lowest first: an open task worth 5 stands before one worth 10. Both tasks need their base info
// here.
bool isShownBefore(const TaskInfo* a, const TaskInfo* b) {
    if (a->getTaskState() != b->getTaskState()) return a->getTaskState() > b->getTaskState();
    if (a->isCompleted()) return a->getBaseInfo()->getType() < b->getBaseInfo()->getType();
    return a->getBaseInfo()->getScore() < b->getBaseInfo()->getScore();
}

}  // namespace

AchievementModel* achievements() {
    return models()->getAchievementModel();
}

bool AchievementModel::init() {
    LoadAchievementData();
    LoadAwardData();
    return Model::init();
}

void AchievementModel::LoadAchievementData() {
    for (auto& row : CSVDecoder::create("data/task/task")->getData()) {
        auto* base = createRecord<TaskBase>(row);
        // Category and id together make the key, so categories may reuse an id. For a repeated
        // pair the first row stays.
        m_bases.try_emplace({base->getCategory(), base->getTaskID()}, base);
        m_totalScore += base->getScore();
    }
}

void AchievementModel::LoadAwardData() {
    loadRecords<AwardInfo>("data/task/score", *m_awards);
}

void AchievementModel::reset() {
    Model::reset();
    // Only the player's tasks go; the tables stay, since only init() loads them.
    m_tasks.clear();
}

void AchievementModel::getListFromServer() {
    gameServer()->getTaskList({this, &AchievementModel::reloadCallBack});
}

void AchievementModel::getAward(uint32_t taskId) {
    gameServer()->getTaskAward(taskId, {this, &AchievementModel::reloadCallBack});
}

// Serves both requests and merely announces success; it does not read the tasks from the answer.
void AchievementModel::reloadCallBack(const Json::Value&, const Json::Value& answer) {
    if (succeeded(answer)) postNotification("achievement_update");
}

eng::Array* AchievementModel::getAchievementByCategory(TaskCategory category) const {
    auto* tasks = eng::Array::create();
    tasks->refill<TaskInfo>(&m_tasks, [category](TaskInfo* task) { return task->getTaskCate() == category; });
    return tasks;
}

uint32_t AchievementModel::getAchievedNumByCate(TaskCategory category) const {
    return uint32_t(m_tasks.countIf<TaskInfo>(
        [category](TaskInfo* task) { return task->getTaskCate() == category && task->isCompleted(); }));
}

void AchievementModel::parseTasks(JsonView tasks) {
    // The answer replaces the whole list; nothing is merged.
    m_tasks.clear();
    for (JsonView entry : tasks) {
        auto* task = createRecord<TaskInfo>(entry);
        auto base = m_bases.find({task->getTaskCate(), task->getTaskID()});
        if (base == m_bases.end()) {
            eng::log("error task!!");
            continue;
        }
        // Has to happen before the sort below, which reads the type and score from the base info.
        task->setBaseInfo(base->second);
        m_tasks.add(task);
    }
    m_tasks.sort<TaskInfo>(isShownBefore);
    isSynced = true;
}

void AchievementModel::updateCurrentAchievement(JsonView score) {
    m_completedCount = score["CompleteNum"];
    m_score = score["Score"];
    m_scoreRewardId = score["ScoreRewardId"];
    postNotification("achievement_scoreaward");
    // Goes to the whole game with the number of completed tasks, while the post above is this
    // model's own.
    postToGame("achievement_flash", eng::Integer::create(int(m_completedCount)));
}

void AchievementModel::onGetScoreAward(JsonView request, JsonView data) {
    showDrops(request);
    if (data["ScoreRewardId"].to(m_scoreRewardId)) postNotification("achievement_scoreaward");
}
