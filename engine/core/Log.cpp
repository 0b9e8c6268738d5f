/*
 * Formats printf-style lines and passes them to one process-wide sink, or to the platform's log
 * when none is set. The variadic functions differ in level and tag and meet in the write that
 * formats, which calls the write that delivers. Assertions take the same path as errors, with
 * their cause and place added. The sink is shared by all threads under a mutex.
 */
#include "core/Log.h"

#include <atomic>
#include <cstdarg>
#include <cstdio>
#include <cstdlib>
#include <mutex>
#include <string>
#include <utility>

#ifdef __ANDROID__
#include <android/log.h>
#endif

namespace eng {

namespace {

std::mutex sinkMutex;
LogSink currentSink;
// Mirrors whether currentSink is set, so isTracing can ask without taking the lock.
std::atomic<bool> hasSink = false;

void writeToPlatform(LogLevel level, std::string_view tag, std::string_view line) {
#ifdef __ANDROID__
    // Indexed by LogLevel, so the order must follow the enum.
    constexpr int priorities[] = {ANDROID_LOG_DEBUG, ANDROID_LOG_INFO, ANDROID_LOG_WARN, ANDROID_LOG_ERROR};
    __android_log_print(priorities[int(level)], std::string(tag).c_str(), "%.*s", int(line.size()),
                        line.data());
#else
    constexpr char letters[] = "DIWE";
    std::fprintf(stderr, "%c/%.*s: %.*s\n", letters[int(level)], int(tag.size()), tag.data(),
                 int(line.size()), line.data());
#endif
}

void write(LogLevel level, std::string_view tag, std::string_view line) {
    // The sink is copied and then called outside the lock, so it may itself log or set another
    // sink; the mutex is not recursive.
    LogSink sink;
    {
        std::lock_guard lock(sinkMutex);
        sink = currentSink;
    }
    if (sink)
        sink(level, tag, line);
    else
        writeToPlatform(level, tag, line);
}

void write(LogLevel level, const char* tag, const char* format, va_list arguments) {
    // The first vsnprintf uses up the arguments, so a second pass needs its own copy.
    va_list again;
    va_copy(again, arguments);
    char shortLine[512];
    int length = std::vsnprintf(shortLine, sizeof shortLine, format, arguments);
    // 511 characters fit beside the ending zero; a line of 512 is formatted again into a string of
    // 513, whose zero is then dropped.
    if (length >= int(sizeof shortLine)) {
        std::string line(size_t(length) + 1, '\0');
        std::vsnprintf(line.data(), line.size(), format, again);
        line.pop_back();
        write(level, tag, line);
    } else if (length >= 0) {
        write(level, tag, std::string_view(shortLine, size_t(length)));
    }
    va_end(again);
}

constexpr const char* kTag = "game";

std::atomic<std::string (*)()> assertionCause = nullptr;

}  // namespace

void log(const char* format, ...) {
    va_list arguments;
    va_start(arguments, format);
    write(LogLevel::Debug, kTag, format, arguments);
    va_end(arguments);
}

bool isTracing() {
    // The environment is read once, at the first call, while the sink is asked for again each
    // time.
    static const bool isAskedFor = std::getenv("GAME_TRACE");
    return isAskedFor || hasSink;
}

void trace(const char* format, ...) {
    if (!isTracing()) return;
    va_list arguments;
    va_start(arguments, format);
    write(LogLevel::Debug, kTag, format, arguments);
    va_end(arguments);
}

void logWarning(const char* format, ...) {
    va_list arguments;
    va_start(arguments, format);
    write(LogLevel::Warning, kTag, format, arguments);
    va_end(arguments);
}

void logError(const char* format, ...) {
    va_list arguments;
    va_start(arguments, format);
    write(LogLevel::Error, kTag, format, arguments);
    va_end(arguments);
}

void log(LogLevel level, const char* tag, const char* format, ...) {
    va_list arguments;
    va_start(arguments, format);
    write(level, tag, format, arguments);
    va_end(arguments);
}

void assertion(std::string_view message, std::source_location place) {
    const auto findCause = assertionCause.load();
    const std::string cause = findCause ? findCause() : "";
    // The cause stands directly before the message, so it must bring its own separator.
    logError("%s%.*s (%s, %s, line %u)", cause.c_str(), int(message.size()), message.data(),
             place.file_name(), place.function_name(), unsigned(place.line()));
}

void setAssertionCause(std::string (*cause)()) {
    assertionCause = cause;
}

LogSink setLogSink(LogSink sink) {
    std::lock_guard lock(sinkMutex);
    // Must come before the move, which leaves the parameter in an unspecified state.
    hasSink = bool(sink);
    return std::exchange(currentSink, std::move(sink));
}

}  // namespace eng
