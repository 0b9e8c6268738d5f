#pragma once

#include <span>
#include <vector>

#include "model/Model.h"
#include "model/loginreward/LoginRewardData.h"
#include "model/loginreward/WelcomeData.h"
#include "utils/Json.h"

/// The rewards for the first days of logging in, and the greetings. To the game's scene `isSynced` means that
/// the player has been welcomed, and it clears that each day.
class LoginRewardModel : public Model {
public:
    static constexpr uint16_t kDayCount = 3;

    bool init() override;
    void reset() override {}

    /// The days that the player has reached, at most kDayCount.
    uint16_t getLoginTimes() const { return m_loginTimes; }
    /// A bit for each day whose reward is claimed.
    uint16_t getLoginAward() const { return m_claimedDays; }
    /// Tells for each day whether its reward can be claimed.
    void GetLoginAwardDays(std::span<bool, kDayCount> claimable) const;
    bool IsHaveLoginAward() const;
    /// The reel for what was won on a day (from 1): its own picture, and others of that day in random order.
    void getLoginAwardResult(uint16_t day, uint16_t kind, uint32_t amount, uint16_t level,
                             loginreward::LoginRewardResult& result) const;

    bool getWelcomeOpen() const { return m_welcomeOpen; }
    /// The greeting for now, or null. That of a date is given at the day's first call only.
    loginreward::WelcomeData* getWelcomeData() const;

    void ParseActivityInfo(JsonView state);
    /// Takes a whole answer, and sets `isSynced`.
    void ParseLoginRewardFromJson(JsonView answer);

private:
    void ParseLoginRewardData(const std::vector<TableRow>& rows);
    void LoadWelcomeData(const std::vector<TableRow>& rows);
    bool isClaimable(int dayIndex) const {
        return dayIndex < m_loginTimes && !(m_claimedDays >> dayIndex & 1);
    }

    uint16_t m_loginTimes = 0, m_claimedDays = 0;
    bool m_welcomeOpen = false;
    eng::Array m_rewards, m_greetings;
};
