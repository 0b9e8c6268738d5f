#pragma once

#include "model/Model.h"
#include "model/signin/SigninAward.h"
#include "utils/Json.h"

/// The daily sign-in: its calendar and how far the player has come. Posts "signin_update".
class SigninModel : public Model {
public:
    bool init() override;

    /// How often the player has signed in during this round.
    uint32_t getDay() const { return m_signTimes; }
    /// A new list with the days of this round; empty when the table lacks its week.
    eng::Array* getSigninAward() const;
    bool isSignedToday() const;

    void parseData(JsonView state);

private:
    void LoadSigninAward();

    eng::Array m_awards;
    uint32_t m_round = 0, m_signTimes = 0, m_lastSignTime = 0;
};

SigninModel* calendar();
