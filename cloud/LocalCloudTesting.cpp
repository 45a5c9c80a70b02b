#include "cloud/LocalCloud.h"

#include <utility>

namespace {
constexpr const char* kRestOfDownload = "Rest of download";
}

void LocalCloud::fail(const std::string& operation, const std::string& name, const std::string& message, int times)
{
    const std::lock_guard lock(m_testLock);
    m_faults.push_back({.operation = operation, .name = name, .message = message, .times = times});
}

void LocalCloud::loseAnswers(const std::string& operation, const std::string& name, int times)
{
    const std::lock_guard lock(m_testLock);
    m_faults.push_back({.operation = operation, .name = name, .times = times, .isAnswerLost = true});
}

void LocalCloud::functionError(const std::string& function, const std::string& message)
{
    const std::lock_guard lock(m_testLock);
    m_functionErrors[function] = message;
}

void LocalCloud::recover()
{
    const std::lock_guard lock(m_testLock);
    m_faults.clear();
    m_functionErrors.clear();
}

void LocalCloud::reply(const std::string& function, const std::string& text)
{
    const std::lock_guard lock(m_testLock);
    m_replies[function] = text;
}

void LocalCloud::hold(const std::string& operation, const std::string& name)
{
    const std::lock_guard lock(m_testLock);
    m_held.emplace_back(operation, name);
}

void LocalCloud::release()
{
    const std::lock_guard lock(m_testLock);
    m_held.clear();
    m_wakingCount += std::exchange(m_heldCount, 0);
    m_released.notify_all();
}

void LocalCloud::stopDownload(const std::string& key, const DownloadStop& stop)
{
    const std::lock_guard lock(m_testLock);
    m_stops[key] = stop;
    if (stop.kind == Stop::Hold)
        m_held.emplace_back(kRestOfDownload, key);
}

std::optional<LocalCloud::DownloadStop> LocalCloud::downloadStop(const std::string& key) const
{
    const std::lock_guard lock(m_testLock);
    const auto found = m_stops.find(key);
    return found == m_stops.end() ? std::nullopt : std::optional(found->second);
}

void LocalCloud::waitForRelease(const std::string& key)
{
    std::unique_lock lock(m_testLock);
    waitWhileHeld(lock, kRestOfDownload, key);
}

void LocalCloud::waitForCredentials()
{
    std::unique_lock lock(m_testLock);
    waitWhileHeld(lock, "GetCredentials", "");
}

std::vector<LocalCloud::Call> LocalCloud::calls() const
{
    const std::lock_guard lock(m_testLock);
    return m_calls;
}

std::vector<std::string> LocalCloud::problems() const
{
    const std::lock_guard lock(m_testLock);
    return m_problems;
}

bool LocalCloud::idle() const
{
    const std::lock_guard lock(m_testLock);
    return m_runningCount == 0;
}

Item LocalCloud::row(const std::string& base, const Item& key)
{
    return transact([&](TableStore& tables) { return tables.get(kPrefix + base, key); });
}

std::vector<Item> LocalCloud::rows(const std::string& base)
{
    return transact([&](TableStore& tables) { return tables.rows(kPrefix + base); });
}

void LocalCloud::put(const std::string& base, const Item& item)
{
    transact([&](TableStore& tables) { tables.put(kPrefix + base, item); });
}
