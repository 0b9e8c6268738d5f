/*
 * Listens to the log as its sink, keeps the whole text and sets each complaint against the
 * announced parts. The destructor first gives the sink back, then reports what has not come, and
 * prints last, so that such a failure also brings the log.
 */
#include "common/LogWatcher.h"

#include <gtest/gtest.h>

#include <cstdio>
#include <cstdlib>

/// Only programs with the sanitizers have it.
extern "C" [[gnu::weak]] void __sanitizer_set_death_callback(void (*callback)());

namespace {
const bool isShownAtOnce = std::getenv("GAME_TRACE");
const LogWatcher* running = nullptr;
}  // namespace

LogWatcher::LogWatcher() {
    running = this;
    // The symbol is weak, so its address is null in programs without a sanitizer.
    if (__sanitizer_set_death_callback)
        __sanitizer_set_death_callback([] {
            if (running) running->print();
        });
    m_previous = eng::setLogSink([this](eng::LogLevel level, std::string_view, std::string_view line) {
        hear(level, std::string(line));
    });
}

LogWatcher::~LogWatcher() {
    eng::setLogSink(m_previous);
    for (const auto& [part, hasCome] : m_hasCome)
        if (!hasCome) ADD_FAILURE() << "the log has no complaint with \"" << part << "\"";
    if (testing::Test::HasFailure()) print();
    running = nullptr;
}

/// Whoever crashes may hold the mutex.
void LogWatcher::print() const {
    if (!isShownAtOnce) std::fprintf(stderr, "The log:\n%s", m_text.c_str());
}

void LogWatcher::expect(const std::string& part) {
    std::lock_guard lock(m_mutex);
    // Announcing a part again keeps its entry, so a complaint that has already come still counts.
    m_hasCome.emplace(part, false);
}

std::string LogWatcher::text() const {
    std::lock_guard lock(m_mutex);
    return m_text;
}

void LogWatcher::hear(eng::LogLevel level, const std::string& line) {
    std::lock_guard lock(m_mutex);
    if (isShownAtOnce) std::fprintf(stderr, "%c/game: %s\n", "DIWE"[int(level)], line.c_str());
    m_text += line + "\n";
    if (level < eng::LogLevel::Warning) return;
    bool isExpected = false;
    // The loop goes on after a match, as one line may fulfil several announcements.
    for (auto& [part, hasCome] : m_hasCome)
        if (line.find(part) != line.npos) isExpected = hasCome = true;
    if (!isExpected) ADD_FAILURE() << "in the log: " << line;
}
