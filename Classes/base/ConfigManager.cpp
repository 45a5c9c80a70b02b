#include "base/ConfigManager.h"

#include <rapidjson/document.h>

#include "engine/JsonFile.h"
#include "engine/Log.h"
#include "platform/PlatformLink.h"
#include "shell/GameApplication.h"

namespace {
const rapidjson::Value kMissing;

const rapidjson::Value* memberOf(const rapidjson::Value& object, const std::string& name)
{
    const auto found = object.FindMember(name.c_str());
    return found == object.MemberEnd() ? nullptr : &found->value;
}

std::string textOf(const rapidjson::Value& value) { return value.IsString() ? value.GetString() : ""; }
int32_t intOf(const rapidjson::Value& value) { return value.IsInt() ? value.GetInt() : 0; }

template <class Type, class Read> std::vector<Type> listOf(const rapidjson::Value& value, Read read)
{
    std::vector<Type> list;
    if (!value.IsArray())
        return list;
    list.reserve(value.Size());
    for (const auto& element : value.GetArray())
        list.push_back(read(element));
    return list;
}
}

ConfigManager::ConfigManager()
    : m_document(std::make_unique<rapidjson::Document>(rapidjson::kObjectType))
{
}

ConfigManager::ConfigManager(const std::string& fileName, const std::string& folder, const std::string& bucket)
    : ConfigManager()
{
    loadConfigFile(bucket, folder, fileName);
}

ConfigManager::~ConfigManager() = default;

void ConfigManager::loadConfigFile(const std::string& bucket, const std::string& folder, const std::string& fileName)
{
    if (readJsonData(PlatformLink::readFileAtPathInBucket(bucket, folder, fileName)))
        return setReady();
    log(LogLevel::Error, "", "loadConfigFile: Unable to load config file data...aborting");
    setFailed();
}

bool ConfigManager::loadConfigString(const std::string& text)
{
    const bool isLoaded = readJsonData(text);
    if (!isLoaded)
        log(LogLevel::Error, "", "loadConfigString: Unable to load default data...aborting");
    m_status = isLoaded ? ConfigStatus::Ready : ConfigStatus::Failed;
    return isLoaded;
}

bool ConfigManager::readJsonData(const std::string& text)
{
    if (isTooDeep(text)) {
        log(LogLevel::Error, "", "readJsonData: nested too deeply");
        return false;
    }
    // Parsed aside: a broken text leaves the document as the last good one made it.
    auto document = std::make_unique<rapidjson::Document>();
    document->Parse(text.c_str());
    if (document->HasParseError()) {
        log(LogLevel::Error, "", "readJsonData: Error Parsing: %d\n---- data ----\n%s\n--------------",
            static_cast<int>(document->GetParseError()), text.c_str());
        return false;
    }
    m_document = std::move(document);
    if (m_document->IsObject())
        return true;
    log(LogLevel::Error, "", "readJsonData: Root is not an Object");
    return false;
}

void ConfigManager::clearConfiguration()
{
    log("clearConfiguration");
    m_status = ConfigStatus::NotLoaded;
}

std::vector<std::string> ConfigManager::keyToVector(const std::string& key)
{
    std::vector<std::string> parts;
    if (key.starts_with('.'))
        return parts; // Names the root.
    size_t start = 0;
    for (size_t dot = key.find('.'); dot != std::string::npos; dot = key.find('.', start)) {
        parts.push_back(key.substr(start, dot - start));
        start = dot + 1;
    }
    parts.push_back(key.substr(start));
    return parts;
}

const rapidjson::Value& ConfigManager::getTargetValue(const std::string& key) const
{
    const rapidjson::Value* value = m_document.get();
    for (const std::string& part : keyToVector(key)) {
        if (!value->IsObject()) {
            GameApplication::criticalError("value of type " + std::to_string(static_cast<int>(value->GetType()))
                + " can't contain object (" + part + ")");
            return kMissing;
        }
        value = memberOf(*value, part);
        if (!value)
            return kMissing;
    }
    return *value;
}

bool ConfigManager::hasTarget(const std::string& key) const
{
    const rapidjson::Value* value = m_document.get();
    for (const std::string& part : keyToVector(key)) {
        value = value->IsObject() ? memberOf(*value, part) : nullptr;
        if (!value)
            return false;
    }
    return true;
}

std::string ConfigManager::getString(const std::string& key) const { return textOf(getTargetValue(key)); }
int32_t ConfigManager::getInt(const std::string& key) const { return intOf(getTargetValue(key)); }
bool ConfigManager::getBool(const std::string& key) const { return getInt(key) != 0; }

double ConfigManager::getDouble(const std::string& key) const
{
    const rapidjson::Value& value = getTargetValue(key);
    return value.IsDouble() ? value.GetDouble() : 0.0;
}

std::vector<std::string> ConfigManager::getKeys(const std::string& key) const
{
    std::vector<std::string> names;
    const rapidjson::Value& value = getTargetValue(key);
    if (value.IsObject())
        for (const auto& member : value.GetObject())
            names.emplace_back(member.name.GetString());
    return names;
}

std::vector<std::string> ConfigManager::getStringArray(const std::string& key) const
{
    return listOf<std::string>(getTargetValue(key), textOf);
}

std::vector<int32_t> ConfigManager::getIntArray(const std::string& key) const
{
    return listOf<int32_t>(getTargetValue(key), intOf);
}

std::vector<int64_t> ConfigManager::getInt64Array(const std::string& key) const
{
    return listOf<int64_t>(
        getTargetValue(key), [](const rapidjson::Value& value) { return value.IsInt64() ? value.GetInt64() : 0; });
}

std::vector<bool> ConfigManager::getBoolArray(const std::string& key) const
{
    return listOf<bool>(getTargetValue(key), [](const rapidjson::Value& value) { return intOf(value) != 0; });
}

std::vector<double> ConfigManager::getDoubleArray(const std::string& key) const
{
    return listOf<double>(
        getTargetValue(key), [](const rapidjson::Value& value) { return value.IsNumber() ? value.GetDouble() : 0.0; });
}

SoundData_t ConfigManager::getSound(const std::string& key) const
{
    if (!getTargetValue(key).IsObject())
        return {};
    return {.lead = getString(key + ".lead"),
        .main = getString(key + ".main"),
        .tail = getString(key + ".tail"),
        .volume = getDouble(key + ".volume"),
        .playTime = getDouble(key + ".playTime"),
        .useAppResource = getInt(key + ".useAppResource")};
}

std::map<std::string, SoundData_t> ConfigManager::getSoundSet(const std::string& key) const
{
    std::map<std::string, SoundData_t> sounds;
    for (const std::string& name : getKeys(key))
        sounds[name] = getSound(key + "." + name);
    return sounds;
}
