#include "platform/PlatformLink.h"

#include <array>
#include <charconv>

#include "base/Base64.h"
#include "base/ConfigManager.h"
#include "base/MapValue.h"
#include "engine/Log.h"
#include "engine/Workers.h"
#include "platform/TableCalls.h"
#include "player/DataManager.h"

namespace {
constexpr const char* kTag = "PlatformLink";
constexpr int kFirstComputedLevel = 70;
constexpr std::array kEconomyAttributes = {"XPReq", "BetMultMax", "BonusCredits", "Gems", "Unlock", "QoD", "BonusQ"};
using EconomyValues = std::array<int32_t, kEconomyAttributes.size()>; // In that order.

const FailureReport kFailedLevel = failedTableCall("operator()", 2765, "Unable to load Level data.");
const FailureReport kFailedConfiguration = failedTableCall("operator()", 410, "Unable to load configuration.");

void addEconomyData(int level, const EconomyValues& values)
{
    DataManager::getInstance()->addEconomyData(
        level, values[0], values[1], values[2], values[3], values[4], values[5], values[6]);
}

EconomyValues computeLevel(int level)
{
    return {(level - 70) * 100'000 + 5'000'000, 20'000, 75'000, 1, 0, 2500, 2500}; // Every game is open by then.
}

std::optional<EconomyValues> readLevel(const CloudRow& row)
{
    EconomyValues values {};
    for (size_t i = 0; i < values.size(); ++i) {
        const std::string digits = valueAt(row, kEconomyAttributes[i]).number;
        if (std::from_chars(digits.data(), digits.data() + digits.size(), values[i]).ec != std::errc())
            return {};
    }
    return values;
}

void loadLevelRow(int level)
{
    const auto row = readTableRow("GEconomy", {"Level", cloudNumber(level)}, kFailedLevel);
    if (!row)
        return;
    if (const auto values = readLevel(*row)) {
        log(LogLevel::Debug, kTag, "Loaded Game Level Data for Level: %d", level);
        post([=] { addEconomyData(level, *values); });
    } else {
        report(kFailedLevel, "No complete row for level " + std::to_string(level));
    }
}
}

void PlatformLink::loadGameLevelData(int32_t level)
{
    if (level < kFirstComputedLevel)
        startThread("loadGameLevelData", [level] { loadLevelRow(level); });
    else
        addEconomyData(level, computeLevel(level));
}

void PlatformLink::loadDynamoDBConfig(const std::string& tableName, const std::string& keyName,
    const std::string& keyValue, const std::shared_ptr<ConfigManager>& configManager, bool isRetry)
{
    startThread("loadDynamoDBConfig", [=] {
        const auto row
            = readTableRow(tableName, {keyName.c_str(), cloudText(keyValue)}, toldOnce(kFailedConfiguration, isRetry));
        post([=] {
            if (!row)
                return configManager->setFailed(); // Somebody waits for the outcome.
            const auto bytes = base64_decode(valueAt(*row, "json64").text);
            configManager->loadConfigString({bytes.begin(), bytes.end()});
        });
    });
}
