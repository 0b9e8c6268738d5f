/*
 * Listens to the log during a test and makes the test fail for a warning or error that was not
 * announced, and for an announced one that never came. Lines may come from several threads, so a
 * lock guards the text and the expectations. An expectation must be set before its line is logged.
 */
#include "support/LogWatcher.h"

#include <gtest/gtest.h>

#include <cstdio>

LogWatcher::LogWatcher() {
    m_previous = eng::setLogSink([this](eng::LogLevel level, std::string_view, std::string_view line) {
        hear(level, std::string(line));
    });
}

LogWatcher::~LogWatcher() {
    // The sink refers to this object and has to go first.
    eng::setLogSink(m_previous);
    for (const auto& [part, hasCome] : m_hasCome)
        if (!hasCome) ADD_FAILURE() << "the log has no complaint with \"" << part << "\"";
}

void LogWatcher::expect(const std::string& part) {
    std::lock_guard lock(m_mutex);
    m_hasCome.emplace(part, false);
}

std::string LogWatcher::text() const {
    std::lock_guard lock(m_mutex);
    return m_text;
}

void LogWatcher::hear(eng::LogLevel level, const std::string& line) {
    std::lock_guard lock(m_mutex);
    std::fprintf(stderr, "%c/game: %s\n", "DIWE"[int(level)], line.c_str());
    m_text += line + "\n";
    if (level < eng::LogLevel::Warning) return;
    bool isExpected = false;
    for (auto& [part, hasCome] : m_hasCome)
        if (line.find(part) != line.npos) isExpected = hasCome = true;
    if (!isExpected) ADD_FAILURE() << "in the log: " << line;
}
