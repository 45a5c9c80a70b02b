#include "player/SyncManager.h"

#include <iostream>
#include <memory>
#include <utility>
#include <vector>

#include "base/MapValue.h"
#include "platform/PlatformLink.h"

namespace {
std::unique_ptr<SyncManager> s_instance;

void write(const std::string& key, const syncValue& value)
{
    switch (value.type) {
    case syncValue::Integer: return PlatformLink::writeSyncLongForKey(value.longValue, key);
    case syncValue::Double: return PlatformLink::writeSyncDoubleForKey(value.doubleValue, key);
    case syncValue::String: return PlatformLink::writeSyncStringForKey(value.stringValue, key);
    }
}
}

SyncManager* SyncManager::getInstance()
{
    static std::mutex creation; // The managed thread may come first.
    const std::lock_guard lock(creation);
    if (!s_instance)
        s_instance.reset(new SyncManager);
    return s_instance.get();
}

void SyncManager::clearInstance() { s_instance.reset(); }

bool SyncManager::initialized() const
{
    const std::lock_guard lock(m_mutex);
    return m_isInitialized;
}

void SyncManager::setInitialized()
{
    const std::lock_guard lock(m_mutex);
    m_isInitialized = true;
}

bool SyncManager::isDirty() const
{
    const std::lock_guard lock(m_mutex);
    return m_isDirty;
}

void SyncManager::setClean()
{
    const std::lock_guard lock(m_mutex);
    m_isDirty = false;
}

bool SyncManager::haveSyncValueForKey(const std::string& key) const
{
    const std::lock_guard lock(m_mutex);
    return m_values.contains(key);
}

int64_t SyncManager::getLongValueForKey(const std::string& key) const { return find(key).longValue; }
double SyncManager::getDoubleValueForKey(const std::string& key) const { return find(key).doubleValue; }
std::string SyncManager::getStringValueForKey(const std::string& key) const { return find(key).stringValue; }

void SyncManager::keepLongValueForKey(int64_t value, const std::string& key, bool dirty)
{
    keep(key, syncValue::of(value), dirty);
}

void SyncManager::keepDoubleValueForKey(double value, const std::string& key, bool dirty)
{
    keep(key, syncValue::of(value), dirty);
}

void SyncManager::keepStringValueForKey(const std::string& value, const std::string& key, bool dirty)
{
    keep(key, syncValue::of(value), dirty);
}

void SyncManager::keepIfMissing(const std::string& key, syncValue value)
{
    const std::lock_guard lock(m_mutex);
    value.dirty = true;
    m_isDirty |= m_values.try_emplace(key, std::move(value)).second;
}

void SyncManager::syncNow()
{
    std::cout << "syncNow" << std::endl;
    std::vector<std::pair<std::string, syncValue>> changed;
    {
        const std::lock_guard lock(m_mutex);
        for (auto& [key, value] : m_values)
            if (std::exchange(value.dirty, false))
                changed.emplace_back(key, value);
        m_isDirty = false;
    }
    for (const auto& [key, value] : changed)
        write(key, value);
}

void SyncManager::forgetPlayer()
{
    const std::lock_guard lock(m_mutex);
    m_isInitialized = false;
    m_isDirty = false;
    m_values.clear();
}

syncValue SyncManager::find(const std::string& key) const
{
    const std::lock_guard lock(m_mutex);
    return valueAt(m_values, key);
}

void SyncManager::keep(const std::string& key, syncValue value, bool dirty)
{
    const std::lock_guard lock(m_mutex);
    value.dirty = dirty;
    m_values[key] = std::move(value);
    m_isDirty |= dirty;
}
