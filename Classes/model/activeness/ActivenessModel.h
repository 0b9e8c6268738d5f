#pragma once

#include <set>

#include "model/Model.h"
#include "model/TodayCount.h"
#include "model/activeness/ActivenessInfo.h"
#include "model/activeness/AwardInfo.h"

/// The daily tasks, whose points reach tiers of rewards. Posts "update activeness" and
/// "draw activenesses award".
class ActivenessModel : public Model {
public:
    static ActivenessModel* create() { return eng::create<ActivenessModel>(); }
    bool init() override;

    /// Today's.
    uint32_t getPoint() const { return m_point; }

    // --- the tasks ---
    /// A new list in the order of the table.
    eng::Array* getActivenessInfoList() const { return listRecords(m_tasks); }
    activeness::ActivenessInfo* getActivenessInfo(uint32_t taskId) const {
        return m_tasks.get<activeness::ActivenessInfo>(taskId);
    }
    /// Null for a task of which the server has told nothing.
    activeness::UserActiveness* getActiveness(uint32_t taskId) const {
        return m_progress.get<activeness::UserActiveness>(taskId);
    }

    // --- the tiers, named by the points that they take ---
    /// A new list in the order of the table.
    eng::Array* getAwardInfoList() const { return listRecords(m_tiers); }
    activeness::AwardInfo* getAwardInfo(uint32_t tier) const {
        return m_tiers.get<activeness::AwardInfo>(tier);
    }
    bool isAwardDrawn(uint32_t tier) const { return m_collected.contains(tier); }
    /// Reached and not collected.
    bool isAwardAvailable(uint32_t tier) const { return tier <= m_point && !isAwardDrawn(tier); }
    bool hasAwardDrawable() const;

    /// With "changeOnly" it brings only the tasks that have changed; the collected tiers always come whole.
    void parseActiveness(JsonView state);
    void onGetAwardComplete(uint32_t tier);

private:
    void loadActivenessData();
    void loadAwardData();

    TodayCount m_point;
    eng::Dictionary m_tasks, m_progress, m_tiers;
    std::set<uint32_t> m_collected;
};

ActivenessModel* dailyTasks();
