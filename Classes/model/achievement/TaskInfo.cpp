/*
 * Fills tasks and score rewards from table rows and the player's tasks from server data, then
 * words a task out of both halves, which setBaseInfo has to join first.
 */
#include "model/achievement/TaskInfo.h"

#include <algorithm>

#include "core/Format.h"

namespace achievement {

namespace {

/// Tasks of these types have no progress to tell.
constexpr uint32_t kTargetOnlyTypes[] = {6, 7, 21};

}  // namespace

void TaskBase::load(const TableRow& row) {
    m_id = row[0];
    m_taskId = row[1];
    m_category = TaskCategory(row[3].value<uint32_t>());
    m_type = row[4];
    m_color = row[5];
    m_completeId = row[6];
    m_target = row[7];
    m_rewardType = row[8];
    m_rewardId = row[9];
    m_rewardNum = row[10];
    m_score = row[11];
    m_description = row[12].text();
}

void TaskInfo::load(JsonView task) {
    m_taskId = task["task_id"];
    m_state = task["state"].value<uint8_t>();
    m_category = TaskCategory(task["category"].value<uint8_t>());
    m_progress = task["progress"];
}

std::string TaskInfo::getText() const {
    // A task with no table entry joined to it gives an empty text.
    if (!m_base) return {};
    uint32_t target = m_base->getTaskNum();
    if (std::ranges::count(kTargetOnlyTypes, m_base->getType()))
        return eng::format(m_base->getDescription(), target);
    // Progress past the target is cut to it, so 12 of 10 fills in 10 and 10; the progress goes in
    // first, the target second.
    return eng::format(m_base->getDescription(), std::min(m_progress, target), target);
}

void AwardInfo::load(const TableRow& row) {
    m_index = row[0];
    m_score = row[1];
    m_type = row[2];
    m_id = row[3];
    m_amount = row[4];
}

}  // namespace achievement
