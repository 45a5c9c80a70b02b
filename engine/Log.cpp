#include "engine/Log.h"

#include <cstdarg>
#include <cstdio>
#include <mutex>

#ifdef __ANDROID__
#include <android/log.h>
#endif

namespace {
std::mutex listenerMutex;
std::function<void(const LogLine&)>& listener()
{
    static std::function<void(const LogLine&)> current;
    return current;
}

std::string formatted(const char* format, va_list arguments)
{
    va_list again;
    va_copy(again, arguments);
    const int length = std::vsnprintf(nullptr, 0, format, arguments);
    std::string text(length > 0 ? static_cast<size_t>(length) : 0, '\0');
    std::vsnprintf(text.data(), text.size() + 1, format, again);
    va_end(again);
    return text;
}

#ifdef __ANDROID__ // An app's standard output leads nowhere.
void print(const LogLine& line)
{
    constexpr int kPriorities[]
        = {ANDROID_LOG_DEBUG, ANDROID_LOG_INFO, ANDROID_LOG_WARN, ANDROID_LOG_ERROR, ANDROID_LOG_FATAL};
    __android_log_write(kPriorities[static_cast<int>(line.level)], line.tag.c_str(), line.text.c_str());
}
#else
void print(const LogLine& line)
{
    std::FILE* stream = line.level >= LogLevel::Warning ? stderr : stdout;
    if (stream == stderr)
        std::fflush(stdout); // Else a fault stands before what led to it, wherever both go into one file.
    if (line.tag.empty())
        std::fprintf(stream, "%s\n", line.text.c_str());
    else
        std::fprintf(stream, "%s: %s\n", line.tag.c_str(), line.text.c_str());
}
#endif

void write(LogLine line)
{
    print(line);
    std::function<void(const LogLine&)> listen;
    {
        const std::lock_guard lock(listenerMutex);
        listen = listener();
    }
    if (listen)
        listen(line);
}
}

void log(const char* format, ...)
{
    va_list arguments;
    va_start(arguments, format);
    LogLine line {.text = formatted(format, arguments)};
    va_end(arguments);
    write(std::move(line));
}

void log(LogLevel level, const char* tag, const char* format, ...)
{
    va_list arguments;
    va_start(arguments, format);
    LogLine line {.level = level, .tag = tag, .text = formatted(format, arguments)};
    va_end(arguments);
    write(std::move(line));
}

void setLogListener(std::function<void(const LogLine&)> next)
{
    const std::lock_guard lock(listenerMutex);
    listener() = std::move(next);
}

void reportFailedAssertion(std::string_view message, const char* file, const char* function)
{
    log(LogLevel::Critical, "engine", "%.*s (%s, %s)", static_cast<int>(message.size()), message.data(), function,
        file);
}
