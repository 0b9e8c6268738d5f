#pragma once

#include <functional>
#include <source_location>
#include <string>
#include <string_view>

namespace eng {

enum class LogLevel { Debug, Info, Warning, Error };

/// Writes one line, printf style. Never pass a text that came from outside as the format.
[[gnu::format(printf, 1, 2)]] void log(const char* format, ...);
[[gnu::format(printf, 1, 2)]] void logError(const char* format, ...);
[[gnu::format(printf, 3, 4)]] void log(LogLevel level, const char* tag, const char* format, ...);
/// For a resource that is missing, without which the game goes on.
[[gnu::format(printf, 1, 2)]] void logWarning(const char* format, ...);

/// Whether anybody reads the lines of `trace`: a sink, or a developer who has set GAME_TRACE in the
/// environment.
bool isTracing();
/// For lines that come many times a second. They cost next to nothing while nobody reads them.
[[gnu::format(printf, 1, 2)]] void trace(const char* format, ...);

/// Reports a broken expectation with its place in the source; the caller goes on, or gives up its own step:
/// `if (!check(label, "label missing")) return;`.
void assertion(std::string_view message, std::source_location place = std::source_location::current());
inline bool check(bool holds, std::string_view message,
                  std::source_location place = std::source_location::current()) {
    if (!holds) assertion(message, place);
    return holds;
}

/// Tells what led to a broken expectation on this thread, such as the line of a script; empty when nothing is
/// known. `assertion` writes it down too.
void setAssertionCause(std::string (*cause)());

/// Receives every line in place of the platform's log, until null is set again.
using LogSink = std::function<void(LogLevel, std::string_view tag, std::string_view line)>;
/// Gives the one before.
LogSink setLogSink(LogSink sink);

}  // namespace eng
