/*
 * Loads the daily tasks and reward tiers from their tables and keeps the day's points, progress
 * and collected tiers as the server reports them. A whole state replaces the progress; a partial
 * one is laid over it and therefore needs a whole one first. Progress finds its task in the table,
 * so init has to run before a state is parsed.
 */
#include "model/activeness/ActivenessModel.h"

#include "managers/DataManager.h"

using namespace activeness;

ActivenessModel* dailyTasks() {
    return models()->getActivenessModel();
}

bool ActivenessModel::init() {
    loadActivenessData();
    loadAwardData();
    return Model::init();
}

void ActivenessModel::loadActivenessData() {
    m_tasks.clear();
    for (auto& row : CSVDecoder::create("data/activeness/activeBounsValue")->getData()) {
        auto* task = ActivenessInfo::create();
        task->loadLine(row);
        m_tasks.set(task->getId(), task);
    }
}

void ActivenessModel::loadAwardData() {
    m_tiers.clear();
    for (auto& row : CSVDecoder::create("data/activeness/activeBounsraward")->getData()) {
        uint32_t tier = row[1];
        // Several rows may share one tier: the first creates it, and each adds its reward.
        if (!getAwardInfo(tier)) m_tiers.set(tier, AwardInfo::create());
        getAwardInfo(tier)->loadLine(row);
    }
}

bool ActivenessModel::hasAwardDrawable() const {
    for (auto* tier : m_tiers.each<AwardInfo>())
        if (isAwardAvailable(tier->getRequirePoint())) return true;
    return false;
}

void ActivenessModel::parseActiveness(JsonView state) {
    if (!state.exists()) return;
    // Without "point" the former count stays.
    m_point = state["point"].value<uint32_t>(m_point);
    bool isPartial = state["changeOnly"];
    // Only the points are taken from a partial state that comes too early, and nothing is posted.
    if (isPartial && !isSynced) return;
    if (!isPartial) m_progress.clear();

    m_collected.clear();
    for (JsonView tier : state["rewards"]) m_collected.insert(tier.value<uint32_t>());
    for (JsonView entry : state["list"]) {
        auto* progress = UserActiveness::create();
        progress->loadData(entry);
        if (auto* task = progress->getInfo()) m_progress.set(task->getId(), progress);
    }
    isSynced = true;
    postNotification("update activeness");
}

void ActivenessModel::onGetAwardComplete(uint32_t tier) {
    m_collected.insert(tier);
    postNotification("draw activenesses award");
}
