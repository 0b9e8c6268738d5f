#pragma once

#include <json/value.h>
#include <sys/time.h>

#include "core/Ref.h"

/// Keeps the server's clock, on which all countdowns rest.
class GameManager : public eng::Object {
public:
    static GameManager* sharedGameManager();
    static void purgeGameManager();

    /// After the application was away: the clock is invalid until the server has told the time again.
    void SyncGame();
    void onSyncTime(const Json::Value& request, const Json::Value& answer);
    bool isClockValid() const { return m_clockValid; }
    /// Whole seconds since the last word of the server.
    unsigned getTimer() const;
    /// Seconds since 1970 by the server's clock; by the device's until the server has told the time.
    unsigned getServerTime() const { return m_syncServerTime + getTimer(); }
    double getTimerMilliSecond() const;
    double getServerTimeMilliSecond() const { return m_syncServerTime * 1000.0 + getTimerMilliSecond(); }

private:
    unsigned m_syncServerTime = 0;
    timeval m_syncLocalTime{};
    bool m_clockValid = false;
};
