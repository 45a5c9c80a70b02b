#include "platform/PlatformLink.h"

#include <cstdlib>

#include "base/MapValue.h"
#include "engine/Log.h"
#include "engine/Workers.h"
#include "platform/CloudCalls.h"
#include "platform/ManagedSide.h"
#include "platform/TableCalls.h"
#include "player/DataManager.h"
#include "social/HUDLBNode.h"

namespace {
constexpr const char* kTag = "PlatformLink";
}

void PlatformLink::joinVIP()
{
    static ManagedMethod method(kHostActivity, "JoinVIP", "()V");
    method.call({});
}

void PlatformLink::sendVIPEmail_P(const std::string& uuid, const std::string& email, const std::string& emailTemplate,
    const std::string& source, const std::string& subject)
{
    const JsonValue payload
        = jsonObject({{"playerUUID", uuid}, {"tablePrefix", getTablePrefix()}, {"bucket", derivedBucketName()},
            {"template", emailTemplate}, {"source", source}, {"subject", subject}, {"email", email}});
    DataManager::getInstance()->setVIPJoinFlag(1); // First: who goes to read the mail may end the app.
    startThread("sendVIPEmail_P", [uuid, payload] {
        if (!changeByFunction("sendVIPEmail_P", payload,
                {.headline = "sendVIPEmail_P call NOT successful",
                    .errorName = "sendVIPEmail_P error",
                    .line = 20025,
                    .displayMessage = "sendVIPEmail_P Unable to send VIP Email."}))
            post([uuid] {
                if (DataManager::getInstance()->isCurrentPlayer(uuid))
                    DataManager::getInstance()->setVIPJoinFlag(DataManager::kVIPMailUnsure);
            });
    });
}

void PlatformLink::saveVIPEmail(const std::string&, const std::string& email)
{
    DataManager::getInstance()->setProfileData("VIPEmail", email, false); // The welcome sends it on.
    JsonValue payload
        = jsonObject({{"UUID", DataManager::getInstance()->getPlayerUUID()}, {"tablePrefix", getTablePrefix()}});
    payload.WithObject("ExpressionAttributeValues", JsonValue().WithObject(":val1", typedText(email)));
    payload.WithObject("ExpressionAttributeNames", jsonObject({{"#keyName", "VIPEmail"}}));
    payload.WithString("UpdateExpression", "set #keyName = :val1");
    sendToFunction("updateProfile", payload, {.line = 20026, .displayMessage = "Unable to save VIP Email."});
}

void PlatformLink::loadVIPTier(const std::string& uuid, const std::shared_ptr<HUDLBNode>& row)
{
    startPooledThread("loadVIPTier", [uuid, weak = std::weak_ptr(row)] {
        const auto counters = readTableRow("UCounters", {"UUID", cloudText(uuid)},
            failedTableCall("loadVIPTier", 20030, "Unable to load user VIP Level data."), "VIPLevel");
        if (!counters)
            return;
        const int tier = static_cast<int>(std::strtol(valueAt(*counters, "VIPLevel").number.c_str(), nullptr, 10));
        post([=] {
            if (const auto waiting = weak.lock())
                waiting->resultVIPTier(tier);
        });
    });
}

void PlatformLink::reloadVIPLevel()
{
    const std::string uuid = DataManager::getInstance()->getPlayerUUID();
    const JsonValue payload = jsonObject({{"UUID", uuid}, {"tablePrefix", getTablePrefix()}});
    startThread("reloadVIPLevel", [=] {
        const auto reply = askFunction("queryCounters", payload,
            {.line = 20027, .displayMessage = "Unable to reload VIP level.", .tellsFunctionError = false}, 20028,
            "Unable to reload VIP level.");
        if (!reply)
            return;
        const CloudRow row = readItem(reply->View());
        if (!row.contains("VIPLevel")) {
            log(LogLevel::Error, kTag, "Unexpected format for reloadVIPLevel, details follow");
            return log(LogLevel::Error, kTag, "Lambda Results: %s", reply->View().WriteReadable().c_str());
        }
        const int64_t level = wholeNumber(valueAt(row, "VIPLevel").number);
        log(LogLevel::Debug, kTag, "reloadVIPLevel success");
        post([=] {
            if (level > DataManager::getInstance()->getVIPLevel()) // Else his new tier is still on its way.
                DataManager::getInstance()->setCounter(uuid, "VIPLevel", level);
        });
    });
}

void PlatformLink::updateEmail(const std::string& uuid, const std::string& email, int vipLevel)
{
    if (email.empty())
        return log(LogLevel::Debug, kTag, "updateEmail: empty email");
    const JsonValue payload = jsonObject({{"playerUUID", uuid}, {"tablePrefix", getTablePrefix()}, {"email", email},
        {"VIPLevel", std::to_string(vipLevel)}});
    sendToFunction("updateEmail", payload,
        {.headline = "updateEmail call NOT successful",
            .errorName = "updateEmail error",
            .line = 20029,
            .displayMessage = "Unable to update Email."});
}
