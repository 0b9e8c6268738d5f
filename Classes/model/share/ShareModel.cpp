/*
 * Reads the share targets from a table at start and decides whether another share may be rewarded.
 * Loading replaces the whole list, and rows with fewer columns than ShareInfo reads are left out,
 * as load does not check the length itself.
 */
#include "model/share/ShareModel.h"

#include "model/ConfigModel.h"
#include "model/platform/PlatformModel.h"

using share::ShareInfo;

bool ShareModel::init() {
    loadData();
    return Model::init();
}

void ShareModel::loadData() {
    loadShareData(CSVDecoder::create("platform/share")->getData());
}

void ShareModel::loadShareData(const std::vector<TableRow>& rows) {
    m_targets->clear();
    for (auto& row : rows)
        if (row.size() >= ShareInfo::kColumns) m_targets->add(createRecord<ShareInfo>(row));
}

ShareInfo* ShareModel::getShareInfoByKey(std::string_view key) const {
    return m_targets->find<ShareInfo>([&](ShareInfo* target) { return target->getKey() == key; });
}

void ShareModel::setShareTimes(uint32_t times) {
    m_shareTimes = times;
    postNotification("share times updated");
}

// The limit itself is excluded: with a maximum of 3, counts of 0 to 2 still allow a reward.
bool ShareModel::isCanReward() const {
    return !platformModel()->getConfig().isTaiwan() && m_shareTimes < configUnsigned("MAX_SHARE_TIMES");
}
