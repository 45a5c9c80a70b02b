#include "cloud/LocalCloud.h"

#include <utility>

void LocalCloud::fail(const std::string& operation, const std::string& name, const std::string& message, int times)
{
    const std::lock_guard lock(m_testLock);
    m_faults.push_back({operation, name, message, times});
}

void LocalCloud::functionError(const std::string& function, const std::string& text)
{
    const std::lock_guard lock(m_testLock);
    m_functionErrors[function] = text;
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

void LocalCloud::breakDownload(const std::string& key, uint64_t bytes)
{
    const std::lock_guard lock(m_testLock);
    m_breaks[key] = bytes;
}

std::optional<uint64_t> LocalCloud::downloadBreak(const std::string& key) const
{
    const std::lock_guard lock(m_testLock);
    const auto found = m_breaks.find(key);
    return found == m_breaks.end() ? std::nullopt : std::optional(found->second);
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
    const std::lock_guard lock(m_tablesLock);
    return m_tables->get(kPrefix + base, key);
}

std::vector<Item> LocalCloud::rows(const std::string& base)
{
    const std::lock_guard lock(m_tablesLock);
    return m_tables->rows(kPrefix + base);
}

void LocalCloud::put(const std::string& base, const Item& item)
{
    const std::lock_guard lock(m_tablesLock);
    m_tables->put(kPrefix + base, item);
}
