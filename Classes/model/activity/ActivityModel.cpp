/*
 * Holds what the server says of the timed activities: the chain of online gifts, the soul exchange
 * and the activities that the hub points at. A table gives the gifts, answers say how many are
 * taken and since when, and from both comes the wait for the next one. isSynced marks that the
 * activities have arrived; it stops further requests and tells the first soul points from later
 * gains.
 */
#include "model/activity/ActivityModel.h"

#include <iterator>

#include "core/Log.h"
#include "managers/Shortcuts.h"
#include "network/HttpClient.h"

using namespace activity;
using namespace navigation;

namespace {

// Indexed by the daily type: 3 leads to kNavLadder, 0 to nowhere.
constexpr NavigationType kDailyFeatures[] = {kNavNIL,      kNavActivity, kNavActivity, kNavLadder,
                                             kNavKingTomb, kNavGuild,    kNavPve,      kNavEquip};

}  // namespace

bool ActivityModel::init() {
    m_soulPoints = SoulPointInfo::create();
    loadOnlineAwards();
    return Model::init();
}

void ActivityModel::loadOnlineAwards() {
    m_onlineAwards->clear();
    for (auto& row : CSVDecoder::create("data/activity/timeprize")->getData()) {
        int32_t id = row[0].key();
        // Only the first row of an id creates the gift; later ones just add rewards.
        if (!m_onlineAwards->get(id)) m_onlineAwards->set(id, createRecord<OnlineAwardInfo>(row));
        m_onlineAwards->get<OnlineAwardInfo>(id)->addReward(row);
    }
}

void ActivityModel::syncFromServer() {
    if (!isSynced) gameServer()->activityGet();
}

void ActivityModel::parseInfo(JsonView activities) {
    for (JsonView activity : activities)
        if (activity["type"].value<int>() == ActivityTypeSoulExchange) parseSoulExchange(activity);
    // Set after the loop, because parseSoulExchange still reads it to recognise the first news.
    isSynced = true;
    postNotification("activity_refresh_cpp");
}

uint32_t ActivityModel::getOnlineAwardCountdown() const {
    OnlineAwardInfo* next = getNextOnlineAward();
    // With the last gift taken at 1000 and a wait of 300, the next is due at 1300.
    return next ? secondsUntil(m_onlineTime + next->getTime()) : 0;
}

void ActivityModel::parseOnlineAward(JsonView, JsonView state) {
    m_onlineAwardTimes = state["onlineGift"];
    m_onlineTime = state["onlineGiftTs"];
    m_onlineAwardReceived = true;
    postNotification("activity_online_award");
}

void ActivityModel::parseSoulExchange(JsonView state) {
    if (!m_soulPoints) return;
    m_soulPoints->update(state);
    // The first news of the points is no gain.
    if (!isSynced) m_soulPoints->setSoulPointAdded(0);
    postNotification("activity_soul_exchange_refresh");
    eng::log("SOULPOINT:%u", m_soulPoints->getSoulPoint());
}

void ActivityModel::setSpecialActivityType(uint32_t type) {
    if (type == m_specialActivityType) return;
    m_specialActivityType = type;
    postToGame("special activity changed");
}

void ActivityModel::setDailyActivityType(uint32_t type) {
    // The table has 8 entries, so 8 and above become 0 and the index stays within it.
    m_dailyActivityType = type < std::size(kDailyFeatures) ? type : 0;
    gameCenter()->postNotification("daily activity changed", 1.0f);
}

NavigationType ActivityModel::getDailyActivityNavigationIndex() const {
    return kDailyFeatures[m_dailyActivityType];
}
