#pragma once

#include <json/value.h>

#include <chrono>
#include <string>

#include "core/Ref.h"
#include "network/HttpRequest.h"

class HttpClient;

/// Ties the client to the game server: owns the way there, brings the player from the login into the game and
/// keeps the server's clock, on which all countdowns rest.
class GameManager : public eng::Object {
public:
    static GameManager* sharedGameManager();
    static void purgeGameManager();
    ~GameManager() override;

    virtual HttpClient* getHttpClient() const { return m_httpClient; }
    /// Starts the script engine, opens the game's modules in it and runs the start-up script.
    void initScriptEngine();
    void goScene(int tag);

    // --- into the game ---
    // `answered` hears the answer before the account is logged in.
    void login(const AnswerCallback& answered = nullptr);
    void registerUser(const std::string& query, const AnswerCallback& answered = nullptr);
    void initDatas();
    /// Enters the game, or waits for the tutorial's state when a tutorial may still start.
    void checkTutorial();
    /// The day has ended for which the login has fetched the player's data.
    bool isPlayerOutdated() const;

    // --- the server's clock ---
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
    /// Reminds the player three times a day, from the server's next word on anew.
    void registerLocalNotification();

private:
    bool init();
    void logined(const Json::Value& request, const Json::Value& answer);
    void getDataComplete(const Json::Value& request, const Json::Value& answer);
    void initTutorial();
    void startGame(float);

    eng::Ref<HttpClient> m_httpClient;
    AnswerCallback m_answered;
    /// When the server has told the player's data, or when they were read if that seemed earlier.
    unsigned m_playerTime = UINT32_MAX;
    unsigned m_syncServerTime = 0;
    std::chrono::microseconds m_syncLocalTime{};
    bool m_clockValid = false;
};
