#pragma once

#include <optional>
#include <string>

#include "platform/CloudCalls.h"

// How one of the server's row readers is called and what its failures are told as.
struct RowQuery {
    const char* function;
    FailureReport failedCall {};
    int unreadableLine = 0;
    std::string unreadableMessage {};
    int emptyLine = 0; // 0: an empty row is no failure.
    std::string emptyMessage {};
};

// The player's row; nothing after a failure, which has been reported then. Waits for the answer.
std::optional<CloudRow> queryRow(const RowQuery& query, const std::string& uuid);

void postProfile(const std::string& uuid, const CloudRow& profile); // To the player model.
