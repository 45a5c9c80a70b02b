#include "platform/PlatformLink.h"

#include <atomic>

#include "base/MapValue.h"
#include "engine/Log.h"
#include "engine/Workers.h"
#include "platform/PlayerWrites.h"
#include "platform/TableCalls.h"
#include "player/DataManager.h"

namespace {
constexpr const char* kTag = "PlatformLink";
constexpr const char* kTable = "ProgressiveData";

// Of all jackpots. A value that was asked for before a reset was answered may be the one that has just been won.
std::atomic<int> s_resetsSent;
std::atomic<int> s_resetsAnswered;

void updateValue(
    const std::string& operation, const std::string& name, const std::string& expression, const AttributeValue& value)
{
    auto request = rowUpdate(kTable, {"PName", cloudText(name)}, expression);
    request.AddExpressionAttributeValues(":val", value);
    if (updateTableRow(request,
            {.headline = operation + " call NOT successful (" + name + ")", .errorName = operation + " error"}))
        log(LogLevel::Debug, kTag, "%s for: %s", operation.c_str(), name.c_str());
}

void readValue(const std::string& name, const std::function<void(const std::string&, int64_t)>& onValue)
{
    const int resetsAnswered = s_resetsAnswered;
    const auto row = readTableRow(kTable, {"PName", cloudText(name)},
        {.headline = "getProgressiveValue call NOT successful", .errorName = "getProgressiveValue error"});
    if (!row)
        return;
    const std::string digits = valueAt(*row, "PValue").number;
    if (digits.empty())
        return log(LogLevel::Error, kTag, "getProgressiveValue: returned empty value for: %s", name.c_str());
    post([=] {
        if (resetsAnswered == s_resetsSent)
            onValue(name, wholeNumber(digits));
    });
}
}

void PlatformLink::incrementProgressive(const std::string& name, int64_t amount)
{
    PlayerWrites::get().add(DataManager::getInstance()->getPlayerUUID(),
        [=] { updateValue("incrementProgressive", name, "ADD PValue :val", cloudNumber(amount)); });
}

void PlatformLink::resetProgressive(const std::string& name, int64_t value)
{
    ++s_resetsSent;
    PlayerWrites::get().add(DataManager::getInstance()->getPlayerUUID(), [=] {
        updateValue("resetProgressive", name, "SET PValue = :val", cloudNumber(value));
        ++s_resetsAnswered;
    });
}

void PlatformLink::getProgressiveValue(
    const std::string& name, std::function<void(const std::string& name, int64_t value)> onValue)
{
    startThread("getProgressiveValue", [name, onValue = std::move(onValue)] { readValue(name, onValue); });
}
