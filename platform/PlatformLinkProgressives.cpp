#include "platform/PlatformLink.h"

#include "base/MapValue.h"
#include "engine/Log.h"
#include "engine/Workers.h"
#include "platform/TableCalls.h"

namespace {
constexpr const char* kTag = "PlatformLink";
constexpr const char* kTable = "ProgressiveData";

bool updateValue(const std::string& name, const char* expression, int64_t value, const FailureReport& failure)
{
    auto request = rowUpdate(kTable, {"PName", cloudText(name)}, expression);
    request.AddExpressionAttributeValues(":val", cloudNumber(value));
    return updateTableRow(request, failure);
}

void readValue(const std::string& name, const std::function<void(const std::string&, int64_t)>& onValue)
{
    const auto row = readTableRow(kTable, {"PName", cloudText(name)},
        {.headline = "getProgressiveValue call NOT successful", .errorName = "getProgressiveValue error"});
    if (!row)
        return;
    const std::string digits = valueAt(*row, "PValue").number;
    if (digits.empty())
        return log(LogLevel::Error, kTag, "getProgressiveValue: returned empty value for: %s", name.c_str());
    post([=] { onValue(name, wholeNumber(digits)); });
}
}

void PlatformLink::incrementProgressive(const std::string& name, int64_t amount)
{
    if (updateValue(name, "ADD PValue :val", amount,
            {.headline = "incrementProgressive call NOT successful (" + name + ")",
                .errorName = "incrementProgressive error"}))
        log(LogLevel::Debug, kTag, "incrementProgressive for: %s", name.c_str());
}

void PlatformLink::resetProgressive(const std::string& name, int64_t value)
{
    if (updateValue(name, "SET PValue = :val", value,
            {.headline = "resetProgressive call NOT successful (" + name + ")", .errorName = "resetProgressive error"}))
        log(LogLevel::Debug, kTag, "resetProgressive for: %s", name.c_str());
}

void PlatformLink::getProgressiveValue(
    const std::string& name, std::function<void(const std::string& name, int64_t value)> onValue)
{
    startThread("getProgressiveValue", [name, onValue = std::move(onValue)] { readValue(name, onValue); });
}
