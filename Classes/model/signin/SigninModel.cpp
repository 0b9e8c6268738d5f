/*
 * Loads the calendar once at start and takes the player's progress from JSON later. The two meet
 * in getSigninAward, which picks the rows whose week equals the current round, so its result
 * changes after parseData.
 */
#include "model/signin/SigninModel.h"

#include "managers/DataManager.h"
#include "managers/Shortcuts.h"

using signin::SigninAward;

SigninModel* calendar() {
    return models()->getSigninModel();
}

bool SigninModel::init() {
    LoadSigninAward();
    return Model::init();
}

void SigninModel::LoadSigninAward() {
    loadRecords<SigninAward>("data/signin/signin", m_awards);
}

eng::Array* SigninModel::getSigninAward() const {
    auto* days = eng::Array::create();
    days->refill<SigninAward>(&m_awards, [this](SigninAward* award) { return award->getWeek() == m_round; });
    return days;
}

bool SigninModel::isSignedToday() const {
    // A time of 0, as before the first answer, counts as not signed.
    return m_lastSignTime > todayAt(0);
}

void SigninModel::parseData(JsonView state) {
    state["signRound"].to(m_round);
    state["signTimes"].to(m_signTimes);
    state["signTs"].to(m_lastSignTime);
    isSynced = true;
    postNotification("signin_update");
}
