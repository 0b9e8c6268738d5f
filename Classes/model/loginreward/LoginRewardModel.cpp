/*
 * Tracks which of the first login days can be claimed, builds the reel shown for a won reward and
 * picks the greeting for the moment. Both tables are read in init, while the player's progress
 * comes later from server answers and starts as no day reached. The reel is only a display: it
 * looks up what was already won and surrounds it with other rewards of that day.
 */
#include "model/loginreward/LoginRewardModel.h"

#include <algorithm>

#include "core/Log.h"
#include "core/Random.h"
#include "files/Settings.h"
#include "managers/Shortcuts.h"

using namespace loginreward;

namespace {

/// True once a day for each account and server.
bool noteVisit(uint32_t startOfDay) {
    std::string key = accountKey("KEY_START_TIME_OF_DAY");
    if (eng::Settings::shared().getInt(key) == int(startOfDay)) return false;
    eng::Settings::shared().setInt(key, int(startOfDay));
    // Written out at once so that a restart on the same day does not count as a first visit.
    eng::Settings::shared().flush();
    return true;
}

}  // namespace

bool LoginRewardModel::init() {
    ParseLoginRewardData(CSVDecoder::create("data/activity/loginReward")->getData());
    LoadWelcomeData(CSVDecoder::create("data/welcome/welcome")->getData());
    return Model::init();
}

void LoginRewardModel::ParseLoginRewardData(const std::vector<TableRow>& rows) {
    m_rewards.clear();
    for (auto& row : rows)
        if (auto* reward = createRecord<LoginRewardData>(row); reward->getKind() != 0) m_rewards.add(reward);
}

void LoginRewardModel::LoadWelcomeData(const std::vector<TableRow>& rows) {
    // The first row is no greeting but their switch.
    m_welcomeOpen = !rows.empty() && rows[0][0].value<int>() == 1;
    for (size_t i = 1; i < rows.size(); ++i) m_greetings.add(createRecord<WelcomeData>(rows[i]));
}

void LoginRewardModel::ParseActivityInfo(JsonView state) {
    // Capped before the cast, as a large number cut to 16 bits could come out small: 65537 would
    // turn into 1 instead of 3.
    m_loginTimes = uint16_t(std::min<uint32_t>(state["loginTimes"].value<uint32_t>(m_loginTimes), kDayCount));
    state["loginAward"].to(m_claimedDays);
}

void LoginRewardModel::ParseLoginRewardFromJson(JsonView answer) {
    ParseActivityInfo(answer["data"]["loginAward"]);
    isSynced = true;
}

// Indexes count from 0 here. With 3 days reached and claimed bits 101, only index 1 is claimable.
void LoginRewardModel::GetLoginAwardDays(std::span<bool, kDayCount> claimable) const {
    for (int day = 0; day < kDayCount; ++day) claimable[day] = isClaimable(day);
}

bool LoginRewardModel::IsHaveLoginAward() const {
    for (int day = 0; day < kDayCount; ++day)
        if (isClaimable(day)) return true;
    return false;
}

void LoginRewardModel::getLoginAwardResult(uint16_t day, uint16_t kind, uint32_t amount, uint16_t level,
                                           LoginRewardResult& result) const {
    result = {};
    std::vector<const LoginRewardData*> others;
    for (auto* reward : m_rewards.each<LoginRewardData>()) {
        if (reward->getDay() != day) continue;
        // Coins are compared after scaling, so the level must be the one at which the amount was
        // reckoned. Without a match the picture and amount stay 0.
        if (reward->getKind() == kind && reward->getValue(level) == amount) {
            result.picture = reward->getPicture();
            result.amount = amount;
        } else {
            others.push_back(reward);
        }
    }
    // Shuffles in place: each entry swaps with a random one at or before it, itself included.
    for (size_t i = 1; i < others.size(); ++i) std::swap(others[i], others[eng::random() % (i + 1)]);

    size_t filled = 0;
    for (auto* reward : others) {
        uint16_t picture = reward->getPicture();
        // Each picture appears once on the reel. Only the filled part is searched, since the rest
        // holds zeros; with fewer than five different pictures the last slots stay 0.
        if (picture == result.picture ||
            std::count(result.otherPictures.begin(), result.otherPictures.begin() + filled, picture))
            continue;
        result.otherPictures[filled] = picture;
        result.otherAmounts[filled] = reward->getValue(level);
        if (++filled == LoginRewardResult::kOtherCount) break;
    }
}

WelcomeData* LoginRewardModel::getWelcomeData() const {
    uint32_t now = serverTime(), start = todayAt(0);
    // The times are unsigned, so a clock before the day's start would make the difference below
    // wrap to a huge number.
    if (now < start) {
        eng::log("Time ERROR:LoginRewardModel::getWelcomeData");
        return nullptr;
    }
    // Uses up the day's first visit even if no dated greeting matches, so call this only when the
    // greeting will be shown.
    bool isFirstVisit = noteVisit(start);
    return m_greetings.find<WelcomeData>([&](WelcomeData* greeting) {
        return greeting->isDated() ? isFirstVisit && greeting->getDate() == start
                                   : greeting->includes(now - start);
    });
}
