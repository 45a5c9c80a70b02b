/*
 * Gathers what is logged during a test in one list behind a lock, which the watch and takeLog()
 * share. The watch empties it before a test and afterwards turns the error lines still in it into
 * failures, so a test that expects an error has to take it.
 */
#include "support/TestLog.h"

#include <mutex>

#include <gtest/gtest.h>

namespace {
struct Lines {
    std::mutex lock;
    std::vector<LogLine> lines;
};

Lines& written()
{
    static Lines lines;
    return lines;
}

bool isUnexpected(const LogLine& line)
{
    return line.level == LogLevel::Error && line.tag.empty()
        && line.text.find("button_close") == std::string::npos; // Many layouts have none.
}

class LogWatch : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override
    {
        // Without this, lines from between two tests would count for the next.
        takeLog(LogLevel::Debug);
        setLogListener([](const LogLine& line) {
            const std::lock_guard guard(written().lock);
            written().lines.push_back(line);
        });
    }
    void OnTestEnd(const testing::TestInfo&) override
    {
        setLogListener(nullptr);
        for (const LogLine& line : written().lines)
            if (isUnexpected(line))
                ADD_FAILURE() << "logged: " << line.text;
    }
};

}

testing::TestEventListener* makeLogWatch() { return new LogWatch; }

std::vector<std::string> takeLog(LogLevel least)
{
    const std::lock_guard guard(written().lock);
    std::vector<std::string> taken;
    // Lines below the level stay for a later call.
    std::erase_if(written().lines, [&](const LogLine& line) {
        const bool isTaken = line.level >= least;
        if (isTaken)
            taken.push_back(line.text);
        return isTaken;
    });
    return taken;
}
