/*
 * Puts itself in as the log's sink and gives back the previous one when it goes. Catchers may be
 * nested, but have to end in the reverse order of their start.
 */
#pragma once

#include <mutex>
#include <string>
#include <utility>
#include <vector>

#include "core/Log.h"

/// Takes the log's lines while it lives.
class LogCatcher {
public:
    LogCatcher() {
        m_previous = eng::setLogSink([this](eng::LogLevel, std::string_view, std::string_view line) {
            std::lock_guard lock(m_mutex);
            m_lines.emplace_back(line);
        });
    }
    ~LogCatcher() { eng::setLogSink(m_previous); }
    // The sink holds the address of this object, so it must stay in its place.
    LogCatcher(const LogCatcher&) = delete;
    LogCatcher& operator=(const LogCatcher&) = delete;

    /// The lines since the last call.
    std::vector<std::string> take() {
        std::lock_guard lock(m_mutex);
        return std::exchange(m_lines, {});
    }

private:
    std::mutex m_mutex;
    std::vector<std::string> m_lines;
    eng::LogSink m_previous;
};
