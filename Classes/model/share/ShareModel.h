#pragma once

#include "model/Model.h"
#include "model/TodayCount.h"
#include "model/share/ShareInfo.h"

/// Where the player can share with friends outside the game, and how often that has been rewarded today.
class ShareModel : public Model {
public:
    bool init() override;
    void loadShareData(const std::vector<TableRow>& rows);

    eng::Array* getArrayForShare() const { return m_targets; }
    share::ShareInfo* getShareInfoByKey(std::string_view key) const;

    uint32_t getShareTimes() const { return m_shareTimes; }
    /// Posts "share times updated".
    void setShareTimes(uint32_t times);
    bool isCanReward() const;

private:
    void loadData();

    eng::Ref<eng::Array> m_targets = eng::Array::create();
    TodayCount m_shareTimes;
};
