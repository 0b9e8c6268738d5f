/*
 * Reads daily tasks from table rows and the player's progress from server data, tying each
 * progress record to its task through the model.
 */
#include "model/activeness/ActivenessInfo.h"

#include "managers/DataManager.h"
#include "model/activeness/ActivenessModel.h"
#include "model/navigation/NavigationModel.h"

namespace activeness {

void ActivenessInfo::loadLine(const TableRow& row) {
    m_id = row[0];
    m_target = row[1];
    m_point = row[3];
    m_name = row[4].text();
    m_desc = row[5].text();
    m_feature = navigation::NavigationType(row[6].value<int>());
    m_navTag = row[7];
}

bool ActivenessInfo::isUnlocked() const {
    auto* node = models()->getNavigationModel()->getNavigationNodeByNavType(m_feature);
    // A feature without a navigation node locks nothing, so its task counts as unlocked.
    return !node || node->isUnlocked();
}

void UserActiveness::loadData(JsonView progress) {
    progress["times"].to(m_times);
    // An id that the table lacks gives null here, and parseActiveness then drops the record.
    setInfo(dailyTasks()->getActivenessInfo(progress["id"]));
    postNotification("update user activeness");
}

}  // namespace activeness
