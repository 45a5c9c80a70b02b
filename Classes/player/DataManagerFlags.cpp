#include "player/DataManager.h"

#include "base/MapValue.h"
#include "base/TimeHelpers.h"
#include "engine/Log.h"
#include "platform/PlatformLink.h"

int64_t DataManager::getFlag(const std::string& name) const { return valueAt(m_flags, name); }

void DataManager::setPrizeInventoryCount(const std::string& prizeKey, int count)
{
    log("[][]setPrizeInventoryCount for %s: %d", prizeKey.c_str(), count);
    m_prizeInventory[prizeKey] = count;
}

int DataManager::getPrizeInventoryCount(const std::string& prizeKey) const
{
    return valueAt(m_prizeInventory, prizeKey);
}

bool DataManager::prizeWheelActive() const
{
    // Both times are UTC texts of one form, so they sort as they follow each other.
    return m_havePrizeWheel && getPrizeInventoryCount("PrizeWheel") > 0 && m_prizeWheelStart < getISOTimeString();
}

bool DataManager::qodReady()
{
    if (!isTriviaEnabled() || !isQoDEnabled())
        return false;
    const int today = static_cast<int>(getEpochDay());
    const int last = PlatformLink::getSyncIntForKey("lastQoD");
    if (last != 0)
        return today != last;
    PlatformLink::saveSyncIntForKey(today, "lastQoD");
    return false;
}
