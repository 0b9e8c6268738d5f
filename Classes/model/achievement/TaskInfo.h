#pragma once

#include <string>

#include "model/ValueObjcet.h"
#include "utils/Json.h"

namespace achievement {

/// A page of the achievements; the screen has four.
enum TaskCategory : uint32_t { kFirstTaskCategory = 1, kLastTaskCategory = 4 };

/// The server's other states only order the tasks.
constexpr uint32_t kTaskCompleted = 2;

/// A task as the table has it.
class TaskBase : public ValueObjcet {
public:
    void load(const TableRow& row);

    uint32_t getID() const { return m_id; }
    /// What the server calls it.
    uint32_t getTaskID() const { return m_taskId; }
    TaskCategory getCategory() const { return m_category; }
    uint32_t getType() const { return m_type; }
    uint32_t getColor() const { return m_color; }
    uint32_t getCompleteID() const { return m_completeId; }
    /// The count to reach.
    uint32_t getTaskNum() const { return m_target; }
    /// A drop::DropType.
    uint32_t getRewardType() const { return m_rewardType; }
    uint32_t getRewardID() const { return m_rewardId; }
    uint32_t getRewardNum() const { return m_rewardNum; }
    uint32_t getScore() const { return m_score; }
    /// With placeholders, see TaskInfo::getText.
    const std::string& getDescription() const { return m_description; }

private:
    uint32_t m_id = 0, m_taskId = 0, m_type = 1, m_color = 1, m_completeId = 0, m_target = 0;
    uint32_t m_rewardType = 0, m_rewardId = 0, m_rewardNum = 0, m_score = 0;
    TaskCategory m_category = kFirstTaskCategory;
    std::string m_description;
};

/// A task of the player's.
class TaskInfo : public ValueObjcet {
public:
    void load(JsonView task);

    TaskBase* getBaseInfo() const { return m_base; }
    void setBaseInfo(TaskBase* base) { m_base = base; }
    uint32_t getTaskID() const { return m_taskId; }
    TaskCategory getTaskCate() const { return m_category; }
    uint32_t getTaskState() const { return m_state; }
    bool isCompleted() const { return m_state == kTaskCompleted; }
    uint32_t getTaskProgress() const { return m_progress; }
    /// The description, filled with the progress and the target or, for some types, the target alone.
    std::string getText() const;

private:
    eng::Ref<TaskBase> m_base;
    uint32_t m_taskId = 0, m_state = 0, m_progress = 0;
    TaskCategory m_category = kFirstTaskCategory;
};

/// A reward for the score of all tasks together.
class AwardInfo : public ValueObjcet {
public:
    void load(const TableRow& row);

    uint32_t getIndex() const { return m_index; }
    /// The score that it takes.
    uint32_t getScore() const { return m_score; }
    /// A drop::DropType.
    uint32_t getType() const { return m_type; }
    uint32_t getID() const { return m_id; }
    uint32_t getAmount() const { return m_amount; }

private:
    uint32_t m_index = 0, m_score = 0, m_type = 0, m_id = 0, m_amount = 0;
};

}  // namespace achievement
