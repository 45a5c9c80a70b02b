#pragma once

#include <cstdint>
#include <map>
#include <mutex>
#include <string>

// One value of the player's synced row.
struct syncValue {
    enum Type { Integer = 0, Double = 1, String = 2 };

    Type type = Integer;
    int64_t longValue = 0;
    std::string stringValue {};
    double doubleValue = 0;
    bool dirty = false; // Changed since the last flush.

    static syncValue of(int64_t value) // May have been a double: the cloud gives 2.0 back as 2.
    {
        return {.type = Integer, .longValue = value, .doubleValue = static_cast<double>(value)};
    }
    static syncValue of(double value) { return {.type = Double, .doubleValue = value}; }
    static syncValue of(const std::string& value) { return {.type = String, .stringValue = value}; }
};

// The synced keys of the signed-in player: a cache of the player's cloud row.
// The engine thread writes it; the managed thread may read it too.
class SyncManager {
public:
    static SyncManager* getInstance();
    static void clearInstance();

    bool initialized() const;
    void setInitialized(); // The cloud row is in the cache.
    bool isDirty() const;
    void setClean();

    bool haveSyncValueForKey(const std::string& key) const;
    int64_t getLongValueForKey(const std::string& key) const; // 0 when absent or of another type.
    double getDoubleValueForKey(const std::string& key) const;
    std::string getStringValueForKey(const std::string& key) const;

    void keepLongValueForKey(int64_t value, const std::string& key, bool dirty);
    void keepDoubleValueForKey(double value, const std::string& key, bool dirty);
    void keepStringValueForKey(const std::string& value, const std::string& key, bool dirty);
    void keepIfMissing(const std::string& key, syncValue value); // Marked changed. One that came meanwhile stays.

    void syncNow(); // Writes every changed value to the cloud.
    void forgetPlayer(); // Back to the start, for another player's row.

private:
    SyncManager() = default;
    syncValue find(const std::string& key) const;
    void keep(const std::string& key, syncValue value, bool dirty);

    mutable std::mutex m_mutex;
    bool m_isInitialized = false;
    bool m_isDirty = false;
    std::map<std::string, syncValue> m_values;
};
