#include "platform/RowQuery.h"

#include "base/MapValue.h"
#include "platform/PlatformLink.h"
#include "platform/SignIn.h"
#include "player/DataManager.h"

std::optional<CloudRow> queryRow(const RowQuery& query, const std::string& uuid)
{
    const auto reply
        = askFunction(query.function, jsonObject({{"UUID", uuid}, {"tablePrefix", PlatformLink::getTablePrefix()}}),
            query.failedCall, query.unreadableLine, query.unreadableMessage);
    if (!reply)
        return {};
    CloudRow row = readItem(reply->View());
    if (row.empty() && query.emptyLine) {
        PlatformLink::fatalError(query.failedCall.where, query.emptyLine, query.emptyMessage, "");
        return {};
    }
    return row;
}

void postProfile(const std::string& uuid, const CloudRow& profile)
{
    SignIn::post([uuid, profile] {
        if (DataManager::getInstance()->isCurrentPlayer(uuid))
            DataManager::getInstance()->initPlayerProfile(valueAt(profile, "Name").text,
                valueAt(profile, "FirstName").text, valueAt(profile, "Email").text,
                valueAt(profile, "FacebookID").text);
    });
}
