#pragma once

#include <array>

#include "model/AnswerTime.h"
#include "model/Model.h"
#include "model/avatar/AvatarPropertyInfo.h"
#include "model/sword/SwordInfo.h"

/// The super weapon. Posts "SWORD_INFO", "SWORD_UPGRADE" or "SWORD_BUY" at the answer to each request, and
/// "SWORD_POWERLESS" when it cannot rise for lack of power.
class SwordModel : public Model {
public:
    static constexpr size_t kBonusCount = 3;

    bool init() override;

    /// The sword::LocalInfo of each level, from 0.
    eng::Array* getDataList() const { return m_levels; }
    /// Null past the last level.
    sword::LocalInfo* getLocalInfo(size_t level) const { return m_levels->at<sword::LocalInfo>(level); }
    /// The purchases of power that a day allows at each VIP level, as eng::Integer.
    eng::Array* getVipTimes() const { return m_vipTimes; }
    sword::UserInfo* getUserInfo() const { return m_userInfo; }
    /// How many of the extra bonuses a sword of that level has, from the first on.
    size_t getActiveCount(uint32_t level) const;

    /// Asks for the sword when what is known is older than ten minutes.
    void refresh();
    /// Asks for the next level, or tells what is missing.
    void upgrade();
    void buy(uint32_t count);

    /// Makes a record of another player's sword. The player's own is updated in place, and the result is
    /// null.
    sword::UserInfo* parseSwordInfo(JsonView data, bool isOwn);
    void onSuperWeapon(JsonView request, JsonView data);

    /// The extra bonuses and the levels that bring them. Null where the table has fewer.
    std::array<eng::Ref<avatar::AvatarPropertyInfo>, kBonusCount> m_activeProperty;
    std::array<uint32_t, kBonusCount> m_activeLevel{};

private:
    void LoadLocalData();
    void LoadVipData();

    eng::Ref<eng::Array> m_levels = eng::Array::create(), m_vipTimes = eng::Array::create();
    eng::Ref<sword::UserInfo> m_userInfo = eng::create<sword::UserInfo>();
    AnswerTime m_updateTime;
};

SwordModel* swords();
