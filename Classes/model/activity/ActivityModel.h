#pragma once

#include "model/Model.h"
#include "model/TodayCount.h"
#include "model/activity/OnlineAwardInfo.h"
#include "model/activity/SoulPointInfo.h"
#include "model/navigation/NavigationType.h"

namespace activity {

/// The server's other types concern only the scripts.
enum ActivityType : int32_t { ActivityTypeSoulExchange = 16 };

}  // namespace activity

/// The timed activities. Posts "activity_online_award", "activity_soul_exchange_refresh" and
/// "activity_refresh_cpp"; to the game, "special activity changed" and "daily activity changed".
class ActivityModel : public Model {
public:
    static ActivityModel* create() { return eng::create<ActivityModel>(); }
    bool init() override;
    /// Keeps everything; the game's scene clears `isSynced` when the activities are out of date.
    void reset() override {}
    /// Asks for the activities unless they are known.
    void syncFromServer();
    void parseInfo(JsonView activities);

    // --- the gifts for staying online ---
    bool isOnlineAwardReceived() const { return m_onlineAwardReceived; }
    /// activity::OnlineAwardInfo by their place in the chain.
    eng::Dictionary* getOnlineAwardList() const { return m_onlineAwards; }
    /// Null when all are taken.
    activity::OnlineAwardInfo* getNextOnlineAward() const {
        return m_onlineAwards->get<activity::OnlineAwardInfo>(m_onlineAwardTimes + 1);
    }
    /// A gift is left.
    bool showAward() const { return m_onlineAwardTimes < m_onlineAwards->count(); }
    /// 0 when the next gift can be claimed, or none is left.
    uint32_t getOnlineAwardCountdown() const;
    /// How many are taken.
    uint32_t getOnlineAwardTimes() const { return m_onlineAwardTimes; }
    void setOnlineAwardTimes(uint32_t times) { m_onlineAwardTimes = times; }
    /// The server's time at which the last one was taken.
    uint32_t getm_uOnlineTime() const { return m_onlineTime; }
    void setm_uOnlineTime(uint32_t time) { m_onlineTime = time; }
    void parseOnlineAward(JsonView request, JsonView state);

    // --- the soul exchange ---
    activity::SoulPointInfo* getSoulPointInfo() const { return m_soulPoints; }
    void parseSoulExchange(JsonView state);

    // --- what the hub points at; 0 for nothing ---
    uint32_t getSpecialActivityType() const { return m_specialActivityType; }
    void setSpecialActivityType(uint32_t type);
    /// What is doubled or cheaper today, from 1 to 7.
    uint32_t getDailyactivityType() const { return m_dailyActivityType; }
    void setDailyActivityType(uint32_t type);
    /// The feature in which that is.
    navigation::NavigationType getDailyActivityNavigationIndex() const;

private:
    void loadOnlineAwards();

    eng::Ref<activity::SoulPointInfo> m_soulPoints;
    eng::Ref<eng::Dictionary> m_onlineAwards = eng::Dictionary::create();
    bool m_onlineAwardReceived = false;
    uint32_t m_onlineAwardTimes = 0, m_onlineTime = 0;
    uint32_t m_specialActivityType = 0;
    TodayCount m_dailyActivityType;
};
