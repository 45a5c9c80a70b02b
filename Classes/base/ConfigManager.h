#pragma once

#include <atomic>
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include <rapidjson/fwd.h>

#include "base/SoundData.h"

// Whether a store holds what it was asked to load.
namespace ConfigStatus {
enum : int { NotLoaded = 0, Ready = 1, Failed = 2 };
}

// One JSON document, read by dotted keys: "slots.Aurora.sceneTemplate". A look-up never fails: what is absent or of
// another kind yields "", 0, 0.0, false or an empty list. Flags are integers, reals are written with a point.
class ConfigManager {
public:
    ConfigManager();
    ConfigManager(const std::string& fileName, const std::string& folder, const std::string& bucket);
    ~ConfigManager();
    ConfigManager(const ConfigManager&) = delete;
    ConfigManager& operator=(const ConfigManager&) = delete;

    void loadConfigFile(const std::string& bucket, const std::string& folder, const std::string& fileName);
    bool loadConfigString(const std::string& text);
    bool readJsonData(const std::string& text);
    void clearConfiguration(); // The document answers until the next load.
    void setReady() { m_status = ConfigStatus::Ready; }
    void setFailed() { m_status = ConfigStatus::Failed; }
    int getStatus() const { return m_status; } // Any thread.
    const rapidjson::Document& getConfigData() const { return *m_document; }

    static std::vector<std::string> keyToVector(const std::string& key);
    const rapidjson::Value& getTargetValue(const std::string& key) const;
    bool hasTarget(const std::string& key) const;

    std::string getString(const std::string& key) const;
    int32_t getInt(const std::string& key) const;
    bool getBool(const std::string& key) const; // Only an integer other than 0 is true.
    double getDouble(const std::string& key) const; // An integer reads 0.0.
    std::vector<std::string> getKeys(const std::string& key) const; // In document order.
    std::vector<std::string> getStringArray(const std::string& key) const;
    std::vector<int32_t> getIntArray(const std::string& key) const;
    std::vector<int64_t> getInt64Array(const std::string& key) const;
    std::vector<bool> getBoolArray(const std::string& key) const;
    std::vector<double> getDoubleArray(const std::string& key) const; // Integers are converted here.
    SoundData_t getSound(const std::string& key) const;
    std::map<std::string, SoundData_t> getSoundSet(const std::string& key) const;

    void dumpConfiguration() const;

private:
    void dumpString(const std::string& text, int width) const;
    void dumpObject(const rapidjson::Value& object, int width) const;
    void dumpArray(const std::string& name, const rapidjson::Value& array, int width) const;
    void dumpScalar(const std::string& name, const rapidjson::Value& value, int width) const;

    std::unique_ptr<rapidjson::Document> m_document;
    std::atomic<int> m_status = ConfigStatus::NotLoaded; // Written last: workers wait for it.
};
