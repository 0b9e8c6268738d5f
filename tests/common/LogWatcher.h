#pragma once

#include <map>
#include <mutex>
#include <string>

#include "core/Log.h"

/// Fails the running test for each warning or error in the log that it has not announced. All lines are
/// printed once the test has failed or crashed, and at once with GAME_TRACE=1 in the environment. Those that
/// a LogCatcher takes meanwhile are not seen.
class LogWatcher {
public:
    LogWatcher();
    /// Also fails for what was announced and has not come.
    ~LogWatcher();
    LogWatcher(const LogWatcher&) = delete;
    LogWatcher& operator=(const LogWatcher&) = delete;

    /// One or more complaints that contain this are to come.
    void expect(const std::string& part);
    /// All lines so far.
    std::string text() const;

private:
    void print() const;
    void hear(eng::LogLevel level, const std::string& line);

    mutable std::mutex m_mutex;
    std::map<std::string, bool> m_hasCome;
    std::string m_text;
    eng::LogSink m_previous;
};
