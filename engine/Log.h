#pragma once

#include <functional>
#include <string>
#include <string_view>

enum class LogLevel { Debug, Info, Warning, Error, Critical };

// One finished line of the log.
struct LogLine {
    LogLevel level = LogLevel::Info;
    std::string tag {}; // Empty for the game's own lines.
    std::string text {};
};

// Writes one line of any length, printf style. A text from outside is an argument, never the format.
[[gnu::format(printf, 1, 2)]] void log(const char* format, ...);
[[gnu::format(printf, 3, 4)]] void log(LogLevel level, const char* tag, const char* format, ...);

// Sends every further line here too, from whichever thread wrote it; null ends that.
void setLogListener(std::function<void(const LogLine&)> listener);

// What our own code guarantees inside the engine: logs a critical error with its place, never aborts.
#define ENGINE_ASSERT(condition, message)                                                                              \
    ((condition) ? true : (reportFailedAssertion(message, __FILE__, __func__), false))
void reportFailedAssertion(std::string_view message, const char* file, const char* function);
