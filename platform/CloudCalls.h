#pragma once

#include <cstdint>
#include <initializer_list>
#include <map>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include <aws/core/utils/json/JsonSerializer.h>

// What the bridge's cloud operations share. Calls that wait for the cloud belong on workers, so nothing here touches
// game objects.

std::string plain(const Aws::String& text);
Aws::String forCloud(const std::string& text);

// How a failed call is told.
struct FailureReport {
    std::string headline = "Lambda call NOT successful"; // Two lines for the log: this, and the name with the error.
    std::string errorName = "lambda error";
    std::string where = "operator()"; // Then the fatal-error scene.
    int line = 0; // The place's fixed number, as GameApplication::showFatalError() has it. 0: only logged.
    std::string displayMessage {};
    std::string message {}; // In place of the error's own.
    bool tellsFunctionError = true; // What a function itself has raised, too. Else that goes to the log only.
};
void report(const FailureReport& failure, const std::string& error);

// One attribute of a row: a number as decimal text, a text, a flag or a list.
struct CloudValue {
    std::string number {};
    std::string text {};
    bool flag = false;
    std::vector<CloudValue> list {};
};
using CloudRow = std::map<std::string, CloudValue>;
int64_t wholeNumber(const std::string& digits); // 0 when there are none.

using Aws::Utils::Json::JsonValue;
using Aws::Utils::Json::JsonView;
JsonValue jsonObject(std::initializer_list<std::pair<const char*, std::string>> texts); // Members keep this order.
std::string textMember(const JsonView& object, const char* member); // "" when it is missing or no text.
JsonValue typedNumber(int64_t number); // {"N": "12"}
JsonValue typedText(const std::string& text); // {"S": "x"}
CloudRow readRow(const JsonView& object); // Empty when it is none.
CloudRow readItem(const JsonView& reply); // Its "Item"; empty when it has none.

enum class Delivery {
    AtLeastOnce, // A call whose answer is lost is repeated.
    AtMostOnce, // For what must not happen twice, such as a parcel's order.
};
struct FunctionReply {
    JsonValue payload {};
    std::string functionError {}; // What the function itself has raised, though the call has succeeded.
};
// Calls a server-side function and waits for it. Nothing after a failure, which has been reported then.
std::optional<FunctionReply> callFunction(const std::string& function, const JsonValue& payload,
    const FailureReport& failure, Delivery delivery = Delivery::AtLeastOnce);

// The same for a function whose answer is read. Its own error is a failure, too, and so is an answer that is no JSON,
// which is told on a line of its own unless that is 0.
std::optional<JsonValue> askFunction(const std::string& function, const JsonValue& payload,
    const FailureReport& failure, int unreadableLine, const std::string& unreadableMessage,
    Delivery delivery = Delivery::AtLeastOnce);
std::optional<std::vector<CloudRow>> readRows(const JsonView& reply); // Its "Items"; nothing when it has none.

// Whether the cloud has made a change: a function's own error is a refusal, too.
bool changeByFunction(const std::string& function, const JsonValue& payload, const FailureReport& failure,
    Delivery delivery = Delivery::AtLeastOnce);
FailureReport toldOnce(FailureReport failure, bool isRetry); // What is tried again goes to the log only.

// For functions whose answer nobody needs: these return at once. The second keeps the order of the player's changes.
void sendToFunction(const std::string& function, const JsonValue& payload, const FailureReport& failure);
void sendInOrder(
    const std::string& uuid, const std::string& function, const JsonValue& payload, const FailureReport& failure);
