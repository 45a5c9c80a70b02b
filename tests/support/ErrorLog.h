#pragma once

#include <mutex>
#include <string>
#include <utility>
#include <vector>

#include "engine/Log.h"

// Collects the error lines written while it lives.
class ErrorLog {
public:
    ErrorLog()
    {
        setLogListener([this](const LogLine& line) {
            const std::lock_guard guard(m_lock);
            if (line.level == LogLevel::Error)
                m_lines.push_back(line.text);
        });
    }
    ~ErrorLog() { setLogListener(nullptr); }
    ErrorLog(const ErrorLog&) = delete;
    ErrorLog& operator=(const ErrorLog&) = delete;

    std::vector<std::string> take()
    {
        const std::lock_guard guard(m_lock);
        return std::exchange(m_lines, {});
    }

private:
    std::mutex m_lock;
    std::vector<std::string> m_lines;
};
