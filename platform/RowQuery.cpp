#include "platform/RowQuery.h"

#include "platform/PlatformLink.h"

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
